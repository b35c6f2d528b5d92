/*
 * Answers requests to list, read, change, delete and export one region's districts and partners,
 * for super administrators. Reads and writes go through the region's two directories, each a map
 * by ID plus the last ID given out. Districts leave as plain copies of four fields, partners as
 * the stored objects. An unknown ID ends in NotFound, a blank name in InvalidArgument.
 */
import { Code, ConnectError } from '@connectrpc/connect';
import { Permission } from '#domain/role/permission.ts';
import { SorlaManager } from '#generated/services/sorla_manager';
import type { SorlaDistrict } from '#generated/sorla';
import { exportFile } from '../lists/export-file.ts';
import { platformService } from '../platform-service.ts';
import { directoryEntry, districts, partners } from '../sorla/directory.ts';
import { sorlaRecord } from '../sorla/sorla-record.ts';

type Directory = ReturnType<typeof districts>;
type Entry = Pick<ReturnType<typeof directoryEntry>, 'id' | 'name' | 'hubspotId' | 'createdAt'>;

const superAdmins = [Permission.SUPERADMIN] as const;
const access = {
  getSorlaPartners: superAdmins,
  upsertSorlaPartner: superAdmins,
  getSorlaDistricts: superAdmins,
  getSorlaDistrict: superAdmins,
  upsertSorlaDistrict: superAdmins,
  deleteSorlaDistrict: superAdmins,
  exportDistricts: superAdmins,
};

/**
 * Entries are created as partner messages, so a district is copied field by field to leave the
 * partner's message type behind.
 */
const toDistrict = ({ id, name, hubspotId, createdAt }: Entry) => ({
  id,
  name,
  hubspotId,
  createdAt,
});

/** The calls for the districts and partners to which the region's Sorlas belong. */
export const districtCalls = platformService(SorlaManager, access, ({ region }) => {
  const allDistricts = () => [...districts(region).byId.values()].map(toDistrict);
  return {
    getSorlaPartners: () => ({ partners: [...partners(region).byId.values()] }),
    upsertSorlaPartner: ({ partner }) => ({ partner: upsert(partners(region), partner) }),

    // A limit of 0 means no limit. With offset 2 and limit 2 the third and fourth districts are
    // returned, with offset 2 and limit 0 everything from the third on.
    getSorlaDistricts: ({ offset, limit }) => ({
      districts: allDistricts().slice(offset, limit ? offset + limit : undefined),
    }),
    getSorlaDistrict: ({ id }) => ({ district: toDistrict(find(districts(region), id)) }),
    upsertSorlaDistrict: ({ district }) => ({
      district: toDistrict(upsert(districts(region), district)),
    }),

    deleteSorlaDistrict({ id }) {
      const district = find(districts(region), id);
      // Compares objects, not IDs. This works because records hold the directory's own entry and
      // upsert changes that entry in place instead of storing a new one.
      if (region.schools.some(school => sorlaRecord(school).district === district)) {
        throw new ConnectError('This district still has Sorlas', Code.FailedPrecondition);
      }
      districts(region).byId.delete(id);
      return { district: toDistrict(district) };
    },

    exportDistricts: () =>
      exportFile('districts.xlsx', [
        ['Name', 'Hubspot ID'],
        ...allDistricts().map(({ name, hubspotId }) => [name, hubspotId]),
      ]),
  };
});

function find({ byId }: Directory, id: number) {
  const entry = byId.get(id);
  if (entry) return entry;
  throw new ConnectError('There is no such entry', Code.NotFound);
}

/** An existing entry is replaced as a whole. */
function upsert(
  directory: Directory,
  { id, name = '', hubspotId = '', createdAt }: Partial<Entry> | SorlaDistrict = {},
) {
  // Checked before lastId is raised, so a refused entry uses up no ID. A request without an entry
  // gets here with an empty name and is refused too.
  if (!name.trim()) throw new ConnectError('The name is missing', Code.InvalidArgument);
  const entry = id ? find(directory, id) : directoryEntry(++directory.lastId, name);
  directory.byId.set(entry.id, entry);
  const fields = { name: name.trim(), hubspotId: hubspotId.trim() };
  // For a new entry the last argument is 0 or undefined, which Object.assign skips, so the
  // creation time set by directoryEntry stays. For an existing one the time comes from the
  // request.
  return Object.assign(entry, fields, id && { createdAt });
}
