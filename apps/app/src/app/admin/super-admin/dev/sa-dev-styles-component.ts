/*
 * Lists samples of the text variants and of the color variables. The variants come from a
 * constant, whereas the colors are collected from the style sheets of the document, so a new color
 * appears without a change here.
 */
import { DOCUMENT } from '@angular/common';
import { Component, inject } from '@angular/core';
import { SlTextComponent } from '#ui/text/sl-text-component.ts';
import { TEXT_VARIANTS, type TextVariant } from '#ui/text/text-variants.ts';

/** Shows the colors and the text styles with their names. */
@Component({
  selector: 'sl-sa-dev-styles',
  imports: [SlTextComponent],
  template: `
    @for (variant of variants; track variant) {
      <p>
        <sl-text [variant]="variant">{{ variant }}</sl-text>
      </p>
    }
    <ul>
      @for (color of colors; track color) {
        <li><i [style.background]="'var(' + color + ')'"></i>{{ color }}</li>
      }
    </ul>
  `,
  styles: `
    ul {
      margin: 1.5rem 0 0;
      padding: 0;
      list-style: none;
    }
    li {
      display: flex;
      align-items: center;
      gap: 0.75rem;
      min-height: 2rem;
    }
    i {
      width: 3rem;
      height: 1.25rem;
      border: 1px solid var(--sl-border);
      border-radius: 4px;
    }
  `,
})
export default class SaDevStylesComponent {
  protected readonly variants = Object.keys(TEXT_VARIANTS) as TextVariant[];
  /**
   * Read once on creation, so a style sheet that is added later isn't included.
   */
  protected readonly colors = colorNames(inject(DOCUMENT));
}

function colorNames({ styleSheets }: Document): string[] {
  const names = new Set<string>();
  for (const sheet of styleSheets) {
    for (const rule of sheet.cssRules) {
      if (!(rule instanceof CSSStyleRule)) continue;
      // Iterating over a style declaration yields the names of its properties. The set keeps a
      // color that several rules define from being listed twice.
      for (const name of rule.style) if (name.startsWith('--sl-color-')) names.add(name);
    }
  }
  return [...names].sort();
}
