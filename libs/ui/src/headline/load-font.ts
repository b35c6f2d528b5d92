/** The headline font that the application serves. It stands in for any family that the device lacks. */
const OWN_FAMILY = 'Mulish Variable';

/** Loads the font for headlines, named by its family, or by family, ":" and weight. */
export async function loadFont(family: string): Promise<boolean> {
  if (!family) return false;
  const [name = '', weight = '400'] = family.split(':');
  const faces = await document.fonts.load(`${weight} 1em ${JSON.stringify(name)}, "${OWN_FAMILY}"`);
  return faces.length > 0;
}
