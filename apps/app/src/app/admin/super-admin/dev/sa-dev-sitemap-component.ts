import { Component, inject } from '@angular/core';
import { Router, type Routes } from '@angular/router';

/** The paths of the route table; of a module that loads later, only its own. */
@Component({
  selector: 'sl-sa-dev-sitemap',
  template: `
    <ul>
      @for (path of paths; track path) {
        <li>{{ path }}</li>
      }
    </ul>
  `,
  styles: `
    ul {
      margin: 0;
      padding-left: 1.25rem;
      overflow-wrap: anywhere;
    }
  `,
})
export default class SaDevSitemapComponent {
  protected readonly paths = [...new Set(pathsOf(inject(Router).config))];
}

const pathsOf = (routes: Routes, parent = ''): string[] =>
  routes.flatMap(({ path, outlet, children = [] }) => {
    const segment = path ? `/${path}` : '';
    const own = parent + (outlet && segment ? `(${outlet}:${path})` : segment);
    return [...(segment ? [own] : []), ...pathsOf(children, own)];
  });
