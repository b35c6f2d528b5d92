/*
 * Draws the state of a MentionSuggestions object as a status line and a listbox, and reports the
 * item that is clicked. It holds no state of its own: the items, the active option and the element
 * ids come from that object, and the text field's ARIA attributes use the same ids. Preventing the
 * default of mousedown keeps a click from taking the focus out of the editor, whose blur would
 * close the list before the click arrives.
 */
import { Component, input, output } from '@angular/core';
import { SlAvatarComponent } from '#ui/avatar/sl-avatar-component.ts';
import type { MentionSuggestions } from '../mention-suggestions.ts';
import { MentionMessages, type Mentionable } from '../mention.ts';

/**
 * The list of suggestions for a mention. The focus stays in the text field, which handles the keys.
 */
@Component({
  selector: 'sl-mention-list',
  imports: [SlAvatarComponent],
  template: `
    @let list = suggestions();
    <p role="status" [class.visually-hidden]="list.items().length">{{ list.status() }}</p>
    <div
      role="listbox"
      [id]="list.listId"
      [hidden]="!list.items().length"
      [attr.aria-label]="messages.LIST"
    >
      @for (item of list.items(); track item) {
        <button
          type="button"
          role="option"
          tabindex="-1"
          [id]="list.optionId($index)"
          [attr.aria-selected]="item === list.active()"
          (click)="chosen.emit(item)"
        >
          <sl-avatar
            borderless
            [src]="item.imageUrl"
            [name]="item.displayName"
            [color]="item.badgeIconColor"
          />
          <span>{{ item.displayName }}</span>
          <small>{{ messages.TYPES[item.type] }}</small>
        </button>
      }
    </div>
  `,
  styles: `
    :host {
      --sl-avatar-size: 1.75rem;
      display: block;
      width: 18rem;
      padding: 0.25rem;
      border: 1px solid var(--sl-border);
      border-radius: var(--sl-radius-large);
      background: var(--sl-bg-raised);
      box-shadow: var(--sl-shadow-2);
      font: var(--sl-type-body-sm);
    }
    button,
    p:not(.visually-hidden) {
      display: flex;
      align-items: center;
      gap: 0.625rem;
      width: 100%;
      min-height: 2.75rem;
      margin: 0;
      padding-inline: 0.625rem;
      border-radius: var(--sl-radius-medium);
      text-align: start;
    }
    button:hover {
      background: var(--sl-bg-hover);
    }
    button[aria-selected='true'] {
      background: var(--sl-bg-selected);
    }
    span {
      flex: 1;
      overflow-wrap: anywhere;
    }
    p,
    small {
      color: var(--sl-text-muted);
    }
  `,
  host: { '(mousedown)': '$event.preventDefault()' },
})
export class MentionListComponent {
  /**
   * The same instance that MentionableDirective updates as the user types. Its signals redraw the
   * list, so the input is set just once, after the list is attached.
   */
  readonly suggestions = input.required<MentionSuggestions>();
  /**
   * Emits for clicks only. Enter and Tab are handled by MentionableDirective, and both ways end in
   * its insert method.
   */
  readonly chosen = output<Mentionable>();

  /**
   * The type label of a person is an empty string, so only groups and events show one after the
   * name.
   */
  protected readonly messages = MentionMessages;
}
