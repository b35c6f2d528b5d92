import { Service, inject } from '@angular/core';
import { Title } from '@angular/platform-browser';
import { type RouterStateSnapshot, TitleStrategy } from '@angular/router';
import { routeTrail, titlesOf } from './route-trail.ts';

/** Sets the browser tab's title to the module, the page and the product. */
@Service()
export class PageTitleStrategy extends TitleStrategy {
  private readonly title = inject(Title);

  override updateTitle(snapshot: RouterStateSnapshot): void {
    const { primary, secondary } = titlesOf(routeTrail(snapshot));
    this.title.setTitle(
      `${primary ? `${primary} · ` : ''}${secondary ? `${secondary} – ` : ''}Sorla`,
    );
  }
}
