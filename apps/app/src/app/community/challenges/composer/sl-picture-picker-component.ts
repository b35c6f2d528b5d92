/*
 * Lets the user choose one picture from two sources and keeps the result in a single model,
 * `picture`, which both tabs write. A library choice carries a `bannerHash` and an upload carries
 * an `asset`, so the computed signals tell them apart by which key is present. Setting one
 * therefore replaces the other, and `null` means that nothing is chosen. The upload field stays in
 * the DOM on both tabs, while the library stream is created anew each time its tab opens.
 */
import { Component, computed, input, linkedSignal, model, signal, viewChild } from '@angular/core';
import { BannerType } from '#domain/banner/banner-type.ts';
import type { Banner_Category } from '#generated/banner';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { ToggleGroupComponent } from '#ui/toggle-group/toggle-group-component.ts';
import { SlFileInputUploadComponent } from '#ui/upload/sl-file-input-upload-component.ts';
import type { ChallengePicture } from '#app/community/challenge-data/challenge-content-info-service.ts';
import { SlBannerCategorySelectComponent } from '#app/shared/banner-library/sl-banner-category-select-component.ts';
import { ChallengesMessages } from '../challenges-messages.ts';
import { ChallengeBannerLibraryStreamComponent } from '../library/challenge-banner-library-stream-component.ts';

/** Selects one picture, from the library or by uploading it. Each choice replaces the other. */
@Component({
  selector: 'sl-picture-picker',
  imports: [
    ChallengeBannerLibraryStreamComponent,
    SlBannerCategorySelectComponent,
    SlBtnComponent,
    SlFileInputUploadComponent,
    ToggleGroupComponent,
  ],
  template: `
    <header>
      <h3>{{ label() }}</h3>
      @if (picture()) {
        <sl-btn variant="text" size="small" [canGrow]="false" (pressed)="picture.set(null)">{{
          messages.REMOVE
        }}</sl-btn>
      }
      <sl-toggle-group [label]="label()" [options]="tabs" [(value)]="tab" />
    </header>
    <!-- Hidden instead of removed while the library is shown, because an upload may be running. -->
    <div [hidden]="tab() !== 'upload'">
      <sl-file-input-upload
        [showFileDetails]="false"
        [value]="asset()"
        [fallback]="asset() || undefined"
        (valueChange)="upload($event)"
        (onStatusChange)="status.set($event)"
      />
    </div>
    @if (tab() === 'library') {
      @if (type() === 'CHALLENGE_HEADER') {
        <sl-banner-category-select allowDeselect disableStatCount [(value)]="categories" />
      }
      <sl-challenge-banner-library-stream
        [type]="type()"
        [categories]="categories()"
        [initial]="initial()"
        [selected]="picture()"
        (selectedChange)="choose($event)"
      />
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      align-content: start;
      gap: 0.75rem;
    }
    header {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 0.5rem;
    }
    h3 {
      margin-right: auto;
      font: var(--sl-type-label-md);
    }
  `,
})
export class SlPicturePickerComponent {
  readonly label = input.required<string>();
  readonly type = input.required<BannerType>();
  readonly picture = model<ChallengePicture | null>(null);
  /**
   * The last status that the upload field has reported, empty until the first report. The two
   * public signals below are derived from it, so a parent can follow an upload that goes on behind
   * the library tab.
   */
  protected readonly status = signal('');
  /** Whether a picture is being uploaded. */
  readonly isUploading = computed(() => this.status() === 'PENDING');
  /** Whether the upload of a picture has failed. */
  readonly hasFailed = computed(() => this.status() === 'INVALID');

  protected readonly messages = ChallengesMessages;
  protected readonly tabs = [
    { label: ChallengesMessages.LIBRARY, value: 'library' },
    { label: ChallengesMessages.UPLOAD, value: 'upload' },
  ];
  /**
   * Empty for a library picture as well as for no picture. `tab` and `upload` rely on this:
   * switching between library pictures doesn't change the value, so it doesn't move the user to
   * another tab.
   */
  protected readonly asset = computed(() => {
    const picture = this.picture();
    return picture && 'asset' in picture ? picture.asset : '';
  });
  /**
   * Follows the picture but can also be set by the toggle. A new asset switches to the upload tab.
   * When the asset goes away, the current tab stays: choosing a library picture after an upload
   * leaves the user in the library.
   */
  protected readonly tab = linkedSignal<unknown, unknown>({
    source: () => !!this.asset(),
    computation: (hasAsset, previous) => (hasAsset ? 'upload' : (previous?.value ?? 'library')),
  });
  /**
   * Held here rather than in the library's part of the template, so the filter survives a change
   * of tab.
   */
  protected readonly categories = signal<readonly Banner_Category[]>([]);
  /** The initial picture stays at the start of the list. */
  private readonly first = linkedSignal<ChallengePicture | null, ChallengePicture | null>({
    source: this.picture,
    // `previous` is missing only in the first computation, so the value read first is kept for
    // good, even if it is `null`. Without this, each click would move the chosen tile to the front
    // and change the stream's filter.
    computation: (picture, previous) => (previous ? previous.value : picture),
  });
  protected readonly initial = computed(() => {
    const picture = this.first();
    return picture && 'bannerHash' in picture ? picture : undefined;
  });

  private readonly fileUpload = viewChild.required(SlFileInputUploadComponent);

  /** Shows the failed upload, which can be tried again. */
  showUpload(): void {
    this.tab.set('upload');
  }

  protected upload(asset: string): void {
    // An empty value while a library picture is chosen equals `asset()` and is ignored, so the
    // upload field can't clear that picture. If an upload was chosen, an empty value removes it.
    if (asset !== this.asset()) this.picture.set(asset ? { asset } : null);
  }

  protected choose(choice: ChallengePicture | { readonly color: string } | null): void {
    // The stream's type also allows a color or nothing, but neither is a picture, so both leave
    // the current choice as it is.
    if (!choice || 'color' in choice) return;
    // The field is reset before the choice is written. If the reset reports an empty value,
    // `upload` may set `picture` to `null`, and the next line then overrides that.
    this.fileUpload().reset();
    this.picture.set(choice);
  }
}
