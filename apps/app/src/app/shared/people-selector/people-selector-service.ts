import { Injector, Service, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { type Observable, Subject, filter, firstValueFrom } from 'rxjs';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { NavigationAccessChecker } from '#app/session/navigation-access-checker.ts';
import type { PeopleSelectorDialogData, PeopleSelectorSummaryData } from './outcome-data.ts';
import { PageDataStorage } from './page-data-storage.ts';
import type { PageDataOf, PageOf, PeopleSelectorHandle } from './people-selector-handle.ts';
import type { PeopleSelectorPerson } from './people-selector-person.ts';
import { PeopleSelectorRoute } from './people-selector-route.ts';
import { PEOPLE_SELECTOR_FORMS } from './provide-people-selector.ts';
import { type StandaloneData, StandaloneSelector } from './standalone-selector.ts';

/**
 * "after-closed": the selector has closed, for any reason. "submitted": a submission was carried
 * out. "open-camera": a form wants another scan after the user has seen the result.
 */
type PeopleSelectorEvent = 'after-closed' | 'submitted' | 'open-camera';

const { MODAL, OVERLAY } = OverlayOutlet;

/** Opens the people selector above the page, with one of the registered forms. */
@Service()
export class PeopleSelectorService {
  private readonly access = inject(NavigationAccessChecker);
  private readonly forms = inject(PEOPLE_SELECTOR_FORMS);
  private readonly injector = inject(Injector);
  private readonly router = inject(Router);
  private readonly storage = inject(PageDataStorage);
  private readonly events = new Subject<PeopleSelectorEvent>();
  private shown = this.findShown();
  /** The URL from which the selector was opened. Unknown after a reload. */
  private openedFrom: string | undefined;

  constructor() {
    this.router.events.pipe(takeUntilDestroyed()).subscribe(event => {
      if (!(event instanceof NavigationEnd)) return;
      const before = this.shown;
      this.shown = this.findShown();
      if (!before || String(before) === String(this.shown)) return;
      this.storage.remove(...before);
      this.emitEvent('after-closed');
    });
  }

  isOpen(): boolean {
    return !!this.shown;
  }

  hasForm(formName: string): boolean {
    return formName in this.forms();
  }

  /** Whether the signed-in person may use the form. It reads signals, so templates can call it. */
  canOpen(formName: PeopleSelectorHandle): boolean {
    const form = this.forms()[formName];
    return !!form && this.access.canAccess(form);
  }

  /** Resolves to whether the selector opened. If it did, "after-closed" follows. */
  async open<Handle extends PeopleSelectorHandle>(
    formName: Handle,
    page: PageOf<Handle>,
    options: PageDataOf<Handle>,
    skipLocationChange = false,
  ): Promise<boolean> {
    const path = this.forms()[formName]?.path;
    if (!path) throw new Error(`The people selector has no form "${formName}"`);

    this.openedFrom = this.router.url;
    this.storage.set(path, page, options);
    const outlets = {
      ...(!options.dontCloseModal && { [OVERLAY]: null }),
      [MODAL]: [PeopleSelectorRoute.ROOT, path, page],
    };
    await this.router.navigate(['/', { outlets }], {
      queryParamsHandling: 'preserve',
      skipLocationChange,
    });
    const isOpen = String(this.shown) === String([path, page]);
    if (!isOpen) this.storage.remove(path, page);
    return isOpen;
  }

  /** Lets the user choose people. Resolves to `preSelection` if they leave without choosing. */
  async openStandAlone(
    title: string,
    config: StandaloneData['config'],
    preSelection: readonly PeopleSelectorPerson[] = [],
  ): Promise<readonly PeopleSelectorPerson[]> {
    let chosen = preSelection;
    const data: StandaloneData = { config, preSelection, onSelected: people => (chosen = people) };
    if (await this.open(StandaloneSelector, 'select', { title, data })) {
      await firstValueFrom(this.eventWhen('after-closed'));
    }
    return chosen;
  }

  /** Opens the `originUrl` of the caller, or the page beneath. */
  async close(): Promise<void> {
    if (!this.shown) return;
    await this.leaveFor(this.storage.get(...this.shown)?.navigationBehaviors?.originUrl);
  }

  /** Returns to the page or overlay that opened the selector. */
  back(): Promise<void> {
    return this.leaveFor(this.openedFrom);
  }

  /** Shows the selector's result dialog for a feature that acts on people outside the selector. */
  async openDialog(data: PeopleSelectorDialogData) {
    return (await this.outcomeViews()).openDialog(data);
  }

  async openSummary(data: PeopleSelectorSummaryData) {
    return (await this.outcomeViews()).openSummary(data);
  }

  emitEvent(name: PeopleSelectorEvent): void {
    this.events.next(name);
  }

  eventWhen(name: PeopleSelectorEvent): Observable<unknown> {
    return this.events.pipe(filter(event => event === name));
  }

  private async outcomeViews() {
    return this.injector.get((await import('./outcome-views.ts')).OutcomeViews);
  }

  private async leaveFor(url: string | undefined): Promise<void> {
    const beneath = this.router.createUrlTree(['/', { outlets: { [MODAL]: null } }], {
      queryParamsHandling: 'preserve',
    });
    // The page data is deleted, so remove the selector's URL from the history.
    await this.router.navigateByUrl(url ?? beneath, { replaceUrl: true });
  }

  private findShown(): [path: string, page: string] | undefined {
    const modal = this.router.parseUrl(this.router.url).root.children[MODAL];
    const [root, path, page] = modal?.segments.map(segment => segment.path) ?? [];
    return root === PeopleSelectorRoute.ROOT && path && page ? [path, page] : undefined;
  }
}
