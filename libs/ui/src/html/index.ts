export { findWebAddresses } from './find-web-addresses.ts';
export { markKeywords, markLinks } from './mark-text.ts';
export { MarkedTextDirective, SafeHtmlDirective } from './safe-html-directive.ts';
export { safeHtmlTruncate, sanitizeHtml, stripHtml } from './sanitize-html.ts';
export { StripHtmlPipe } from './strip-html-pipe.ts';
export { TextClipperPipe } from './text-clipper-pipe.ts';
