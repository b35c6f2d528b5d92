/*
 * Holds the texts that the gallery, its viewer and the form for adding photos show to users. Texts
 * that depend on a number or a name are functions and must be called; the others are plain
 * strings. `as const` makes the entries read-only for the compiler.
 */
import { formatCount, pluralize } from '#ui/text/format-count.ts';

export const GalleryMessages = {
  TITLE: 'Photo Gallery',
  SEARCH: 'Search Gallery',
  PHOTO_COUNT: (count: number) => pluralize(count, 'photo', 'photos'),
  ADD: 'Add photo',
  FROM: (name: string) => `Photos of ${name}`,
  EMPTY: 'No photos have been added to the gallery yet',
  EMPTY_EVENT: 'No photos have been added to the event gallery yet',
  EMPTY_HINT: 'Add a photo to share with your Sorla',
  NOTHING_FOUND: 'No photos match your search',
  NO_EVENT: 'This event could not be found',
  LOAD_FAILED: 'The gallery could not be loaded',
  // Joins only the parts that aren't empty. `Garden` and `Ann` give `Garden. Photo by Ann`, a
  // missing author leaves `Garden`, and two empty strings give an empty text.
  OPEN_PHOTO: (description: string, author: string) =>
    [description, author && `Photo by ${author}`].filter(Boolean).join('. '),
  PREVIEW: 'Open the photo gallery',
  ADD_FIRST: 'Click on the icon to the left to add the first.',
  NO_IMAGES_YET: 'No images in your gallery yet!',
  NO_IMAGES: 'No Images in the gallery yet!',
} as const;

export const GalleryViewerMessages = {
  TITLE: 'Photo',
  /** The total is 0 if it is unknown. */
  POSITION: (index: number, total: number) =>
    `Image ${formatCount(index)}${total ? ` of ${formatCount(total)}` : ''}`,
  PREVIOUS: 'Previous photo',
  NEXT: 'Next photo',
  CLOSE: 'Close',
  RESOLVE: 'Resolve',
  PUBLISH: 'Publish',
  REPORT: 'Report this photo',
  DELETE: 'Delete this photo',
  // Only exactly 1 gives the singular, so 0 gives `Events:`.
  EVENTS: (count: number) => (count === 1 ? 'Event:' : 'Events:'),
  WITH: 'With:',
  MORE_TAGS: (count: number) => ` ... and ${formatCount(count)} more `,
  DELETE_QUESTION: 'Are you sure you want to delete this photo? This action cannot be undone.',
  DELETE_PHOTO: 'Delete Photo',
  DELETE_FAILED: 'The photo could not be deleted',
  LOAD_FAILED: 'The photo could not be loaded',
  DOWNLOAD_FAILED: 'The photo could not be downloaded. Please try again.',
} as const;

export const AddPhotoMessages = {
  TITLE: 'Add photos',
  DESCRIPTION: 'Description',
  TAGS: 'Tag people and groups',
  EVENTS: 'Tag events',
  SEARCH: 'Type a name',
  NO_RESULTS: 'No results found',
  WILL_APPEAR: 'Appears in',
  ADD: 'Add',
  CANCEL: 'Cancel',
  FAILED: 'The photos could not be added',
  // Unlike `EVENTS`, this uses the singular for 0 as well as for 1.
  ADDED: (count: number) => `${count > 1 ? 'Photos' : 'Photo'} added`,
} as const;
