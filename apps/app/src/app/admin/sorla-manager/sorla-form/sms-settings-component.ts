import { DecimalPipe } from '@angular/common';
import { Component, computed, inject, input, linkedSignal, resource } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import type { SmsDetails } from '#generated/sms_admin';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlExpansionPanelComponent } from '#ui/expansion-panel/sl-expansion-panel-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { SmsAdminService, isSmsCount } from './sms-admin-service.ts';
import { SmsBlockDialogComponent } from './sms-block-dialog-component.ts';
import { SmsMessages as messages } from './sorla-form-messages.ts';

/** Shows and changes a Sorla's quota of text messages. Changes are saved at once. */
@Component({
  selector: 'sl-sms-settings',
  imports: [
    DecimalPipe,
    FormTextInputComponent,
    SlBtnComponent,
    SlExpansionPanelComponent,
    SlLoadStatusComponent,
  ],
  template: `
    <sl-load-status failureOnly [source]="details" [failed]="messages.LOAD_ERROR" />
    @if (details.hasValue()) {
      @let quota = details.value();
      <details open [slExpansionPanel]="messages.TITLE">
        <div class="row">
          <p>
            {{ messages.MESSAGES }}
            <b>{{ quota.currentSendCount | number }}/{{ quota.maxSendCount | number }}</b>
          </p>
          <sl-btn
            variant="outlined"
            size="small"
            [disabled]="calls.isRunning()"
            (pressed)="addBlock(quota)"
          >
            {{ messages.ADD_BLOCK }}
          </sl-btn>
        </div>
        <details [slExpansionPanel]="messages.ADVANCED">
          <div class="row">
            <sl-form-text-input
              inputType="number"
              [min]="0"
              [label]="messages.MAXIMUM"
              [hint]="messages.MAXIMUM_HINT"
              [externalError]="isValid() ? undefined : messages.NOT_A_COUNT"
              [(value)]="maximum"
            />
            <sl-btn
              variant="outlined"
              [disabled]="calls.isRunning() || !isValid() || maximum() === quota.maxSendCount"
              (pressed)="saveMaximum()"
            >
              {{ messages.SAVE }}
            </sl-btn>
          </div>
        </details>
      </details>
    }
  `,
  styles: `
    .row {
      display: grid;
      grid-template-columns: 1fr auto;
      align-items: baseline;
      gap: 1rem;
      padding-block: 0.75rem;
    }
  `,
})
export class SmsSettingsComponent {
  private readonly host = inject(OverlayHost);
  private readonly sms = inject(SmsAdminService);
  protected readonly calls = injectCallRunner();

  readonly sorlaHash = input.required<string>();

  protected readonly messages = messages;
  protected readonly details = resource({
    params: this.sorlaHash,
    loader: ({ params: hash }) => this.sms.getDetails(hash),
  });
  private readonly storedMaximum = computed(() =>
    this.details.hasValue() ? this.details.value().maxSendCount : null,
  );
  protected readonly maximum = linkedSignal(this.storedMaximum);
  protected readonly isValid = computed(() => isSmsCount(this.maximum()));

  protected async addBlock(data: SmsDetails): Promise<void> {
    const dialog = this.host.openDialog<number>(SmsBlockDialogComponent, { data });
    const size = await firstValueFrom(dialog.closed);
    if (size) this.save(() => this.sms.addMessageBlock(this.sorlaHash(), size));
  }

  protected saveMaximum(): void {
    const maximum = this.maximum()!;
    this.save(() => this.sms.setMaxSendCount(this.sorlaHash(), maximum));
  }

  private save(call: () => Promise<SmsDetails>): void {
    void this.calls.run(async () => this.details.set(await call()), {
      failed: messages.SAVE_ERROR,
    });
  }
}
