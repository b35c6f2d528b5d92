import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';

/** The tab of Home with the Sorla's programs and those that it can add. */
export const SORLA_PROGRAMS = '/home/programs';

const above = (...segments: string[]) => [
  '/',
  { outlets: { [OverlayOutlet.OVERLAY]: ['program', ...segments] } },
];

export const programFormLink = (programHash?: string) =>
  programHash ? above('update', programHash) : above('create');
export const programSorlasLink = (programHash: string) => above('sorlas', programHash);
