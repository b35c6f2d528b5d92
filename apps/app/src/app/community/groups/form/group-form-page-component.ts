import { Component, type OnInit, computed, inject, input, resource, signal } from '@angular/core';
import { FormField, form, maxLength, required } from '@angular/forms/signals';
import { Router } from '@angular/router';
import { GROUP_CATEGORY_TYPE, GroupRoleConstants } from '#domain/group/group-constants.ts';
import {
  type GroupRecord,
  isGroupMemberOrOwner,
  isMember,
  ownerOf,
} from '#domain/group/group-record.ts';
import { Permission } from '#domain/role/permission.ts';
import { SorlaSettingKey } from '#domain/setting/sorla-setting-key.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { createCrudForm } from '#ui/crud-form/create-crud-form.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { ServerError } from '#ui/failure/server-error.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { SlFailureComponent } from '#ui/load-status/sl-failure-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { closeOverlayOutlet } from '#ui/outlet/close-overlay-outlet.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { MultiSelectRoleComponent } from '#ui/role-select/multi-select-role-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import type { FormSelectOption } from '#ui/select/form-select-option.ts';
import { CATEGORIES } from '#ui/source/categories.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { requireRecord } from '#wire/client/require-record.ts';
import { SlBodyInputComponent } from '#app/community/body-input/components/sl-body-input-component.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import type { RoleInfo } from '#app/session/roles/role-info.ts';
import { RolesService } from '#app/session/roles/roles-service.ts';
import { GroupChangesMessages } from '#app/shared/group-data/group-changes-messages.ts';
import { GroupChangesService } from '#app/shared/group-data/group-changes-service.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';
import { GroupFormMessages as messages } from '../groups-messages.ts';
import { FeedPermittableRolesComponent } from './feed-permittable-roles-component.ts';
import { GroupBannerFieldComponent } from './group-banner-field-component.ts';
import { newGroupModel, toGroupInputs, toGroupModel } from './group-form-model.ts';

const MAX_NAME = 120;
const MAX_DESCRIPTION = 5000;

const toOption = ({ name, roleType }: RoleInfo, disabled: boolean) => ({
  name,
  roleType,
  disabled,
});

/** Creates a group, or edits the one in the route. */
@Component({
  selector: 'sl-group-form-page',
  imports: [
    FeedPermittableRolesComponent,
    FormField,
    FormSelectComponent,
    FormTextInputComponent,
    FormToggleComponent,
    GroupBannerFieldComponent,
    MultiSelectRoleComponent,
    SlBodyInputComponent,
    SlBtnComponent,
    SlFailureComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
  ],
  templateUrl: './group-form-page-component.html',
  styleUrl: './group-form-page-component.css',
})
export default class GroupFormPageComponent implements OnInit {
  private readonly changes = inject(GroupChangesService);
  private readonly getAllCategories = inject(CATEGORIES);
  private readonly failures = inject(FailureService);
  private readonly groups = inject(GroupsFacade);
  private readonly permissions = inject(PermissionsService);
  private readonly personHash = inject(AuthInfoService).authPersonHash;
  private readonly router = inject(Router);
  private readonly sorla = inject(SorlaFacade);
  protected readonly roles = inject(RolesService);

  /** Set by the route. Undefined for a new group. */
  readonly groupHash = input<string>();

  protected readonly messages = messages;
  protected readonly maxDescription = MAX_DESCRIPTION;
  protected readonly canFormat = computed(() =>
    this.permissions.hasPermission(Permission.CONTENT_HTML_INCLUDE),
  );
  protected readonly uploadStatus = signal('VALID');
  protected readonly model = signal(newGroupModel());
  protected readonly fields = form(this.model, group => {
    required(group.groupName);
    maxLength(group.groupName, MAX_NAME);
    required(group.groupCategoryId);
  });

  protected readonly categories = resource({ loader: () => this.getAllCategories() });
  protected readonly categoryOptions = computed(() =>
    (this.categories.hasValue() ? this.categories.value() : [])
      .filter(({ type }) => type === GROUP_CATEGORY_TYPE)
      .map(({ id, name }) => ({ label: name, value: id })),
  );
  protected readonly postingRoles = computed(() => {
    const offered = this.roles.availableFeedPermitableRoles();
    if (!offered.length) return [];
    const owner = {
      name: messages.GROUP_OWNER,
      roleType: GroupRoleConstants.GROUP_OWNER,
      disabled: true,
    };
    return [owner, ...offered.map(role => toOption(role, role.immutableGroupFeedPermittable))];
  });
  protected readonly commentingRoles = computed(() =>
    this.roles
      .availableCommentPermitableRoles()
      .map(role => toOption(role, role.immutableCommentPermittable)),
  );

