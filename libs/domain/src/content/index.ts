export { ContentType } from './content-type.ts';
export { isPollClosed, pollLayoutName } from './poll-state.ts';
