/*
 * Shows the roles that can be given one right and saves each selection or deselection by itself.
 * The input `right` picks a row of `RIGHTS`, and that row names the members of `RolesService` to
 * read and to call, so one component serves the feed, videos, comments, the gallery and groups.
 * The lists come from the service and no selection is kept here. The member names are spelled
 * differently from right to right and must match the service exactly; `as const` keeps them as
 * literal types, so the compiler checks them.
 */
import { Component, computed, inject, input } from '@angular/core';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import {
  MultiSelectRoleComponent,
  type RoleSelectOption,
} from '#ui/role-select/multi-select-role-component.ts';
import type { RoleInfo } from '#app/session/roles/role-info.ts';
import { RolesService } from '#app/session/roles/roles-service.ts';
import { SorlaManagerSettingsMessages as texts } from './sorla-manager-settings-messages.ts';

/**
 * For each right: its text, the flag of roles for which it is fixed, and the members of
 * `RolesService` for it.
 */
const RIGHTS = {
  feed: {
    label: texts.ROLES_FEED,
    fixed: 'immutableFeedPermittable',
    offered: 'availableFeedPermitableRoles',
    selected: 'feedPermitableRoles',
    save: 'setFeedPermittableRole',
  },
  video: {
    label: texts.ROLES_VIDEO,
    fixed: 'immutableVideoUploadPermittable',
    offered: 'availableVideoUploadPermitableRoles',
    selected: 'videoUploadPermitableRoles',
    save: 'setVideoUploadPermittableRole',
  },
  comment: {
    label: texts.ROLES_COMMENT,
    fixed: 'immutableCommentPermittable',
    offered: 'availableCommentPermitableRoles',
    selected: 'commentPermitableRoles',
    save: 'setCommentPermittableRole',
  },
  gallery: {
    label: texts.ROLES_GALLERY,
    fixed: 'immutableGalleryPermittable',
    offered: 'availableGalleryPermitableRoles',
    selected: 'galleryPermitableRoles',
    save: 'setGalleryPermittableRole',
  },
  group: {
    label: texts.ROLES_GROUP,
    fixed: 'immutableGroupCreatePermittable',
    offered: 'availableGroupCreatePermittableRoles',
    selected: 'groupCreatePermittableRoles',
    save: 'setGroupCreatePermittableRole',
  },
} as const;

/**
 * A role that is fixed for the right stays in the list but is disabled, with a tooltip that gives
 * the reason. For other roles the spread of false adds neither property.
 */
const toRoleSelectOption = ({ name, roleType }: RoleInfo, isFixed: boolean): RoleSelectOption => ({
  name,
  roleType,
  ...(isFixed && { disabled: true, tooltip: texts.ROLE_FIXED }),
});

/** Selects the roles that have a right in the current Sorla. Every change is saved at once. */
@Component({
  selector: 'sl-sm-role-right',
  imports: [MultiSelectRoleComponent],
  template: `
    <p>{{ row().label }}</p>
    <sl-multi-select-role
      [attr.aria-label]="row().label"
      [roles]="offered()"
      [selectedRoles]="selected()"
      (roleSelect)="save($event, true)"
      (roleDeselect)="save($event, false)"
    />
  `,
  styles: `
    p {
      margin-bottom: 0.625rem;
      font: var(--sl-type-body-sm);
    }
  `,
})
export class RoleRightComponent {
  private readonly calls = injectCallRunner();
  private readonly roles = inject(RolesService);

  readonly right = input.required<keyof typeof RIGHTS>();

  /**
   * With `feed`, for example, `offered` reads `availableFeedPermitableRoles`, and
   * `immutableFeedPermittable` of each role decides whether its option is disabled.
   */
  protected readonly row = computed(() => RIGHTS[this.right()]);
  protected readonly offered = computed(() =>
    this.roles[this.row().offered]().map(role => toRoleSelectOption(role, role[this.row().fixed])),
  );
  /**
   * The select gets its selection as role types, the same value that `save` receives, while the
   * offered roles are whole options.
   */
  protected readonly selected = computed(() =>
    this.roles[this.row().selected]().map(({ roleType }) => roleType),
  );

  /**
   * `isAllowed` is true for a selection and false for a deselection. With `feed`, selecting a role
   * calls `setFeedPermittableRole(roleType, true)`.
   */
  protected save(roleType: string, isAllowed: boolean): void {
    // The method is called as a member of `this.roles`, which keeps its `this`. Taking it out into
    // a variable first would lose it.
    const save = () => this.roles[this.row().save](roleType, isAllowed);
    void this.calls.run(save, { failed: texts.ROLE_SAVE_ERROR });
  }
}
