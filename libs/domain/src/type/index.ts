export { isEnumValue, toEnumValue } from './enum-value.ts';
export { type PlainMessage, plainMessage } from './plain-message.ts';
export type { ValueOf } from './value-of.ts';
