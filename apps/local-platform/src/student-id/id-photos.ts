import { Permission } from '#domain/role';
import { StudentIdPresetSize, TempImageDirectory } from '#domain/student-id';
import { permissionsOf } from '../caller.ts';
import type { FileFolder, StoredFile } from '../hosted/file-folder.ts';
import { type Person, schoolData } from '../school.ts';

const { RAW, THUMB, ID_FULL } = StudentIdPresetSize;

/** By their size and name, as in "thumb/theo-lindqvist.png". */
export const idPhotos = schoolData(() => new Map<string, StoredFile>());

const administers = (person: Person) =>
  permissionsOf(person).includes(Permission.ADMINISTER_STUDENT_ID);

const mayChangeOwn = (person: Person, name: string) =>
  name.replace(/\.\w+$/, '') === person.hash &&
  permissionsOf(person).includes(Permission.ID_CHANGE_OWN_PHOTO);

/** Members see each other's photos; what waits to be matched is the office's. */
export const idPhotoFiles: FileFolder = {
  mayRead: ({ person }, [directory]) => directory !== TempImageDirectory || administers(person),

  read: (school, path) => idPhotos(school).get(path.join('/')),

  write({ person, school }, [directory, ...rest], file) {
    const name = rest.join('/');
    const isPhoto = directory === RAW && (administers(person) || mayChangeOwn(person, name));
    if (!isPhoto && !(directory === TempImageDirectory && administers(person))) return false;
    // The hosted backend makes smaller copies; here they are the photo itself.
    for (const place of isPhoto ? [RAW, THUMB, ID_FULL] : [directory]) {
      idPhotos(school).set(`${place}/${name}`, file);
    }
    return true;
  },
};
