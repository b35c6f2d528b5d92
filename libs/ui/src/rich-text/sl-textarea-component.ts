import { Component, booleanAttribute, forwardRef, input } from '@angular/core';
import { FormFieldComponent } from '../form/form-field-component.ts';
import { SlLoadStatusComponent } from '../load-status/sl-load-status-component.ts';
import type { TextSchema } from './create-text-editor.ts';
import { TextEditorBase } from './text-editor-base.ts';
import { TextRegionDirective } from './text-region-directive.ts';

/**
 * A field for a short text, which may mention people, groups and events. Its value is HTML: typed
 * characters are escaped, lines end with `<br>`, and only mentions are elements.
 */
@Component({
  selector: 'sl-textarea',
  imports: [FormFieldComponent, SlLoadStatusComponent, TextRegionDirective],
  providers: [{ provide: TextEditorBase, useExisting: forwardRef(() => SlTextareaComponent) }],
  template: `
    <sl-form-field [field]="this">
      <div #region [slTextRegion]="this" [attr.aria-multiline]="multiline()"></div>
      <ng-content />
    </sl-form-field>
    @if (schema().hasMentions) {
      <sl-load-status failureOnly [source]="code" [failed]="messages.MENTIONS_FAILED" />
    }
  `,
  styleUrl: './text-region.css',
})
export class SlTextareaComponent extends TextEditorBase {
  /** "sl-mention" allows mentions. */
  readonly allowedTags = input('');
  readonly multiline = input(true, { transform: booleanAttribute });

  protected override schema(): TextSchema {
    return {
      isMultiline: this.multiline(),
      hasMentions: this.allowedTags().includes('sl-mention'),
    };
  }
}
