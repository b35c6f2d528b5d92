import { Component, inject } from '@angular/core';
import { Router, type Routes } from '@angular/router';

/**
 * Lists the paths of the route table. Of a module that hasn't loaded, only its own path is known.
 */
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
