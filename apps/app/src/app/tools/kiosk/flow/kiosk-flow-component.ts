/*
 * Loads the offers of all enabled sources into one map, keyed by the source object, and derives
 * two lists from it: the offers of one source for the setup, and the offers whose keys the device
 * stored for the running kiosk. start() hands the chosen keys to the kiosk service, and choose()
 * hands an offer's action to the visit service. A refusal there loads the offers again, as does an
 * effect while a running kiosk has nothing to offer.
 */
import { NgComponentOutlet } from '@angular/common';
import { Component, computed, effect, inject, input, resource, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { KioskStorage } from '#app/shared/kiosk-setup/kiosk-storage.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { lastLoaded } from '#ui/last-loaded/last-loaded.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { injectReload } from '#ui/stream-manager/inject-reload.ts';
import { MINUTE, SECOND } from '#ui/time/inject-now.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { ToggleGroupComponent } from '#ui/toggle-group/toggle-group-component.ts';
import { KioskAudioService } from '../kiosk-audio-service.ts';
import { KioskMessages } from '../kiosk-messages.ts';
import { KioskService } from '../kiosk-service.ts';
import type { KioskFlowConfig, KioskPerson, KioskType } from './kiosk-flow-config.ts';
import { KioskSummaryComponent } from './kiosk-summary-component.ts';
import { KioskTypeAssignerComponent } from './kiosk-type-assigner-component.ts';
import { KioskTypeSelectorComponent } from './kiosk-type-selector-component.ts';
import { KioskVisitService } from './kiosk-visit-service.ts';

/**
 * The steps that all categories share. A projected toggle becomes part of the setup; other content
 * stands beside the ID field.
 */
@Component({
  selector: 'sl-kiosk-flow',
  imports: [
    FormToggleComponent,
    KioskSummaryComponent,
    KioskTypeAssignerComponent,
    KioskTypeSelectorComponent,
    NgComponentOutlet,
    SlEmptyStateComponent,
    SlLoadStatusComponent,
    ToggleGroupComponent,
  ],
  providers: [KioskVisitService],
  templateUrl: './kiosk-flow-component.html',
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(26rem, 100%), 1fr));
      gap: 1.25rem;
      height: 100%;
    }
    .options {
      display: grid;
      gap: 0.75rem;
      max-width: 28rem;
    }
  `,
})
export class KioskFlowComponent {
  readonly config = input.required<KioskFlowConfig>();

  private readonly storage = inject(KioskStorage);
  protected readonly audio = inject(KioskAudioService);
  protected readonly kiosk = inject(KioskService);
  protected readonly visit = inject(KioskVisitService);
  protected readonly messages = KioskMessages;

  /**
   * Compared by content: every refresh of the settings would otherwise reload the offers and lose a
   * scan.
   */
  private readonly sources = computed(() => this.config().sources.filter(one => one.isEnabled()), {
    // Sources are compared by identity, so a config has to reuse its source objects. New objects
    // with the same content would count as a change and load everything again.
    equal: (a, b) => a.length === b.length && a.every((source, index) => source === b[index]),
  });
  protected readonly sourceOptions = computed(() =>
    this.sources().map(({ label, icon }) => ({ label, icon, value: label })),
  );
  protected readonly chosenSource = signal<unknown>(null);
  /**
   * Falls back to the first enabled source if the chosen one was switched off, and to the first
   * configured one if none is enabled. The config has at least one source, so this is never
   * undefined.
   */
  protected readonly source = computed(
    () =>
      this.sources().find(({ label }) => label === this.chosenSource()) ??
      this.sources()[0] ??
      this.config().sources[0],
  );

  /** Loaded again for each setup and after a refusal, because a kiosk may run for weeks. */
  protected readonly loaded = resource({
    // The loader ignores isRunning. It is here because a change of the parameters starts a new
    // load, so entering or leaving kiosk mode fetches fresh offers.
    params: () => ({ sources: this.sources(), isRunning: this.kiosk.isKioskMode() }),
    // The sources load side by side, and one that fails makes the whole load fail.
    loader: async ({ params: { sources } }) =>
      new Map(await Promise.all(sources.map(async one => [one, await one.loadOffers()] as const))),
  });

  /** A running kiosk keeps its offers while they load again, and if that fails. */
  private readonly available = lastLoaded(this.loaded, this.kiosk.isKioskMode);

  /**
   * Signals that a filter reads in matches() are tracked here, so a changed filter updates the
   * list without another load. A source without an entry in the map gives an empty list.
   */
  protected readonly setupOffers = computed(() => {
    const source = this.source();
    const offers = this.available()?.get(source);
    return offers?.filter(offer => source.filter?.matches(offer) ?? true) ?? [];
  });

  /** The offers that staff chose during the setup, except those that were switched off since. */
  protected readonly offers = computed(() => {
    // The stored keys only select. The order is that of the sources and their offers, and a key
    // without a loaded offer is skipped.
    const { offerKeys = [] } = this.storage.get();
    const all = [...(this.available()?.values() ?? [])].flat();
    return all.filter(({ key }) => offerKeys.includes(key));
  });

  constructor() {
    this.visit.refused$.pipe(takeUntilDestroyed()).subscribe(injectReload(this.loaded));

    // Nobody may be there to press "Try again".
    let pause = SECOND;
    // Runs again whenever a load starts or ends, and then drops the waiting timer. A load that
    // succeeds without a matching offer is repeated too, not just a failed one. The pauses double
    // from one second (1, 2, 4, 8, 16, 32) and then stay at a minute, until offers arrive or the
    // kiosk mode ends. The pause is a plain variable, so changing it does not trigger the effect.
    effect(onCleanup => {
      if (!this.kiosk.isKioskMode() || this.offers().length) {
        pause = SECOND;
      } else if (!this.loaded.isLoading()) {
        const timer = setTimeout(() => this.loaded.reload(), pause);
        onCleanup(() => clearTimeout(timer));
        pause = Math.min(pause * 2, MINUTE);
      }
    });
  }

  protected start(offers: readonly KioskType[]): void {
    this.visit.reset();
    this.kiosk.start(
      this.config().category,
      offers.map(({ key }) => key),
    );
  }

  /**
   * Passes the action as a function, so that it starts when the visit service calls it and not at
   * the press itself.
   */
  protected choose(offer: KioskType, person: KioskPerson): void {
    this.visit.act(this.config(), () => offer.act(person));
  }
}
