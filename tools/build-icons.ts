// Draws the icons named in libs/ui/icons.json: a file of outlines for each namespace of `sl-icon`, and the role badges.
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import icons from '../libs/ui/icons.json' with { type: 'json' };

const { sets, roleColors } = icons;
const folder = 'apps/app/public';

/** The drawing of an artwork such as "trophy" or "trophy:fill". */
function draw(artwork: string): string {
  const [file = '', weight] = artwork.split(':');
  const path = weight ? `${weight}/${file}-${weight}` : `regular/${file}`;
  const svg = readFileSync(`node_modules/${icons.package}/assets/${path}.svg`, 'utf8');
  return svg.replace(/^<svg[^>]*>|<\/svg>\s*$/g, '');
}

/** The data of the one path that an artwork is made of. */
function outline(artwork: string): string {
  const [, data] = /^<path d="([^"]+)"\/>$/.exec(draw(artwork)) ?? [];
  if (!data) throw new Error(`The artwork "${artwork}" is more than one path`);
  return data;
}

function writeSet(file: string, names: Record<string, string>): void {
  const outlines = Object.entries(names).map(([name, artwork]) => [name, outline(artwork)]);
  writeFileSync(`${folder}/${file}`, JSON.stringify(Object.fromEntries(outlines)));
}

/** The heavier drawings that `sl-button-icon` shows while it is active. */
const activeTwins = Object.entries(sets.sorla)
  .filter(([name]) => icons.activeTwins.includes(name))
  .map(([name, artwork]) => {
    const [shape = ''] = artwork.split(':');
    const isLine = /^(arrow|text-align|download|x$)/.test(shape);
    return [`${name}-active`, `${shape}:${isLine ? 'bold' : 'fill'}`];
  });

writeSet('icons.json', {
  ...(Object.fromEntries(activeTwins) as Record<string, string>),
  ...sets.material,
  ...sets.sorla,
  ...sets['sorla (added)'],
  ...sets['sorla (hall-pass types)'],
  ...sets['sorla (check-in types)'],
});
writeSet('icons.profile.json', sets['sorla.profile']);
writeSet('icons.behaviors.json', sets['sorla.behaviors']);

function brightness(color: string): number {
  const [red = 0, green = 0, blue = 0] = [1, 3, 5].map(i => parseInt(color.slice(i, i + 2), 16));
  return red * 0.3 + green * 0.59 + blue * 0.11;
}

/** Dark glyphs on light discs, light ones on dark discs. */
const glyphColor = (disc: string) => (brightness(disc) > 150 ? '#14263B' : '#fff');
/** On a dark page the darkest discs need an edge to be seen. */
const edgeColor = (disc: string) => (brightness(disc) < 60 ? '#8FA3B8' : disc);

mkdirSync(`${folder}/assets/roles`, { recursive: true });
for (const [role, disc] of Object.entries(roleColors)) {
  const drawing = draw(sets.roles[role as keyof typeof sets.roles]);
  writeFileSync(
    `${folder}/assets/roles/${role}.svg`,
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 256 256"><circle cx="128" cy="128" r="122" fill="${disc}" stroke="${edgeColor(disc)}" stroke-width="12"/><g fill="${glyphColor(disc)}" transform="translate(51 51) scale(.6)">${drawing}</g></svg>`,
  );
}
