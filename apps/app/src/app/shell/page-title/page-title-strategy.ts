import { Service, inject } from '@angular/core';
import { Title } from '@angular/platform-browser';
import { type RouterStateSnapshot, TitleStrategy } from '@angular/router';
import { Announcer } from '#ui/announce/announcer.ts';
import { routeTrail, titlesOf } from './route-trail.ts';

/**
 * Sets the browser tab's title to the module, the page and the product. Screen readers say it only when the
 * browser loads a page, so each later change is announced.
 */
@Service()
export class PageTitleStrategy extends TitleStrategy {
  private readonly announcer = inject(Announcer);
  private readonly title = inject(Title);
  private shown: string | undefined;

  override updateTitle(snapshot: RouterStateSnapshot): void {
    const { primary, secondary } = titlesOf(routeTrail(snapshot));
    const title = `${primary ? `${primary} · ` : ''}${secondary ? `${secondary} – ` : ''}Sorla`;
    if (this.shown && title !== this.shown) this.announcer.say(title);
    this.shown = title;
    this.title.setTitle(title);
  }
}
