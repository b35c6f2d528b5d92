/*
 * Shows a fixed square with a short label computed from the extension, and lays a picture over it
 * when a preview URL is given. The label also decides whether the link icon appears, so the
 * extension "urls" gets the icon too, as its label is cut to "URL".
 */
import { Component, computed, input } from '@angular/core';
import { SlIconComponent } from '../icon/sl-icon-component.ts';
import { getExtensionString } from './get-extension-string.ts';

/**
 * Represents a file in a list by its extension or its picture. The class "inverse" fills the box.
 */
@Component({
  selector: 'sl-file-extension-box',
  imports: [SlIconComponent],
  template: `
    {{ label() }}
    @if (label() === 'URL') {
      <sl-icon iconName="open_in_new" />
    }
    @if (previewUrl(); as url) {
      <img alt="" decoding="async" [src]="url" />
    }
  `,
  styles: `
    :host {
      --sl-icon-size: 0.875rem;
      position: relative;
      display: inline-flex;
      flex: none;
      align-items: center;
      justify-content: center;
      width: 3rem;
      height: 3rem;
      border-radius: var(--sl-radius-medium);
      background: var(--sl-bg-selected);
      font: var(--sl-type-label-sm);
      color: var(--sl-primary);
      overflow: hidden;
    }
    :host(.inverse) {
      background: var(--sl-primary);
      color: var(--sl-bg-card);
    }
    img {
      position: absolute;
      width: 100%;
      height: 100%;
      background: inherit;
      object-fit: cover;
    }
  `,
})
export class SlFileExtensionBoxComponent {
  /** "URL" marks a web link. */
  readonly extension = input('');
  /**
   * Without a URL, or with an empty one, the label stays visible. The picture inherits the
   * background of the box, which hides the label behind transparent parts.
   */
  readonly previewUrl = input<string>();

  protected readonly label = computed(() => getExtensionString(this.extension()));
}
