import { Directive, ElementRef, afterEveryRender, inject, output } from '@angular/core';

/** Turns the mentions inside the element into links. Elsewhere, mentions are only highlighted. */
@Directive({
  selector: '[slMentionClicks]',
  host: { '(click)': 'activate($event)', '(keydown.enter)': 'activate($event)' },
})
export class MentionClicksDirective {
  /**
   * Emits the hash of the mention. `MentionSearchService.getMentionable` finds the person, group or
   * event.
   */
  // eslint-disable-next-line @angular-eslint/no-output-on-prefix -- named like the content events
  readonly onMentionClicked = output<string>();

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterEveryRender(() => {
      for (const mention of host.querySelectorAll<HTMLElement>(
        'sl-mention:not([role], .editable *)',
      )) {
        mention.setAttribute('role', 'link');
        mention.tabIndex = 0;
      }
    });
  }

  protected activate(event: Event): void {
    const hash = (event.target as Element).closest('sl-mention[role]')?.getAttribute('hash');
    if (!hash) return;
    event.preventDefault();
    event.stopPropagation();
    this.onMentionClicked.emit(hash);
  }
}
