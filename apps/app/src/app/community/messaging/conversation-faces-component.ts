import { Component, computed, input } from '@angular/core';
import { SlAvatarComponent } from '#ui/avatar/sl-avatar-component.ts';
import type { Participant } from './conversation-people-service.ts';

/** Up to three faces in one square, so that the names beside them always start on the same line. */
@Component({
  selector: 'sl-conversation-faces',
  imports: [SlAvatarComponent],
  template: `
    @for (face of faces(); track $index) {
      <sl-avatar [src]="face?.profileImageUrl" [name]="face?.displayName" />
    }
  `,
  styles: `
    :host {
      --sl-avatar-size: 2.75rem;
      position: relative;
      display: block;
      flex: none;
      width: 2.75rem;
      height: 2.75rem;
    }
    :host(.of-2) {
      --sl-avatar-size: 1.875rem;
    }
    :host(.of-3) {
      --sl-avatar-size: 1.5rem;
    }
    sl-avatar {
      position: absolute;
    }
    sl-avatar + sl-avatar {
      inset: auto 0 0 auto;
      box-shadow: 0 0 0 2px var(--sl-bg-card);
    }
    :host(.of-3) :first-child {
      left: 0.625rem;
    }
    :host(.of-3) :nth-child(2) {
      inset: auto auto 0 -1px;
    }
  `,
  host: { '[class]': '"of-" + faces().length' },
})
export class ConversationFacesComponent {
  readonly people = input.required<readonly Participant[]>();

  /** The first two and the last one. */
  protected readonly faces = computed(() => {
    const all = this.people();
    return all.length ? [...all.slice(0, 2), ...all.slice(2).slice(-1)] : [undefined];
  });
}
