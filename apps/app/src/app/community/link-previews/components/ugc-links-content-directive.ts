/*
 * Renders HTML into the host element and adds a link card for each web address in it. Whenever the
 * input changes, an effect builds the whole content in a detached fragment, cards included, and
 * swaps it in with one call. The cards are created by hand, outside any template, so this class
 * also has to attach them to change detection and destroy them.
 */
import {
  ApplicationRef,
  type ComponentRef,
  Directive,
  ElementRef,
  EnvironmentInjector,
  createComponent,
  effect,
  inject,
  input,
  inputBinding,
  untracked,
} from '@angular/core';
import { markLinks } from '#ui/html/mark-text.ts';
import { sanitizeHtml } from '#ui/html/sanitize-html.ts';
import { SlLinkDetailComponent, isWebAddress } from './sl-link-detail-component.ts';

/**
 * Shows a user's text after sanitizing it. Web addresses become links, and a preview of each
 * follows its paragraph.
 */
@Directive({ selector: '[ugcLinksContent]', host: { class: 'user-html' } })
export class UgcLinksContentDirective {
  private readonly application = inject(ApplicationRef);
  private readonly environmentInjector = inject(EnvironmentInjector);

  /** HTML. */
  readonly ugcLinksContent = input.required<string>();

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    effect(onCleanup => {
      const content = sanitizeHtml(this.ugcLinksContent());
      markLinks(content);
      // Untracked, so that signals read while the cards are created don't become dependencies that
      // rebuild the content.
      const previews = untracked(() => this.insertPreviews(content));
      host.replaceChildren(content);
      // Runs before the next content is built and when the directive is destroyed. Replacing the
      // DOM nodes alone would leave the old cards attached to the application.
      onCleanup(() => previews.forEach(preview => preview.destroy()));
    });
  }

  private insertPreviews(content: DocumentFragment): ComponentRef<unknown>[] {
    const paragraphs = [...content.querySelectorAll('p')];
    // Text without any paragraph is treated as one block, the fragment itself.
    return (paragraphs.length ? paragraphs : [content]).flatMap(block => {
      const addresses = [...block.querySelectorAll('a')].map(({ href }) => href);
      const previews = addresses.filter(isWebAddress).map(href => this.createPreview(href));
      const elements = previews.map(({ location }) => location.nativeElement as Element);
      // Cards go after the paragraph, not into it, in the order of its links. A fragment has no
      // after(), so there they are appended at its end.
      if (block instanceof Element) block.after(...elements);
      else block.append(...elements);
      return previews;
    });
  }

  private createPreview(href: string): ComponentRef<unknown> {
    const preview = createComponent(SlLinkDetailComponent, {
      environmentInjector: this.environmentInjector,
      bindings: [inputBinding('href', () => href)],
    });
    // A component made with createComponent belongs to no view. Without this, change detection
    // would skip it and its template would stay unrendered.
    this.application.attachView(preview.hostView);
    return preview;
  }
}
