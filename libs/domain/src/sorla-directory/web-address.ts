import { FILE_NAME } from '../file/file-name.ts';

/** A host with a dot in it, with or without "http(s)://" and a path. No other scheme matches. */
export const WEB_ADDRESS = /^(https?:\/\/)?[\p{L}\d-]+(\.[\p{L}\d-]+)+(:\d{1,5})?([/?#]\S*)?$/iu;
export const WEB_ADDRESS_MAX_LENGTH = 255;

/** Links and files stand in the same lists, so their names follow the same rule. */
export const LINK_TITLE = FILE_NAME;
export const LINK_TITLE_MAX_LENGTH = 18;
