import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, test } from 'vitest';
import type { VirtualRows } from './inject-virtual-rows.ts';
import { SlVirtualRowDirective } from './sl-virtual-row-directive.ts';

@Component({
  imports: [SlVirtualRowDirective],
  template: `<p [slVirtualRow]="rows()" [index]="0"></p>`,
})
class BrokenListComponent {
  readonly rows = (): VirtualRows => {
    throw new Error('Broken row');
  };
}

test('a list can be closed after one of its rows failed to render', () => {
  const fixture = TestBed.createComponent(BrokenListComponent);
  expect(() => fixture.detectChanges()).toThrow('Broken row');
  expect(() => fixture.destroy()).not.toThrow();
});
