/*
 * Shows flex time activities in a searchable, sortable table and opens the editor to create,
 * change or copy one. The filters are query parameters; together with the loaded rows they
 * determine the found rows, which the local table then sorts. An admin loads the activities
 * without a person's hash, anybody else with their own. When the editor reports a change, the
 * source loads again while the previous rows stay on screen. A newly created activity is exempt
 * from the filters until these change.
 */
import { Component, computed, inject, linkedSignal, resource } from '@angular/core';
import { QueryParamService } from '#app/core/query-params/query-param-service.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import type { FlexTimeActivity } from '#generated/flex_time';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { SlMobileCardComponent } from '#ui/mobile-card/sl-mobile-card-component.ts';
import { ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { SlPaginatorComponent } from '#ui/paginator/sl-paginator-component.ts';
import { ScrollIntoViewDirective } from '#ui/scroll-target/scroll-into-view-directive.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { SlSortHeaderComponent } from '#ui/sort/sl-sort-header-component.ts';
import { injectReload } from '#ui/stream-manager/inject-reload.ts';
import { formatCount } from '#ui/text/format-count.ts';
import { FtmActivityImgComponent } from '../cards/ftm-activity-img-component.ts';
import { FtmActivityMessages } from '../cards/ftm-activity-messages.ts';
import { FtmTeachersIconComponent } from '../cards/ftm-teachers-icon-component.ts';
import { teacherOptions } from '../teacher-options.ts';
import { createLocalTable } from '../create-local-table.ts';
import { lastLoaded } from '#ui/last-loaded/last-loaded.ts';
import { FlexTimeActivitiesService } from '../shared/flex-time-activities-service.ts';
import { FlexTimePermissionsService } from '../flex-time-permissions-service.ts';
import { FtmActivityEditMessages as Messages } from './edit/ftm-activity-edit-messages.ts';
import { injectActivityEditor } from './inject-activity-editor.ts';

/** The reusable activities that periods offer. Teachers see their own. */
@Component({
  selector: 'sl-ftm-activity-templates',
  imports: [
    FormSelectComponent,
    FormTextInputComponent,
    FtmActivityImgComponent,
    FtmTeachersIconComponent,
    ScrollIntoViewDirective,
    SlBtnComponent,
    SlEmptyStateComponent,
    SlLoadStatusComponent,
    SlMobileCardComponent,
    SlPaginatorComponent,
    SlSortHeaderComponent,
  ],
  providers: [QueryParamService],
  templateUrl: './ftm-activity-templates-component.html',
  styleUrls: ['../ftm-page.css', '../ftm-table.css'],
})
export class FtmActivityTemplatesComponent {
  private readonly media = inject(MediaService);
  private readonly activities = inject(FlexTimeActivitiesService);
  private readonly personHash = inject(AuthInfoService).authPersonHash;
  private readonly query = inject(QueryParamService);
  private readonly openEditor = injectActivityEditor();

  protected readonly messages = Messages;
  protected readonly filterMessages = FtmActivityMessages;
  protected readonly isMobileView = this.media.isMobileView;
  protected readonly isPhone = this.media.isPhone;
  /**
   * Read once when the component is created. It must be set before the source below, whose loader
   * uses it.
   */
  protected readonly isFlexAdmin = inject(FlexTimePermissionsService).isFlexTimeAdmin();
  protected readonly filters = this.query.useQueryParams({ teacher_hash: '', title: '' });

  protected readonly source = resource({
    // A loader is not reactive, so a later change of the hash alone does not load the rows again.
    loader: () => this.activities.fetchAll(this.isFlexAdmin ? undefined : this.personHash()),
  });
  private readonly reload = injectReload(this.source);
  /** The ID of the activity that was created last. It is shown until the filters change. */
  protected readonly newId = linkedSignal({ source: this.filters, computation: () => 0 });
  /** The previous rows stay while they reload or if that fails. */
  protected readonly rows = lastLoaded(this.source);
  /**
   * Built from all loaded rows and not from the found ones. Otherwise choosing one teacher would
   * remove the others from the select.
   */
  protected readonly teachers = computed(() => teacherOptions(this.rows() ?? []));
  /**
   * A row must match both the teacher and the title, and an empty filter matches every row. With
   * the title " Chess ", the text becomes "chess" and finds "Evening Chess Club". The row with the
   * new ID skips both checks, so that a created activity does not vanish behind a filter that is
   * still set.
   */
  private readonly found = computed(() => {
    const { teacher_hash: teacher, title } = this.filters();
    const text = title.trim().toLowerCase();
    return (this.rows() ?? []).filter(
      ({ id, name, createdByPerson }) =>
        id === this.newId() ||
        ((!teacher || createdByPerson?.hash === teacher) && name.toLowerCase().includes(text)),
    );
  });
  /**
   * Sorts the found rows by the creator's last name at first. An activity without a creator is
   * sorted by an empty text instead of failing.
   */
  protected readonly table = createLocalTable(
    this.found,
    {
      name: ({ name }) => name,
      firstName: ({ createdByPerson }) => createdByPerson?.firstName ?? '',
      lastName: ({ createdByPerson }) => createdByPerson?.lastName ?? '',
    },
    { active: 'lastName', direction: 'asc' },
  );

  /**
   * A limit of 0 counts as no limit, just like a missing one.
   */
  protected limitOf({ registrationLimit }: FlexTimeActivity): string {
    return registrationLimit
      ? formatCount(registrationLimit)
      : Messages.TABLE_REGISTRATION_UNLIMITED_LABEL;
  }

  /** On a tablet there is room for what a phone shows after unfolding. */
  protected detailsOf(activity: FlexTimeActivity): string {
    const limit = `${Messages.TABLE_REGISTRATION_LIMIT}: ${this.limitOf(activity)}`;
    // Drops a missing teacher or location together with its separator. Without a location, the
    // text is the teacher, one dot and the limit. The limit is always there, so the text is never
    // empty.
    return [activity.createdByPerson?.name, activity.location, limit].filter(Boolean).join(' · ');
  }

  protected onTeacherSelectChange(hash: string | null): void {
    void this.query.updateQueryParams({ teacher_hash: hash });
  }

  protected setSearchTitle(title: string): void {
    // Replaces the current history entry, because the title changes while the user types.
    // Otherwise the back button would step through the typed texts.
    void this.query.updateQueryParams({ title }, { replaceUrl: true });
  }

  /** Without an activity, the editor creates one. */
  protected async openEditModal(activity?: FlexTimeActivity, copy = false): Promise<void> {
    const outcome = await this.openEditor(activity, copy);
    // Without an outcome nothing has changed, so the rows need no reload.
    if (!outcome) return;
    if (outcome.type === ModalOverlayActionType.CREATE) {
      const newId = outcome.data!.id;
      // Must happen before the reload, so that the new row passes the filters as soon as it
      // arrives.
      this.newId.set(newId);
      this.table.showFirst(({ id }) => id === newId);
    }
    // Runs after every kind of outcome, because the rows are not changed locally after an update
    // or a deletion either.
    this.reload();
  }
}
