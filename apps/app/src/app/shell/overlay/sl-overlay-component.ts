import type { DialogRef } from '@angular/cdk/dialog';
import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  type TemplateRef,
  computed,
  effect,
  inject,
  input,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import {
  ChildrenOutletContexts,
  type OutletContext,
  PRIMARY_OUTLET,
  Router,
  RouterOutlet,
} from '@angular/router';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { LayerTitleDirective } from '#ui/layer/layer-title-directive.ts';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import { UnsavedChanges } from '#ui/leave/unsaved-changes.ts';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { ModalOverlayRef, type ModalOverlayResult } from '#ui/overlay/modal-overlay-ref.ts';
import { SlScrollTargetDirective } from '#ui/scroll-target/sl-scroll-target-directive.ts';
import type { OverlayConfig, OverlayContent } from './overlay-content.ts';
import { OverlayStructureRegistry } from './overlay-structure-registry.ts';

const OverlayMessages = { CLOSE: 'Close' } as const;

/**
 * Shows the overlay that is routed into its outlet. Pages inside an `sl-overlay-primary` have their
 * own frame; for others, the frame is drawn here.
 */
@Component({
  selector: 'sl-overlay',
  imports: [
    LayerTitleDirective,
    NgTemplateOutlet,
    RouterOutlet,
    SlBtnComponent,
    SlScrollTargetDirective,
  ],
  templateUrl: './sl-overlay-component.html',
  styleUrl: './sl-overlay-component.css',
})
export class SlOverlayComponent {
  private readonly changes = inject(UnsavedChanges);
  private readonly contexts = inject(ChildrenOutletContexts);
  private readonly host = inject(OverlayHost);
  private readonly router = inject(Router);
  private readonly failures = inject(FailureService);
  private readonly frame = viewChild.required<TemplateRef<unknown>>('frame');
  protected readonly structure = inject(OverlayStructureRegistry);

  readonly outlet = input<string>(OverlayOutlet.OVERLAY);

  private readonly context = computed(
    () => {
      this.router.lastSuccessfulNavigation();
      return this.contexts.getContext(this.outlet());
    },
    { equal: () => false },
  );
  private readonly isActive = computed(() => !!this.context()?.route);
  protected readonly title = computed(() => this.context()?.route?.snapshot.title);

  protected readonly page = signal<OverlayContent | undefined>(undefined);
  protected readonly config = signal<OverlayConfig>({});
  protected readonly messages = OverlayMessages;

  constructor() {
    effect(onCleanup => {
      if (!this.isActive()) return;
      const layer = untracked(() => this.open());
      onCleanup(() => layer.close());
    });
  }

  protected activate(page: OverlayContent): void {
    this.config.set({});
    this.page.set(page);
    page.registerOnOverlayConfig?.(config => this.config.set(config));
  }

  protected async close(): Promise<void> {
    try {
      if ((await findCloser(this.context())?.onOverlayClose?.()) === true) return;
    } catch (error) {
      this.failures.report(error);
    }
    await this.router.navigate(['/', { outlets: { [this.outlet()]: null } }], {
      queryParamsHandling: 'preserve',
      replaceUrl: true,
    });
  }

  private open(): DialogRef<ModalOverlayResult> {
    return this.host.openDialog<ModalOverlayResult>(this.frame(), {
      panelClass: 'sl-overlay-pane',
      backdropClass: 'sl-backdrop-soft',
      closeOnNavigation: false,
      // Not the first button, which is "Close": users type before the page has its field.
      autoFocus: 'dialog',
      disableClose: true,
      providers: ref => {
        const { closed, keydownEvents } = ref;
        // Every way of closing the overlay uses the router, so that its guards can prevent it.
        const layer = { closed, keydownEvents, close: () => void this.close() };
        return [
          {
            provide: ModalOverlayRef,
            useValue: new ModalOverlayRef(
              layer as DialogRef<ModalOverlayResult>,
              {},
              {
                mayClose: () => true,
                release: () => this.changes.release(ref),
              },
            ),
          },
        ];
      },
    });
  }
}

/** If a route has children, the page that handles closing may be one of them. */
function findCloser(context: OutletContext | null): OverlayContent | undefined {
  if (!context?.outlet?.isActivated) return undefined;
  const page = context.outlet.component as OverlayContent;
  return page.onOverlayClose ? page : findCloser(context.children.getContext(PRIMARY_OUTLET));
}
