import { takenBack } from '../taken-back.ts';
import { hallPasses, isOver } from './hall-passes.ts';
import { closePass } from './pass-lifecycle.ts';

/**
 * Nobody should be kept from a pass by one that they got by mistake. After a correction, passes stay
 * that were used, or that the corrected record comes with as well.
 */
takenBack.on((school, { sources, correction }) => {
  for (const pass of hallPasses(school).passes.filter(one => sources.has(one.source ?? ''))) {
    if (correction && (isOver(pass) || pass.typeId === correction.passType)) {
      pass.source = correction.source;
      continue;
    }
    const student = school.people.get(pass.recipientPersonView!.personHash);
    if (student) closePass(school, pass, student);
    pass.isArchived = true;
  }
});
