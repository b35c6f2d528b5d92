/*
 * Loads the join code once when the component is created and shows it, or shows a button if the
 * loaded value is empty. The button asks the service for a new code and writes the answer straight
 * into the resource, so the template switches to the code without reading it again. While loading
 * or after a failed load there is no value, and the button stays hidden.
 */
import { Component, inject, resource } from '@angular/core';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { SorlaService } from '#app/shared/sorla/sorla-service.ts';
import { SorlaManagerSettingsMessages } from './sorla-manager-settings-messages.ts';

/** The code with which people join the Sorla by themselves, or a button that creates one. */
@Component({
  selector: 'sl-sm-join-code',
  imports: [SlBtnComponent, SlLoadStatusComponent],
  template: `
    <sl-load-status [source]="code" [failed]="texts.JOIN_CODE_ERROR" />
    @if (code.hasValue()) {
      <span>{{ code.value() ? texts.JOIN_CODE : texts.NO_JOIN_CODE }}</span>
      @if (code.value(); as value) {
        <strong class="header-sm">{{ value }}</strong>
      } @else {
        <sl-btn variant="outlined" [loading]="calls.isRunning()" (pressed)="create()">
          {{ texts.CREATE_JOIN_CODE }}
        </sl-btn>
      }
    }
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: 1rem;
      font: var(--sl-type-body-sm);
    }
    sl-btn {
      flex: none;
    }
  `,
})
export class JoinCodeComponent {
  private readonly sorlaService = inject(SorlaService);

  protected readonly texts = SorlaManagerSettingsMessages;
  protected readonly calls = injectCallRunner();
  /**
   * The loader has no parameters, so no signal makes it run again.
   */
  protected readonly code = resource({ loader: () => this.sorlaService.readJoinCode() });

  protected create(): void {
    // `set` runs only after the call has succeeded. If the call fails, the resource keeps its
    // empty value and the button stays, so the user can press it again.
    const create = async () => this.code.set(await this.sorlaService.createJoinCode());
    void this.calls.run(create, { failed: SorlaManagerSettingsMessages.CREATE_JOIN_CODE_ERROR });
  }
}
