import DOMPurify from 'dompurify';

export interface Template {
  readonly root: SVGSVGElement;
  /** The template's own style rules. The security policy blocks them as `style` elements. */
  readonly sheet: CSSStyleSheet;
}

/** The feed's rows are created again and again, so each template is fetched only once. */
const markups = new Map<string, Promise<string>>();

async function fetchMarkup(url: string): Promise<string> {
  const response = await fetch(url);
  if (!response.ok) throw new Error(`<sl-designed-svg> Failed to fetch: ${url}`);
  const type = response.headers.get('Content-Type');
  if (type !== 'image/svg+xml') throw new Error(`Got wrong Content-Type for designed svg: ${type}`);
  return response.text();
}

/** Fetches an SVG from a URL that an author chose, and removes everything that could run. */
export async function loadTemplate(url: string): Promise<Template> {
  const markup = markups.get(url) ?? fetchMarkup(url);
  markups.set(url, markup);
  markup.catch(() => markups.delete(url));

  // Parsing inline styles would violate the security policy, so they are renamed before parsing.
  const css: string[] = [];
  const renamed = (await markup)
    .replace(/<style[^>]*>([^]*?)<\/style>/gi, (_element, rules: string) => {
      css.push(rules.replace(/<!\[CDATA\[|]]>/g, ''));
      return '';
    })
    .replace(/\sstyle=(?=["'])/gi, ' data-inline-style=');
  const root = DOMPurify.sanitize(renamed, {
    RETURN_DOM_FRAGMENT: true,
    USE_PROFILES: { svg: true, svgFilters: true },
    FORBID_TAGS: ['style', 'a'],
  })?.querySelector('svg');
  if (!root) throw new Error(`<sl-designed-svg> Not an SVG: ${url}`);

  for (const element of [root, ...root.querySelectorAll<SVGElement>('[data-inline-style]')]) {
    element.style.cssText = element.getAttribute('data-inline-style') ?? '';
    element.removeAttribute('data-inline-style');
  }
  const sheet = new CSSStyleSheet();
  sheet.replaceSync(`${css.join('\n')}\n:host > svg { display: block; width: 100%; height: auto }`);
  return { root, sheet };
}
