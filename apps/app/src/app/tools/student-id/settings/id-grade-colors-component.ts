/*
 * Shows a row for each grade with one button for each color, and saves a color as soon as its
 * popover closes with a result. The index of the button, 0 for the background and 1 for the font,
 * travels from the click through the label and the shown color to the half of the pair that is
 * written. A popover closes with a color to set it, with an empty text to reset it, or with
 * undefined to leave everything as it is. Rows are drawn from the settings signal, while writing
 * goes through the setting service.
 */
import type { DialogRef } from '@angular/cdk/dialog';
import { Component, type TemplateRef, inject, input, signal, viewChild } from '@angular/core';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { GradesService } from '#app/shared/sorla/grades-service.ts';
import { SettingService } from '#app/shared/sorla/setting-service.ts';
import { ViewIdService } from '../view-id-service.ts';
import { IdSettingsMessages as Messages } from './id-settings-messages.ts';

/** A background and a font color for each grade. A color that isn't set shows the card's own. */
@Component({
  selector: 'sl-id-grade-colors',
  imports: [FormTextInputComponent, SlBtnComponent, SlLoadStatusComponent],
  template: `
    <h3>{{ messages.GRADE_COLORS }}</h3>
    <sl-load-status failureOnly [source]="grades" [failed]="messages.GRADES_ERROR" />
    @for (grade of grades.grades(); track grade) {
      <div class="row">
        <b>{{ messages.GRADE }} {{ grade }}</b>
        @for (side of messages.GRADE_SIDES; track side) {
          <button
            #swatch
            type="button"
            [attr.aria-label]="grade + ' ' + side"
            [disabled]="disabled()"
            (click)="pick(swatch, grade, $index)"
          >
            <i [style.background-color]="colorOf(grade, $index)"></i>{{ side }}
          </button>
        }
      </div>
    }

    <ng-template #picker let-label let-layer="dialogRef">
      <div class="picker">
        <sl-form-text-input inputType="color" [label]="label" [(value)]="picked" />
        <sl-btn variant="text" size="small" (pressed)="layer.close('')">{{
          messages.RESET
        }}</sl-btn>
        <sl-btn size="small" (pressed)="layer.close(picked())">{{ messages.APPLY }}</sl-btn>
      </div>
    </ng-template>
  `,
  styles: `
    h3 {
      font: var(--sl-type-label-md);
    }
    .row,
    button {
      display: flex;
      align-items: center;
      gap: 0.5rem;
      min-height: 2.75rem;
      font: var(--sl-type-body-sm);
    }
    .row {
      flex-wrap: wrap;
      column-gap: 1rem;
    }
    b {
      flex: 1;
    }
    i {
      width: 1.75rem;
      height: 1.75rem;
      border: 1px solid var(--sl-border-control);
      border-radius: 50%;
    }
    .picker {
      display: flex;
      flex-wrap: wrap;
      justify-content: end;
      gap: 0.75rem 0.5rem;
      width: 200px;
      padding: 1rem 0.75rem 0.75rem;
    }
    sl-form-text-input {
      width: 100%;
    }
  `,
})
export class IdGradeColorsComponent {
  private readonly calls = injectCallRunner();
  private readonly host = inject(OverlayHost);
  private readonly settingService = inject(SettingService);
  private readonly settings = inject(ViewIdService).viewIdSettings;
  private readonly picker = viewChild.required<TemplateRef<unknown>>('picker');

  readonly disabled = input(false);

  protected readonly grades = inject(GradesService);
  protected readonly messages = Messages;
  /**
   * One signal serves the popovers of all buttons, so pick has to fill it before it opens one.
   * Otherwise the input would start with the color picked last, perhaps for another grade.
   */
  protected readonly picked = signal('');

  /**
   * Falls back for each half on its own. With the pair ['#ff0000', ''] for grade 9, side 0 gives
   * '#ff0000' and side 1 gives idFontColor. A grade without an entry gets both colors of the card.
   */
  protected colorOf(grade: string, side: number): string {
    const { idGradeColors, idBackgroundColor, idFontColor } = this.settings();
    const [background = '', font = ''] = idGradeColors[grade] ?? [];
    return side ? font || idFontColor : background || idBackgroundColor;
  }

  protected pick(swatch: HTMLElement, grade: string, side: number): void {
    const label = `${grade} ${Messages.GRADE_SIDES[side]}`;
    this.picked.set(this.colorOf(grade, side));
    const layer: DialogRef<string> = this.host.openPopover<string>(swatch, this.picker(), {
      ariaLabel: label,
      data: label,
    });
    // The CDK completes this stream when the popover closes, so the subscription needs no cleanup.
    layer.closed.subscribe(color => {
      // Compares with undefined rather than testing for a falsy value, because the reset button
      // closes with an empty text and that has to be saved.
      if (color === undefined) return;
      const save = () => this.save(grade, side, color);
      void this.calls.run(save, { failed: Messages.SAVE_ERROR });
    });
  }

  private save(grade: string, side: number, color: string): Promise<void> {
    // Builds the new value from the one the callback receives and replaces a single half, so other
    // grades and the other color stay. Saving '' for side 1 turns ['#ffffff', '#000000'] into
    // ['#ffffff', '']. A pair of two empty texts is shown like a grade without an entry.
    return this.settingService.changeSetting('ID_GRADE_COLORS', all => {
      const [background, font] = all[grade] ?? ['', ''];
      return { ...all, [grade]: side ? [background, color] : [color, font] };
    });
  }
}
