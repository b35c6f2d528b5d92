import { Component } from '@angular/core';
import type { ShortCardView } from '#generated/content_view';
import { ShortCardBase } from '../short/short-card-base.ts';
import { SlShortCardComponent } from '../short/sl-short-card-component.ts';

@Component({
  selector: 'sl-post-short-card',
  imports: [SlShortCardComponent],
  template: `
    <sl-short-card
      [content]="content()"
      [context]="context()"
      [pinned]="pinned()"
      [markKeywords]="markKeywords()"
      [commentRoles]="commentRoles()"
    />
  `,
})
export class SlPostShortCardComponent extends ShortCardBase<ShortCardView> {}
