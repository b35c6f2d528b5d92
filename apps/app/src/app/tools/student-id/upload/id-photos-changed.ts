/** Lists that refresh on this name reload when a bulk upload has been matched. */
export const ID_PHOTOS_CHANGED = 'ID photos';
