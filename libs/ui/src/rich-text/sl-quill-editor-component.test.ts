/*
 * Runs the editor field inside a small host form and checks the HTML that reaches the form's
 * value, from pasted markup, from a line break in early text and from the toolbar. The early-text
 * test creates the host itself and doesn't wait, so it still meets the plain editable region. The
 * other tests use `render`, which returns once the editor exists. The form's required rule and the
 * maxlength of 20 supply the validation errors.
 */
import { Component, input, signal, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormField, form, required } from '@angular/forms/signals';
import { expect, test } from 'vitest';
import { insertTransfer } from './html-content.ts';
import { SlQuillEditorComponent } from './sl-quill-editor-component.ts';

@Component({
  imports: [FormField, SlQuillEditorComponent],
  template: `
    <sl-quill-editor
      label="Body"
      maxlength="20"
      [richContent]="richContent()"
      [allowedTags]="allowedTags()"
      [formField]="body"
    />
  `,
})
class HostComponent {
  readonly richContent = input(true);
  readonly allowedTags = input<string>();
  readonly body = form(signal(''), path => required(path));
  readonly field = viewChild.required(SlQuillEditorComponent);
}

async function render(inputs: Record<string, unknown> = {}) {
  const fixture = TestBed.createComponent(HostComponent);
  // The inputs are set before the first change detection, so the field starts with them.
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  const { body, field } = fixture.componentInstance;
  const editor = field().editor()!;
  // Focusing scrolls to the caret, which doesn't work without a layout.
  editor.view.setProps({ handleScrollToSelection: () => true });
  // The fake transfer gives the same string for every type. `insertTransfer` asks for HTML first
  // and is called directly, without a paste event.
  const paste = (html: string) =>
    insertTransfer(editor, { getData: () => html } as unknown as DataTransfer);
  return { fixture, body, editor, paste, element: fixture.nativeElement as HTMLElement };
}

const MENTION = '<sl-mention hash="k">Kofi</sl-mention>';
const PASTED = `<h1><b>A</b> <a href="javascript:x()">b</a><img src=x></h1>\n<ul><li><i>c</i> ${MENTION}</li></ul>`;

// With only em allowed, the bold text, the list and the mention all lose their elements but keep
// their text.
test.each([
  [{}, `<p><strong>A</strong> b</p><ul><li><p><em>c</em> ${MENTION}</p></li></ul>`],
  [{ richContent: false }, `<p>A b</p><p>c ${MENTION}</p>`],
  [{ allowedTags: 'em' }, '<p>A b</p><p><em>c</em> Kofi</p>'],
])('keeps only the allowed markup with %j', async (inputs, html) => {
  const { body, paste } = await render(inputs);
  paste(PASTED);
  expect(body().value()).toBe(html);
});

// The bar marks the line break. In the second row it is inside bold text, so each half gets its
// own b element, and the paragraph that follows stays as it is.
test.each([
  ['one|two', '<p>one</p><p>two</p>'],
  ['<p>a <b>b|c</b> d</p><p>e</p>', '<p>a <b>b</b></p><p><b>c</b> d</p><p>e</p>'],
  ['<ul><li><p>a|b</p></li></ul>', '<ul><li><p>a</p></li><li><p>b</p></li></ul>'],
])('splits %s at a line break before the editor has loaded', (html, expected) => {
  const fixture = TestBed.createComponent(HostComponent);
  const { body } = fixture.componentInstance;
  body().value.set(html);
  // This renders without waiting for the editor to load, unlike `whenStable()`.
  fixture.detectChanges();
  const region = (fixture.nativeElement as HTMLElement).querySelector('[role=textbox]')!;
  const texts = document.createTreeWalker(region, NodeFilter.SHOW_TEXT);
  while (texts.nextNode()) {
    const text = texts.currentNode as Text;
    text.data = text.data.replace('|', '\n');
  }
  // Changing a text node from a script fires no input event, so the field has to be told.
  region.dispatchEvent(new Event('input'));
  expect(body().value()).toBe(expected);
});

test('formats the selection with the toolbar, which appears with the first text', async () => {
  const { fixture, body, editor, element } = await render();
  expect(element.querySelector('.hide-toolbar')).not.toBeNull();
  body().value.set('Dear ${name}');
  await fixture.whenStable();
  expect(element.querySelector('.hide-toolbar')).toBeNull();
  // A value that is set from outside doesn't count as an edit by the user.
  expect(body().dirty()).toBe(false);

  // Position 0 is before the paragraph, 1 is before the D and 5 is after the r, so exactly "Dear"
  // is selected.
  editor.commands.setTextSelection({ from: 1, to: 5 });
  for (const label of ['Bold', 'Numbered list']) {
    element.querySelector<HTMLElement>(`[aria-label="${label}"]`)!.click();
  }
  await fixture.whenStable();
  // Bold covers only the selected word, while the list wraps the whole paragraph around it.
  expect(body().value()).toBe('<ol><li><p><strong>Dear</strong> ${name}</p></li></ol>');
  expect(element.querySelectorAll('[aria-pressed=true]')).toHaveLength(2);
});

// Blank paragraphs count as empty. In the second row, 10 + 10 characters just reach the limit of
// 20, as neither tags nor the paragraph boundary count; 21 characters exceed it.
test.each([
  ['<p> </p><p></p>', ['required']],
  [`<p><b>${'x'.repeat(10)}</b></p><p>${'y'.repeat(10)}</p>`, []],
  [`<p>${'x'.repeat(21)}</p>`, ['maxlength']],
])('validates only the text of %s', async (html, errors) => {
  const { fixture, body, paste } = await render();
  paste(html);
  await fixture.whenStable();
  expect(
    body()
      .errors()
      .map(({ kind }) => kind),
  ).toEqual(errors);
});
