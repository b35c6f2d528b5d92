declare global {
  /** The URL of a web-font service, without the name of the font. It is set at start-up. */
  var SORLA_WEB_FONT_URL: string | undefined;
}

/**
 * The headline font that the application serves. It replaces any font that the device doesn't have.
 */
const OWN_FAMILY = 'Mulish Variable';

/** The fonts that the service has delivered or is delivering. */
const webFonts = new Map<string, Promise<boolean>>();

/**
 * Loads the font for headlines, from the web-font service if the deployment has one. `family` is its
 * name, optionally followed by ":" and the weight.
 */
export function loadFont(family: string): Promise<boolean> {
  if (!family) return Promise.resolve(false);
  const service = globalThis.SORLA_WEB_FONT_URL;
  if (!service) return loadFaces(family, OWN_FAMILY);
  const font = webFonts.get(family) ?? loadWebFont(service, family);
  webFonts.set(family, font);
  return font;
}

async function loadWebFont(service: string, family: string): Promise<boolean> {
  const rel = 'stylesheet';
  const href = service + encodeURIComponent(family);
  const link = Object.assign(document.createElement('link'), { rel, href });
  try {
    await new Promise((resolve, reject) => {
      link.onload = resolve;
      link.onerror = reject;
      document.head.append(link);
    });
    if (await loadFaces(family)) return true;
    throw new Error('The stylesheet lacks the font');
  } catch (error) {
    // The next banner with this font tries again.
    webFonts.delete(family);
    link.remove();
    console.warn(`Could not load font: ${family}`);
    throw error;
  }
}

async function loadFaces(family: string, ...substitutes: readonly string[]): Promise<boolean> {
  const [name = '', weight = '400'] = family.split(':');
  const names = [name, ...substitutes].map(one => JSON.stringify(one)).join();
  return (await document.fonts.load(`${weight} 1em ${names}`)).length > 0;
}
