/*
 * Provides the add and remove actions for programs as an object bound to the caller's injection
 * context. Both follow the same path: open a dialog, wait for its answer, stop with `false` if
 * there is none, and otherwise run the service call through one shared call runner. That runner
 * also supplies `isRunning`, so a caller sees a single busy state for both actions.
 */
import { inject } from '@angular/core';
import { type Observable, firstValueFrom } from 'rxjs';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { type CallRunner, injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import { SlAddProgramToSorlaDialogComponent } from '#ui/program-dialog/sl-add-program-to-sorla-dialog-component.ts';
import { SlRemoveProgramFromSorlaDialogComponent } from '#ui/program-dialog/sl-remove-program-from-sorla-dialog-component.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { ProgramsMessages as messages } from './programs-messages.ts';
import { ProgramsService } from './programs-service.ts';

/**
 * Adds a program to the Sorla or removes it, after a confirmation. Each action resolves to whether
 * it was carried out.
 */
export function injectProgramActions() {
  // These calls need an injection context, so the function has to be called from a field
  // initializer or constructor.
  const host = inject(OverlayHost);
  const programs = inject(ProgramsService);
  const snackBar = inject(SystemAlertSnackBarService);
  const sorla = inject(SorlaFacade);
  const calls: CallRunner = injectCallRunner();

  const namesOf = (programName: string) => ({
    programName,
    sorlaName: sorla.sorlaInfo()?.name ?? '',
  });
  // Without the default value, the promise would reject if the dialog closed without emitting
  // anything.
  const answerOf = <T>(closed: Observable<T | undefined>) =>
    firstValueFrom(closed, { defaultValue: undefined });

  return {
    isRunning: calls.isRunning,

    async addToSorla(programHash: string, title: string): Promise<boolean> {
      const dialog = host.openDialog<Date>(SlAddProgramToSorlaDialogComponent, {
        data: namesOf(title),
      });
      const startDay = await answerOf(dialog.closed);
      if (!startDay) return false;
      return calls.run(
        async () => {
          // A falsy result isn't treated as a failure: it leads to a warning, and the `failed`
          // text remains for calls that throw. Because there are two outcomes, the message is
          // chosen here and not passed as `succeeded`.
          if (await programs.addToSorla(programHash, startDay)) {
            snackBar.success(messages.ADDED(title));
          } else {
            snackBar.warning(messages.ADDED_ALREADY);
          }
        },
        { failed: messages.ADD_FAILED },
      );
    },

    async removeFromSorla(programContextHash: string, title: string): Promise<boolean> {
      const dialog = host.openDialog<boolean>(SlRemoveProgramFromSorlaDialogComponent, {
        data: namesOf(title),
      });
      // Both a refusal and a dismissed dialog end here, before anything is removed.
      if (!(await answerOf(dialog.closed))) return false;
      return calls.run(() => programs.removeFromSorla(programContextHash), {
        succeeded: messages.REMOVED(title),
        failed: messages.REMOVE_FAILED,
        retry: false,
      });
    },
  };
}
