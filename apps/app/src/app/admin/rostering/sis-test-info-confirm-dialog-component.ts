import { DIALOG_DATA } from '@angular/cdk/dialog';
import { Component, inject } from '@angular/core';
import type { TestSISResponse } from '#generated/sis';
import { DialogFrameComponent } from '#ui/dialog/dialog-frame-component.ts';
import { readSisTest } from './read-sis-test.ts';
import { SisTestMessages } from './sis-test-messages.ts';

/** The result of a connection test, in the words of the SIS. */
@Component({
  selector: 'sl-pr-sis-test-info-confirm-dialog',
  imports: [DialogFrameComponent],
  template: `
    <sl-dialog-frame [heading]="report.heading" [message]="report.tip">
      @if (data.schoolInfos.length) {
        <table>
          <tr>
            <th>{{ texts.SCHOOL_ID }}</th>
            <th>{{ texts.SCHOOL_NAME }}</th>
          </tr>
          @for (school of data.schoolInfos; track school.id) {
            <tr>
              <td>{{ school.id }}</td>
              <td>{{ school.name }}</td>
            </tr>
          }
        </table>
      }
      @if (report.output; as output) {
        <pre tabindex="0">{{ output }}</pre>
      }
    </sl-dialog-frame>
  `,
  styles: `
    table {
      border-collapse: collapse;
      text-align: left;
    }
    th {
      font: var(--sl-type-label-xs);
      color: var(--sl-text-muted);
    }
    :is(th, td) {
      padding: 0.25rem 1rem 0.25rem 0;
    }
    pre {
      max-height: 18rem;
      margin: 0;
      padding: 0.75rem;
      overflow: auto;
      border-radius: var(--sl-radius-medium);
      background: var(--sl-bg-sunken);
      font-size: 0.75rem;
      white-space: pre-wrap;
      overflow-wrap: anywhere;
    }
  `,
})
export class SisTestInfoConfirmDialogComponent {
  protected readonly data = inject<TestSISResponse>(DIALOG_DATA);
  protected readonly report = readSisTest(this.data);
  protected readonly texts = SisTestMessages;
}
