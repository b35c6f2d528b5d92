/*
 * Confirms a new challenge with an icon and a title, and offers a button for inviting people if
 * there is a context hash. The opener passes the data in through `DIALOG_DATA`, and the button
 * hands the hash on to the people selector. A click that reaches the host element closes the
 * dialog.
 */
import { DIALOG_DATA } from '@angular/cdk/dialog';
import { Component, inject } from '@angular/core';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { LayerTitleDirective } from '#ui/layer/layer-title-directive.ts';
import { SlModal } from '#ui/modal/sl-modal-service.ts';
import { PeopleSelectorService } from '#app/shared/people-selector/people-selector-service.ts';
import { ChallengeSelector } from '../challenge-selector.ts';
import { ChallengesMessages } from '../challenges-messages.ts';

/**
 * An empty `challengeId` is allowed and hides the invite button.
 */
export interface ChallengeCreated {
  /** The new challenge's context hash. */
  readonly challengeId: string;
  /**
   * Replaces the default title. The fallback applies only to a missing text, so an empty string
   * would leave the title blank.
   */
  readonly text?: string;
}

/** Confirms that the challenge was created, and offers to invite people to it. */
@Component({
  selector: 'sl-challenge-success-dialog',
  imports: [LayerTitleDirective, SlBtnComponent, SlIconComponent],
  template: `
    <sl-icon iconName="challenges-o" />
    <h1 slLayerTitle class="header-xl">{{ data.text ?? messages.CREATED }}</h1>
    @if (data.challengeId) {
      <sl-btn variant="outlined" icon="sl-invite" [canGrow]="false" (pressed)="gotoInvites()">{{
        messages.INVITE
      }}</sl-btn>
    }
  `,
  styles: `
    :host {
      --sl-icon-size: 6rem;
      display: grid;
      place-content: center;
      place-items: center;
      gap: 1.5rem;
      min-height: 100vh;
      color: white;
      text-align: center;
    }
    sl-btn {
      --sl-icon-size: 20px;
      border-radius: var(--sl-radius-medium);
      background: var(--sl-bg-card);
    }
  `,
  host: { '(click)': 'modal.close()' },
})
export class ChallengeSuccessDialog {
  private readonly selector = inject(PeopleSelectorService);
  protected readonly modal = inject<SlModal>(SlModal);
  protected readonly data = inject<ChallengeCreated>(DIALOG_DATA);
  protected readonly messages = ChallengesMessages;

  /**
   * Does not wait for the selector, so this dialog can close while people are still being chosen.
   */
  protected gotoInvites(): void {
    const data = { contextHash: this.data.challengeId };
    void this.selector.open(ChallengeSelector, 'invite', { data });
  }
}
