import { CdkDialogContainer, DialogRef } from '@angular/cdk/dialog';
import { CdkPortalOutlet } from '@angular/cdk/portal';
import { Component, ElementRef, type OnDestroy, ViewEncapsulation, inject } from '@angular/core';
import { SlBtnComponent } from '../button/sl-btn-component.ts';
import { focusedControl } from '../focus/catch-typing.ts';

const LayerLabels = { CLOSE: 'Close' } as const;

const LAYERS = new WeakMap<Element, LayerContainer>();

/** Traps the focus inside a layer. Its styles also apply to the panes and backdrops around it. */
@Component({
  selector: 'sl-layer',
  imports: [CdkPortalOutlet, SlBtnComponent],
  template: `
    @if (sheetTitle) {
      <header class="sl-sheet-head">
        <span class="header-sm">{{ sheetTitle }}</span>
        <sl-btn variant="icon" icon="close" [label]="labels.CLOSE" (pressed)="layer.close()" />
      </header>
    }
    <ng-template cdkPortalOutlet />
  `,
  styleUrl: './layer-container.css',
  encapsulation: ViewEncapsulation.None,
})
export class LayerContainer extends CdkDialogContainer implements OnDestroy {
  protected readonly layer = inject(DialogRef);
  protected readonly labels = LayerLabels;
  /** What opens beside its button on larger screens needs a title and a way out as a sheet. */
  protected readonly sheetTitle =
    this._config.panelClass === 'sl-sheet-pane' ? this._config.ariaLabel : undefined;
  private readonly opener = focusedControl();
  private readonly below = LAYERS.get([...document.querySelectorAll('sl-layer')].at(-1)!);

  constructor() {
    super();
    LAYERS.set(inject<ElementRef<HTMLElement>>(ElementRef).nativeElement, this);
  }

  /** Names the element whose text screen readers add to the title. */
  describeBy(id: string | null): void {
    this._config.ariaDescribedBy = id;
    this._changeDetectorRef.markForCheck();
  }

  override ngOnDestroy(): void {
    super.ngOnDestroy();
    // The layer that contains the opener may have closed before this one, as when a form opens a
    // success message and closes.
    if (document.activeElement === document.body) this.findOpener()?.focus();
  }

  private findOpener(): HTMLElement | null | undefined {
    const { opener } = this;
    // A button that was disabled during its action has lost the focus to the page.
    if (opener.isConnected && opener !== document.body) return opener;
    // The action may have removed the opener, for example with its row.
    return this.below ? this.below.findOpener() : document.querySelector('main');
  }
}
