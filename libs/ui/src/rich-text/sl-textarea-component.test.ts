/*
 * Renders the textarea inside a signal form and compares the region on the page with the HTML in
 * the form's model. The render helper waits until the fixture is stable, so its tests start with a
 * loaded editor; paste then feeds data to insertTransfer and returns the model's text. The test of
 * early typing builds its own fixture, because it needs the moment before the editor exists.
 */
import { Component, signal, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormField, form } from '@angular/forms/signals';
import { expect, test } from 'vitest';
import { insertTransfer } from './html-content.ts';
import { SlTextareaComponent } from './sl-textarea-component.ts';

@Component({
  imports: [FormField, SlTextareaComponent],
  template: `
    <sl-textarea
      label="Comment"
      maxlength="30"
      allowedTags="sl-mention"
      [multiline]="multiline()"
      [formField]="fields.text"
    />
  `,
})
class HostComponent {
  readonly multiline = signal(true);
  readonly model = signal({ text: 'Hi <sl-mention hash="k1">Kofi</sl-mention><br>1 &lt; 2' });
  readonly fields = form(this.model);
  readonly textarea = viewChild.required(SlTextareaComponent);
}

async function render(multiline: boolean) {
  const fixture = TestBed.createComponent(HostComponent);
  fixture.componentInstance.multiline.set(multiline);
  await fixture.whenStable();
  const host = fixture.componentInstance;
  return {
    fixture,
    host,
    region: (fixture.nativeElement as HTMLElement).querySelector('[role=textbox]')!,
    paste: async (data: Record<string, string>) => {
      // Only getData is needed here. A type that wasn't given yields an empty text, as in a
      // browser.
      const transfer = { getData: (type: string) => data[type] ?? '' } as DataTransfer;
      insertTransfer(host.textarea().editor()!, transfer);
      await fixture.whenStable();
      return host.model().text;
    },
  };
}

test('shows the text of the form without changing it', async () => {
  const { fixture, host, region } = await render(true);
  const { text } = host.model();
  expect(region.textContent).toBe('Hi Kofi1 < 2');
  expect(region.querySelector('sl-mention')?.getAttribute('hash')).toBe('k1');
  // Loading the editor must not count as an edit, or a form would be dirty before anyone has
  // typed.
  expect(host.fields.text().dirty()).toBe(false);
  expect(host.model().text).toBe(text);

  // A change from the form has to reach an editor that already exists.
  host.model.set({ text: '' });
  await fixture.whenStable();
  expect(region.textContent).toBe('');
});

test.each([
  [true, 'a <b>\r\nb', 'a &lt;b&gt;<br>b'],
  [false, 'a <b>\r\nb', 'a &lt;b&gt; b'],
])('what is pasted comes as text (several lines: %s)', async (multiline, plain, value) => {
  const { host, paste } = await render(multiline);
  // With everything selected, the paste replaces the initial text, so the result is just what was
  // pasted.
  host.textarea().editor()!.commands.selectAll();
  expect(await paste({ 'text/plain': plain, 'text/html': '<i>a</i>' })).toBe(value);
});

test('takes what is typed before the editor has loaded', async () => {
  const fixture = TestBed.createComponent(HostComponent);
  const { model } = fixture.componentInstance;
  const { text } = model();
  // This renders at once, but the import of the editor is still pending, so the browser itself
  // edits the region as plain text.
  fixture.detectChanges();
  const region = (fixture.nativeElement as HTMLElement).querySelector('[role=textbox]')!;
  expect(region.getAttribute('contenteditable')).toBe('plaintext-only');
  // While isComposing is set, the editor isn't created even when its code has arrived.
  region.dispatchEvent(new Event('compositionstart'));
  region.append('\n<3');
  region.dispatchEvent(new Event('input'));
  expect(model()).toEqual({ text: `${text}<br>&lt;3` });
  await fixture.whenStable();
  // A keyboard that is composing a word needs the text to stay where it is.
  expect(region.getAttribute('contenteditable')).toBe('plaintext-only');
  // The end of the composition runs the render effect again, which now replaces the early text
  // with the editor. The line break becomes an element, so textContent no longer has a newline.
  region.dispatchEvent(new Event('compositionend'));
  await fixture.whenStable();
  expect(region.getAttribute('contenteditable')).toBe('true');
  expect(region.textContent).toBe('Hi Kofi1 < 2<3');
  expect(model()).toEqual({ text: `${text}<br>&lt;3` });
});

test('pastes mentions as a whole, and keeps a text that is too long as invalid', async () => {
  const { host, paste } = await render(true);
  host.textarea().editor()!.commands.selectAll();
  const mention = '<sl-mention hash="k2">Amara</sl-mention>';
  expect(await paste({ 'text/html': `<b>Ask</b> ${mention}` })).toBe(`Ask ${mention}`);

  const long = 'x'.repeat(40);
  expect(await paste({ 'text/plain': long })).toContain(long);
  // "Ask Amara" has 9 characters and the paste adds 40, which makes 49 against a maximum of 30.
  // The tags of the mention don't count.
  expect(host.fields.text().errors()).toMatchObject([{ kind: 'maxlength', actualLength: 49 }]);

  const { view } = host.textarea().editor()!;
  // A handler that returns true has dealt with the input itself, so the typed character isn't
  // inserted.
  const isRefused = (from: number, to: number) =>
    !!view.someProp('handleTextInput', handle => handle(view, from, to, 'y', () => view.state.tr));
  // Inserting at 9 would lengthen a text that is already too long. Replacing the three characters
  // from 9 to 12 with one shortens it to 47, which is allowed although it is still above 30.
  expect(isRefused(9, 9)).toBe(true);
  expect(isRefused(9, 12)).toBe(false);
});
