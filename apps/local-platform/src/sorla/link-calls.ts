/*
 * Adds, replaces and removes the links in a Sorla's record. The calls work directly on the array
 * that the record holds, so it has to be changed in place: a new array would not reach the record.
 * Bad input is answered with an error status and a message instead of an exception.
 */
import { create } from '@bufbuild/protobuf';
import { Permission } from '#domain/role/permission.ts';
import {
  LINK_TITLE,
  LINK_TITLE_MAX_LENGTH,
  WEB_ADDRESS,
  WEB_ADDRESS_MAX_LENGTH,
} from '#domain/sorla-directory/web-address.ts';
import { StatusCode } from '#generated/common';
import { SorlaManager } from '#generated/services/sorla_manager';
import { type SorlaLink, SorlaLinkSchema } from '#generated/sorla_manager';
import { platformService } from '../platform-service.ts';
import { sorlaRecord } from './sorla-record.ts';

const editors = [Permission.SORLA_PROFILE_EDIT] as const;
const access = { addSorlaLink: editors, updateSorlaLink: editors, removeSorlaLink: editors };

const refusal = (message: string) => ({ status: StatusCode.ERROR, reason: { message } });
const INVALID = refusal('A link needs a title and a web address');
const UNKNOWN = refusal('There is no such link');

/**
 * The title must contain more than spaces, but its length is measured with them.
 */
const isValid = ({ title, url }: SorlaLink) =>
  !!title.trim() &&
  title.length <= LINK_TITLE_MAX_LENGTH &&
  LINK_TITLE.test(title) &&
  url.length <= WEB_ADDRESS_MAX_LENGTH &&
  WEB_ADDRESS.test(url);

/** The calls for the links on a Sorla's profile. */
export const linkCalls = platformService(SorlaManager, access, school => {
  const { links } = sorlaRecord(school);
  const indexOf = (wanted: number) => links.findIndex(({ id }) => id === wanted);
  // The 0 covers a Sorla without links, whose first link gets ID 1. With links 1 to 3 the next one
  // gets 4.
  let lastId = Math.max(0, ...links.map(({ id }) => id));

  return {
    addSorlaLink({ link: wanted }) {
      if (!wanted || !isValid(wanted)) return INVALID;
      // The ID comes after the copied fields so that it overrides whatever ID the request carried.
      const link = create(SorlaLinkSchema, { ...wanted, id: ++lastId });
      links.push(link);
      return { link };
    },

    updateSorlaLink({ link }) {
      if (!link || !isValid(link)) return INVALID;
      if (indexOf(link.id) < 0) return UNKNOWN;
      // The link is replaced as a whole and keeps its place in the list.
      links[indexOf(link.id)] = link;
      return { link };
    },

    removeSorlaLink({ id }) {
      // Without this check an unknown ID would give index -1, and splice would remove the last
      // link.
      if (indexOf(id) < 0) return UNKNOWN;
      links.splice(indexOf(id), 1);
      return {};
    },
  };
});
