export { coerceBooleanAttribute } from './coerce-boolean-attribute.ts';
