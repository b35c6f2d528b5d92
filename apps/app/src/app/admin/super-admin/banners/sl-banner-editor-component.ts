/*
 * Holds one banner as a form value and passes it to the backend service through a shared CRUD
 * form. A change of the hash from the route starts loading, which replaces the form value, and the
 * fields then write each edit back to the same signal. The preview style is derived from that
 * signal, while the font for it is loaded separately after a pause. Submitting first checks the
 * picture and the categories here and only then hands over to the CRUD form.
 */
import {
  Component,
  DestroyRef,
  computed,
  effect,
  inject,
  input,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { FormField, form } from '@angular/forms/signals';
import type { Banner, Banner_Category } from '#generated/banner';
import { loadHeadlineFont } from '#ui/banner/sl-banner-preview-component.ts';
import {
  SystemAlertSnackBarService,
  type SystemAlertSnackbarRef,
} from '#ui/alert/system-alert-snack-bar-service.ts';
import { FormCheckboxComponent } from '#ui/checkbox/form-checkbox-component.ts';
import { SlCrudFormActionsComponent } from '#ui/crud-form/sl-crud-form-actions-component.ts';
import { byPart } from '#domain/equal/merge-changes.ts';
import { createCrudForm } from '#ui/crud-form/create-crud-form.ts';
import { injectOverlayOutcome } from '#ui/crud-form/inject-overlay-outcome.ts';
import { SlExpansionPanelComponent } from '#ui/expansion-panel/sl-expansion-panel-component.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { createHeadlineStyle } from '#ui/headline/create-headline-style.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { FormSliderComponent } from '#ui/slider/form-slider-component.ts';
import { SlFileInputUploadComponent } from '#ui/upload/sl-file-input-upload-component.ts';
import { BannerAdminService, EDITOR_CATEGORIES } from './banner-admin-service.ts';
import { BANNER_TYPES, type BannerFormValue, toBannerForm } from './banner-form.ts';
import { BannerEditorMessages } from './banner-messages.ts';
import { SlAlignmentSelectorComponent } from './sl-alignment-selector-component.ts';
import { SlAnchorSelectorComponent } from './sl-anchor-selector-component.ts';
import { SlTagInputComponent } from './sl-tag-input-component.ts';

/** A headline of this length gets the smallest size in the preview. */
const PREVIEW_LENGTH = 42;

/** In milliseconds. Without a pause, every letter of a font's name would be asked for. */
const FONT_PAUSE = 1000;

/** Adds or changes a banner of the library, with a preview of its headline on the picture. */
@Component({
  selector: 'sl-banner-editor',
  imports: [
    FormCheckboxComponent,
    FormField,
    FormSelectComponent,
    FormSliderComponent,
    FormTextInputComponent,
    SlAlignmentSelectorComponent,
    SlAnchorSelectorComponent,
    SlCrudFormActionsComponent,
    SlExpansionPanelComponent,
    SlLoadStatusComponent,
    SlFileInputUploadComponent,
    SlIconComponent,
    SlOverlayPrimaryComponent,
    SlTagInputComponent,
  ],
  templateUrl: './sl-banner-editor-component.html',
  styleUrl: './sl-banner-editor-component.css',
})
export class SlBannerEditorComponent {
  private readonly banners = inject(BannerAdminService);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  /**
   * The message of the last refused submit. It's kept so that the next attempt or the end of the
   * editor can dismiss it.
   */
  private problem: SystemAlertSnackbarRef | undefined;

  /** Set by the route. Undefined for a new banner. */
  readonly bannerHash = input<string>();

  protected readonly messages = BannerEditorMessages;
  protected readonly types = BANNER_TYPES;
  protected readonly categories = EDITOR_CATEGORIES;
  /**
   * For values stored as a fraction: 0.254 is shown as "25 %".
   */
  protected readonly toPercent = (value: number) => `${Math.round(value * 100)} %`;
  /**
   * For values that are percentages already, so nothing is multiplied.
   */
  protected readonly toSize = (value: number) => `${value} %`;

  /**
   * The only copy of the edited data. The form is a view of this signal, so loading a banner and
   * typing into a field both end up here.
   */
  protected readonly value = signal(toBannerForm());
  protected readonly fields = form(this.value);
  /**
   * Separate from the form value, so the sample text isn't sent to the service with the banner.
   */
  protected readonly previewHeadlineText = signal<string>(BannerEditorMessages.PREVIEW_SAMPLE);
  protected readonly headlineStyle = computed(() =>
    createHeadlineStyle(this.previewHeadlineText(), this.value().headline, PREVIEW_LENGTH),
  );
  /**
   * Undefined until the view has been created, so readers need the optional call.
   */
  private readonly keywords = viewChild(SlTagInputComponent);
  /**
   * Set by a refused submit and not reset afterwards. The error disappears because the computed
   * below also looks at the current categories, and it comes back if the last one is unticked
   * again.
   */
  private readonly lacksCategory = signal(false);
  protected readonly categoriesError = computed(
    () => this.lacksCategory() && !this.value().category.length,
  );

  /**
   * Created in a field initializer because injectOverlayOutcome needs an injection context. It
   * must come after the form, which it takes as an option.
   */
  protected readonly crud = createCrudForm<Banner, unknown, BannerFormValue>({
    ...injectOverlayOutcome(
      { update: BannerEditorMessages.SAVE_FAILED },
      { update: BannerEditorMessages.SAVED },
    ),
    form: this.fields,
    labels: { create: BannerEditorMessages.PUBLISH },
    // A word that is typed but not yet added is missing from the form value, so the form alone
    // wouldn't notice it as a change.
    hasOtherChanges: () => !!this.keywords()?.isTyping(),
    discardQuestion: BannerEditorMessages.LEAVE_QUESTION,
    get: hash => this.banners.get(String(hash)),
    // Replaces the whole value, so nothing from the previously shown banner remains in the fields.
    onSetForm: banner => this.value.set(toBannerForm(banner)),
    mergers: { headline: byPart },
    // The value is read at the time of the call, not when the options are created, so the latest
    // edits are sent.
    create: () => this.banners.add(this.value()),
    update: ({ bannerHash }) => this.banners.update(bannerHash, this.value()),
  });

  constructor() {
    // The snack bar isn't part of this view, so its message has to be dismissed explicitly when
    // the editor goes away.
    inject(DestroyRef).onDestroy(() => this.problem?.dismiss());
    // Runs again if the route sets another hash while the editor stays open. Only the hash is
    // tracked: without untracked, signals read inside init could restart the loading.
    effect(() => {
      const hash = this.bannerHash();
      untracked(() => void this.crud.init(hash));
    });
    // Waits until family and weight have been unchanged for the whole pause. With changes at 0 ms
    // and 400 ms, the cleanup cancels the first timer and the font is asked for once, at 1400 ms.
    // Both values must be read here and not in the timer, since a read in the timer wouldn't be
    // tracked.
    effect(onCleanup => {
      const { fontFamily, fontWeight } = this.fields.headline;
      const font = { fontFamily: fontFamily().value(), fontWeight: fontWeight().value() };
      // A name that is still incomplete may not belong to a font, so a failed load is ignored.
      const load = () => void loadHeadlineFont(font).catch(() => undefined);
      const timer = setTimeout(load, FONT_PAUSE);
      onCleanup(() => clearTimeout(timer));
    });
  }

  /**
   * Reports one problem at a time, in the order picture, then categories. A message from an
   * earlier attempt is dismissed first, so that two never overlap.
   */
  protected submit(): void {
    this.problem?.dismiss();
    // Comes before the test for a missing picture, so an invalid asset is reported as uploading
    // even if the value has no asset yet.
    if (this.fields.asset().invalid()) {
      this.problem = this.snackBar.warning(BannerEditorMessages.UPLOADING);
    } else if (!this.value().asset) {
      this.problem = this.snackBar.warning(BannerEditorMessages.IMAGE_MISSING);
    } else if (!this.value().category.length) {
      // Makes the error appear at the categories too, in addition to the message.
      this.lacksCategory.set(true);
      this.problem = this.snackBar.error(BannerEditorMessages.CATEGORIES_MISSING);
    } else {
      void this.crud.submit();
    }
  }

  /**
   * Removes the category before it may be added, so ticking twice can't create a duplicate.
   * Ticking A in [A, B] gives [B, A]; unticking it gives [B].
   */
  protected categoryToggle(category: Banner_Category, isTicked: boolean): void {
    const others = this.value().category.filter(one => one !== category);
    this.fields.category().value.set(isTicked ? [...others, category] : others);
  }
}
