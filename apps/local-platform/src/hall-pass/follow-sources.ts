import { takenBack } from '../taken-back.ts';
import { hallPasses } from './hall-passes.ts';
import { endPass, runningPassesOf } from './pass-lifecycle.ts';

/** Nobody should be kept from a pass by one that they got by mistake. */
takenBack.on((school, { source }) => {
  for (const pass of hallPasses(school).passes.filter(one => one.source === source)) {
    const student = school.people.get(pass.recipientPersonView!.personHash);
    if (student && runningPassesOf(school, student.hash).includes(pass)) {
      endPass(school, pass, student);
    }
    pass.isArchived = true;
  }
});
