/*
 * Fills the demo schools with moderation cases in different stages: open, reopened, resolved,
 * deleted, blocked and published after all. Each post is created first, and seedCase() then moves
 * its existing steps to the publishing date and appends the scripted ones. The work runs as a
 * content seeder, so it takes place per school. The main demo school gets most of the cases, and
 * one other school gets a single report.
 */
import { readFileSync } from 'node:fs';
import { addMinutes } from 'date-fns/addMinutes';
import { ModerationReason } from '#domain/moderation/moderation-reason.ts';
import type { ModerationStatus } from '#domain/moderation/moderation-status.ts';
import { seedPost, seedThreads } from '../comments/seed-comments.ts';
import { contentStore, seedContent } from '../content/content-store.ts';
import type { Placement } from '../content/placement.ts';
import { assets } from '../file-upload/assets.ts';
import type { School } from '../school.ts';
import { isMainDemoSchool } from '../seed/is-main-demo-school.ts';
import { SCHOOL_PLANS } from '../seed/school-plans.ts';
import { caseOf, recordStep } from './moderation-cases.ts';

type Step = readonly [status: ModerationStatus, personHash: string, reasonIndex?: number];

const { CONTENT: INAPPROPRIATE, SPIRIT: ABUSIVE } = ModerationReason;
const FLAGGED_PICTURE = 'local-platform/assets/flagged-picture.png';

/** Sets the date of the automatic finding to that of the post, and adds the later steps. */
function seedCase(school: School, placement: Placement, ...steps: Step[]): void {
  // This is the stored array itself, so the splice below changes the case in place. Without a case
  // it is a new array that is simply dropped, and recordStep() creates the case later.
  const history = caseOf(school, placement)?.history ?? [];
  history.splice(0, Infinity, ...history.map(step => ({ ...step, time: placement.publishAt })));
  for (const [index, [status, personHash, reasonIndex = 0]] of steps.entries()) {
    // Steps follow the post at intervals of 45 minutes: the first after 45, the second after 90,
    // the fifth after 225. This keeps the history in order of time.
    const time = addMinutes(placement.publishAt, 45 * (index + 1));
    recordStep(school, placement, { status, personHash, reasonIndex, time });
    // recordStep() changes only the history, so the state of the placement has to be set to match.
    if (status === 'DELETED') placement.state = 'deleted';
    if (status === 'PUBLISHED') placement.state = 'live';
  }
}

function seedMapleRidge(school: School): void {
  const post = (id: string, by: readonly [string, number], body: string, asset: string[] = []) =>
    seedPost(school, id, by, { body: `<p>${body}</p>`, asset });
  const { placements } = contentStore(school);

  const trade = post(
    'card-trade',
    ['noor-al-sayed', 26],
    'Selling my trading cards at lunch, cash only.',
  );
  seedCase(school, trade, ['REPORTED', 'dele-adeyemi', INAPPROPRIATE]);
  seedThreads(school, trade, [['ivo-petrov', 'Nobody wants your boring cards.']]);
  // The comment exists only after seedThreads() has run, so this case can't be seeded any earlier.
  seedCase(school, placements.get('card-trade-1')!, ['REPORTED', 'noor-al-sayed', ABUSIVE]);
  // A resolved case that was reported again. Its last step is REPORTED, so it counts as open in
  // spite of the earlier resolution.
  seedCase(
    school,
    post(
      'lunch-ranking',
      ['ingrid-halvorsen', 75],
      'Our ranking of the five worst school lunches.',
    ),
    ['REPORTED', 'oskar-brandt', INAPPROPRIATE],
    ['RESOLVED', 'ravi-menon'],
    ['REPORTED', 'leila-haddad', ABUSIVE],
    ['REPORTED', 'clara-whitlock', INAPPROPRIATE],
    ['REPORTED', 'oskar-brandt', ABUSIVE],
  );
  seedCase(
    school,
    post(
      'lost-hoodie',
      ['noor-al-sayed', 100],
      'Whoever took my blue hoodie from the gym: I want it back.',
    ),
    ['REPORTED', 'sam-bellweather', ABUSIVE],
    ['RESOLVED', 'helen-marchetti'],
  );
  // The RESOLVED filter accepts any reported case that is neither open nor blocked, so this
  // deleted post is listed there.
  seedCase(
    school,
    post(
      'quiz-answers',
      ['ingrid-halvorsen', 125],
      'The answers to the history quiz are B, A, D, D, C.',
    ),
    ['REPORTED', 'mira-solberg', INAPPROPRIATE],
    ['DELETED', 'ravi-menon'],
  );

  const bytes = new Uint8Array(
    readFileSync(new URL('../../samples/flagged-picture.png', import.meta.url)),
  );
  // moderate() looks for the marker in the bytes stored under the asset path, so the picture has
  // to be there before the post that uses it.
  assets(school).set(FLAGGED_PICTURE, { type: 'image/png', bytes });
  // No steps are passed, so only the dates of the steps that the case already has are changed.
  seedCase(
    school,
    post('blocked-text', ['noor-al-sayed', 6], 'The referee was a total rudeword today.'),
  );
  seedCase(
    school,
    post('blocked-picture', ['ingrid-halvorsen', 48], 'Our poster for the dance.', [
      FLAGGED_PICTURE,
    ]),
  );
  // The text contains a marker word, and the author publishes the post herself, as override()
  // permits for content that isn't deleted.
  seedCase(
    school,
    post(
      'word-of-the-week',
      ['mira-solberg', 150],
      'In English we discuss why a meanword hurts more in writing.',
    ),
    ['PUBLISHED', 'mira-solberg'],
  );
}

seedContent(school => {
  const district = SCHOOL_PLANS.USA[3]!;
  if (isMainDemoSchool(school)) seedMapleRidge(school);
  // The name alone doesn't decide: a school marked as new gets no report here, even if its seeded
  // name matches.
  if (school.isNew || school.seededName !== district.name) return;
  const parking = seedPost(school, 'staff-parking', ['bettina-krause', 200], {
    body: '<p>To the owner of the green van: that is my parking space.</p>',
  });
  seedCase(school, parking, ['REPORTED', 'vincent-amari', ABUSIVE]);
});
