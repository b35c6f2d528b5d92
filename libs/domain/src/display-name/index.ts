export { DisplayNameFormat, formatDisplayName } from './display-name-format.ts';
