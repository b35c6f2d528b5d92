import { CHANGING, type Session, isOtherPerson } from './session.ts';

interface CallSituation {
  readonly isWriting: boolean;
  /** What the page shows. For a call that writes, the Sorla in which it was made. */
  readonly page: Session;
  /** What all tabs have agreed on. The Sorla is empty if a tab was closed while changing it. */
  readonly stored: Session;
  /** Calls that write share the lock, and a tab that is changing the Sorla has it alone. */
  readonly lock: 'none' | 'shared' | 'alone';
  /** What the backend says about the Sorla on the page. No answer in time is no objection. */
  readonly backend: 'not asked' | 'no objection' | 'another is open';
}

/**
 * Decides whether a call may go out. The backend carries it out in the Sorla that the person has opened last,
 * which may be another one than the page shows.
 */
export function decideCall(situation: CallSituation): 'send' | 'wait' | 'refuse' {
  const { isWriting, page, stored, lock, backend } = situation;
  if (isOtherPerson(page, stored)) return 'refuse';
  if (stored.sorla === CHANGING && lock !== 'alone') return 'wait';
  if (stored.sorla && page.sorla !== stored.sorla) return 'refuse';
  if (isWriting && lock === 'alone') return 'refuse';
  if (isWriting && backend === 'not asked') return 'wait';
  if (page.sorla !== stored.sorla || backend === 'another is open') return 'refuse';
  return isWriting && lock === 'none' ? 'wait' : 'send';
}
