export { type AutoRefresh, createAutoRefresh } from './create-auto-refresh.ts';
