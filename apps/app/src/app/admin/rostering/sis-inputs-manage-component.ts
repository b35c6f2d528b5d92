/*
 * Lets the user choose the terms and grades whose classes are synced and returns the choice to the
 * component that opened the overlay. The terms come from the SIS and the grades from
 * GradesService, and each selection starts from the overlay's data, limited to what is offered.
 * Nothing is saved here: submit closes the overlay with both lists, and the opener stores them.
 */
import { Component, computed, inject, linkedSignal, resource } from '@angular/core';
import type { SisSettings } from '#domain/sis/sis-settings.ts';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MODAL_OVERLAY_DATA, ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { GradesService } from '#app/shared/sorla/grades-service.ts';
import { CheckAllComponent } from './check-all-component.ts';
import { ClassRostersMessages } from './class-rosters-messages.ts';
import { SisSettingsService } from './sis-settings-service.ts';
import { SisTermsComponent } from './sis-terms-component.ts';

/**
 * The terms and grades whose classes are synced. An undefined list means that nothing was chosen
 * yet.
 */
export type ClassRosterChoice = Pick<SisSettings, 'termSourcedIds' | 'grades'>;

/** Selects the classes that become user lists. Initially, all are selected. */
@Component({
  selector: 'sl-pr-sis-inputs-manage-component',
  imports: [
    CheckAllComponent,
    SlBtnComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
    SisTermsComponent,
    SystemAlertComponent,
  ],
  templateUrl: './sis-inputs-manage-component.html',
  styles: `
    sl-check-all {
      display: block;
      margin-top: 2rem;
    }
  `,
})
export class SisInputsManageComponent {
  private readonly settings = inject(SisSettingsService);
  private readonly overlay = inject<ModalOverlayRef<ClassRosterChoice>>(ModalOverlayRef);
  private readonly data = inject<ClassRosterChoice>(MODAL_OVERLAY_DATA);
  protected readonly gradesService = inject(GradesService);

  protected readonly texts = ClassRostersMessages;
  /**
   * The loader depends on no signal, so the terms are requested once when the overlay opens.
   */
  protected readonly terms = resource({ loader: () => this.settings.getTermsFromSis() });
  protected readonly isLoading = computed(
    () => this.terms.isLoading() || this.gradesService.isLoading(),
  );

  /**
   * Reading the value of a failed resource throws, hence the check. A failure looks like an empty
   * offer and prevents submitting.
   */
  protected readonly offered = computed(() => (this.terms.hasValue() ? this.terms.value() : []));

  /**
   * With t1 and t2 on offer, a choice of t2 and t9 becomes t2, an undefined one becomes both, and
   * an empty one stays empty. If the offer changes, the selection is computed anew.
   */
  protected readonly chosenTerms = linkedSignal(() =>
    this.offered()
      .map(({ sourcedId }) => sourcedId)
      .filter(id => this.data.termSourcedIds?.includes(id) ?? true),
  );
  /** Without a term, there are no grades to choose from. */
  protected readonly chosenGrades = linkedSignal(() =>
    this.data.termSourcedIds?.length === 0
      ? []
      : this.gradesService.grades().filter(grade => this.data.grades?.includes(grade) ?? true),
  );

  /** Grades that have not loaded would be saved as "none". */
  protected readonly canSubmit = computed(
    () => this.offered().length > 0 && !this.gradesService.error() && !this.isLoading(),
  );

  /**
   * Choosing a term again later doesn't bring the cleared grades back.
   */
  protected chooseTerms(terms: readonly string[]): void {
    this.chosenTerms.set([...terms]);
    if (!terms.length) this.chosenGrades.set([]);
  }

  /**
   * Passes no data, by which the opener recognizes that there is no new choice.
   */
  protected cancel(): void {
    this.overlay.close(ModalOverlayActionType.CLOSE);
  }

  /**
   * Without a selected term, this returns an empty list, not undefined, which would select
   * everything the next time.
   */
  protected submit(): void {
    this.overlay.close(ModalOverlayActionType.SUBMIT, {
      termSourcedIds: this.chosenTerms(),
      grades: this.chosenGrades(),
    });
  }
}
