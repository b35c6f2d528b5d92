/*
 * Lets the author choose the type of a new challenge from a card for each entry of `types`. A
 * click emits the segment of the card, and the parent decides what follows. The component keeps no
 * choice of its own and does not touch the draft.
 */
import { Component, output } from '@angular/core';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { ChallengesMessages } from '../challenges-messages.ts';

@Component({
  selector: 'sl-challenge-type-step',
  imports: [SlBtnComponent, SlIconComponent],
  template: `
    <div class="types">
      @for (type of types; track type.segment) {
        <button type="button" (click)="typeChosen.emit(type.segment)">
          <span><sl-icon [iconName]="type.icon" /></span>
          <strong>{{ type.title }}</strong>
          {{ type.hint }}
        </button>
      }
    </div>
    <sl-btn variant="text" icon="back" [canGrow]="false" (pressed)="back.emit()">{{
      messages.BACK
    }}</sl-btn>
  `,
  styles: `
    .types {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(16rem, 1fr));
      gap: 1.25rem;
      margin-block: 1.5rem;
    }
    button {
      display: grid;
      align-content: start;
      gap: 0.5rem;
      padding: 1.5rem;
      border: 1px solid var(--sl-border);
      border-radius: var(--sl-radius-large);
      background: var(--sl-bg-card);
      font: var(--sl-type-body-md);
      text-align: start;
    }
    button:hover {
      border-color: var(--sl-primary);
    }
    strong {
      font: var(--sl-type-header-sm);
    }
    span {
      --sl-icon-size: 3rem;
      display: grid;
      place-items: center;
      height: 8rem;
      margin-bottom: 0.5rem;
      border-radius: var(--sl-radius-medium);
      background: var(--sl-bg-sunken);
      color: var(--sl-primary);
    }
  `,
})
export class ChallengeTypeStepComponent {
  /** "photo" or "text". */
  readonly typeChosen = output<string>();
  /**
   * Only reports the press, since the parent knows where to go back to.
   */
  readonly back = output();

  protected readonly messages = ChallengesMessages;
  /**
   * Each segment must be a key of `TYPE_SEGMENTS` in the draft. As the step in the URL, `photo`
   * leads to `ChallengeType.IMAGE` there, while an unknown segment without a known `type`
   * parameter falls back to `ChallengeType.TEXT`. The segments must also be unique, because the
   * template tracks the cards by them.
   */
  protected readonly types = [
    {
      segment: 'photo',
      icon: 'sl-camera',
      title: ChallengesMessages.PHOTO_CHALLENGE,
      hint: ChallengesMessages.PHOTO_HINT,
    },
    {
      segment: 'text',
      icon: 'sl-edit',
      title: ChallengesMessages.WRITTEN_CHALLENGE,
      hint: ChallengesMessages.WRITTEN_HINT,
    },
  ];
}
