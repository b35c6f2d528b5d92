import { cutText } from '#domain/text/cut-text.ts';
import { clock } from '../clock.ts';
import { contentPublished } from '../content/content-store.ts';
import { kindOf } from '../content/content-kind.ts';
import { isPublished } from '../content/placement.ts';
import { plainText } from '../content/plain-text.ts';
import { escapeHtml } from '../escape-html.ts';
import { notify } from '../notifications/notify.ts';
import { displayNameOf } from '../people/person-view.ts';
import { groups, peopleIn } from './groups.ts';
import { groupContentNotice } from './group-content-notice.ts';

const MOST_CHARACTERS = 120;

contentPublished.on((school, placement) => {
  const { content, contextHash, owner, series } = placement;
  // A recurring series is announced once, not once for each occurrence.
  if (series && series.contextHash !== contextHash) return;
  const group = owner.type === 'group' && groups(school).get(owner.hash);
  const author = school.people.get(content.authorHash);
  if (!group || !author) return;
  const others = peopleIn(school, group).filter(
    ([{ hash }, rank]) => rank !== 'PENDING' && hash !== author.hash,
  );
  const members = others.map(([person]) => person);
  notify(school, members, () => {
    if (!isPublished(placement, clock.now())) return undefined;
    const text = cutText(plainText(kindOf(content).text(content.data)), MOST_CHARACTERS);
    const name = displayNameOf(school.people.get(author.hash) ?? author);
    return groupContentNotice(group, escapeHtml(`${name}: ${text}`));
  });
});
