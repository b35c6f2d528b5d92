/*
 * Builds the selection screen for assigning a behavior, with tabs for praise, guidance and
 * consequence. Each tab carries a function that loads its items, and the chosen item goes to
 * handOver(), which passes it on to the people selector or, in import mode, opens the import
 * overlay. The mode is settled once, when the action is created. The function calls inject(), so
 * it must run in an injection context.
 */
import { inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { BehaviorCategory } from '#domain/behavior/behavior-category.ts';
import { Permission } from '#domain/role/permission.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import type {
  HandOver,
  SelectionAssignerAction,
} from '#app/shared/selection-assigner/selection-assigner-action.ts';
import { BehaviorService } from '../behavior-service.ts';
import { BmRoutes } from '../bm-route-names.ts';
import { behaviorLook, consequenceLook } from '../type-look.ts';
import { BEHAVIOR_TABS, BehaviorAssignMessages as messages } from './assign-messages.ts';
import type { BehaviorAssignPayload, BehaviorSelector } from './behavior-selector.ts';
import {
  type BehaviorDetails,
  type BehaviorItem,
  SaBehaviorComponent,
} from './sa-behavior-component.ts';

type Tab = BehaviorAssignPayload['type'];

/**
 * Offers the types that the person may assign. The next step is choosing people or importing a
 * list.
 */
export const BehaviorAssignerAction: SelectionAssignerAction<BehaviorDetails> = () => {
  const service = inject(BehaviorService);
  const overlays = inject(ModalOverlayService);
  const router = inject(Router);
  // Without the permission the parameter has no effect and the normal assignment is offered.
  const isImport =
    inject(ActivatedRoute).snapshot.queryParamMap.get('importBehaviors') === 'true' &&
    inject(PermissionsService).hasPermission(Permission.PBIS_TYPE_MANAGE);

  // Praise and guidance come from one list of types and are told apart by category. Their items
  // accept a note but no due date, whatever the type.
  const behaviorsOf = (category: BehaviorCategory) => async (): Promise<BehaviorItem[]> =>
    (await service.getTypes(true, true))
      .filter(({ categoryId }) => categoryId === category)
      .map(type => ({
        ...behaviorLook(type),
        id: type.id,
        name: type.name,
        canAddNote: true,
        enableDueDate: false,
      }));

  const consequences = async (): Promise<BehaviorItem[]> =>
    (await service.getConsTypes(true, true)).map(type => ({
      ...consequenceLook(type),
      id: type.id,
      name: type.name,
      canAddNote: type.addNotes,
      enableDueDate: type.enableDueDate,
    }));

  // Loads the overlay's code before navigating, so a failed import leaves the person on this page.
  async function openImport(type: Tab, id: number): Promise<undefined> {
    const { BehaviorImportOverlayComponent } =
      await import('../import/behavior-import-overlay-component.ts');
    // The overlay opens only after this navigation. With replaceUrl the selection page doesn't
    // stay behind in the history.
    await router.navigateByUrl(`/${BmRoutes.ROOT}`, { replaceUrl: true });
    overlays.open(BehaviorImportOverlayComponent, {
      data: { type, id },
      disposeOnNavigation: false,
    });
  }

  const tab = (type: Tab, loadItems: () => Promise<BehaviorItem[]>) => ({
    ...BEHAVIOR_TABS[type],
    selector: type,
    loadItems,
    handOver({ id, name }: BehaviorItem, details: BehaviorDetails) {
      if (isImport) return openImport(type, id);
      // Item 12 on the praise tab with the note 'Thanks' gives note 'Thanks', type 'praise' and
      // typeId 12, with the item's name as the page title.
      const data = { ...details, type, typeId: id };
      return { page: 'assign', title: name, data } satisfies HandOver<typeof BehaviorSelector>;
    },
  });

  return {
    formTitle: messages.TITLE,
    formIcon: 'sl-behavior-menu',
    formHeaderBg: 'green',
    // An import has no note and no due date.
    ...(isImport ? { submitLabel: messages.IMPORT_NEXT } : { screen: SaBehaviorComponent }),
    tabs: [
      tab('praise', behaviorsOf(BehaviorCategory.PRAISE)),
      tab('guidance', behaviorsOf(BehaviorCategory.GUIDANCE)),
      tab('consequence', consequences),
    ],
  };
};
