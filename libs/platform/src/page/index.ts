export { reloadApp } from './reload-app.ts';
