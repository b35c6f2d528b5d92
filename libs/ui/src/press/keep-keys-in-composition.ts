/**
 * In a word that is still being composed, as in Chinese, Escape and Tab belong to the input method. On a Mac,
 * browsers report them to the page too, which would close the dialog around the field.
 */
export function keepKeysInComposition(): void {
  const onKey = (event: KeyboardEvent) => {
    // Safari reports `isComposing` as false for the key that ends the composition.
    // eslint-disable-next-line @typescript-eslint/no-deprecated -- see above
    const isComposing = event.keyCode === 229;
    if (isComposing && /^(Escape|Tab)$/.test(event.key)) event.stopPropagation();
  };
  addEventListener('keydown', onKey, { capture: true });
}
