import { Component, computed, inject, resource, signal, viewChild } from '@angular/core';
import { FormField, apply, form, validate } from '@angular/forms/signals';
import { addYears } from 'date-fns';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { MembershipListTableComponent } from '#app/shared/membership-list/components/membership-list-table-component.ts';
import { TeacherSearchDirective } from '#app/shared/people-data/components/teacher-search-directive.ts';
import type { MembershipListRecord } from '#domain/membership-list/membership-list-record.ts';
import { hasPeriodEnded } from '#domain/flex-time/flex-period.ts';
import { NO_TEACHERS } from '#domain/flex-time/flex-time-rights.ts';
import { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import type { FlexTimeActivity } from '#generated/flex_time';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { SystemAlertModalType } from '#ui/alert-modal/system-alert-modal-data.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlCrudFormActionsComponent } from '#ui/crud-form/sl-crud-form-actions-component.ts';
import { createCrudForm } from '#ui/crud-form/create-crud-form.ts';
import { injectOverlayOutcome } from '#ui/crud-form/inject-overlay-outcome.ts';
import { injectAskToDelete } from '#ui/dialog/inject-ask-to-delete.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { unlessTooLate } from '#ui/failure/failure-reason.ts';
import { FormErrorComponent } from '#ui/form/form-error-component.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MODAL_OVERLAY_DATA } from '#ui/overlay/modal-overlay-config.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { FormRestrictionInputComponent } from '#ui/restriction/form-restriction-input-component.ts';
import { mergeRestrictions } from '#ui/restriction/merge-restrictions.ts';
import type { RestrictionValue } from '#ui/restriction/restriction-kinds.ts';
import { requireCondition } from '#ui/restriction/require-condition.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { injectActivityQrViewer } from '../../shared/inject-activity-qr-viewer.ts';
import { FlexTimeActivitiesService } from '../../shared/flex-time-activities-service.ts';
import { FlexTimeActivityInstanceService } from '../../flex-time-activity-instance-service.ts';
import { FlexTimePermissionsService } from '../../flex-time-permissions-service.ts';
import {
  type ActivityFormValue,
  activityFormSchema,
  fromActivityForm,
  toActivityForm,
} from './activity-form.ts';
import { FormImageSelectComponent } from './form-image-select-component.ts';
import { FtmActivityEditMessages as Messages } from './ftm-activity-edit-messages.ts';
import { injectOwnLists } from './inject-own-lists.ts';

export interface ActivityEditData {
  /** Absent for a new activity. */
  readonly id?: number | undefined;
  /** Creates a copy of the activity with this ID. */
  readonly copy?: boolean;
}

const BANNER_PAGE = 20;

/** Creates, copies, changes or deletes an activity. Closes with CREATE, SUBMIT or DELETE. */
@Component({
  selector: 'sl-ftm-activity-edit',
  imports: [
    FormErrorComponent,
    FormField,
    FormImageSelectComponent,
    FormRestrictionInputComponent,
    FormSelectComponent,
    FormTextInputComponent,
    FormToggleComponent,
    MembershipListTableComponent,
    SlBtnComponent,
    SlCrudFormActionsComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
    TeacherSearchDirective,
  ],
  templateUrl: './ftm-activity-edit-component.html',
  styleUrl: '../../ftm-form.css',
})
export class FtmActivityEditComponent {
  private readonly activities = inject(FlexTimeActivitiesService);
  private readonly askToDelete = injectAskToDelete();
  private readonly auth = inject(AuthInfoService);
  private readonly data = inject(MODAL_OVERLAY_DATA) as ActivityEditData;
  private readonly failures = inject(FailureService);
  private readonly instances = inject(FlexTimeActivityInstanceService);
  private readonly modals = inject(SystemAlertModalService);
  private readonly ownLists = injectOwnLists();
  protected readonly openQrViewer = injectActivityQrViewer();

  protected readonly messages = Messages;
  protected readonly isAdmin = inject(FlexTimePermissionsService).isFlexTimeAdmin();
  protected readonly restrictionListType = MembershipListType.FLEX_RESTRICTION_LIST;
  protected readonly excludedRoles = NO_TEACHERS;

  protected readonly value = signal(toActivityForm());
  /** The state of the photo's upload, which starts as soon as the photo is chosen. */
  protected readonly uploadStatus = signal('VALID');
  private readonly restrictionInput = viewChild(FormRestrictionInputComponent);
  protected readonly fields = form(this.value, path => {
    apply(path, activityFormSchema);
    requireCondition(path, this.restrictionInput);
    validate(path.banner, () =>
      this.uploadStatus() === 'INVALID' ? { kind: 'uploadFailed' } : undefined,
    );
  });

  protected readonly storedTeacher = computed(() => {
    const { hash, name } = this.crud.source()?.createdByPerson ?? {};
    return hash && name ? { label: name, value: hash } : undefined;
  });

  protected readonly types = resource({ loader: () => this.activities.getFlexTimeActivityTypes() });
  protected readonly typeOptions = computed(() =>
    (this.types.hasValue() ? this.types.value() : []).map(({ id, name }) => ({
      label: name,
      value: id,
    })),
  );

  protected readonly banners = resource({ loader: () => this.activities.getBannerList() });
  private readonly bannerCount = signal(BANNER_PAGE);
  /** The loaded pages of the library, and the selected banner even if it isn't on them. */
  protected readonly shownBanners = computed(() => {
    if (this.crud.formState() === 'loading' || this.banners.isLoading()) return undefined;
    const all = this.banners.hasValue() ? this.banners.value() : [];
    const chosen = this.crud.source()?.asset;
    return all.filter(
      ({ bannerHash }, index) =>
        index < this.bannerCount() ||
        (chosen?.case === 'bannerHash' && chosen.value === bannerHash),
    );
  });

  protected readonly teacherList = computed(() => {
    const id = this.value().teacherListId;
    return [id ? { id } : { type: MembershipListType.FLEX_TIME_TEACHER_LIST }];
  });
  /** The main teacher is listed with the others, but can't be removed. */
  protected readonly teacherMetadata = computed(() => {
    const hash = this.value().teacherHash;
    return hash ? { [hash]: { teacherType: Messages.MAIN_TEACHER, disabled: true } } : undefined;
  });

  protected readonly crud = createCrudForm<FlexTimeActivity, unknown, ActivityFormValue>({
    ...injectOverlayOutcome({
      create: Messages.SNACKBAR_CREATE_ERROR,
      update: unlessTooLate(Messages.SNACKBAR_UPDATE_ERROR, Messages.OTHER_SCHOOL),
      delete: Messages.SNACKBAR_DELETE_ERROR,
    }),
    form: this.fields,
    labels: { create: Messages.MODAL_CREATE_BTN, update: Messages.MODAL_UPDATE_BTN },
    get: async id => {
      const activity = await this.activities.fetch(Number(id));
      return this.data.copy ? this.toCopy(activity) : activity;
    },
    onSetForm: activity => {
      const form = toActivityForm(activity);
      const isOwn = !this.isAdmin && (!activity || this.data.copy);
      this.value.set(isOwn ? { ...form, teacherHash: this.auth.authPersonHash() } : form);
    },
    mergers: { restriction: mergeRestrictions },
    create: (): Promise<FlexTimeActivity> => this.save(this.crud.source()),
    update: activity => this.save(activity),
    delete: ({ id }) => this.activities.archive(id),
    onDelete: () => this.mayDelete(),
  });
  protected readonly title =
    this.data.id && !this.data.copy ? Messages.MODAL_EDIT_TITLE : Messages.MODAL_ADD_TITLE;

  constructor() {
    void this.crud.init(this.data.id, { asCopy: !!this.data.copy });
  }

  protected showMoreBanners(): void {
    const all = this.banners.hasValue() ? this.banners.value().length : 0;
    if (this.bannerCount() < all) this.bannerCount.update(count => count + BANNER_PAGE);
  }

  protected onMembershipListChange({ id, listType }: MembershipListRecord): void {
    if (!id || listType !== MembershipListType.FLEX_TIME_TEACHER_LIST) return;
    if (id !== this.value().teacherListId) this.ownLists.add(id);
    this.fields.teacherListId().value.set(id);
  }

  protected setRestriction(restriction: RestrictionValue | undefined): void {
    const id = restriction?.membershipListId;
    if (id && id !== this.crud.source()?.restriction?.membershipListId) this.ownLists.add(id);
    this.value.update(value => ({ ...value, restriction }));
  }

  /**
   * Creates copies of the activity's lists. If two activities shared a list, a change to one would
   * affect the other.
   */
  private async toCopy(activity: FlexTimeActivity): Promise<FlexTimeActivity> {
    const { teacherListId, restriction, name } = activity;
    const copyOf = async (id = 0) => (id ? this.ownLists.copy(id) : undefined);
    const lists = [copyOf(teacherListId), copyOf(restriction?.membershipListId)] as const;
    const [teachers, people] = await Promise.all(lists);
    return {
      ...activity,
      id: 0,
      name: Messages.CLONE_NAME(name),
      teacherListId: teachers?.listId ?? 0,
      restrictionId: 0,
      restriction: restriction && {
        ...restriction,
        id: 0,
        membershipListId: people?.listId ?? 0,
        membershipList: people,
      },
    };
  }

  private async save(stored?: FlexTimeActivity): Promise<FlexTimeActivity> {
    const activity = fromActivityForm(this.value(), stored);
    const saved = await this.activities.upsertActivity(activity);
    this.ownLists.keep(activity.teacherListId);
    this.ownLists.keep(activity.restriction?.membershipListId ?? 0);
    return saved;
  }

  /** Past periods keep a deleted activity, but coming ones would lose it. */
  private async mayDelete(): Promise<boolean> {
    const now = new Date();
    try {
      const planned = await this.instances.fetchAll({
        startDate: now,
        endDate: addYears(now, 1),
        activityTemplateId: this.data.id,
      });
      if (planned.every(({ period }) => hasPeriodEnded(period!, now))) {
        return await this.askToDelete(
          Messages.DIALOG_CONFIRM_DELETE,
          Messages.DIALOG_CONFIRM_DELETE_BTN,
        );
      }
      await this.modals.open({
        modalType: SystemAlertModalType.WARNING,
        heading: Messages.DIALOG_CONFIRM_UNABLE_TO_DELETE,
        closeBtn: Messages.DIALOG_CONFIRM_UNABLE_TO_DELETE_BTN,
      });
    } catch (error) {
      this.failures.show(Messages.SNACKBAR_DELETE_ERROR, error);
    }
    return false;
  }
}
