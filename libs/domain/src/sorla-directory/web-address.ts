/** A host with a dot in it, with or without "http(s)://" and a path. No other scheme matches. */
export const WEB_ADDRESS = /^(https?:\/\/)?[\p{L}\d-]+(\.[\p{L}\d-]+)+(:\d{1,4})?([/?#]\S*)?$/iu;
export const WEB_ADDRESS_MAX_LENGTH = 255;
export const LINK_TITLE_MAX_LENGTH = 18;
