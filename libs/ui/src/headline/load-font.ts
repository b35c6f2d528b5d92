const FONT_SERVICE = 'https://fonts.googleapis.com/css2';

const families = new Map<string, Promise<true>>();

/** Loads a font for headlines once, by its family, or by family, ":" and weight. */
export async function loadFont(family: string): Promise<boolean> {
  if (!family) return false;
  let loading = families.get(family);
  if (!loading) families.set(family, (loading = request(family)));
  try {
    return await loading;
  } catch (error) {
    families.delete(family);
    console.warn(`Could not load font: ${family}`);
    throw error;
  }
}

async function request(family: string): Promise<true> {
  const [name = '', weight = '400'] = family.split(':');
  const sheet = document.createElement('link');
  sheet.rel = 'stylesheet';
  sheet.href = `${FONT_SERVICE}?${new URLSearchParams({ family: `${name}:wght@${weight}` }).toString()}`;
  await new Promise((resolve, reject) => {
    sheet.onload = resolve;
    sheet.onerror = () => reject(new Error('The font service does not answer'));
    document.head.append(sheet);
  });
  const faces = await document.fonts.load(`${weight} 1em "${name}"`);
  if (!faces.length) throw new Error('The font service has no such font');
  return true;
}
