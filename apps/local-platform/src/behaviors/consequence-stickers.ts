import { membershipListChanged, membershipLists } from '../membership-list/membership-lists.ts';
import type { School } from '../school.ts';
import { behaviorRecords } from './behavior-records.ts';
import { consequenceTypes } from './behavior-types.ts';
import type { StoredConsequence } from './stored-records.ts';

/**
 * Changes only stickers and the "No Access" list, because other lists could grant rights to the
 * student.
 */
function setSticker(school: School, listId: number, hash: string, isWorn: boolean): void {
  const list = membershipLists(school).get(listId);
  if (list?.listType !== 'STICKER' && list?.listType !== 'NO_ACCESS') return;
  const others = list.members.filter(member => member !== hash);
  membershipLists(school).set(listId, { ...list, members: isWorn ? [...others, hash] : others });
}

/** The student's other consequences that have given the same sticker. */
function otherGivers(school: School, { id, studentHash }: StoredConsequence, stickerId: number) {
  return [...behaviorRecords(school).consequences.byId.values()].filter(
    one => one.stickerId === stickerId && one.studentHash === studentHash && one.id !== id,
  );
}

function giveSticker(school: School, consequence: StoredConsequence, stickerId: number): void {
  const { studentHash } = consequence;
  const wasWorn = membershipLists(school).get(stickerId)?.members.includes(studentHash);
  const others = otherGivers(school, consequence, stickerId);
  // Their sticker was removed since, so they don't keep this one.
  if (!wasWorn) for (const one of others) one.stickerId = undefined;
  // A sticker that somebody has assigned stays when the consequence is archived.
  if (!wasWorn || others.length) consequence.stickerId = stickerId;
  setSticker(school, stickerId, studentHash, true);
}

/** Gives the student the sticker of the consequence's type, and removes the one that it ends. */
export function changeStickers(school: School, consequence: StoredConsequence): void {
  const { stickerId, removeStickerId } = consequenceTypes(school).recorded(consequence.typeId);
  if (stickerId) giveSticker(school, consequence, stickerId);
  if (!removeStickerId) return;
  setSticker(school, removeStickerId, consequence.studentHash, false);
  // If somebody assigns it again, it isn't theirs any more.
  for (const one of otherGivers(school, consequence, removeStickerId)) one.stickerId = undefined;
}

// Somebody has removed the sticker. If they assign it again, it isn't the consequence's any more.
membershipListChanged.on((school, { id, members }) => {
  const wearers = new Set(members);
  for (const one of behaviorRecords(school).consequences.byId.values()) {
    if (one.stickerId === id && !wearers.has(one.studentHash)) one.stickerId = undefined;
  }
});

/** Removes the sticker that the consequence has given, unless another one gives it, too. */
export function withdrawSticker(school: School, consequence: StoredConsequence): void {
  const { stickerId, studentHash } = consequence;
  consequence.stickerId = undefined;
  if (stickerId && !otherGivers(school, consequence, stickerId).length) {
    setSticker(school, stickerId, studentHash, false);
  }
}
