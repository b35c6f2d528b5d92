import type { UserStorage } from '#app/core/storage/user-storage.ts';

/** Where a user's own ID is kept on this device, for when there is no connection. */
export const idCopyKeys = (personHash: string) => ({
  record: `sorla_student_id${personHash}`,
  photo: 'studentIdImage',
  stickers: 'studentIdStickers',
});

export async function deleteIdCopy(storage: UserStorage, personHash: string): Promise<void> {
  const keys = Object.values(idCopyKeys(personHash));
  await Promise.all(keys.map(key => storage.removeItem(key)));
}
