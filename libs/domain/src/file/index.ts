export { fileExtensionOf } from './file-extension-of.ts';
export { IMAGE_UPLOAD_ACCEPT, matchesAccept } from './matches-accept.ts';
