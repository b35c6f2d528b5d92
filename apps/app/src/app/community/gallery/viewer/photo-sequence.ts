import { type Signal, computed, effect, linkedSignal, untracked } from '@angular/core';
import type { GalleryItem, GallerySection } from '#generated/gallery';
import type { ListSource } from '#ui/list/list-source.ts';

interface ViewedPhoto {
  readonly photo: GalleryItem;
  /** The position of the photo in the whole sequence, starting at 0. */
  readonly index: number;
}

/** The photos through which the viewer moves. */
export interface PhotoSequence {
  readonly current: Signal<ViewedPhoto | undefined>;
  /** The visible photo and the ones beside it. */
  readonly window: Signal<readonly ViewedPhoto[]>;
  readonly hasPrevious: Signal<boolean>;
  readonly hasNext: Signal<boolean>;
  readonly step: (by: 1 | -1) => void;
}

type Sections = Pick<
  ListSource<GallerySection>,
  'entries' | 'frontExhausted' | 'isFrontLoading' | 'seekFront'
>;

/** More photos are loaded when fewer than this many follow the visible one. */
const LOAD_THRESHOLD = 3;

/**
 * The photos in a list with sections, starting with the one that was opened. The visible photo
 * stays when others are added or removed. If it is removed itself, the next one replaces it.
 */
export function createPhotoSequence(
  sections: () => Sections | undefined,
  opened: () => { readonly uuid: string } | undefined,
): PhotoSequence {
  const photos = computed(
    () =>
      sections()
        ?.entries()
        .flatMap(({ item }) => item.item) ?? [],
  );
  const isComplete = computed(() => !!sections()?.frontExhausted());

  const place = linkedSignal<
    {
      opened: { readonly uuid: string } | undefined;
      photos: readonly GalleryItem[];
      isComplete: boolean;
    },
    { readonly uuid: string; readonly index: number }
  >({
    source: () => ({ opened: opened(), photos: photos(), isComplete: isComplete() }),
    computation: ({ opened, photos, isComplete }, previous) => {
      const { uuid, index } =
        previous && previous.source.opened === opened
          ? previous.value
          : { uuid: opened?.uuid ?? '', index: Infinity };
      const found = photos.findIndex(({ galleryPhotoUuid }) => galleryPhotoUuid === uuid);
      if (found >= 0) return { uuid, index: found };
      // The photo belongs to a section that hasn't loaded yet.
      if (!photos[index] && !isComplete) return { uuid, index };
      const next = index === Infinity ? 0 : Math.min(index, photos.length - 1);
      return { uuid: photos[next]?.galleryPhotoUuid ?? '', index: next };
    },
  });

  effect(() => {
    const source = sections();
    const isNearEnd = place().index >= photos().length - LOAD_THRESHOLD;
    const isLoading = isComplete() || source?.isFrontLoading();
    if (opened() && isNearEnd && !isLoading) untracked(() => source?.seekFront());
  });

  const at = (index: number): ViewedPhoto[] => {
    const photo = photos()[index];
    return photo ? [{ photo, index }] : [];
  };
  return {
    current: computed(() => at(place().index)[0]),
    window: computed(() => [-1, 0, 1].flatMap(offset => at(place().index + offset))),
    hasPrevious: computed(() => place().index > 0 && place().index <= photos().length),
    hasNext: computed(
      () => !!photos()[place().index + 1] || (!!photos()[place().index] && !isComplete()),
    ),
    step(by) {
      const index = place().index + by;
      if (index < 0 || (!photos()[index] && isComplete())) return;
      place.set({ uuid: photos()[index]?.galleryPhotoUuid ?? '', index });
    },
  };
}

/** A sequence with a single photo. */
export function createSinglePhoto(photo: () => GalleryItem | undefined): PhotoSequence {
  const window = computed(() => [photo()].flatMap(one => (one ? [{ photo: one, index: 0 }] : [])));
  const never = computed(() => false);
  return {
    current: computed(() => window()[0]),
    window,
    hasPrevious: never,
    hasNext: never,
    step: () => undefined,
  };
}
