import { Permission } from '#domain/role/permission.ts';
import {
  StudentIdPresetSize,
  TempImageDirectory,
} from '#domain/student-id/student-id-image-path.ts';
import { StudentIdRights } from '#domain/student-id/student-id-rights.ts';
import type { FileFolder, StoredFile } from '../hosted/file-folder.ts';
import { visiblePerson } from '../people/visible-people.ts';
import type { Member } from '../region.ts';
import { hasPermission } from '../roles/permissions-of.ts';
import { type School, schoolData } from '../school.ts';
import { seededPhoto } from './seeded-photo.ts';

const { RAW, THUMB, ID_FULL } = StudentIdPresetSize;
const SIZES: readonly string[] = [RAW, THUMB, ID_FULL];

/** The photos by size and name, such as "thumb/theo-lindqvist.png". */
export const idPhotos = schoolData(() => new Map<string, StoredFile>());

const administers = ({ school, person }: Member) =>
  hasPermission(school, person, Permission.ADMINISTER_STUDENT_ID);

/** A photo has the person's hash as its name, with any extension. */
const ownerOf = (name: string) => name.replace(/\.\w+$/, '');

export const isPhotoNameOf = (personHash: string, name: string) => ownerOf(name) === personHash;

/** The hosted backend creates smaller versions. Here, all sizes contain the photo itself. */
export function storePhoto(school: School, name: string, file: StoredFile): void {
  for (const size of SIZES) idPhotos(school).set(`${size}/${name}`, file);
}

/** Sets or removes a person's photo, and deletes the previous one. */
export function setPhoto(school: School, personHash: string, name: string | undefined): void {
  const { photoFilename, ...person } = school.people.get(personHash)!;
  if (photoFilename && photoFilename !== name) {
    for (const size of SIZES) idPhotos(school).delete(`${size}/${photoFilename}`);
  }
  school.people.set(personHash, { ...person, ...(name && { photoFilename: name }) });
}

const mayChangeOwn = ({ school, person }: Member, name: string) =>
  isPhotoNameOf(person.hash, name) && hasPermission(school, person, Permission.ID_CHANGE_OWN_PHOTO);

/** The rights whose pages show the photos of others. A list can grant them to students too. */
const VIEW_PHOTOS = [
  ...StudentIdRights.VIEW_OTHERS,
  Permission.HALL_PASS_MANAGE,
  Permission.CHECKIN_MANAGE,
  Permission.FLEX_TIME_MANAGE,
  Permission.KIOSK_MANAGE,
];

/**
 * A photo's name can be guessed from its person's hash, so hiding the name protects nothing. Only
 * the office can see photos that haven't been assigned yet.
 */
export const idPhotoFiles: FileFolder = {
  mayRead(caller, [directory, ...rest]) {
    // Not compared with the temporary directory, because an encoded slash can hide its name.
    if (!SIZES.includes(directory!)) return administers(caller);
    const { school, person } = caller;
    const owner = ownerOf(rest.join('/'));
    return (
      owner === person.hash ||
      (hasPermission(school, person, ...VIEW_PHOTOS) && !!visiblePerson(school, person, owner))
    );
  },

  read(school, path) {
    const [size, ...rest] = path;
    const stored = idPhotos(school).get(path.join('/'));
    return stored ?? (SIZES.includes(size!) ? seededPhoto(school, rest.join('/')) : undefined);
  },

  write(caller, [directory, ...rest], file) {
    const name = rest.join('/');
    const { school, person } = caller;
    const mayChange = administers(caller) && !!visiblePerson(school, person, ownerOf(name));
    const isPhoto = directory === RAW && (mayChange || mayChangeOwn(caller, name));
    if (!isPhoto && !(directory === TempImageDirectory && administers(caller))) return false;
    if (isPhoto) storePhoto(school, name, file);
    else idPhotos(school).set(`${directory}/${name}`, file);
    return true;
  },
};
