/** Matches file names that every operating system accepts. */
export const FILE_NAME = /^[^\\/:*?"<>|]*$/;
export const FILE_NAME_MAX_LENGTH = 255;
