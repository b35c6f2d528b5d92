/** The name to refresh by when a bulk upload has been matched. */
export const ID_PHOTOS_CHANGED = 'ID photos';
