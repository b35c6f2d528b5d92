import { create } from '@bufbuild/protobuf';
import { type PollStyle, PollStyleSchema } from '#generated/poll_style';
import { regionData } from '../region.ts';
import type { School } from '../school.ts';
import { LIBRARY_PICTURES, pathOf } from './library-pictures.ts';

/**
 * The poll backgrounds by ID, including the deleted ones. The first one is the default for new
 * polls.
 */
export const pollStyles = regionData(() => {
  const styles = LIBRARY_PICTURES.filter(({ kind }) => kind === 'POLL_STYLE').map(
    (picture, index) =>
      create(PollStyleSchema, {
        pollStyleId: index + 1,
        pollStyleAsset: pathOf(picture),
        adminOnly: ['flask', 'crown'].includes(picture.motif),
        archived: ['snowflake', 'ghost'].includes(picture.motif),
      }),
  );
  return {
    library: new Map(styles.map(style => [style.pollStyleId, style])),
    deleted: new Map<number, PollStyle>(),
  };
});

/** Also returns archived and deleted styles, because existing polls still use them. */
export function pollStyleOf({ region }: School, id: number): PollStyle | undefined {
  const { library, deleted } = pollStyles(region);
  return library.get(id) ?? deleted.get(id);
}
