/** What no system refuses in the name of a file. */
export const FILE_NAME = /^[^\\/:*?"<>|]*$/;
export const FILE_NAME_MAX_LENGTH = 255;
