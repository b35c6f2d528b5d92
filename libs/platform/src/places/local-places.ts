import type { Place, Places } from './places.ts';

export class LocalPlaces implements Places {
  async search(kind: string, text: string): Promise<readonly Place[]> {
    const query = new URLSearchParams({ kind, text });
    const response = await fetch(`/local-platform/places?${query}`);
    if (!response.ok) throw new Error(`No places: ${response.status}`);
    return (await response.json()) as Place[];
  }
}
