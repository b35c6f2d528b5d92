/*
 * Turns short scripts into the demo teacher's conversations, with times counted back from a given
 * date. Each script names the other participants and lists its lines from oldest to newest, and
 * seededConversations() gives every line a time, an author, a text or pictures, and readers. One
 * script is generated and holds 2000 messages, the others are written out. A conversation is left
 * out as a whole if one of its participants is unknown to the school.
 */
import { libraryImage } from '../libraries/library-pictures.ts';

/**
 * The age in minutes, the author's index among the participants, and a text or indexes in the
 * picture library.
 */
type Line = readonly [minutesAgo: number, author: number, content: string | readonly number[]];

interface Script {
  /** The participants without the teacher, whose index is 0. */
  readonly with: readonly string[];
  /**
   * Oldest first, because `isUnread` applies to the last entry, which therefore has to be the
   * newest message.
   */
  readonly lines: readonly Line[];
  /** True if the teacher hasn't read the last message. */
  readonly isUnread?: boolean;
}

const TEACHER = 'clara-whitlock';
const HOUR = 60;
const DAY = 24 * HOUR;

const CHATTER = [
  'Do you have the lab key?',
  'It is on my desk.',
  'Thanks, I will bring it back after third period.',
  'Shall we swap rooms on Thursday? My class needs the projector, and yours has the only one that still works.',
  'Fine by me.',
];

/**
 * Ages fall by three hours per message, from 362,880 minutes (252 days) at index 0 to 3,060
 * minutes (51 hours) at index 1999, so this list is oldest first too.
 */
const longHistory = Array.from({ length: 2000 }, (_, index): Line => {
  // The texts repeat after five messages, and the number keeps them distinct: index 5 gives "Do
  // you have the lab key? (6)".
  const text = `${CHATTER[index % CHATTER.length]!} (${index + 1})`;
  // The teacher writes the messages at indexes 0, 3, 6 and so on, and the other person the two in
  // between.
  return [2 * DAY + (2000 - index) * 3 * HOUR, index % 3 ? 1 : 0, text];
});

// prettier-ignore
const SCRIPTS: readonly Script[] = [
  { with: ['amara-okonkwo'], isUnread: true, lines: [
    [3 * DAY, 0, 'Your lab report is due on Tuesday.'],
    [2, 1, 'Can I hand in my lab report after lunch?'],
  ] },
  { with: ['dele-adeyemi', 'oskar-brandt'], lines: [
    [DAY, 0, 'Is the choir still rehearsing in first period tomorrow morning?'],
    [64, 1, 'It went really well. Here are two pictures from the stage.'],
    [63, 1, [22, 23]],
    [50, 0, 'That looks wonderful. Is there anything you still need for the concert?'],
    [13, 2, 'We are 40 seats short for the parents.'],
    [12, 2, 'Could your class bring the chairs over on Thursday?'],
  ] },
  { with: ['noor-al-sayed', 'ingrid-halvorsen', 'leila-haddad', 'zuri-kamau', 'mateo-vargas'], isUnread: true, lines: [
    [5 * HOUR, 0, 'Please collect the votes for the club fair today.'],
    [4 * HOUR, 2, 'Grade 8 is done.'],
    [HOUR, 1, 'We counted the votes. Robotics is ahead so far.'],
  ] },
  { with: ['ravi-menon'], lines: [
    [3 * HOUR, 1, 'The bus leaves at 8:00 sharp. The plan is at https://mapleridge.example/trip'],
  ] },
  { with: ['theo-lindqvist'], lines: [
    [DAY + 20, 0, 'The worksheet is in the blue tray.'],
    [DAY, 1, 'Thank you, I found the worksheet.'],
  ] },
  { with: ['mira-solberg'], lines: longHistory },
  { with: ['mei-tanaka', 'kofi-mensah'], lines: [
    [3 * DAY + 1, 1, [15]],
    [3 * DAY, 1, 'Our volcano is in the storage room, top shelf.'],
  ] },
  { with: ['helen-marchetti'], lines: [[4 * DAY, 1, 'Thank you for organizing the science fair.']] },
  { with: ['oskar-brandt'], lines: [[6 * DAY, 1, 'The projector in 114 works again.']] },
  { with: ['sam-bellweather'], lines: [[12 * DAY, 1, 'Is the quiz on chapter 6 or 7?']] },
  { with: ['leila-haddad'], lines: [[40 * DAY, 0, 'See you at FlexTime on Friday.']] },
  { with: ['zuri-kamau'], lines: [[370 * DAY, 1, 'Have a good break, Ms. Whitlock.']] },
];

/** Returns the conversations of the demo teacher, if the school has these people. */
export const seededConversations = (hasPerson: (hash: string) => boolean, now: Date) =>
  SCRIPTS.map(({ with: others, lines, isUnread }) => {
    // The teacher has to come first, since the authors in the scripts are indexes into this array:
    // in the choir conversation, 2 means 'oskar-brandt'.
    const participants = [TEACHER, ...others];
    // The readers of an unread last message are the participants without the teacher. Every other
    // message has been read by all of them.
    const messages = lines.map(([minutesAgo, author, content], index) => ({
      time: new Date(now.getTime() - minutesAgo * 60_000),
      authorHash: participants[author]!,
      body: typeof content === 'string' ? content : '',
      images: typeof content === 'string' ? [] : content.map(libraryImage),
      readers: isUnread && index === lines.length - 1 ? others : participants,
    }));
    return { participants, messages };
  }).filter(({ participants }) => participants.every(hasPerson));
