/*
 * Edits one link of the profile in an overlay. At the start it takes the link from the user's
 * storage, or a blank one if there is none, and passes it to the crud helper before the form is
 * shown. The fields write to the link signal, and the helper's callbacks send its value to the
 * backend. After a success, the form restarts the stream name on which the profile page reloads,
 * then clears the storage and closes.
 */
import { Component, inject, signal } from '@angular/core';
import { FormField, form, maxLength, pattern, required } from '@angular/forms/signals';
import { Router } from '@angular/router';
import {
  LINK_TITLE,
  LINK_TITLE_MAX_LENGTH,
  WEB_ADDRESS,
  WEB_ADDRESS_MAX_LENGTH,
} from '#domain/sorla-directory/web-address.ts';
import { SlCrudFormActionsComponent } from '#ui/crud-form/sl-crud-form-actions-component.ts';
import { createCrudForm } from '#ui/crud-form/create-crud-form.ts';
import { injectAskToDelete } from '#ui/dialog/inject-ask-to-delete.ts';
import { SlExpansionPanelComponent } from '#ui/expansion-panel/sl-expansion-panel-component.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { closeOverlayOutlet } from '#ui/outlet/close-overlay-outlet.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { StreamManager } from '#ui/stream-manager/stream-manager.ts';
import { UserStorage } from '#app/core/storage/user-storage.ts';
import { SorlaService } from '#app/shared/sorla/sorla-service.ts';
import {
  LINK_FORM_DATA_KEY,
  LINK_ICON_NAMES,
  NEW_LINK,
  type ProfileLink,
  SORLA_LINKS_CHANGED,
} from './sorla-link.ts';
import { SorlaLinkFormMessages as messages } from './sorla-profile-messages.ts';
import { requireRecord } from '#wire/client/require-record.ts';

/**
 * Adds a link to the Sorla's profile, or changes or removes the one that the profile has passed.
 */
@Component({
  selector: 'sl-sorla-link-form',
  imports: [
    FormField,
    FormTextInputComponent,
    SlCrudFormActionsComponent,
    SlExpansionPanelComponent,
    SlIconComponent,
    SlOverlayPrimaryComponent,
  ],
  template: `
    <sl-overlay-primary
      size="small"
      [overlayTitle]="crud.isNew() ? messages.TITLE_ADD : messages.TITLE_EDIT"
      [isLoading]="!isReady()"
      (closeModal)="crud.cancel()"
    >
      <form id="link-form" novalidate (submit)="$event.preventDefault(); crud.submit()">
        <sl-form-text-input inputMode="url" [label]="messages.URL" [formField]="fields.url" />
        <sl-form-text-input
          [label]="messages.TITLE"
          [hint]="link().title.length + ' / ' + titleLength"
          [formField]="fields.title"
        />
        <details slExpansionPanel>
          <span head>
            <sl-icon icon-namespace="sorla.profile" [iconName]="link().icon" />
            {{ messages.CHANGE_ICON }}
          </span>
          <div class="icons">
            @for (name of iconNames; track name) {
              <button
                type="button"
                [attr.aria-label]="name"
                [attr.aria-pressed]="name === link().icon"
                (click)="fields.icon().value.set(name)"
              >
                <sl-icon icon-namespace="sorla.profile" [iconName]="name" />
              </button>
            }
          </div>
        </details>
      </form>
      <ng-template #overlayFooter>
        <sl-crud-form-actions formId="link-form" [crud]="crud" />
      </ng-template>
    </sl-overlay-primary>
  `,
  styleUrl: './sorla-link-form-component.css',
})
export class SorlaLinkFormComponent {
  private readonly askToDelete = injectAskToDelete();
  private readonly failures = inject(FailureService);
  private readonly router = inject(Router);
  /**
   * The profile page provides SorlaProfileService for itself only. This form has its own route, so
   * it saves through the shared service and announces the change by a stream name.
   */
  private readonly sorlaService = inject(SorlaService);
  private readonly storage = inject(UserStorage);
  private readonly streams = inject(StreamManager);

