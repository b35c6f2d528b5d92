/*
 * Collects photos, a description and tags in a signal form and sends them to the gallery as one
 * call. `scope` resolves the gallery from which the form was opened, and its hashes are merged
 * with the tags the user picks. A submit runs through `add`, which checks the form and reports
 * failures, and then `addPhotos`, which builds the request and closes the overlay. The form can't
 * be sent from the button until `scope` has a value.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { FormField, form, submit, validate } from '@angular/forms/signals';
import { format } from 'date-fns';
import { ContentType } from '#domain/content/content-type.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { SlTagComponent } from '#ui/tag/sl-tag-component.ts';
import { SlFileInputUploadManyComponent } from '#ui/upload/sl-file-input-upload-many-component.ts';
import { MentionSearchService } from '#app/community/mentions/mention-search-service.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';
import { AddPhotoMessages, GalleryMessages } from '../gallery-messages.ts';
import { injectGalleryScope } from '../inject-gallery-scope.ts';
import { GalleryService } from '../gallery-service.ts';
import { GalleryContentSearchService } from './gallery-content-search-service.ts';
import { SlTagSearchComponent, type TagOption } from './sl-tag-search-component.ts';

/**
 * People and groups are picked in one field, so each tag carries its type and `addPhotos` can
 * separate them again.
 */
interface MentionTag extends TagOption {
  readonly type: 'person' | 'group' | 'event';
}

/** Adds photos to the gallery of the Sorla, a group or an event. */
@Component({
  selector: 'sl-add-gallery-photo',
  imports: [
    FormField,
    FormTextInputComponent,
    SlBtnComponent,
    SlFileInputUploadManyComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
    SlTagComponent,
    SlTagSearchComponent,
  ],
  template: `
    <sl-overlay-primary [overlayTitle]="messages.TITLE" [isChanged]="isChanged()">
      <sl-load-status [source]="scope" [failed]="galleryMessages.LOAD_FAILED" />
      <form id="add-photo-form" novalidate (submit)="$event.preventDefault(); add()">
        <sl-file-input-upload-many [formField]="fields.imageAssets" />
        <sl-form-text-input
          inputType="textarea"
          [label]="messages.DESCRIPTION"
          [formField]="fields.description"
        />
        @if (presetName()) {
          <p>
            {{ messages.WILL_APPEAR }} <sl-tag color="blue">{{ presetName() }}</sl-tag>
          </p>
        }
        <sl-tag-search
          [placeholder]="messages.TAGS"
          [search]="findMentions"
          [formField]="fields.mentions"
        />
        <sl-tag-search
          [placeholder]="messages.EVENTS"
          [search]="findEvents"
          [formField]="fields.events"
        />
      </form>
      <ng-template #overlayFooter>
        <sl-btn variant="text" (pressed)="overlay.dismiss()">{{ messages.CANCEL }}</sl-btn>
        <sl-btn
          attrType="submit"
          attrFormId="add-photo-form"
          [disabled]="!fields().valid() || !scope.hasValue()"
          [loading]="calls.isRunning()"
          >{{ messages.ADD }}</sl-btn
        >
      </ng-template>
    </sl-overlay-primary>
  `,
  styles: `
    form {
      display: grid;
      gap: 1.25rem;
    }
    p {
      margin: 0;
      color: var(--sl-text-muted);
    }
  `,
})
export default class AddGalleryPhotoComponent {
  private readonly content = inject(GalleryContentSearchService);
  private readonly gallery = inject(GalleryService);
  private readonly groups = inject(GroupsFacade);
  private readonly mentionSearch = inject(MentionSearchService);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  protected readonly calls = injectCallRunner();
  protected readonly overlay = inject(ModalOverlayRef);

  // Set by the route.
  readonly eventContextHash = input<string>();
  readonly groupHash = input<string>();

  protected readonly messages = AddPhotoMessages;
  protected readonly galleryMessages = GalleryMessages;
  private readonly model = signal({
    imageAssets: [] as readonly string[],
    description: '',
    mentions: [] as readonly MentionTag[],
    events: [] as readonly TagOption[],
  });
  /**
   * At least one photo is the only requirement; the description and both tag fields may stay
   * empty.
   */
  protected readonly fields = form(this.model, path =>
    validate(path.imageAssets, ({ value }) => (value().length ? undefined : { kind: 'required' })),
  );
  private readonly isAdded = signal(false);
  /**
   * The form stays dirty after a successful save, so `isAdded` is needed to stop the overlay from
   * treating it as unsaved.
   */
  protected readonly isChanged = computed(() => this.fields().dirty() && !this.isAdded());

