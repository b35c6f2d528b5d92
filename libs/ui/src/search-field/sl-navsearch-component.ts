import {
  Component,
  DestroyRef,
  type ElementRef,
  inject,
  input,
  model,
  output,
  viewChild,
} from '@angular/core';
import type { FormValueControl } from '@angular/forms/signals';
import { SlBtnComponent } from '../button/sl-btn-component.ts';
import { SlIconComponent } from '../icon/sl-icon-component.ts';

const SearchFieldMessages = { SEARCH: 'Search', CLEAR: 'Clear' } as const;

/**
 * A search field. It searches when typing pauses or Enter is pressed, and never twice for the same
 * text.
 */
@Component({
  selector: 'sl-navsearch',
  imports: [SlBtnComponent, SlIconComponent],
  templateUrl: './sl-navsearch-component.html',
  styleUrl: './sl-navsearch-component.css',
})
export class SlNavsearchComponent implements FormValueControl<string> {
  /** The current text of the field. */
  readonly value = model('');
  readonly placeholder = input<string>(SearchFieldMessages.SEARCH);
  /** How long typing has to pause before the search starts, in milliseconds. */
  readonly pause = input(600);
  readonly touch = output();
  /** Emits the search text, or an empty text when the field was cleared. */
  // eslint-disable-next-line @angular-eslint/no-output-on-prefix -- `search` is an event of the browser
  readonly onSearch = output<string>();

  protected readonly messages = SearchFieldMessages;
  private readonly input = viewChild.required<ElementRef<HTMLInputElement>>('input');
  private timer: ReturnType<typeof setTimeout> | undefined;

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.timer));
  }

  focus(): void {
    this.input().nativeElement.focus();
  }

  protected edit(text: string): void {
    this.value.set(text);
    clearTimeout(this.timer);
    if (text) this.timer = setTimeout(() => this.search(text), this.pause());
    else this.onSearch.emit('');
  }

  protected searchNow(): void {
    clearTimeout(this.timer);
    this.onSearch.emit(this.value());
  }

  protected clear(): void {
    this.edit('');
    this.focus();
  }

  /** A form may have reset the field meanwhile. */
  private search(text: string): void {
    if (this.value() === text) this.onSearch.emit(text);
  }
}
