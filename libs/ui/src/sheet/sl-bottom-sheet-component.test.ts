/*
 * Opens sheets through the service and checks what `closed` emits for each way of leaving them.
 * One host component leaves the sheet to close itself, the other listens to `onClose` and so takes
 * over that decision. Their static members let a test reach a component that the service creates.
 */
import { Component, type Type, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { beforeEach, describe, expect, it } from 'vitest';
import { BottomSheetService } from './bottom-sheet-service.ts';
import { SlBottomSheetComponent } from './sl-bottom-sheet-component.ts';

@Component({
  imports: [SlBottomSheetComponent],
  template: `<sl-bottom-sheet title="Pass type" [showBackBtn]="hasBack()" />`,
})
class SheetComponent {
  static readonly hasBack = signal(false);
  protected readonly hasBack = SheetComponent.hasBack;
}

@Component({
  imports: [SlBottomSheetComponent],
  template: `<sl-bottom-sheet (onClose)="asks()" />`,
})
class AskingSheetComponent {
  static asked = 0;
  protected asks(): void {
    AskingSheetComponent.asked++;
  }
}

describe('SlBottomSheetComponent', () => {
  beforeEach(() => void TestBed.configureTestingModule({ providers: [provideRouter([])] }));

  // Subscribes before anything can close the sheet, and renders it so that its buttons exist.
  function open(sheet: Type<unknown>) {
    const results: unknown[] = [];
    const layer = TestBed.inject(BottomSheetService).open(sheet);
    layer.closed.subscribe(result => results.push(result));
    TestBed.tick();
    return { layer, results };
  }
  const click = (selector: string) => document.querySelector<HTMLElement>(selector)!.click();
  const escape = new KeyboardEvent('keydown', { key: 'Escape' });

  it.each<[string, () => unknown, unknown]>([
    ['its close button', () => click('sl-layer button'), { type: 'close', data: {} }],
    ['Escape', () => document.body.dispatchEvent(escape), { type: 'esc', data: {} }],
    ['a press beside it', () => click('.cdk-overlay-backdrop'), undefined],
  ])('reports that %s closed it', (_, leave, result) => {
    // The signal outlives each test. Without a back button, the first button in the layer is the
    // one that closes it.
    SheetComponent.hasBack.set(false);
    const { results } = open(SheetComponent);
    leave();
    // A press on the backdrop closes the layer without a result, hence undefined instead of a
    // record.
    expect(results).toEqual([result]);
  });

  it.each([
    [true, 'back'],
    [false, 'close'],
  ])('answers the back button of a phone (back button shown: %s) with "%s"', (hasBack, type) => {
    SheetComponent.hasBack.set(hasBack);
    // Both sheets listen to the document, but only the topmost may answer, so the lower one must
    // report nothing.
    const below = open(SheetComponent);
    const { results } = open(SheetComponent);
    // `defaultPrevented` can only become true on a cancelable event.
    const event = new Event('backbutton', { cancelable: true });
    document.dispatchEvent(event);
    expect(results).toEqual([{ type, data: {} }]);
    expect(event.defaultPrevented).toBe(true);
    expect(below.results).toEqual([]);
    // `click` takes the first match in the document, so no sheet should stay open for the next
    // test.
    below.layer.close();
  });

  it('leaves the decision to a listener', () => {
    const { layer, results } = open(AskingSheetComponent);
    click('sl-layer button');
    expect(AskingSheetComponent.asked).toBe(1);
    // The listener was called once, and the sheet stayed open because an observed event replaces
    // closing.
    expect(results).toEqual([]);
    layer.close();
  });
});
