/*
 * Answers both kinds of place query from one HTTP route on the page's own origin; a search and a
 * lookup differ only in their query parameters.
 */
import type { Place, Places } from './places.ts';

export class LocalPlaces implements Places {
  search(kind: string, text: string): Promise<readonly Place[]> {
    return fetchPlaces({ kind, text });
  }

  async lookUp(id: string): Promise<Place> {
    // An empty list is how an unknown ID shows, and it has to reject.
    const [place] = await fetchPlaces({ id });
    if (place) return place;
    throw new Error('Failed to get place details: NOT_FOUND');
  }
}

async function fetchPlaces(query: Record<string, string>): Promise<Place[]> {
  const response = await fetch(`/local-platform/places?${new URLSearchParams(query)}`);
  if (!response.ok) throw new Error(`No places: ${response.status}`);
  return (await response.json()) as Place[];
}
