/**
 * Converts an attribute to a boolean. A present attribute is true unless its value is "false",
 * "off" or "0".
 */
export function coerceBooleanAttribute(value: unknown): boolean {
  if (typeof value === 'boolean') return value;
  if (typeof value === 'string') return !['false', 'off', '0'].includes(value.toLowerCase());
  if (value !== null)
    console.warn(`Unacceptable boolean attribute value: ${value as string}. Defaulting to false`);
  return false;
}