  /** The schools to which the user may assign the group. */
  private readonly schools = computed(() => {
    const mayChooseAny = this.permissions.hasPermission(Permission.GROUP_ALLOW_ANY_PARENT_GROUP);
    const current = this.crud.record()?.parentGroupHash;
    return this.groups
      .getParentGroups()
      .filter(school => mayChooseAny || isMember(school) || school.hash === current);
  });
  protected readonly schoolOptions = computed((): FormSelectOption[] => [
    ...this.schools().map(({ hash, name }) => ({ label: name, value: hash })),
    { label: messages.NO_SCHOOL, value: '' },
  ]);
  protected readonly asksForSchool = computed(
    () =>
      this.sorla.getSetting(SorlaSettingKey.FEATURE_DISTRICT_ENABLED) &&
      !this.crud.record()?.isParent &&
      !this.picksSchoolItself(),
  );
  private readonly picksSchoolItself = computed(
    () =>
      this.crud.isNew() &&
      this.schools().length === 1 &&
      !this.permissions.hasPermission(Permission.GROUP_ALLOW_ANY_PARENT_GROUP),
  );
  /** Only members can become the owner. */
  protected readonly memberOptions = computed(() =>
    (this.groups.getGroupDetails(this.groupHash() ?? '')?.members ?? []).flatMap(
      ({ person, rank }) =>
        person && isGroupMemberOrOwner(rank)
          ? { label: person.displayName, value: person.personHash, picture: person.profileImageUrl }
          : [],
    ),
  );

  protected readonly crud = createCrudForm<GroupRecord>({
    form: this.fields,
    get: hash => this.load(String(hash)),
    onSetForm: group => this.model.set(group ? this.toModel(group) : this.createModel()),
    create: () => this.save(this.changes.createGroup(toGroupInputs(this.model()))),
    update: ({ hash }) => this.save(this.changes.updateGroup(hash, toGroupInputs(this.model()))),
    onCancel: () => void closeOverlayOutlet(this.router),
    onSuccess: () => void closeOverlayOutlet(this.router),
    onError: (action, error) => {
      const { CREATE_FAILED, UPDATE_FAILED } = GroupChangesMessages;
      // The service has already shown why a group was blocked.
      if (!(error instanceof ServerError))
        this.failures.show(action === 'create' ? CREATE_FAILED : UPDATE_FAILED, error);
    },
  });
  protected readonly isIncomplete = computed(() => {
    const { groupBannerAsset, groupBannerHash, groupCategoryId, groupName } = this.model();
    return !groupName.trim() || !groupCategoryId || !(groupBannerAsset || groupBannerHash);
  });
  protected readonly canSave = computed(
    () => this.fields().valid() && !this.isIncomplete() && this.uploadStatus() === 'VALID',
  );

  /** Loads the data that every form needs, and then the group. */
  protected readonly preparation = signal<'loading' | 'done' | { readonly error: unknown }>(
    'loading',
  );
  protected readonly loadError = computed(() => {
    const preparation = this.preparation();
    if (typeof preparation === 'object') return preparation.error;
    return this.crud.error();
  });
  protected readonly isLoading = computed(
    () => this.preparation() === 'loading' || this.crud.isLoading(),
  );

  ngOnInit(): void {
    void this.init();
  }

  protected async init(): Promise<void> {
    this.preparation.set('loading');
    try {
      await Promise.all([this.roles.getRoles(), this.groups.whenLoaded()]);
      this.preparation.set('done');
    } catch (error) {
      this.preparation.set({ error });
      return;
    }
    await this.crud.init(this.groupHash());
  }

  /** People who belong to only one school create groups for that school. */
  private createModel() {
    const schools = this.schools();
    const school = schools.length === 1 ? schools[0]!.hash : '';
    return newGroupModel(this.roles.roles(), school, this.personHash());
  }

  private async load(hash: string): Promise<GroupRecord> {
    await this.groups.reload();
    if (this.groups.error()) throw this.groups.error();
    const group = requireRecord(this.groups.getGroup(hash));
    await this.groups.dispatchLoadGroupDetails(hash);
    return group;
  }

  private toModel(group: GroupRecord) {
    const owner = ownerOf(this.groups.getGroupDetails(group.hash));
    return toGroupModel(group, owner?.personHash ?? '');
  }

  private async save(isSaved: Promise<boolean>): Promise<void> {
    if (!(await isSaved)) throw new ServerError('The group was not saved');
  }
}
