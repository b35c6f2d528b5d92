/*
 * Lets super administrators change the poll backgrounds of a school's region. The methods share
 * two Maps with the reading side, one for the library and one for deleted styles, and a style
 * moves from the first to the second without a way back here.
 */
import { create } from '@bufbuild/protobuf';
import { Code, ConnectError } from '@connectrpc/connect';
import { Permission } from '#domain/role/permission.ts';
import { type PollStyle, PollStyleSchema } from '#generated/poll_style';
import { PollStyleLibrary } from '#generated/services/poll_style_library';
import { imageInfoOf } from '../file-upload/image-info-of.ts';
import { platformService } from '../platform-service.ts';
import { pollStyles } from './poll-styles.ts';

const editors = [Permission.SUPERADMIN] as const;
const access = {
  add: editors,
  update: editors,
  setArchived: editors,
  delete: editors,
};

export const pollStyleEditing = platformService(PollStyleLibrary, access, school => {
  // Both Maps are only changed in place, so holding on to them is enough.
  const { library, deleted } = pollStyles(school.region);

  function requireStyle(id: number): PollStyle {
    const style = library.get(id);
    if (!style) throw new ConnectError('No such poll background', Code.NotFound);
    return style;
  }

  return {
    add({ pollStyleAsset, archived, adminOnly }) {
      // The result is not needed. The call is there because it throws for a picture that was not
      // uploaded, before anything is stored.
      imageInfoOf(school, pollStyleAsset);
      // Deleted IDs count too, since existing polls still refer to them. With the seeded IDs 1 to
      // 14, the next is 15, and it stays taken after a deletion.
      const pollStyleId = Math.max(0, ...library.keys(), ...deleted.keys()) + 1;
      const style = create(PollStyleSchema, { pollStyleId, pollStyleAsset, archived, adminOnly });
      library.set(pollStyleId, style);
      return style;
    },

    update({ pollStyleId, pollStyleAsset, archived, adminOnly }) {
      const style = requireStyle(pollStyleId);
      // Without a new picture, the style keeps its own, which is then not checked again.
      const asset = pollStyleAsset?.newString ?? style.pollStyleAsset;
      if (asset !== style.pollStyleAsset) imageInfoOf(school, asset);
      return Object.assign(style, { pollStyleAsset: asset, archived, adminOnly });
    },

    setArchived: ({ pollStyleId, archived }) =>
      Object.assign(requireStyle(pollStyleId), { archived }),

    delete({ pollStyleId }) {
      const style = requireStyle(pollStyleId);
      library.delete(pollStyleId);
      deleted.set(pollStyleId, style);
      return style;
    },
  };
});
