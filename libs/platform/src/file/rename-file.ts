/** A copy of the file under another name, which keeps the extension where the name has none. */
export function renameFile(file: File, name: string): File {
  const extension = /.\.\w+$/;
  const newName = extension.test(name) ? name : name + (/.(\.\w+)$/.exec(file.name)?.[1] ?? '');
  return new File([file], newName, { type: file.type });
}
