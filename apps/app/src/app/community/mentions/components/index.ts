/** @public */
export { MentionClicksDirective } from './mention-clicks-directive.ts';
export { MentionableDirective } from './mentionable-directive.ts';
