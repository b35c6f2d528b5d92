import { Service, computed, inject } from '@angular/core';
import { Router } from '@angular/router';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { CONTENT_KINDS, CONTEXT_SEGMENTS, type EditContext } from './content-kind.ts';
import { CurrentGroupContextService } from './current-group-context-service.ts';

function composerRoute(context: EditContext['type'] | undefined, ...path: string[]): unknown[] {
  const segments = ['content', ...(context ? [CONTEXT_SEGMENTS[context]] : []), ...path];
  return ['/', { outlets: { [OverlayOutlet.OVERLAY]: segments } }];
}

/** Returns the routes to the composer, and to the editors of kinds that have their own. */
@Service()
export class ContentBuilderService {
  private readonly groupContext = inject(CurrentGroupContextService);
  private readonly kinds = inject(CONTENT_KINDS);
  private readonly router = inject(Router);
  private readonly sorla = inject(SorlaFacade);

  /** The kinds of content that the user may add to the current group or to the Sorla's feed. */
  readonly addMenuEntries = computed(() =>
    this.kinds().flatMap(kind => {
      const { addMenu, typeString } = kind;
      const isOffered =
        addMenu &&
        this.groupContext.canPostKind(kind) &&
        (addMenu.isAvailable?.(this.sorla) ?? true);
      if (!isOffered) return [];
      const route = addMenu.route?.(this.groupContext.currentGroupHash());
      return [{ ...addMenu, typeString, route: route ?? this.createRoute(typeString) }];
    }),
  );

  /**
   * Returns the route for new content, in the program if one is named, and otherwise in the current
   * group or the Sorla.
   */
  createRoute(typeString: string, programHash = ''): unknown[] {
    if (programHash) return composerRoute('program', 'create', typeString, programHash);
    const context = this.groupContext.currentGroupHash() ? 'group' : 'sorla';
    return composerRoute(context, 'create', typeString);
  }

  /** Undefined for a kind without an editor. */
  editRoute(typeString: string, contentHash: string, context?: EditContext): unknown[] | undefined {
    const { editRoute } = this.kinds().find(kind => kind.typeString === typeString) ?? {};
    if (editRoute !== 'composer') return editRoute?.(contentHash, context);
    const placement = context ? [context.hash] : [];
    return composerRoute(context?.type, 'edit', typeString, contentHash, ...placement);
  }

  async navEdit(typeString: string, contentHash: string, context?: EditContext): Promise<boolean> {
    const route = this.editRoute(typeString, contentHash, context);
    return !!route && this.router.navigate(route, { queryParamsHandling: 'preserve' });
  }
}
