export { ContentContextMenuService } from './content-context-menu-service.ts';
