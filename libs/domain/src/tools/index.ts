export { ToolsRoutes } from './tools-routes.ts';
