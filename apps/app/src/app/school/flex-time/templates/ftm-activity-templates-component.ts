import { Component, computed, inject, resource } from '@angular/core';
import { QueryParamService } from '#app/core/query-params';
import { AuthInfoService } from '#app/session';
import type { FlexTimeActivity } from '#generated/flex_time';
import { SlBtnComponent } from '#ui/button';
import { SlEmptyStateComponent } from '#ui/empty-state';
import { FormTextInputComponent } from '#ui/form';
import { SlLoadStatusComponent } from '#ui/load-status';
import { MediaService } from '#ui/media';
import { SlMobileCardComponent } from '#ui/mobile-card';
import { SlPaginatorComponent } from '#ui/paginator';
import { FormSelectComponent } from '#ui/select';
import { SlSortHeaderComponent } from '#ui/sort';
import { FtmActivityImgComponent } from '../cards/ftm-activity-img-component.ts';
import { FtmActivityMessages } from '../cards/ftm-activity-messages.ts';
import { FtmTeachersIconComponent } from '../cards/ftm-teachers-icon-component.ts';
import { teacherOptions } from '../cards/teacher-options.ts';
import { createLocalTable } from '../create-local-table.ts';
import { lastLoaded } from '#ui/last-loaded';
import { FlexTimeActivitiesService } from '../shared/flex-time-activities-service.ts';
import { FlexTimePermissionsService } from '../shared/flex-time-permissions-service.ts';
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
  private readonly activities = inject(FlexTimeActivitiesService);
  private readonly personHash = inject(AuthInfoService).authPersonHash;
  private readonly query = inject(QueryParamService);
  private readonly openEditor = injectActivityEditor();

  protected readonly messages = Messages;
  protected readonly filterMessages = FtmActivityMessages;
  protected readonly isMobileView = inject(MediaService).isMobileView;
  protected readonly isFlexAdmin = inject(FlexTimePermissionsService).isFlexTimeAdmin();
  protected readonly filters = this.query.useQueryParams({ teacher_hash: '', title: '' });

  protected readonly source = resource({
    loader: () => this.activities.fetchAll(this.isFlexAdmin ? undefined : this.personHash()),
  });
  /** They stay while they reload, or fail to. */
  protected readonly rows = lastLoaded(this.source);
  protected readonly teachers = computed(() => teacherOptions(this.rows() ?? []));
  private readonly found = computed(() => {
    const { teacher_hash: teacher, title } = this.filters();
    const text = title.trim().toLowerCase();
    return (this.rows() ?? []).filter(
      ({ name, createdByPerson }) =>
        (!teacher || createdByPerson?.hash === teacher) && name.toLowerCase().includes(text),
    );
  });
  protected readonly table = createLocalTable(
    this.found,
    {
      name: ({ name }) => name,
      firstName: ({ createdByPerson }) => createdByPerson?.firstName ?? '',
      lastName: ({ createdByPerson }) => createdByPerson?.lastName ?? '',
    },
    { active: 'lastName', direction: 'asc' },
  );

  protected onTeacherSelectChange(hash: string | null): void {
    void this.query.updateQueryParams({ teacher_hash: hash });
  }

  protected setSearchTitle(title: string): void {
    void this.query.updateQueryParams({ title }, { replaceUrl: true });
  }

  /** Without an activity the editor creates one. */
  protected async openEditModal(activity?: FlexTimeActivity, copy = false): Promise<void> {
    if (await this.openEditor(activity, copy)) this.source.reload();
  }
}
