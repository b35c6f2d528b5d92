import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  ElementRef,
  Injector,
  type OnInit,
  type TemplateRef,
  afterNextRender,
  booleanAttribute,
  contentChild,
  effect,
  inject,
  input,
  output,
} from '@angular/core';
import { SystemAlertSnackBarService } from '../alert/system-alert-snack-bar-service.ts';
import { SlBtnComponent } from '../button/sl-btn-component.ts';
import { focusFirstError } from '../form/focus-first-error.ts';
import { SlIconComponent } from '../icon/sl-icon-component.ts';
import { LayerTitleDirective } from '../layer/layer-title-directive.ts';
import { protectChanges } from '../leave/protect-changes.ts';
import { SlScrollTargetDirective } from '../scroll-target/sl-scroll-target-directive.ts';
import { SlSpinnerComponent } from '../spinner/sl-spinner-component.ts';
import { SlTagComponent } from '../tag/sl-tag-component.ts';
import { ModalOverlayActionType, type ModalOverlayColor } from './modal-overlay-config.ts';
import { ModalOverlayRef } from './modal-overlay-ref.ts';

const OverlayPrimaryLabels = { BETA: 'Beta', CLOSE: 'Close' } as const;

/**
 * The frame of an editor or of details, with a title, the content, and buttons from a template
 * named `overlayFooter`. In an overlay it stands on the right, beside the page to which it belongs.
 */
@Component({
  selector: 'sl-overlay-primary',
  imports: [
    LayerTitleDirective,
    NgTemplateOutlet,
    SlBtnComponent,
    SlIconComponent,
    SlScrollTargetDirective,
    SlSpinnerComponent,
    SlTagComponent,
  ],
  templateUrl: './sl-overlay-primary-component.html',
  styleUrl: './sl-overlay-primary-component.css',
  host: {
    '[class]': 'size()',
    '[class.overlay]': 'overlay',
    '(input)': 'noteInput($event)',
    '(submit)': 'focusFirstError($event)',
  },
})
export class SlOverlayPrimaryComponent implements OnInit {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  protected readonly overlay = inject(ModalOverlayRef, { optional: true });

  readonly overlayTitle = input('');
  /** The accessible name of a title that is no name, such as a clock. */
  readonly overlayTitleLabel = input<string>();
  readonly overlaySubtitle = input('');
  readonly overlayTitleScale = input(1);
  readonly titleIcon = input<string>();
  readonly titleIconColor = input<ModalOverlayColor>('navy');
  /** The icon of the edited record, in its own color. It replaces `titleIcon`. */
  readonly titleBadge = input<{ icon: string; color: string; iconNamespace: string }>();
  readonly betaTag = input(false, { transform: booleanAttribute });
  /** "card" stands alone in the middle of the screen. */
  readonly size = input<'auto' | 'card' | 'small' | 'medium' | 'large' | 'full' | 'custom'>(
    'large',
  );
  readonly isLoading = input(false, { transform: booleanAttribute });
  readonly bodyNoPadding = input(false, { transform: booleanAttribute });
  /** The close button only emits an event, and the page decides what happens. */
  readonly disableClose = input(false, { transform: booleanAttribute });
  /** The reason why the overlay can't be closed at the moment. */
  readonly disableCloseErrorMsg = input<string>();
  readonly disableEscape = input(false, { transform: booleanAttribute });
  /**
   * Whether closing would lose changes, so that the user is asked first. By default, this is
   * decided by a `createCrudForm` or `protectChanges` in the overlay. Without these, any input in
   * one of its `<form>` elements counts.
   */
  readonly isChanged = input<boolean>();
  /** Replaces the standard question. */
  readonly discardQuestion = input<string>();

  /**
   * The accessible name of the arrow beside the title, which returns to where the overlay was
   * opened.
   */
  readonly backText = input('');

  readonly closeModal = output();
  readonly back = output();

  protected readonly secondaryButton = contentChild<TemplateRef<unknown>>('secondaryButton');
  protected readonly overlayFooter = contentChild<TemplateRef<unknown>>('overlayFooter');
  protected readonly labels = OverlayPrimaryLabels;

  private hasInput = false;

  constructor() {
    protectChanges(() => this.isChanged() ?? this.hasInput, {
      question: this.discardQuestion,
      isGuess: () => this.isChanged() === undefined,
    });
    // While the overlay loads, only its close button can have the focus. Move it when the content
    // arrives.
    let wasLoading = false;
    effect(() => {
      if (wasLoading && !this.isLoading()) {
        afterNextRender(() => this.focusFirstField(), { injector: this.injector });
      }
      wasLoading = this.isLoading();
    });
  }

  ngOnInit(): void {
    if (this.disableEscape()) this.overlay?.disableEscape(() => this.handleOnClickClose());
  }

  protected focusFirstError({ target }: Event): void {
    focusFirstError(target as Element, this.injector);
  }

  protected noteInput({ target }: Event): void {
    this.hasInput ||= !!(target as Element).closest('form');
  }

  protected handleOnClickClose(): void {
    const reason = this.disableCloseErrorMsg();
    if (reason && !this.disableClose()) {
      this.snackBar.error(reason);
      return;
    }
    if (this.disableClose() || !this.overlay) this.closeModal.emit();
    else this.overlay.dismiss(ModalOverlayActionType.CLOSE, () => this.closeModal.emit());
  }

  private focusFirstField(): void {
    if (!this.host.querySelector('.close')?.contains(document.activeElement)) return;
    this.host.querySelector<HTMLElement>('main :is(input, textarea, [role=combobox])')?.focus();
  }
}
