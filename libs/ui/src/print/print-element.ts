/** Prints a copy of the element without the rest of the page, which `_base.scss` hides. */
export async function printElement(element: HTMLElement): Promise<void> {
  const sheet = document.createElement('div');
  sheet.className = 'print-sheet';
  sheet.append(element.cloneNode(true));
  document.querySelector('.print-sheet')?.remove();
  document.body.append(sheet);
  await Promise.allSettled([...sheet.querySelectorAll('img')].map(image => image.decode()));
  // On phones, `print` returns before the page has been laid out for the printer.
  addEventListener('afterprint', () => sheet.remove(), { once: true });
  print();
}