  /**
   * Photos belong to a gallery only by their tags, so the gallery from which the form was opened is
   * always tagged.
   */
  protected readonly scope = injectGalleryScope(() => ({
    eventContextHash: this.eventContextHash(),
    groupHash: this.groupHash(),
  }));
  /**
   * Names the gallery that will be tagged anyway. The title of an event wins over the name of its
   * group, and the line stays hidden while `scope` has no value or neither name is known.
   */
  protected readonly presetName = computed(() => {
    if (!this.scope.hasValue()) return undefined;
    const { event, groupHash } = this.scope.value();
    return event?.contentTagTitle ?? this.groups.getGroup(groupHash)?.name;
  });

  /**
   * An arrow function, because the tag search receives it as an input and calls it without this
   * component.
   */
  protected readonly findMentions = async (text: string): Promise<MentionTag[]> => {
    const found = await this.mentionSearch.findMentionables(text, {
      searchPeople: true,
      searchGroups: true,
    });
    // People pass unfiltered. Groups are offered only if the user may add photos to them, so a
    // group found by name can still be missing from the options.
    return found
      .filter(
        ({ type, hash }) =>
          type !== 'group' || this.groups.may('addPhotos', this.groups.getGroup(hash)),
      )
      .map(({ type, hash, displayName: name, imageUrl }) => ({ type, hash, name, imageUrl }));
  };

  /**
   * Events have their own search and field. The starting day goes into the context label, which
   * tells apart events that share a title, such as a yearly one.
   */
  protected readonly findEvents = async (query: string): Promise<TagOption[]> => {
    const found = await this.content.findContent({ query, contentType: ContentType.EVENT });
    return found.map(({ contentHash: hash, previewTitle: name, imageUrl, day }) => ({
      hash,
      name,
      imageUrl,
      contextLabel: day && format(day, 'MMM d, y'),
    }));
  };

  protected async add(): Promise<void> {
    // `submit` runs the callback only if the form is valid, so `addPhotos` can count on at least
    // one photo.
    await submit(this.fields, async () => {
      await this.calls.run(() => this.addPhotos(), { failed: this.messages.FAILED, retry: false });
    });
  }

  /**
   * Order matters here: the form is marked as added and the overlay closed only after the call has
   * resolved. If it fails, both steps are skipped and the user's input stays in the open form.
   */
  private async addPhotos(): Promise<void> {
    const { imageAssets, description, mentions, events } = this.model();
    // The `!` relies on the add button being disabled until `scope` has a value.
    const { groupHash, contentHash } = this.scope.value()!;
    const hashesOf = (type: MentionTag['type']) =>
      mentions.filter(tag => tag.type === type).map(({ hash }) => hash);
    // The hashes from `scope` come first and are deduplicated, so picking the preset group again
    // doesn't tag it twice.
    const hasPassed = await this.gallery.addPhoto({
      imageAssets,
      description: toHtml(description.trim()),
      taggedPeople: hashesOf('person'),
      taggedGroups: distinct(groupHash, ...hashesOf('group')),
      taggedContent: distinct(contentHash, ...events.map(({ hash }) => hash)),
    });
    // Must come before `close`, so that `isChanged` is already false when the overlay is asked to
    // close.
    this.isAdded.set(true);
    // The notice about a blocked photo stays above the page.
    if (hasPassed) this.snackBar.success(this.messages.ADDED(imageAssets.length));
    this.overlay.close(ModalOverlayActionType.CLOSE);
  }
}

/**
 * Drops empty and undefined hashes and keeps the first of each duplicate: 'g1', 'g2', 'g1' becomes
 * 'g1', 'g2'. A gallery without a group or event therefore adds no blank tag.
 */
const distinct = (...hashes: string[]) => [...new Set(hashes.filter(Boolean))];

/**
 * Turns typed text into HTML that shows the same characters. "a < b" followed by "c" on the next
 * line becomes "a &lt; b<br>c", and an empty text stays empty.
 */
function toHtml(text: string): string {
  const lines = text.split('\n').map(line => {
    const element = document.createElement('p');
    // Setting the text and reading back `innerHTML` lets the browser escape markup characters. The
    // line breaks are added only afterwards, or they would be escaped too.
    element.textContent = line;
    return element.innerHTML;
  });
  return lines.join('<br>');
}
