export { type PageEvent, pageOf } from './page-of.ts';
export { SlPaginatorComponent } from './sl-paginator-component.ts';
