/*
 * Shows one entry of a program as a card and reports clicks through outputs, leaving the actions
 * to the parent. Everything displayed is computed from the item: its badge, pictures, shortened
 * text and type name. The pictures decide whether there is a thumbnail, and the thumbnail in turn
 * decides how much text fits.
 */
import { CdkContextMenuTrigger, CdkMenuItem, CdkMenuTrigger } from '@angular/cdk/menu';
import { Component, booleanAttribute, computed, inject, input, output } from '@angular/core';
import { pollLayoutName } from '#domain/content/poll-state.ts';
import type {
  StreamProgramContentInfo_StreamItem,
  StreamProgramContextContentInfo_StreamItem,
} from '#generated/program';
import { getImageUrls } from '#ui/asset/image-url.ts';
import { safeHtmlTruncate, stripHtml } from '#ui/html/sanitize-html.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlImageComponent } from '#ui/image/sl-image-component.ts';
import { SlMenuDirective } from '#ui/menu/sl-menu-directive.ts';
import { CONTENT_KINDS } from '#app/community/content/content-kind.ts';
import { getDateControlsText } from './program-date.ts';
import { ProgramsMessages } from './programs-messages.ts';

/**
 * Accepts items of two streams. Those of a program itself carry a position, and those of a program
 * in use carry a timestamp, so these fields are optional.
 */
type Item = Omit<
  StreamProgramContextContentInfo_StreamItem,
  '$typeName' | 'timestamp' | 'contextHash'
> &
  Partial<Pick<StreamProgramContentInfo_StreamItem, 'positionOffset' | 'positionRelative'>> &
  Partial<Pick<StreamProgramContextContentInfo_StreamItem, 'timestamp'>>;

/** An item of a program, with its day or date. */
@Component({
  selector: 'sl-program-content-item',
  imports: [
    CdkContextMenuTrigger,
    CdkMenuItem,
    CdkMenuTrigger,
    SlIconComponent,
    SlImageComponent,
    SlMenuDirective,
  ],
  templateUrl: './sl-program-content-item-component.html',
  styleUrl: './sl-program-content-item-component.css',
})
export class SlProgramContentItemComponent {
  private readonly kinds = inject(CONTENT_KINDS);

  readonly item = input.required<Item>();
  readonly canEdit = input(false, { transform: booleanAttribute });

  readonly opened = output();
  readonly dateControlClick = output();
  readonly edited = output();
  readonly removed = output();

  protected readonly messages = ProgramsMessages;
  /**
   * An item without a position is treated as absolute, so its timestamp gives the date.
   */
  protected readonly date = computed(() => {
    const { positionOffset, positionRelative = false, timestamp } = this.item();
    return getDateControlsText(positionOffset, positionRelative, timestamp);
  });
  protected readonly images = computed(() =>
    getImageUrls(this.item().imageInfo, ['blurloading1', 'cardbanner']),
  );
  /**
   * An item marked as a full image gets no thumbnail, even if it has pictures.
   */
  protected readonly showThumbnail = computed(
    () => this.images().length > 0 && !this.item().fullImage,
  );
  /** The icon of a poll shows the layout of its choices. */
  protected readonly pollIcon = computed(() => {
    // The overlay is a union, and its value is a layout only in this case. Other items get no
    // icon.
    const { overlayImage } = this.item();
    if (overlayImage.case !== 'pollLayout') return undefined;
    return pollLayoutName(overlayImage.value) === 'grid' ? 'sl-grid-view' : 'sl-polls-o';
  });
  /**
   * The text is cut while it is still HTML and then stripped of its tags. The limit is 100 beside
   * a thumbnail and 195 without one.
   */
  protected readonly body = computed(() =>
    stripHtml(safeHtmlTruncate(this.item().description, this.showThumbnail() ? 100 : 195)),
  );
  /**
   * Prefers the label from the add menu. A type without one shows its own name with a capital, so
   * "poll" would become "Poll".
   */
  protected readonly type = computed(() => {
    const { typeString } = this.item();
    const kind = this.kinds().find(one => one.typeString === typeString);
    return kind?.addMenu?.label ?? typeString.charAt(0).toUpperCase() + typeString.slice(1);
  });
}
