import {
  DestroyRef,
  Service,
  type WritableSignal,
  computed,
  inject,
  linkedSignal,
  resource,
  signal,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { isDeepEqual } from '#domain/equal/is-deep-equal.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { CacheKey } from '#app/core/cache/cache-key.ts';
import { CacheService } from '#app/core/cache/cache-service.ts';
import type { PeopleSelectorHandle } from '#app/shared/people-selector/people-selector-handle.ts';
import { PeopleSelectorService } from '#app/shared/people-selector/people-selector-service.ts';
import { NavigationAccessChecker } from '#app/session/navigation-access-checker.ts';
import { HandedOver } from './handed-over.ts';
import { pageBeneath } from './page-beneath.ts';
import type {
  AssignerItem,
  FlexPeriodOption,
  SelectionAssignerAction,
  SelectionAssignerTab,
} from './selection-assigner-action.ts';
import { SelectionAssignerMessages } from './selection-assigner-messages.ts';

/**
 * The state of one opening of the assigner: the items, the user's choices and the step to the
 * people selector.
 */
@Service({ autoProvided: false })
export class SelectionAssignerService {
  private readonly access = inject(NavigationAccessChecker);
  private readonly cache = inject(CacheService);
  private readonly handedOver = inject(HandedOver);
  private readonly lifetime = inject(DestroyRef);
  private readonly peopleSelector = inject(PeopleSelectorService);
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);
  private readonly failures = inject(FailureService);

  private readonly query = toSignal(this.route.queryParamMap, { requireSync: true });
  private readonly opening = this.route.snapshot.data as {
    readonly form: PeopleSelectorHandle;
    readonly action: SelectionAssignerAction<unknown>;
  };
  readonly config = this.opening.action();
  /** The earlier input of a user who has come back from the people selector. */
  private readonly before = this.handedOver.take();

  /** The tabs that the person may use. */
  readonly tabs = computed(() =>
    this.config.tabs.filter(
      tab => this.access.canAccess(tab) && this.peopleSelector.hasForm(this.formOf(tab)),
    ),
  );
  private readonly wantedSelector = linkedSignal<unknown>(
    () => this.before?.selector ?? this.query().get('tab'),
  );
  readonly activeTab = computed(
    () => this.tabs().find(({ selector }) => selector === this.wantedSelector()) ?? this.tabs()[0],
  );
  readonly activeSelector = computed(() => this.activeTab()?.selector);

  private readonly loaded = resource({
    params: this.activeTab,
    loader: ({ params: tab }) => this.load(tab),
  });
  private readonly offer = computed((): Offer =>
    this.loaded.hasValue() ? this.loaded.value() : {},
  );
  readonly isLoading = this.loaded.isLoading;
  readonly error = this.loaded.error;

  readonly periods = computed(() => this.offer().periods ?? []);
  /** The user's choices. They reset with the tab, so that nothing from another tab is submitted. */
  private readonly choice = linkedSignal<unknown, { periodIndex?: number; itemId?: number }>({
    source: this.activeSelector,
    computation: (_selector, previous) => (previous ? {} : (this.before ?? {})),
  });
  /** Initially the first period that isn't over and has items. */
  readonly periodIndex = computed(() => {
    const periods = this.periods();
    const wanted =
      periods.find(({ value, isOver }) => value.length && !isOver) ??
      periods.find(({ value }) => value.length);
    return this.choice().periodIndex ?? (wanted ? periods.indexOf(wanted) : 0);
  });
  readonly carouselData = computed(
    () => this.offer().items ?? this.periods()[this.periodIndex()]?.value ?? [],
  );
  readonly chosenItem = computed(() => {
    const { itemId } = this.choice();
    return this.carouselData().find(({ id }) => id === itemId);
  });

  private draft = this.before?.draft;
  private readonly payload = signal((): object | undefined =>
    this.config.screen ? undefined : {},
  );
  readonly isValid = computed(() => !!this.chosenItem() && !!this.payload()());
  readonly isSubmitting = signal(false);
  private readonly hasInput = signal<() => boolean>(() => false);
  /** Whether closing would lose what the user has entered. Going on to the people keeps it. */
  readonly isChanged = computed(() => !this.isSubmitting() && this.hasInput()());

  /**
   * Keeps the values of the screen's fields, so that they are still there when the user comes back.
   */
  keepDraft<T>(initial: T): WritableSignal<T> {
    const draft = (this.draft ??= signal(initial)) as WritableSignal<T>;
    this.hasInput.set(() => !isDeepEqual(draft(), initial));
    return draft;
  }

  /**
   * Called once by the screen. `payload` reads signals and returns undefined while a field is
   * invalid.
   */
  setPayload(payload: () => object | undefined): void {
    this.payload.set(payload);
  }

  selectTab(selector: unknown): void {
    this.wantedSelector.set(selector);
  }

  selectPeriod(periodIndex: number): void {
    this.choice.set({ periodIndex });
  }

  selectItem({ id: itemId }: AssignerItem): void {
    this.choice.set({ periodIndex: this.periodIndex(), itemId });
  }

  reload(): void {
    this.loaded.reload();
  }

  /** After a failure, shows a message and keeps all input. */
  async submit(): Promise<void> {
    const [tab, item, payload] = [this.activeTab(), this.chosenItem(), this.payload()()];
    if (!tab || !item || !payload || this.isSubmitting()) return;
    this.isSubmitting.set(true);
    try {
      const handOver = await tab.handOver(item, payload);
      // The user may have left or chosen something else meanwhile.
      if (!handOver || this.lifetime.destroyed || item !== this.chosenItem()) return;
      const { page, ...pageData } = handOver;
      const choice = {
        url: this.router.url,
        selector: tab.selector,
        periodIndex: this.periodIndex(),
        itemId: item.id,
        draft: this.draft,
      };
      const isOpen = await this.peopleSelector.open(this.formOf(tab), page, {
        ...pageData,
        navigationBehaviors: { originUrl: this.originUrl() },
      });
      if (isOpen) this.handedOver.keep(choice);
    } catch (error) {
      const { submitError = SelectionAssignerMessages.SUBMIT_FAILED } = this.config;
      this.failures.show(submitError, error);
    } finally {
      this.isSubmitting.set(false);
    }
  }

  async close(): Promise<void> {
    await this.router.navigateByUrl(this.originUrl(), { replaceUrl: true });
  }

  private originUrl(): string {
    return this.query().get('originUrl') ?? String(pageBeneath(this.router, this.router.url));
  }

  private formOf({ form }: SelectionAssignerTab<unknown>): PeopleSelectorHandle {
    return form ?? this.opening.form;
  }

  private async load(tab: SelectionAssignerTab<unknown>): Promise<Offer> {
    if ('loadPeriods' in tab) return { periods: await tab.loadPeriods() };
    const key = `${CacheKey.SELECTION_ASSIGNER_CAROUSEL}:${tab.selector}`;
    return { items: await this.cache.create(key, tab.loadItems).get() };
  }
}

interface Offer {
  readonly items?: readonly AssignerItem[];
  readonly periods?: readonly FlexPeriodOption[];
}
