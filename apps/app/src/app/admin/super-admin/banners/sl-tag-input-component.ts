import {
  Component,
  afterRenderEffect,
  computed,
  input,
  model,
  output,
  signal,
} from '@angular/core';
import type { FormValueControl } from '@angular/forms/signals';
import { SlChipComponent } from '#ui/chip/sl-chip-component.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';

/** A field for a list of words. Enter, a comma or leaving the field adds the typed word. */
@Component({
  selector: 'sl-tag-input',
  imports: [FormTextInputComponent, SlChipComponent],
  template: `
    <sl-form-text-input
      autoComplete="off"
      [label]="placeholder()"
      [hint]="hint()"
      [(value)]="tagInputValue"
      (keydown.enter)="$event.preventDefault(); pushTag(tagInputValue())"
      (focusout)="pushTag(tagInputValue()); touch.emit()"
    />
    <div>
      @for (tag of value(); track tag) {
        <sl-chip iconRight="close-thin" (pressed)="removeTag(tag)">{{ tag }}</sl-chip>
      }
    </div>
  `,
  styles: `
    div {
      display: flex;
      flex-wrap: wrap;
      gap: 0.5rem;
      margin-top: 0.75rem;
    }
  `,
})
export class SlTagInputComponent implements FormValueControl<readonly string[]> {
  readonly value = model<readonly string[]>([]);
  readonly placeholder = input('');
  readonly hint = input('');
  readonly touch = output();

  protected readonly tagInputValue = signal('');
  /** Whether the field contains a word that hasn't been added yet. */
  readonly isTyping = computed(() => !!this.tagInputValue().trim());

  constructor() {
    // Waits until the field has rendered the comma. If it were cleared earlier, it would keep a
    // pasted text.
    afterRenderEffect(() => {
      const text = this.tagInputValue();
      if (text.endsWith(',')) this.pushTag(text.slice(0, -1));
    });
  }

  protected pushTag(text: string): void {
    const tag = text.trim();
    this.tagInputValue.set('');
    if (tag && !this.value().includes(tag)) this.value.set([...this.value(), tag]);
  }

  protected removeTag(tag: string): void {
    this.value.set(this.value().filter(one => one !== tag));
  }
}
