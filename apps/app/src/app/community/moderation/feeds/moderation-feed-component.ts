/*
 * Shows one moderation feed as a stream below a group of tabs and opens the items that the user
 * picks. The route's inputs select the feed's definition, which supplies the tabs and the stream,
 * and the chosen tab forms the filter together with the global flag. Statistics load separately
 * and only add numbers to the tab labels, so the list works without them.
 */
import { Component, computed, inject, input, linkedSignal, resource } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { merge } from 'rxjs';
import { ContentType } from '#domain/content/content-type.ts';
import { ModerationStatus } from '#domain/moderation/moderation-status.ts';
import type { DetailedModerationResult } from '#generated/moderation';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { lastLoaded } from '#ui/last-loaded/last-loaded.ts';
import { SlStreamItemDirective } from '#ui/list/sl-stream-item-directive.ts';
import { SlStreamScrollerComponent } from '#ui/list/sl-stream-scroller-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { injectReload } from '#ui/stream-manager/inject-reload.ts';
import { ToggleGroupComponent } from '#ui/toggle-group/toggle-group-component.ts';
import { ContentEvents } from '#app/community/content/content-events.ts';
import { ContentReportService } from '#app/community/content/content-report-service.ts';
import { ContentViewStateService } from '#app/community/content/content-view-state-service.ts';
import { injectCoversAllSorlas } from '../inject-covers-all-sorlas.ts';
import { ModerationMessages } from '../moderation-messages.ts';
import { ModerationFeedsService } from './moderation-feeds-service.ts';
import { SlDetailedModerationItemComponent } from './sl-detailed-moderation-item-component.ts';

/** A list of content that people have reported or the automatic moderation has flagged, in tabs. */
@Component({
  selector: 'sl-moderation-feed',
  imports: [
    SlDetailedModerationItemComponent,
    SlEmptyStateComponent,
    SlLoadStatusComponent,
    SlStreamItemDirective,
    SlStreamScrollerComponent,
    ToggleGroupComponent,
  ],
  template: `
    <sl-toggle-group
      [label]="messages.FILTER"
      [options]="options()"
      [(value)]="tab"
      (reselected)="list.restartStream()"
    />
    <sl-load-status failureOnly [source]="stats" [failed]="messages.STATS_FAILED" />
    <sl-stream-scroller
      #list
      rpcStream="stream"
      rpcControl="control"
      [service]="definition()"
      [filter]="contentFilter()"
      [slStreamControl]="isGlobal() ? definition().globalName : definition().name"
    >
      <ng-template [slStreamItem]="definition().stream" let-item>
        <sl-detailed-moderation-item
          [content]="item"
          [showSorla]="isGlobal()"
          (openContent)="openContent(item)"
          (openImages)="openImages(item, $event)"
        />
      </ng-template>
      <sl-empty-state sl-stream-empty [title]="messages.NO_RESULTS(tab().contentName)" />
    </sl-stream-scroller>
  `,
  styles: `
    :host {
      --feed-item-margin-vert: 0.375rem;
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 0.75rem;
    }
    sl-toggle-group {
      justify-self: start;
      max-width: 100%;
    }
  `,
})
export default class ModerationFeedComponent {
  private readonly feeds = inject(ModerationFeedsService);
  private readonly reports = inject(ContentReportService);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly viewState = inject(ContentViewStateService);

  /** Both inputs are set by the route's data. */
  readonly feed = input.required<'reports' | 'moderation'>();
  readonly globalContent = input.required<boolean>();

  protected readonly messages = ModerationMessages;
  /**
   * Gets the input signal itself, because a required input has no value yet while the fields are
   * initialized.
   */
  protected readonly isGlobal = injectCoversAllSorlas(this.globalContent);
  /**
   * The input's value is also the name of the service's property, so a new feed needs the same key
   * in both places.
   */
  protected readonly definition = computed(() => this.feeds[this.feed()]);
  /**
   * The toggle group can set it, but it returns to the first tab when the definition changes. Each
   * definition therefore needs at least one tab.
   */
  protected readonly tab = linkedSignal(() => this.definition().tabs[0]!);
  /**
   * The global flag comes last, so it overrides one in the tab's own filter.
   */
  protected readonly contentFilter = computed(() => ({
    ...this.tab().filter,
    global: this.isGlobal(),
  }));

