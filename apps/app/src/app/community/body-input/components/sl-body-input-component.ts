/*
 * Offers one body field with two editors behind it, a rich one and a plain one, chosen by
 * `richContent`. Both show `html()` and send what is typed to `entered`, which checks the visible
 * length and writes to `value`. The hint and the error are computed from the same value, so they
 * follow typing as well as changes by the form.
 */
import {
  Component,
  type TemplateRef,
  booleanAttribute,
  computed,
  input,
  model,
  numberAttribute,
} from '@angular/core';
import { transformedValue } from '@angular/forms/signals';
import { FormControlBase } from '#ui/form/form-control-base.ts';
import { stripHtml } from '#ui/html/sanitize-html.ts';
import { SlQuillEditorComponent } from '#ui/rich-text/sl-quill-editor-component.ts';
import { SlTextareaComponent } from '#ui/rich-text/sl-textarea-component.ts';
import { MentionableDirective } from '#app/community/mentions/components/mentionable-directive.ts';
import { pluralize } from '#ui/text/format-count.ts';

const BodyInputMessages = {
  REMAINING: (count: number) => `${pluralize(count, 'character', 'characters')} left`,
} as const;

/** The body field of larger forms. Its value is HTML, with formats only if `richContent` is on. */
@Component({
  selector: 'sl-body-input',
  imports: [MentionableDirective, SlQuillEditorComponent, SlTextareaComponent],
  template: `
    @if (richContent()) {
      <sl-quill-editor
        slMentionable2="inline"
        [label]="label()"
        [hint]="shownHint()"
        [maxlength]="maxlength()"
        [minHeight]="minHeight()"
        [customElement]="customElement()"
        [required]="required()"
        [disabled]="disabled()"
        [readonly]="readonly()"
        [externalError]="shownError()"
        [value]="html()"
        (valueChange)="entered.set($event)"
        (touch)="touch.emit()"
      />
    } @else {
      <sl-textarea
        allowedTags="sl-mention"
        slMentionable2="inline"
        [label]="label()"
        [hint]="shownHint()"
        [maxlength]="maxlength()"
        [minHeight]="minHeight()"
        [required]="required()"
        [disabled]="disabled()"
        [readonly]="readonly()"
        [externalError]="shownError()"
        [value]="html()"
        (valueChange)="entered.set($event)"
        (touch)="touch.emit()"
      />
    }
  `,
  styles: ':host { display: block; }',
})
export class SlBodyInputComponent extends FormControlBase<string> {
  override readonly value = model('');
  /** Shown as the field's label. */
  readonly placeholder = input('');
  /**
   * The same signal under a second name: what is bound to `placeholder` is what the template reads
   * as `label()`.
   */
  override readonly label = this.placeholder;
  readonly requiredMessage = input<string>();
  /** Counts only visible characters, not the markup. */
  readonly maxlength = input(Infinity, {
    // An attribute arrives as a string, so "500" becomes 500. Anything that isn't a number, such
    // as undefined, means no limit.
    transform: (length: unknown) => numberAttribute(length, Infinity),
  });
  readonly showRemainingCountTilMaxLength = input(false, { transform: booleanAttribute });
  readonly minHeight = input('auto');
  readonly richContent = input(false, { transform: booleanAttribute });
  /** The last item of the rich editor's toolbar. */
  readonly customElement = input<TemplateRef<unknown>>();

  /** A reactive form sets null when it is reset. */
  protected readonly html = computed(() => (this.value() as string | null) ?? '');
  /**
   * `parse` returns the value even with an error, so a text that is too long still reaches the
   * form and isn't lost.
   */
  protected readonly entered = transformedValue<string, string>(this.value, {
    parse: html => {
      // Removing the markup takes time, and most texts are short enough even with it.
      if (html.length <= this.maxlength()) return { value: html };
      // The order matters: the message's placeholders are filled in turn.
      const lengths = { requiredLength: this.maxlength(), actualLength: stripHtml(html).length };
      // With a limit of 10, "<b>Hello</b>" has 12 characters and gets past the early return, but
      // only 5 are visible, so there is no error.
      const isTooLong = lengths.actualLength > lengths.requiredLength;
      return { value: html, ...(isTooLong && { error: { kind: 'maxlength', ...lengths } }) };
    },
    format: html => html,
  });
  protected readonly shownHint = computed(() => {
    // Without a finite limit there is nothing to count down from, so the ordinary hint stays.
    if (!this.showRemainingCountTilMaxLength() || this.maxlength() === Infinity) return this.hint();
    const remaining = this.maxlength() - stripHtml(this.html()).length;
    // With 105 visible characters and a limit of 100, this shows 0 instead of -5.
    return BodyInputMessages.REMAINING(Math.max(0, remaining));
  });
  protected readonly shownError = computed(() => {
    // A missing text is only reported with the special message once the field has been touched.
    // Other errors, or a field without `requiredMessage`, use the message of the base class.
    const isMissing = this.touched() && this.errors().some(({ kind }) => kind === 'required');
    return (isMissing ? this.requiredMessage() : undefined) ?? this.errorMessage();
  });
}
