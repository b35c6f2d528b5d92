import { Component, computed, inject, resource, signal } from '@angular/core';
import { FormField, form } from '@angular/forms/signals';
import type { ScheduledReportType } from '#domain/report/scheduled-report-type.ts';
import { splitIssuedToAndBy } from '#domain/report/split-issued-to-and-by.ts';
import { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { WEEKDAYS } from '#domain/schedule/weekday.ts';
import {
  DeliveryType,
  SisTemplate,
  isTardyReport,
} from '#domain/scheduled-report/scheduled-report-options.ts';
import { ScheduledReportFrequency } from '#domain/scheduled-report/scheduled-report-frequency.ts';
import type { ScheduledReportRecord } from '#domain/scheduled-report/scheduled-report-mappers.ts';
import { BellSchedulePermissionsService } from '#app/school/schedules/bell-schedule-permissions-service.ts';
import { BellSchedulesService } from '#app/school/schedules/bell-schedules-service.ts';
import { TeacherSearchDirective } from '#app/shared/people-data/components/teacher-search-directive.ts';
import { PEOPLE_FILTER } from '#app/shared/reports/report-page-config.ts';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { SystemAlertModalType } from '#ui/alert-modal/system-alert-modal-data.ts';
import { SlCrudFormActionsComponent } from '#ui/crud-form/sl-crud-form-actions-component.ts';
import { byPart } from '#domain/equal/merge-changes.ts';
import { createCrudForm } from '#ui/crud-form/create-crud-form.ts';
import { injectOverlayOutcome } from '#ui/crud-form/inject-overlay-outcome.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { FilterFieldsComponent } from '#ui/filter/filter-fields-component.ts';
import { toPeople } from '#ui/filter/filter-people.ts';
import { FormErrorComponent } from '#ui/form/form-error-component.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MODAL_OVERLAY_DATA } from '#ui/overlay/modal-overlay-config.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import type { FormSelectOption } from '#ui/select/form-select-option.ts';
import type { ReportEditorData, ReportEditorResult } from '../report-actions-service.ts';
import { REPORT_TYPES, peopleKeysOf } from '../report-types.ts';
import { ScheduledReportsMessages } from '../scheduled-reports-messages.ts';
import { ScheduledReportsService } from '../scheduled-reports-service.ts';
import { frequencyHint } from './frequency-hint.ts';
import { injectReportFamilies } from './inject-report-families.ts';
import {
  NEW_REPORT,
  ReportFormError,
  changeDelivery,
  changeFrequency,
  changeType,
  fromReportForm,
  reportSchema,
  toReportForm,
  type ReportForm,
} from './report-form.ts';
import { ReportsEditMessages as Messages } from './reports-edit-messages.ts';

const { Daily, Periodic, Weekly } = ScheduledReportFrequency;

const toOption = (value: string): FormSelectOption => ({ label: value, value });

/** Creates, changes or deletes a scheduled report. */
@Component({
  selector: 'sl-sm-sr-reports-edit',
  imports: [
    FilterFieldsComponent,
    FormErrorComponent,
    FormField,
    FormSelectComponent,
    FormTextInputComponent,
    SlCrudFormActionsComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
    SystemAlertComponent,
    TeacherSearchDirective,
  ],
  templateUrl: './reports-edit-component.html',
  styleUrl: './reports-edit-component.css',
})
export class ReportsEditComponent {
  private readonly bell = inject(BellSchedulePermissionsService);
  private readonly bellService = inject(BellSchedulesService);
  private readonly failures = inject(FailureService);
  private readonly modals = inject(SystemAlertModalService);
  private readonly service = inject(ScheduledReportsService);
  protected readonly data = inject<ReportEditorData>(MODAL_OVERLAY_DATA);

  protected readonly messages = Messages;
  protected readonly newEntry = toOption;
  protected readonly dayOptions = WEEKDAYS.map(toOption);
  protected readonly sisOptions = Object.values(SisTemplate).map(toOption);
  protected readonly methodOptions = [
    { label: Messages.METHOD_EMAIL, value: DeliveryType.EMAIL },
    { label: Messages.METHOD_SFTP, value: DeliveryType.SFTP },
  ];

  protected readonly value = signal(NEW_REPORT);
  /** The backend keeps the password while the host stays the same. */
  protected readonly hasPassword = (): boolean => {
    const record = this.crud.record();
    return (
      !!record?.deliveryType.includes(DeliveryType.SFTP) &&
      record.sftpHost === this.value().sftpHost
    );
  };
  protected readonly fields = form(this.value, reportSchema(this.hasPassword));
  protected readonly families = injectReportFamilies(() => this.value().reportType);

  protected readonly crud = createCrudForm<ScheduledReportRecord, ReportEditorResult, ReportForm>({
    ...injectOverlayOutcome({
      create: Messages.CREATE_ERROR,
      update: Messages.UPDATE_ERROR,
      delete: Messages.DELETE_ERROR,
    }),
    form: this.fields,
    ...(!this.data.id && { discardQuestion: Messages.DELETE_CONFIRM_DISCARD_TITLE }),
    get: async id => (await this.service.get(Number(id))).report,
    onSetForm: report =>
      this.value.set(
        report
          ? toReportForm(report)
          : {
              ...changeType(NEW_REPORT, this.families.firstType() ?? NEW_REPORT.reportType),
              ...this.data.prepopulatedFields,
            },
      ),
    mergers: { filters: byPart },
    create: async () => {
      const report = { ...fromReportForm(this.value()), active: true };
      return { created: (await this.service.create(report)).report };
    },
    update: async report => {
      const changed = { ...report, ...fromReportForm(this.value()) };
      return { updated: (await this.service.update(changed)).report };
    },
    delete: async ({ id }) => {
      await this.service.delete(id);
      return { deleted: id };
    },
    onDelete: () =>
      this.modals.confirm({
        modalType: SystemAlertModalType.WARNING,
        heading: Messages.DELETE_CONFIRM_TITLE,
        message: Messages.DELETE_CONFIRM_DESC,
        closeBtn: Messages.BUTTON_LABEL_CANCEL,
        confirmActionBtn: Messages.BUTTON_LABEL_DELETE,
        isDestructive: true,
      }),
  });

  protected readonly needsSis = computed(() => isTardyReport(this.value().reportType));
  protected readonly isPeriodic = computed(() => this.value().frequency === Periodic);
  protected readonly isWeekly = computed(() => this.value().frequency === Weekly);
  protected readonly hasMethod = (method: 'email' | 'sftp') =>
    this.value().deliveryType.includes(method);

  /** A report for each period can also be edited by users who may not see the periods. */
  private readonly canBePeriodic = computed(
    () =>
      this.needsSis() &&
      (this.bell.isBellScheduleEnabledForCurrentUser() ||
        this.crud.record()?.frequency === Periodic),
  );
  protected readonly frequencyOptions = computed(() => {
    const { FREQUENCY_DAILY, FREQUENCY_PERIODIC, FREQUENCY_WEEKLY } = ScheduledReportsMessages;
    return [
      ...(this.canBePeriodic() ? [{ label: FREQUENCY_PERIODIC, value: Periodic }] : []),
      { label: FREQUENCY_DAILY, value: Daily },
      { label: FREQUENCY_WEEKLY, value: Weekly },
    ];
  });
  protected readonly bellSchedules = resource({
    params: () => this.canBePeriodic() || undefined,
    loader: () => this.bellService.fetchAll(),
  });
  protected readonly bellOptions = computed(() =>
    (this.bellSchedules.hasValue() ? this.bellSchedules.value() : []).map(({ id, name }) => ({
      label: name,
      value: id,
    })),
  );

  /** Reports of overdue items have no hint, since an overdue item may be of any age. */
  protected readonly hint = computed(() => {
    const { reportType, frequency, day, time } = this.value();
    return reportType === 'pbis_cons_overdue' ? '' : frequencyHint(frequency, day, time);
  });

  protected readonly filterFields = computed(() => {
    const { reportType, filters } = this.value();
    const { family } = this.families;
    if (!family.hasValue()) return [];
    const fields = family.value().fields();
    return REPORT_TYPES[reportType].filters.flatMap(key => {
      const people = peopleKeysOf(reportType).flatMap(one => filters[one] ?? []);
      const value = key === PEOPLE_FILTER ? people : filters[key];
      return fields[key] ? { ...fields[key], key, value } : [];
    });
  });
  protected readonly lacksFilter = computed(
    () => this.crud.formState() === 'invalid' && this.fields.filters().invalid(),
  );
  protected readonly invalidText = computed(() => {
    const errors = this.fields().errorSummary();
    const areAll = (wanted: string) => errors.every(({ kind }) => kind === wanted);
    if (areAll(ReportFormError.FILTERS)) return Messages.ERROR_INVALID_FILTERS;
    return areAll(ReportFormError.EMAILS) ? Messages.ERROR_INVALID_EMAILS : Messages.ERROR_GENERIC;
  });

  constructor() {
    void this.crud.init(this.data.id);
  }

  protected async setType(type: ScheduledReportType): Promise<void> {
    this.value.update(form => changeType(form, type));
    try {
      const initial = await this.families.initialFilter(type);
      // The user may have selected another type or changed the filters meanwhile.
      if (!initial || this.value().reportType !== type) return;
      this.value.update(form => ({ ...form, filters: { ...initial, ...form.filters } }));
    } catch (error) {
      this.failures.report(error);
    }
  }

  protected setFrequency(frequency: number): void {
    this.value.update(form => changeFrequency(form, frequency));
  }

  protected setDelivery(methods: readonly DeliveryType[]): void {
    this.value.update(form => changeDelivery(form, methods));
  }

  protected setFilter({ key, value }: { readonly key: string; readonly value: unknown }): void {
    const change = key === PEOPLE_FILTER ? this.splitPeople(value) : { [key]: value };
    this.value.update(form => ({ ...form, filters: { ...form.filters, ...change } }));
  }

  /**
   * The people of a stored filter are known only by their hashes, and stay in the list where they
   * were.
   */
  private splitPeople(value: unknown) {
    const { filters, reportType } = this.value();
    const [to, by] = peopleKeysOf(reportType);
    const recipients = (filters[to] ?? []) as readonly string[];
    const people = toPeople(value).map(({ hash, role }) => ({
      hash,
      role: !role && recipients.includes(hash) ? SorlaRoleType.STUDENT : role,
    }));
    const { issuedTo, issuedBy } = splitIssuedToAndBy(people, reportType);
    return { [to]: issuedTo.map(({ hash }) => hash), [by]: issuedBy.map(({ hash }) => hash) };
  }
}