  /** The feeds of all Sorlas show no statistics. */
  protected readonly stats = resource({
    // Gives true or undefined, never false. Only undefined keeps a resource idle, so a plain false
    // would still run the loader.
    params: () => !this.isGlobal() || undefined,
    loader: () => this.reports.retrieveStats(false),
  });
  /** The previous numbers stay if reloading them fails. */
  private readonly lastStats = lastLoaded(this.stats);
  /**
   * The tab object itself is the value, so the selection survives when new numbers change the
   * labels.
   */
  protected readonly options = computed(() =>
    this.definition().tabs.map(tab => {
      const stats = this.lastStats();
      // Titles stand alone until the first statistics arrive, and permanently for tabs without a
      // format.
      if (!stats || !tab.formatStat) return { value: tab, label: tab.title };
      // Loaded statistics may lack this type, and the label then says so. With the title "Open"
      // and the formatted text "12", the label is "Open · 12".
      const stat = stats[tab.type];
      const text = stat ? tab.formatStat(stat) : ModerationMessages.NO_COUNT;
      return { value: tab, label: `${tab.title} · ${text}` };
    }),
  );

  /**
   * These events reload the tab numbers, not the stream. Both takeUntilDestroyed and injectReload
   * need the injection context that the constructor provides.
   */
  constructor() {
    const events = inject(ContentEvents);
    merge(this.reports.onReportUpdate, events.onContentDeleted, events.onPostCreateSuccess)
      .pipe(takeUntilDestroyed())
      .subscribe(injectReload(this.stats));
  }

  protected openContent(item: DetailedModerationResult): void {
    // Gallery photos have their own lightbox, so none of the steps below apply to them.
    if (item.galleryPhotoUuid) {
      this.reports.openGalleryPhotoModerationLightbox(item);
      return;
    }
    // The first hash that isn't empty wins: with no action hash, parent p1 and content c1, it
    // opens p1. Unlike ??, the || operator also passes over empty strings.
    const hash = item.actionContextHash || item.parentContextHash || item.contentContextHash;
    if (!hash) {
      this.snackBar.error(ModerationMessages.CANNOT_OPEN);
      return;
    }
    // The item and the view state are set before the content opens, so that they are in place when
    // its view appears.
    this.reports.recordModerationItem(item);
    this.pointTo(item, hash);
    void this.viewState.openContent(hash);
  }

  protected openImages(item: DetailedModerationResult, imageIndex: number): void {
    // Stored under the item's own hash, while openContent may open the action's or the parent's.
    this.viewState.setStateValue(item.contentContextHash, 'imageFocusIndex', imageIndex);
    this.openContent(item);
  }
  /** Comments and responses are shown below their content, so tell its view which one to show. */
  private pointTo(item: DetailedModerationResult, opened: string): void {
    const { contentType, contentContextHash, parentContextHash } = item;
    const isComment = contentType === ContentType.COMMENT;
    // A comment belongs to its parent, and anything else is itself the possible response. For
    // comment c1 on response r1, opened at post p1, p1 is told to show r1, and both p1 and r1 are
    // told to show c1. If r1 is the content being opened, the first step is skipped.
    const response = isComment ? parentContextHash : contentContextHash;
    if (response !== opened) {
      this.viewState.setStateValue(opened, 'responseContextHash', response);
    }
    // A blocked comment isn't shown below its content.
    if (!isComment || item.status === ModerationStatus.BLOCKED) return;
    // For a comment directly on the opened content, both hashes are equal, and the second write
    // just repeats the first.
    for (const thread of [opened, parentContextHash]) {
      this.viewState.setStateValue(thread, 'commentContextHash', contentContextHash);
    }
  }
}
