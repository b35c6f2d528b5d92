/** The places that the maps service knows: name, address, country, city and state. */
const PLACES = {
  school: [
    ['Birchwood Elementary School', '12 Birchwood Lane, Portland, OR', 'US', 'Portland', 'OR'],
    ['Maple Grove High School', '400 Grove Street, Madison, WI', 'US', 'Madison', 'WI'],
    ['Maplewood Academy', '77 King Street, Toronto, ON', 'CA', 'Toronto', 'ON'],
    ['Riverside Collegiate', '9 River Road, Winnipeg, MB', 'CA', 'Winnipeg', 'MB'],
    ['Escuela Las Jacarandas', 'Avenida Juárez 210, Guadalajara', 'MX', 'Guadalajara', ''],
    ['Kingsway International School', '3 Kingsway, Singapore', 'SG', 'Singapore', ''],
  ],
  city: [
    ['Austin', 'Texas, United States', 'US', 'Austin', 'TX'],
    ['Columbus', 'Ohio, United States', 'US', 'Columbus', 'OH'],
    ['Denver', 'Colorado, United States', 'US', 'Denver', 'CO'],
    ['Madison', 'Wisconsin, United States', 'US', 'Madison', 'WI'],
    ['Portland', 'Oregon, United States', 'US', 'Portland', 'OR'],
    ['Sacramento', 'California, United States', 'US', 'Sacramento', 'CA'],
    ['Toronto', 'Ontario, Canada', 'CA', 'Toronto', 'ON'],
    ['Winnipeg', 'Manitoba, Canada', 'CA', 'Winnipeg', 'MB'],
    ['Guadalajara', 'Jalisco, Mexico', 'MX', 'Guadalajara', ''],
    ['Singapore', 'Singapore', 'SG', 'Singapore', ''],
  ],
  street: [
    ['18 Ridge Road', '18 Ridge Road, Madison, WI', 'US', 'Madison', 'WI'],
    ['250 Orchard Avenue', '250 Orchard Avenue, Denver, CO', 'US', 'Denver', 'CO'],
  ],
} as const;

/**
 * Each row takes the key of its list as its kind, so that one flat list serves both the lookup by
 * ID and the search.
 */
const ALL = Object.entries(PLACES).flatMap(([kind, places]) =>
  places.map(([displayName, formattedAddress, country, city, state]) => {
    // "Maple Grove High School" becomes "maple-grove-high-school". Names have to differ across all
    // kinds, because `placeById` ignores the kind and returns the first match.
    const placeId = displayName.toLowerCase().replaceAll(' ', '-');
    return { kind, placeId, displayName, formattedAddress, country, city, state };
  }),
);

export const placeById = (id: string) => ALL.find(({ placeId }) => placeId === id);

/**
 * Returns the place with an ID, or the places of a kind whose names contain a word that starts with
 * the search text.
 */
export function findPlaces(query: URLSearchParams) {
  const id = query.get('id');
  // An ID takes precedence over text and kind. For an unknown ID, `flat` turns the inner empty
  // array into an empty result.
  if (id) return [placeById(id) ?? []].flat();
  // A missing or blank text becomes an empty string, which matches no place below, not all of
  // them.
  const wanted = query.get('text')?.trim().toLowerCase() ?? '';
  // The kind "address" covers all places, and a missing kind means schools. The space before both
  // name and text ties a match to the start of a word: "grove" finds "Maple Grove High School",
  // but "rove" does not.
  return ALL.filter(({ kind }) => [kind, 'address'].includes(query.get('kind') ?? 'school')).filter(
    ({ displayName }) => wanted && ` ${displayName}`.toLowerCase().includes(` ${wanted}`),
  );
}
