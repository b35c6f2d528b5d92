/** Offers the data to the user as a download with that name. */
export function saveBytesAsFile(data: Blob, name: string): void {
  const url = URL.createObjectURL(data);
  Object.assign(document.createElement('a'), { href: url, download: name }).click();
  // Some browsers read the data only once the user has agreed.
  setTimeout(() => URL.revokeObjectURL(url), 60_000);
}
