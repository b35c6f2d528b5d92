/*
 * Gathers invitations into one dialog. The first one starts a timer, later ones only raise the
 * count, and the dialog receives the count as it stands when the timer fires.
 */
import { Service, inject } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import { SlModalService } from '#ui/modal/sl-modal-service.ts';
import { AppActions } from '#app/session/app-actions.ts';
import type { NotificationHandler } from '../notification-handlers.ts';
import { PendingInvitationsDialogComponent } from './pending-invitations-dialog-component.ts';

/**
 * In milliseconds, measured from the first invitation.
 */
const GATHERING_TIME = 5000;

/**
 * Announces event invitations once for each visit to a Sorla. It waits some seconds, so that they
 * appear together.
 */
@Service()
class InviteNotificationHandler {
  private readonly modals = inject(SlModalService);
  private invitationCount = 0;
  private timer: ReturnType<typeof setTimeout> | undefined;

  constructor() {
    inject(Actions)
      .pipe(ofType(AppActions.leftSorla))
      .subscribe(() => {
        // Stops a waiting dialog from opening after the user has left. The count must go back to 0
        // too, or no later invitation would start the timer.
        clearTimeout(this.timer);
        this.invitationCount = 0;
      });
  }

  count(): void {
    // Only the step from 0 to 1 starts the timer. Three invitations within five seconds open one
    // dialog with a count of 3; a fourth after that opens nothing.
    if (++this.invitationCount === 1) this.timer = setTimeout(() => this.open(), GATHERING_TIME);
  }

  private open(): void {
    this.modals.openComponent(PendingInvitationsDialogComponent, {
      full: true,
      animation: 'fade',
      backgroundColor: 'color-mix(in srgb, var(--sl-bg-card) 95%, transparent)',
      data: { invitationCount: this.invitationCount },
      isUnasked: true,
    });
  }
}

export const announceInvitation: NotificationHandler = () =>
  inject(InviteNotificationHandler).count();
