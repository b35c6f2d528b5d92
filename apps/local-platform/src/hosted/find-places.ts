/** What the maps service knows. */
const PLACES = {
  school: [
    ['Birchwood Elementary School', '12 Birchwood Lane, Portland, OR', 'US'],
    ['Maple Grove High School', '400 Grove Street, Madison, WI', 'US'],
    ['Maplewood Academy', '77 King Street, Toronto, ON', 'CA'],
    ['Riverside Collegiate', '9 River Road, Winnipeg, MB', 'CA'],
    ['Escuela Las Jacarandas', 'Avenida Juárez 210, Guadalajara', 'MX'],
    ['Kingsway International School', '3 Kingsway, Singapore', 'SG'],
  ],
  city: [
    ['Madison', 'Wisconsin, United States', 'US'],
    ['Portland', 'Oregon, United States', 'US'],
    ['Toronto', 'Ontario, Canada', 'CA'],
    ['Winnipeg', 'Manitoba, Canada', 'CA'],
    ['Guadalajara', 'Jalisco, Mexico', 'MX'],
    ['Singapore', 'Singapore', 'SG'],
  ],
} as const;

/** The schools or cities in which a word begins like the wanted text. */
export function findPlaces(query: URLSearchParams) {
  const wanted = query.get('text')?.trim().toLowerCase() ?? '';
  const places = PLACES[query.get('kind') === 'city' ? 'city' : 'school'];
  return places
    .filter(([name]) => wanted && ` ${name}`.toLowerCase().includes(` ${wanted}`))
    .map(([displayName, formattedAddress, country]) => ({
      placeId: displayName.toLowerCase().replaceAll(' ', '-'),
      displayName,
      formattedAddress,
      country,
    }));
}
