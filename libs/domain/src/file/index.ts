export { fileExtensionOf } from './file-extension-of.ts';
export { FILE_NAME, FILE_NAME_MAX_LENGTH } from './file-name.ts';
export { IMAGE_UPLOAD_ACCEPT, matchesAccept } from './matches-accept.ts';