  protected readonly messages = messages;
  protected readonly iconNames = LINK_ICON_NAMES;
  protected readonly titleLength = LINK_TITLE_MAX_LENGTH;
  /**
   * Stays false until the link is in the form. The overlay shows that it's loading until then, so
   * that nobody types into fields that are about to be set.
   */
  protected readonly isReady = signal(false);
  /**
   * The model of the form. It also carries the id, which has no field but is sent along when
   * saving.
   */
  protected readonly link = signal(NEW_LINK);
  protected readonly fields = form(this.link, path => {
    required(path.url, { message: messages.URL_REQUIRED });
    maxLength(path.url, WEB_ADDRESS_MAX_LENGTH, { message: messages.URL_TOO_LONG });
    pattern(path.url, WEB_ADDRESS, { message: messages.URL_INVALID });
    required(path.title, { message: messages.TITLE_REQUIRED });
    // Spaces alone satisfy required, so this pattern reports them with the same message as an
    // empty title.
    pattern(path.title, /\S/, { message: messages.TITLE_REQUIRED });
    maxLength(path.title, LINK_TITLE_MAX_LENGTH, { message: messages.TITLE_TOO_LONG });
    pattern(path.title, LINK_TITLE, { message: messages.TITLE_INVALID });
  });

  /**
   * Connects the form with the backend. Creating and updating use the same call with the whole
   * link, and differ only in its id, which is 0 for a new link.
   */
  protected readonly crud = createCrudForm<ProfileLink>({
    form: this.fields,
    labels: { create: messages.SAVE, update: messages.SAVE, delete: messages.REMOVE },
    // The id has to be a number, because readLink compares strictly and '7' would match no link.
    get: id => this.readLink(Number(id)),
    // Without a link, the form goes back to the blank one.
    onSetForm: link => this.link.set(link ?? NEW_LINK),
    create: () => this.sorlaService.saveSorlaLink(this.link()),
    update: () => this.sorlaService.saveSorlaLink(this.link()),
    delete: ({ id }) => this.sorlaService.removeSorlaLink(id),
    onDelete: () => this.askToDelete(messages.REMOVE_QUESTION, messages.REMOVE),
    onCancel: () => this.close(),
    onSuccess: () => {
      // Not awaited, so the overlay closes at once. If the restart fails, the failure is reported,
      // but the link has been saved or removed all the same.
      this.streams.restartStreams(SORLA_LINKS_CHANGED).catch(this.failures.report);
      this.close();
    },
    onError: (action, error) =>
      this.failures.show(action === 'delete' ? messages.REMOVE_ERROR : messages.SAVE_ERROR, error),
  });

  constructor() {
    // A constructor can't wait, so the form is first rendered while this is still running.
    void this.start();
  }

  private async start(): Promise<void> {
    const link = await this.readHandedLink();
    // A new link has the id 0, which becomes undefined here, while an id such as 7 is passed on.
    // This must finish before isReady is set, or the fields could change under the user's hands.
    await this.crud.init(link.id || undefined, { known: link });
    this.isReady.set(true);
  }

  /**
   * Finds a link by reading the whole profile. If there is no profile, or the link has been
   * removed meanwhile, requireRecord receives undefined.
   */
  private async readLink(id: number): Promise<ProfileLink> {
    const profile = await this.sorlaService.readUserSorla();
    return requireRecord(profile?.links.find(link => link.id === id));
  }

  private async readHandedLink(): Promise<ProfileLink> {
    // The storage is empty if the route was opened by its address instead of from the profile. The
    // form then adds a new link. The cast checks nothing, so this relies on the profile page
    // storing a complete ProfileLink under the key.
    return ((await this.storage.getItem(LINK_FORM_DATA_KEY)) as ProfileLink | null) ?? NEW_LINK;
  }

  /**
   * Ends the form after cancelling as well as after a success. If the stored link stayed, opening
   * the route by its address later would bring it back.
   */
  private close(): void {
    void this.storage.removeItem(LINK_FORM_DATA_KEY);
    void closeOverlayOutlet(this.router);
  }
}
