/*
 * Renders the top of a program's page from a single required input, so it loads nothing itself.
 * The picture box appears only if there is a banner or a logo, and each image inside it has its
 * own check, so either can stand alone. Both are laid over the same box: the banner fills it, and
 * the logo, which comes later in the template, is centred on top by its automatic margins. The
 * description goes through the HTML directive and is not interpolated as text.
 */
import { Component, input } from '@angular/core';
import type { ProgramInfo } from '#generated/program';
import { AssetUrlPipe } from '#ui/asset/asset-url-pipe.ts';
import { SafeHtmlDirective } from '#ui/html/safe-html-directive.ts';
import { SlDateSeparatorComponent } from '#ui/date-separator/sl-date-separator-component.ts';
import { ProgramsMessages } from './programs-messages.ts';

/** The head of a program's page, with its name, pictures and description. */
@Component({
  selector: 'sl-program-hero',
  imports: [AssetUrlPipe, SafeHtmlDirective, SlDateSeparatorComponent],
  template: `
    @let info = program();
    <h2 class="header-lg">{{ info.title }}</h2>
    @if (info.banner[0] || info.logo) {
      <div class="hero">
        @if (info.banner[0]; as banner) {
          <img alt="" class="banner" [src]="banner | slAssetUrl" />
        }
        @if (info.logo) {
          <img alt="" class="logo" [src]="info.logo | slAssetUrl" />
        }
      </div>
    }
    <div class="rich-text" [slSafeHtml]="info.description"></div>
    <sl-date-separator class="title-separator" [text]="messages.CONTENT" />
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 1rem;
      overflow-wrap: anywhere;
    }
    .hero {
      position: relative;
      aspect-ratio: 16 / 7;
      border-radius: var(--sl-radius-large);
      background: var(--sl-bg-sunken);
      overflow: hidden;
    }
    img {
      position: absolute;
      inset: 0;
      object-fit: cover;
    }
    .banner {
      width: 100%;
      height: 100%;
    }
    .logo {
      width: 6rem;
      height: 6rem;
      margin: auto;
      border: 3px solid #fff;
      border-radius: 50%;
    }
  `,
})
export class ProgramHeroComponent {
  /**
   * Only the first entry of the program's banner list is shown.
   */
  readonly program = input.required<ProgramInfo>();
  protected readonly messages = ProgramsMessages;
}
