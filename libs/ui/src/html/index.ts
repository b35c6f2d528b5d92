export { SafeHtmlDirective } from './safe-html-directive.ts';
export { safeHtmlTruncate, sanitizeHtml, stripHtml } from './sanitize-html.ts';
export { StripHtmlPipe } from './strip-html-pipe.ts';
export { TextClipperPipe } from './text-clipper-pipe.ts';
