import { Component, inject, input, linkedSignal, output, signal } from '@angular/core';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { SlAutofocusDirective } from '#ui/autofocus/sl-autofocus-directive.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { withReason } from '#ui/failure/failure-reason.ts';
import { SlScrollBoxComponent } from '#ui/list/sl-scroll-box-component.ts';
import { ImportPeopleMessages } from './import-people-messages.ts';
import { type MissingPerson, PeopleImportService } from './people-import-service.ts';

/**
 * Shows the people who were not on an imported list, and offers to archive them. The button for
 * that appears only with the list of their names.
 */
@Component({
  selector: 'sl-archive-summary',
  imports: [SlAutofocusDirective, SlBtnComponent, SlScrollBoxComponent, SystemAlertComponent],
  templateUrl: './archive-summary-component.html',
  styleUrl: './archive-summary-component.css',
})
export class ArchiveSummaryComponent {
  private readonly importService = inject(PeopleImportService);
  private readonly failures = inject(FailureService);

  readonly people = input.required<readonly MissingPerson[]>();
  /**
   * Emits the number of archived people, once all of them were archived or the others are to stay.
   */
  readonly decided = output<{ archived: number }>();

  protected readonly messages = ImportPeopleMessages;
  protected readonly left = linkedSignal(this.people);
  protected readonly canArchive = signal(false);
  protected readonly isArchiving = signal(false);
  protected readonly failure = signal('');

  protected async archive(): Promise<void> {
    this.isArchiving.set(true);
    this.failure.set('');
    try {
      const refused = await this.importService.archivePeople(this.left());
      this.left.set(refused);
      if (refused.length) this.failure.set(ImportPeopleMessages.ARCHIVE_REFUSED(refused.length));
      else this.finish();
    } catch (error) {
      this.failures.report(error);
      this.failure.set(withReason(ImportPeopleMessages.ARCHIVE_ERROR, error));
    } finally {
      this.isArchiving.set(false);
    }
  }

  protected finish(): void {
    this.decided.emit({ archived: this.people().length - this.left().length });
  }
}
