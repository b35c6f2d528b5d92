export {
  ContentContextMenuClickDirective,
  ContentContextMenuDirective,
} from '../links/content-context-menu-directive.ts';
export { ContentLinkDirective } from '../links/content-link-directive.ts';
export { SlAddContentComponent } from './sl-add-content-component.ts';
export { SlEllipsisComponent } from './sl-ellipsis-component.ts';
export { SlLikeComponent } from './sl-like-component.ts';
