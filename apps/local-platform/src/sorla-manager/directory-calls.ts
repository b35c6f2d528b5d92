/*
 * Searches, founds, changes and removes schools in the list of the region. New and changed data go
 * through the record functions, while modules are switched separately in the settings. Creation
 * and deletion answer with an error status when they refuse a request, and do so before they have
 * changed anything.
 */
import { Permission } from '#domain/role/permission.ts';
import { StatusCode } from '#generated/common';
import { SorlaManager } from '#generated/services/sorla_manager';
import { accounts } from '../session/accounts.ts';
import { foundSchool } from '../landing/create-sorla.ts';
import { moveVisitorsFrom } from '../people/visitors.ts';
import { platformService } from '../platform-service.ts';
import { changeRecord, findSorla, sorlaRecord, storeRecord } from '../sorla/sorla-record.ts';
import { switchModules } from '../sorla/sorla-settings.ts';

const superAdmins = [Permission.SUPERADMIN] as const;

const access = {
  searchForSorla: superAdmins,
  createSorlas: superAdmins,
  updateSorlas: superAdmins,
  deleteSorlas: superAdmins,
} as const;

const refusal = (message: string) => ({ status: StatusCode.ERROR, reason: [{ message }] });

/** The calls with which super administrators manage all Sorlas of the region. */
export const directoryCalls = platformService(SorlaManager, access, current => {
  const { region } = current;
  // This is the region's own array, so a deletion has to change it in place. A filtered copy would
  // leave the region with the old list.
  const { schools } = region;
  const find = (hash: string) => findSorla(region, hash);

  return {
    searchForSorla({ searchText }) {
      // An empty search text is part of every name, so it finds all Sorlas.
      const text = searchText.toLowerCase();
      const found = schools
        .map(sorlaRecord)
        .filter(({ name }) => name.toLowerCase().includes(text));
      return { sorlas: found.map(({ name, hash }) => ({ name, hash: hash!.value })) };
    },

    createSorlas({ sorla: wanted }) {
      // Both checks cover the whole request before the first school is founded, so one refused
      // entry means that none is created.
      if (wanted.some(({ name }) => !name.trim())) return refusal('A Sorla needs a name');
      if (wanted.some(({ adminEmail }) => accounts(region).findByEmail(adminEmail))) {
        return refusal('The e-mail address belongs to an account');
      }
      const created = wanted.map(({ featureToggle, ...record }) => {
        const { adminFirstName: firstName, adminLastName: lastName, adminEmail: email } = record;
        const { school } = foundSchool(region, record.name, {
          firstName,
          lastName,
          email: email.trim().toLowerCase(),
        });
        if (featureToggle) switchModules(school, featureToggle);
        // These values come from the founding and are spread last, so that fields of the same name
        // in the request can't replace them.
        const { hash, imageUrl, adminFullName } = sorlaRecord(school);
        return storeRecord(school, { ...record, hash, imageUrl, adminFullName });
      });
      return { sorla: created };
    },

    updateSorlas: ({ sorla: inputs }) => ({
      sorla: inputs.map(input => {
        const school = find(input.hash);
        if (input.featureToggles) switchModules(school, input.featureToggles);
        return changeRecord(school, input);
      }),
    }),

    deleteSorlas({ hash: hashes }) {
      // The set makes a repeated hash count once. Otherwise the second `indexOf` would give -1,
      // and `splice(-1, 1)` would remove the last school of the region. All hashes are also looked
      // up before the first removal.
      const doomed = new Set(hashes.map(find));
      if (doomed.has(current)) return refusal('Switch to another Sorla before you delete this one');
      // Whoever has one open keeps it in `openSchools`, so that their next call is refused instead of
      // changing another Sorla.
      for (const school of doomed) schools.splice(schools.indexOf(school), 1);
      // Runs once all doomed schools have left the list, so that a look at the region's schools
      // finds only those that stay.
      doomed.forEach(moveVisitorsFrom);
      return {};
    },
  };
});
