export { PageTitleStrategy } from './page-title-strategy.ts';
export { moduleOf, routeTrail, titlesOf } from './route-trail.ts';
