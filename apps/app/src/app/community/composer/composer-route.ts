import {
  InjectionToken,
  Injector,
  Service,
  type Type,
  computed,
  inject,
  resource,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import {
  ActivatedRoute,
  type NavigationBehaviorOptions,
  Router,
  type UrlTree,
} from '@angular/router';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { closeOverlayOutlet } from '#ui/outlet/close-overlay-outlet.ts';
import { findGroupHash } from '#app/shared/group-data/groups-facade.ts';
import { ComposerMessages } from './composer-messages.ts';
import type { ContentInfoDraft } from './draft/content-info-draft.ts';
import type { ComposerParams } from './match-composer.ts';

/**
 * The functions that load the `ContentInfoDraft` service of each type of content, by its type
 * string.
 */
export type ComposerTypes = Readonly<Record<string, () => Promise<Type<unknown>>>>;
export const COMPOSER_TYPES = new InjectionToken<ComposerTypes>('composer types');

/** The composer's parameters in the URL, with the code for the type of content. */
@Service({ autoProvided: false })
export class ComposerRoute {
  private readonly injector = inject(Injector);
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);
  private readonly types = inject(COMPOSER_TYPES);
  private readonly params = toSignal(this.route.params, { requireSync: true });

  readonly context = computed(() => (this.params() as ComposerParams).context);
  readonly typeString = computed(() => (this.params() as ComposerParams).typeString);
  /** Empty for new content. */
  readonly contentHash = computed(() => (this.params() as ComposerParams).contentHash ?? '');
  /** The context hash of placed content, or the program. */
  readonly placementHash = computed(() => (this.params() as ComposerParams).placementHash ?? '');
  /** The group for new content. Empty elsewhere. */
  readonly groupHash = computed(() =>
    this.context() === 'group' ? (findGroupHash(this.route.snapshot.root) ?? '') : '',
  );
  /** Identifies the feed, group or program of the content. */
  readonly place = computed(() => `${this.context()}:${this.placementHash() || this.groupHash()}`);
  readonly isPreview = computed(() => (this.params() as ComposerParams).action === 'preview');

  readonly type = resource({
    params: this.typeString,
    loader: async ({ params }) => {
      const load = Object.hasOwn(this.types, params) ? this.types[params] : undefined;
      if (!load) throw new Error(`${ComposerMessages.MISSING_TYPE}: ${params}`);
      return this.injector.get(await load()) as ContentInfoDraft;
    },
  });

  /** Opens the form or the preview of the same content. */
  navigate(step: 'form' | 'preview', extras?: NavigationBehaviorOptions): Promise<boolean> {
    return this.router.navigateByUrl(this.urlOf(step), extras);
  }

  /** Returns the URL of a step of the same content, above the current page. */
  urlOf(step: 'form' | 'preview'): UrlTree {
    const form = this.contentHash() ? 'edit' : 'create';
    const action = step === 'form' ? form : step;
    const path = this.route.snapshot.url.map(segment => segment.path);
    const position = this.context() ? 1 : 0;
    const commands = ['content', ...path.with(position, action)];
    return this.router.createUrlTree(['/', { outlets: { [OverlayOutlet.OVERLAY]: commands } }], {
      queryParamsHandling: 'preserve',
    });
  }

  close(): Promise<boolean> {
    return closeOverlayOutlet(this.router);
  }
}
