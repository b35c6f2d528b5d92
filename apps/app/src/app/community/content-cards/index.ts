export type { CardView } from './card-view.ts';
export { injectCard } from './inject-card.ts';
