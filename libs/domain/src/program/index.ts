export { mayAddProgram } from './may-add-program.ts';
export { type ProgramPosition, publishTimeOf } from './publish-time-of.ts';
export { fromWallClock, toWallClock } from './wall-clock.ts';
