import { Component, computed, inject, input, signal } from '@angular/core';
import { FormField, form, submit, validate } from '@angular/forms/signals';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { ContentEvents } from '#app/community/content/content-events.ts';
import { GroupsService } from '#app/shared/group-data/groups-service.ts';
import { GroupLinkMessages } from '../groups-messages.ts';
import { linkErrorOf, linkTitleErrorOf, toWebAddress } from './group-link.ts';

const asError = (message: string | undefined) =>
  message === undefined ? undefined : { kind: 'link', message };

/** Adds a web link to the group's files. */
@Component({
  selector: 'sl-group-url-upload-overlay',
  imports: [FormField, FormTextInputComponent, SlBtnComponent, SlOverlayPrimaryComponent],
  template: `
    <sl-overlay-primary size="small" [overlayTitle]="messages.ADD">
      <form id="group-link-form" novalidate (submit)="$event.preventDefault(); save()">
        <sl-form-text-input inputMode="url" [label]="messages.LINK" [formField]="fields.link" />
        @if (hasLink()) {
          <sl-form-text-input
            [label]="messages.TITLE"
            [hint]="messages.TITLE_HINT"
            [formField]="fields.title"
          />
        }
      </form>
      <ng-template #overlayFooter>
        <sl-btn variant="text" (pressed)="overlay.dismiss()">{{ messages.CANCEL }}</sl-btn>
        <sl-btn attrType="submit" attrFormId="group-link-form" [loading]="calls.isRunning()">{{
          messages.SAVE
        }}</sl-btn>
      </ng-template>
    </sl-overlay-primary>
  `,
  styles: `
    form {
      display: grid;
      gap: 1.25rem;
    }
  `,
})
export default class GroupUrlUploadOverlayComponent {
  private readonly events = inject(ContentEvents);
  private readonly service = inject(GroupsService);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  protected readonly calls = injectCallRunner();
  protected readonly overlay = inject(ModalOverlayRef);

  /** Set by the route. */
  readonly groupHash = input.required<string>();

  protected readonly messages = GroupLinkMessages;
  private readonly model = signal({ link: '', title: '' });
  protected readonly hasLink = computed(() => !linkErrorOf(this.model().link));
  protected readonly fields = form(this.model, ({ link, title }) => {
    validate(link, ({ value }) => asError(linkErrorOf(value())));
    validate(title, ({ value }) => asError(linkTitleErrorOf(value())));
  });

  protected async save(): Promise<void> {
    if (this.calls.isRunning()) return;
    await submit(this.fields, {
      action: async () => {
        await this.calls.run(() => this.store(), { failed: this.messages.FAILED, retry: false });
      },
    });
  }

  private async store(): Promise<void> {
    const [groupHash, { link, title }] = [this.groupHash(), this.model()];
    const asset = { url: toWebAddress(link), name: title.trim() };
    const files = await this.service.addGroupFiles(groupHash, [asset]);
    this.events.emitFileUpdateEvent({ groupHash, files });
    this.snackBar.success(this.messages.SAVED);
    this.overlay.close(ModalOverlayActionType.SUBMIT);
  }
}
