export { ToolsRoutes } from './tools-routes.ts';
export { type ToolType, toolTypeOf } from './tool-type.ts';
