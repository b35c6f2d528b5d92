/*
 * Defines how the selection assigner offers hall passes: its texts, the list of types, the screen
 * for the details and what happens on submit. The permission to manage hall passes splits the
 * flow. With it, the payload is handed to the people selector, where the passes are created later.
 * Without it, the pass is created here for the signed-in person, and no further step follows.
 */
import { DestroyRef, Injector, inject } from '@angular/core';
import { Router } from '@angular/router';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import type {
  HandOver,
  SelectionAssignerAction,
} from '#app/shared/selection-assigner/selection-assigner-action.ts';
import { SelectionAssignerService } from '#app/shared/selection-assigner/selection-assigner-service.ts';
import { Permission } from '#domain/role/permission.ts';
import { viewIdCommands } from '#domain/student-id/view-id-route.ts';
import { HallPassService } from '../hall-pass-service.ts';
import { HallPassAssignLabels as Labels } from './hall-pass-assign-labels.ts';
import type { HallPassAssignerItem } from './hall-pass-assigner-item.ts';
import type { HallPassAssignPayload, HallPassSelector } from './hall-pass-selector.ts';
import { injectAssignPasses } from './inject-assign-passes.ts';
import { SaHallpassComponent } from './sa-hallpass-component.ts';

/** Staff choose the people in the next step. Everybody else creates a pass for themselves. */
export const HallPassAssignerAction: SelectionAssignerAction<HallPassAssignPayload> = () => {
  const hallPasses = inject(HallPassService);
  const isSelfGranted = !inject(PermissionsService).hasPermission(Permission.HALL_PASS_MANAGE);
  // Created for staff too, because injection is only possible now and no longer when the user
  // submits.
  const createOwnPass = injectCreateOwnPass();

  return {
    formTitle: isSelfGranted ? Labels.SELF_MODAL_LABEL : Labels.MODAL_LABEL,
    formIcon: 'sl-hallpass-menu',
    formHeaderBg: 'pink',
    ...(isSelfGranted && { submitLabel: Labels.STUDENT_START_LABEL }),
    submitError: Labels.CREATE_ERROR,
    screen: SaHallpassComponent,
    tabs: [
      {
        selector: 'hall-pass',
        title: Labels.MODAL_LABEL,
        carouselTitle: Labels.CAROUSEL_TITLE,
        filterInfo: {
          filterEmptyHeading: Labels.EMPTY_HEADING,
          filterEmptyMsg: Labels.EMPTY_MESSAGE,
        },
        // Staff get all types, others only those that allow self-issue. Types with a lower
        // priority number come first. The filter returns a new array, so the sort does not reorder
        // the one from the service.
        loadItems: async (): Promise<HallPassAssignerItem[]> =>
          (await hallPasses.getHallPassTypes(true, true))
            .filter(({ selfIssue }) => selfIssue || !isSelfGranted)
            .sort((a, b) => a.priority - b.priority)
            .map(type => ({
              id: type.id,
              name: type.name,
              icon: type.bannerHash,
              color: type.color,
              duration: type.defaultHallPassTime,
              requireTeacherApproval: type.requireTeacherApproval,
            })),
        // The returned page names the next step of the people selector, and undefined means that
        // there is none. A failure while creating the pass rejects this promise.
        async handOver(_item, data): Promise<HandOver<typeof HallPassSelector> | undefined> {
          if (!isSelfGranted) return { page: 'assign', data };
          await createOwnPass(data);
          return undefined;
        },
      },
    ],
  };
};

/** After a refusal, the student stays in the assigner and can choose another type. */
function injectCreateOwnPass() {
  // Everything is injected up front, because the returned function runs after the injection
  // context has ended.
  const assign = injectAssignPasses('student');
  const auth = inject(AuthInfoService);
  const injector = inject(Injector);
  const lifetime = inject(DestroyRef);
  const router = inject(Router);

  return async (payload: HallPassAssignPayload) => {
    // If the pass needs approval, this resolves only after the dialog for the pending request is
    // finished.
    const { done, wasRequest } = await assign(payload, [auth.authPersonHash()]);
    // The wait can outlast the assigner. Without the second check, the student could be taken away
    // from a page they have opened since.
    if (!done.length || lifetime.destroyed) return;
    // Injected late, because the assigner's service creates this action.
    await injector.get(SelectionAssignerService).close();
    // The ID shows the new pass. A message would cover its barcode.
    if (!wasRequest) await router.navigate(viewIdCommands());
  };
}
