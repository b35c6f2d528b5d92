export { StatCategories } from './stat-categories.ts';
