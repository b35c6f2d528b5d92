import {
  ApplicationRef,
  DOCUMENT,
  DestroyRef,
  EnvironmentInjector,
  Service,
  afterNextRender,
  createComponent,
  inject,
  inputBinding,
  outputBinding,
} from '@angular/core';
import {
  SystemAlertSnackbarComponent,
  type SystemAlertSnackbarConfig,
  staysUntilAnswered,
} from './system-alert-snackbar-component.ts';
import { joinFocusTraps } from './join-focus-traps.ts';

const DURATION = 6000;

export interface SystemAlertSnackbarRef {
  isShown(): boolean;
  dismiss(): void;
}

/**
 * Shows a short message. Errors and warnings stay until dismissed; a new message replaces the current
 * one. Kept small on purpose: it must work when no more code can be loaded.
 */
@Service()
export class SystemAlertSnackBarService {
  private readonly environmentInjector = inject(EnvironmentInjector);
  private readonly region = inject(DOCUMENT).createElement('div');
  private readonly root = inject(DOCUMENT).documentElement;
  private shown?: SystemAlertSnackbarRef;

  constructor() {
    const document = inject(DOCUMENT);
    const { body } = document;
    // Screen readers announce new content only in a region that already exists.
    this.region.className = 'system-alert-region';
    this.region.popover = 'manual';
    this.region.ariaLive = 'polite';
    // Stands before the overlays in the document, because the styles look there for buttons that it
    // must not cover.
    body.insertBefore(this.region, body.querySelector(':scope > .cdk-overlay-container'));
    // Otherwise a dialog that opens later would hide a message that needs an answer.
    const stayAbove = ({ target, newState }: ToggleEvent) => {
      if (newState === 'open' && target !== this.region && this.region.hasChildNodes())
        this.raise();
    };
    document.addEventListener('toggle', stayAbove, true);
    inject(DestroyRef).onDestroy(() => {
      document.removeEventListener('toggle', stayAbove, true);
      this.region.remove();
    });
  }

  open(config: SystemAlertSnackbarConfig): SystemAlertSnackbarRef {
    this.shown?.dismiss();
    const stays = staysUntilAnswered(config.type);
    this.region.ariaLive = stays ? 'assertive' : 'polite';
    this.raise();

    const snackbar = createComponent(SystemAlertSnackbarComponent, {
      environmentInjector: this.environmentInjector,
      bindings: [
        inputBinding('data', () => config),
        outputBinding('dismissed', () => ref.dismiss()),
      ],
    });
    const timer = stays ? undefined : setTimeout(() => ref.dismiss(), DURATION);
    const leaveFocusTraps = joinFocusTraps(this.region);
    const ref = {
      isShown: () => !snackbar.hostView.destroyed,
      dismiss: () => {
        clearTimeout(timer);
        if (snackbar.hostView.destroyed) return;
        leaveFocusTraps();
        snackbar.destroy();
        this.root.classList.remove('has-snackbar');
      },
    };
    this.region.append(snackbar.location.nativeElement as HTMLElement);
    this.environmentInjector.get(ApplicationRef).attachView(snackbar.hostView);
    this.shown = ref;
    afterNextRender({ read: () => this.makeRoom() }, { injector: this.environmentInjector });
    return ref;
  }

  /** Removes the current message, whoever opened it. */
  dismiss(): void {
    this.shown?.dismiss();
  }

  /** Removes the current message after this time, unless another one has replaced it. */
  dismissAfter(milliseconds: number): void {
    const { shown } = this;
    setTimeout(() => shown?.dismiss(), milliseconds);
  }

  success(message: string): SystemAlertSnackbarRef {
    return this.open({ type: 'success', message });
  }

  error(message: string): SystemAlertSnackbarRef {
    return this.open({ type: 'error', message });
  }

  warning(message: string): SystemAlertSnackbarRef {
    return this.open({ type: 'warning', message });
  }

  default(message: string): SystemAlertSnackbarRef {
    return this.open({ type: 'default', message });
  }

  /** Lets the page scroll far enough to move its last row above the message. */
  private makeRoom(): void {
    if (!this.region.hasChildNodes()) return;
    this.root.style.setProperty('--sl-snackbar-room', `${this.region.offsetHeight}px`);
    this.root.classList.add('has-snackbar');
  }

  /** Moves the message above every open dialog. */
  private raise(): void {
    if (!('showPopover' in this.region)) return;
    this.region.hidePopover();
    this.region.showPopover();
  }
}
