/*
 * Shows two rich text editors and the two ways of rendering text: as HTML with links and a keyword
 * marked, and as plain text whose tags stay visible.
 */
import { Component } from '@angular/core';
import { MarkedTextDirective, SafeHtmlDirective } from '#ui/html/safe-html-directive.ts';
import { SlQuillEditorComponent } from '#ui/rich-text/sl-quill-editor-component.ts';
import { injectDraft } from '#app/core/storage/inject-draft.ts';

@Component({
  selector: 'sl-kit-writing',
  imports: [MarkedTextDirective, SafeHtmlDirective, SlQuillEditorComponent],
  template: `
    <sl-quill-editor label="Email body" minHeight="100px" [(value)]="body" />
    <sl-quill-editor label="Description" />
    <article class="rich-text" markLinks markKeywords="fair" [slSafeHtml]="body()"></article>
    <p markLinks slMarkedText="Plain text keeps its <b>signs</b>: www.example.org"></p>
  `,
  styleUrl: './kit-section.css',
})
export class KitWritingComponent {
  /**
   * Only the draft's value signal is kept. The first editor writes to it and the article reads it,
   * so edits appear below.
   */
  protected readonly body = injectDraft({
    key: () => 'kitBody',
    empty: () =>
      '<p>The science fair is <strong>on Friday</strong>: example.org/fair</p><ul><li><p>Bring your poster</p></li></ul>',
  }).value;
}
