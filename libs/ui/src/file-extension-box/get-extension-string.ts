/** Returns the label of a file extension: up to three capitals, or "?". */
export function getExtensionString(extension: string): string {
  const label = extension.toUpperCase();
  if (label.length === 4 && label.includes('PEG')) return label.replace('E', '');
  return label.slice(0, 3) || '?';
}
