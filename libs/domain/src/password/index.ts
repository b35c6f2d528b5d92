export { findPasswordError } from './find-password-error.ts';
