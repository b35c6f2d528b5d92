import {
  type ConnectedPosition,
  createFlexibleConnectedPositionStrategy,
  createOverlayRef,
  createRepositionScrollStrategy,
} from '@angular/cdk/overlay';
import { ComponentPortal } from '@angular/cdk/portal';
import {
  Directive,
  ElementRef,
  Injector,
  afterRenderEffect,
  effect,
  inject,
  input,
  untracked,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Editor } from '@tiptap/core';
import { fromEvent } from 'rxjs';
import { TextEditorBase } from '#ui/rich-text/text-editor-base.ts';
import { MentionSuggestions } from '../mention-suggestions.ts';
import { MENTION_TRIGGER, type Mentionable, mentionSearchIn } from '../mention.ts';
import { MentionListComponent } from './mention-list-component.ts';

const ABOVE: ConnectedPosition = {
  originX: 'start',
  originY: 'top',
  overlayX: 'start',
  overlayY: 'bottom',
  offsetY: -4,
};
const BELOW: ConnectedPosition = {
  originX: 'start',
  originY: 'bottom',
  overlayX: 'start',
  overlayY: 'top',
  offsetY: 4,
};

/** Suggests people, groups and events when the user types "@" and a name in a text editor. */
@Directive({ selector: '[slMentionable2]' })
export class MentionableDirective {
  private readonly editor = inject(TextEditorBase).editor;
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly suggestions = new MentionSuggestions();

  /** The position of the list: above the field or at the caret. */
  readonly slMentionable2 = input.required<'above' | 'inline'>();

  /** The position of the "@" that began the search. */
  private start: number | undefined;
  /** Whether the user has closed the list of this search. */
  private isDismissed = false;

  constructor() {
    effect(() => {
      const editor = this.editor();
      if (!editor) return;
      editor.on('transaction', () => this.followCaret(editor));
      editor.on('blur', () => this.suggestions.text.set(undefined));
      // An "@" may have been typed before the editor loaded.
      untracked(() => this.followCaret(editor));
    });
    effect(() => this.describe(this.editor()?.view.dom));
    effect(onCleanup => {
      if (!this.suggestions.isOpen()) return;
      const overlay = untracked(() => this.openList(this.editor()!));
      onCleanup(() => overlay.dispose());
    });
    // Captures the event, so that the list receives its keys before the editor and the dialog
    // around it.
    fromEvent<KeyboardEvent>(this.host, 'keydown', { capture: true })
      .pipe(takeUntilDestroyed())
      .subscribe(event => {
        if (!this.suggestions.isOpen() || event.isComposing || !this.handleKey(event)) return;
        event.preventDefault();
        event.stopPropagation();
      });
  }

  private followCaret({ state, isFocused }: Editor): void {
    const { $from, empty } = state.selection;
    // A line break or a mention ends a name.
    const before = $from.parent.textBetween(0, $from.parentOffset, undefined, '\n');
    const text = empty && isFocused ? mentionSearchIn(before) : undefined;
    const start = text === undefined ? undefined : this.rangeOf(text).from;
    if (start !== this.start) {
      // Only the first word begins a search, or the list would open wherever the caret is put into
      // a finished sentence.
      this.start = text?.includes(' ') ? undefined : start;
      this.isDismissed = false;
    }
    this.suggestions.follow(this.start === undefined || this.isDismissed ? undefined : text);
  }

  /** Returns whether the list has handled the key. */
  private handleKey({ key, ctrlKey, metaKey }: KeyboardEvent): boolean {
    const { suggestions } = this;
    const active = suggestions.active();
    if (key === 'Escape') {
      this.isDismissed = true;
      suggestions.text.set(undefined);
      return true;
    }
    if (key === 'ArrowDown' || key === 'ArrowUp') {
      suggestions.move(key === 'ArrowDown' ? 1 : -1);
      return !!active;
    }
    if ((key !== 'Enter' && key !== 'Tab') || ctrlKey || metaKey) return false;
    if (active) this.insert(active);
    return !!active || (suggestions.isLoading() && !suggestions.hasSpace());
  }

  private insert({ hash, displayName }: Mentionable): void {
    this.editor()!.commands.insertContentAt(this.rangeOf(this.suggestions.text()!), [
      { type: 'mention', attrs: { hash, name: MENTION_TRIGGER + displayName } },
      { type: 'text', text: ' ' },
    ]);
  }

  /** The range from the "@" to the caret. */
  private rangeOf(text: string) {
    const to = this.editor()!.state.selection.from;
    return { from: to - text.length - MENTION_TRIGGER.length, to };
  }

  private describe(field: HTMLElement | undefined): void {
    const { suggestions } = this;
    const attributes = {
      'aria-autocomplete': 'list',
      'aria-controls': suggestions.active() && suggestions.listId,
      'aria-activedescendant':
        suggestions.active() && suggestions.optionId(suggestions.activeIndex()),
    };
    for (const [name, value] of Object.entries(attributes)) {
      if (value) field?.setAttribute(name, value);
      else field?.removeAttribute(name);
    }
  }

  private openList({ state, view }: Editor) {
    const isInline = this.slMentionable2() === 'inline';
    const { left, top, bottom } = view.coordsAtPos(state.selection.from);
    const origin = isInline ? { x: left, y: top, height: bottom - top } : this.host;
    const overlay = createOverlayRef(this.injector, {
      positionStrategy: createFlexibleConnectedPositionStrategy(this.injector, origin)
        .withPositions(isInline ? [BELOW, ABOVE] : [ABOVE, BELOW])
        .withFlexibleDimensions(false)
        .withViewportMargin(8),
      scrollStrategy: createRepositionScrollStrategy(this.injector),
    });
    const list = overlay.attach(new ComponentPortal(MentionListComponent, null, this.injector));
    list.setInput('suggestions', this.suggestions);
    list.instance.chosen.subscribe(chosen => this.insert(chosen));
    // The list grows when results arrive, and may then fit only on the other side.
    const reposition = () => {
      this.suggestions.items();
      overlay.updatePosition();
    };
    afterRenderEffect(reposition, { injector: list.injector });
    return overlay;
  }
}
