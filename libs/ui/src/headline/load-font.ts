/**
 * The headline font that the application serves. It replaces any font that the device doesn't have.
 */
const OWN_FAMILY = 'Mulish Variable';

/**
 * Loads the font for headlines. `family` is its name, optionally followed by ":" and the weight.
 */
export async function loadFont(family: string): Promise<boolean> {
  if (!family) return false;
  const [name = '', weight = '400'] = family.split(':');
  const faces = await document.fonts.load(`${weight} 1em ${JSON.stringify(name)}, "${OWN_FAMILY}"`);
  return faces.length > 0;
}
