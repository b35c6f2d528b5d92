/** What a template says with an attribute: there, it means yes, unless it says "false", "off" or "0". */
export function coerceBooleanAttribute(value: unknown): boolean {
  if (typeof value === 'boolean') return value;
  if (typeof value === 'string') return !['false', 'off', '0'].includes(value.toLowerCase());
  if (value !== null)
    console.warn(`Unacceptable boolean attribute value: ${value as string}. Defaulting to false`);
  return false;
}
