/*
 * Shows the dialog in which a person picks a Sorla, and locks it while the change runs. With the
 * SUPERADMIN permission, a select searches by name at the backend and the loaded Sorlas are listed
 * unfiltered below it; otherwise a choice search narrows that list. Both ways lead to changeSorla,
 * which calls the function from the dialog's data and closes with the facade's current Sorla on
 * success.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { Component, inject, signal } from '@angular/core';
import type { SorlaMinimal } from '#domain/sorla/sorla-minimal.ts';
import { SlChoiceSearchComponent } from '#ui/choice-search/sl-choice-search-component.ts';
import { DialogFrameComponent } from '#ui/dialog/dialog-frame-component.ts';
import { SlPressComponent } from '#ui/press/sl-press-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { HasPermissionPipe } from '#app/session/has-permission-pipe.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { SlLogoComponent } from '#app/session/logo/sl-logo-component.ts';
import { SorlaSwitcherDirective } from './sorla-switcher-directive.ts';
import { SorlaSwitcherMessages } from './sorla-switcher-messages.ts';
import type { SwitchSorlaModalContent } from './sorla-switcher-service.ts';

/** Lists all Sorlas of the person. The dialog closes when the chosen one has loaded. */
@Component({
  selector: 'sl-switch-sorla-modal',
  imports: [
    DialogFrameComponent,
    FormSelectComponent,
    HasPermissionPipe,
    SlChoiceSearchComponent,
    SlLogoComponent,
    SlPressComponent,
    SorlaSwitcherDirective,
  ],
  template: `
    <sl-dialog-frame
      [heading]="data.modalTitle || messages.SWITCH_SORLA"
      [hasCloseIcon]="!data.disableClose && !isOpening()"
    >
      @let findsAll = 'SUPERADMIN' | hasPermission;
      @if (findsAll) {
        <sl-form-select
          sorlaSwitcher
          searchable
          [placeholder]="messages.SEARCH"
          [notFoundText]="search.searchInput() ? messages.SEARCH_EMPTY : messages.SEARCH_HINT"
          [loading]="isOpening()"
          (selectionChanged)="changeSorla($event)"
          #search
        />
      }
      <sl-choice-search [choices]="findsAll ? [] : sorlas()" #own />
      @for (sorla of findsAll ? sorlas() : own.found(); track sorla.hash) {
        <button
          type="button"
          slPress
          [loading]="isOpening()"
          [attr.aria-current]="sorla.hash === current()?.hash || null"
          (pressed)="changeSorla(sorla.hash)"
        >
          <sl-logo [sorla]="sorla" />
          <span>{{ sorla.name }}</span>
        </button>
      }
    </sl-dialog-frame>
  `,
  styles: `
    button {
      display: flex;
      align-items: center;
      gap: 0.75rem;
      min-height: 3.5rem;
      padding: 0.5rem 0.75rem;
      border: 1px solid var(--sl-border);
      border-radius: var(--sl-radius-large);
      font: var(--sl-type-header-xs);
    }
    sl-choice-search,
    sl-form-select,
    button:first-of-type {
      margin-top: 0.5rem;
    }
    button:hover {
      background: var(--sl-bg-hover);
    }
    [aria-current] {
      background: var(--sl-bg-selected);
    }
    sl-logo {
      width: 2.25rem;
      height: 2.25rem;
    }
    span {
      flex: 1;
    }
  `,
})
export class SwitchSorlaModalComponent {
  private readonly dialog = inject<DialogRef<SorlaMinimal>>(DialogRef);
  private readonly sorlaFacade = inject(SorlaFacade);
  /**
   * Brings openSorla along as a function, so that the service can keep the promise of the change
   * and await it even after the dialog has closed.
   */
  protected readonly data = inject<SwitchSorlaModalContent>(DIALOG_DATA);

  protected readonly sorlas = this.sorlaFacade.allSorlas;
  /**
   * Follows the store, so it already holds the new Sorla when changeSorla reads it after a
   * success.
   */
  protected readonly current = this.sorlaFacade.sorlaInfo;
  /**
   * Puts the select and the buttons into their loading state and hides the close icon.
   */
  protected readonly isOpening = signal(false);
  protected readonly messages = SorlaSwitcherMessages;

  protected async changeSorla(sorlaHash: unknown): Promise<void> {
    // The select hands over its value untyped. Anything but a string, such as undefined, starts no
    // change.
    if (typeof sorlaHash !== 'string') return;
    this.isOpening.set(true);
    // While the Sorla is changing, the page below still shows the previous one, so the dialog must
    // stay.
    this.dialog.disableClose = true;
    // The result is false if the person keeps their unsaved changes, if the change fails or if a
    // later one replaces it. The dialog then stays open for another choice.
    if (await this.data.openSorla(sorlaHash)) this.dialog.close(this.current());
    // Goes back to what the opener asked for: a dialog that requires a choice stays locked,
    // another can be dismissed again. After a success this no longer matters, since the dialog is
    // already closed.
    this.dialog.disableClose = this.data.disableClose;
    this.isOpening.set(false);
  }
}
