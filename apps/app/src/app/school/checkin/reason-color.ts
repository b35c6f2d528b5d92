export const DEFAULT_REASON_COLOR = '#1d9fb9';

export const reasonColor = ({ color }: { readonly color: string }): string =>
  color || DEFAULT_REASON_COLOR;
