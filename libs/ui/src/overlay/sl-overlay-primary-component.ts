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
 * The frame of an editor or of details: title, content and, from a template named `overlayFooter`, the
 * buttons. In an overlay it stands at the right, beside the page that it belongs to.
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
  readonly overlaySubtitle = input('');
  readonly overlayTitleScale = input(1);
  readonly titleIcon = input<string>();
  readonly titleIconColor = input<ModalOverlayColor>('navy');
  /** The icon of the thing being edited, in its own colour. It takes the place of `titleIcon`. */
  readonly titleBadge = input<{ icon: string; color: string; iconNamespace: string }>();
  readonly betaTag = input(false, { transform: booleanAttribute });
  /** "card" stands alone in the middle of the screen, like something held up to be shown. */
  readonly size = input<'auto' | 'card' | 'small' | 'medium' | 'large' | 'full' | 'custom'>(
    'large',
  );
  readonly isLoading = input(false, { transform: booleanAttribute });
  readonly bodyNoPadding = input(false, { transform: booleanAttribute });
  /** The close button only tells the page, which decides. */
  readonly disableClose = input(false, { transform: booleanAttribute });
  /** Why the overlay can't be closed now. */
  readonly disableCloseErrorMsg = input<string>();
  readonly disableEscape = input(false, { transform: booleanAttribute });
  /**
   * Whether closing would lose something, so that the user is asked first. By default a `createCrudForm` or
   * `protectChanges` in the overlay decides, or else any input in one of its `<form>` elements.
   */
  readonly isChanged = input<boolean>();
  /** Replaces the standard question. */
  readonly discardQuestion = input<string>();

  /** Names the arrow beside the title, which leads to where the overlay was opened from. */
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
    // Opened while it loads, the overlay has only its close button to focus.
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
