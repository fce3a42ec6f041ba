import { type Href, router } from 'expo-router';
import { inOneLine } from '@/api/formatters';
import type { CommunityPlace, LocationPrecision, PlacePick } from '@/api/records/community';
import { compactCount } from '../core/communityFigures';
import { CommunityRoutes } from '../core/communityRoutes';

// Picking a place ------------------------------------------------------------

let answer: ((pick: PlacePick | null) => void) | null = null;

/** Opens the place picker and gives the chosen place, or null. */
export function pickPlace(): Promise<PlacePick | null> {
  finishPlacePick(null);
  const picked = new Promise<PlacePick | null>((resolve) => {
    answer = resolve;
  });
  router.push(CommunityRoutes.placePicker as Href);
  return picked;
}

/** The picker answers once: with the choice, or with null when it closes without one. */
export function finishPlacePick(pick: PlacePick | null): void {
  const resolve = answer;
  answer = null;
  resolve?.(pick);
}

let preset: PlacePick | null = null;

/** The place of the next post that somebody begins. */
export function setPresetPlace(pick: PlacePick): void {
  preset = pick;
}

/** Leaves the place where it is: a screen may be drawn more than once before it opens. */
export const presetPlace = (): PlacePick | null => preset;

export function takePresetPlace(): PlacePick | null {
  const pick = preset;
  preset = null;
  return pick;
}

// Texts ----------------------------------------------------------------------

type Addressed = Pick<CommunityPlace, 'name' | 'district' | 'city'>;

export function placeAddress({ name, district, city }: Addressed): string {
  return [...new Set([district, city])].filter((part) => part && part !== name).join(', ');
}

/** "350 m", "1,2 km", "12 km"; an empty text when unknown. */
export function distanceLabel(metres: number | null | undefined): string {
  if (metres === null || metres === undefined) return '';
  if (metres < 1000) return `${metres} m`;
  return `${(metres / 1000).toFixed(metres < 10_000 ? 1 : 0).replace('.', ',')} km`;
}

export const placeDetails = (place: CommunityPlace): string =>
  inOneLine(
    place.kind_label,
    placeAddress(place),
    place.posts_count ? `${compactCount(place.posts_count)}\u00a0gönderi` : '',
    distanceLabel(place.distance_m),
  );

export const PRECISION_LABELS: Record<LocationPrecision, string> = {
  place: '',
  district: 'Yalnızca semt',
  city: 'Yalnızca şehir',
};

// Search results -------------------------------------------------------------

const HEADINGS: Record<string, string> = {
  mirelo: 'Mirelo’daki işletmeler',
  recent: 'Son kullandıkların',
  known: 'Toplulukta paylaşılanlar',
  places: 'Yerler',
};

export type PlaceRow = { key: string; heading: string } | { key: string; place: CommunityPlace };

/** The results in the server's order, with a heading wherever another section begins. */
export function placeRows(results: readonly CommunityPlace[]): PlaceRow[] {
  const rows: PlaceRow[] = [];
  let last: string | null = null;
  results.forEach((place, index) => {
    const heading = HEADINGS[place.section || 'places'] ?? '';
    if (heading !== last) rows.push({ key: `heading ${index}`, heading });
    last = heading;
    rows.push({ key: `${place.ref}:${index}`, place });
  });
  return rows;
}

// How much of a place is told --------------------------------------------------

const isArea = (kind: string | undefined): boolean => kind === 'district' || kind === 'city';

const hasOtherCity = ({ city, name }: Addressed): boolean => Boolean(city) && city !== name;

/** Whether the user chooses how much of the place the post tells. A business always stands there whole. */
export function asksPrecision(place: CommunityPlace): boolean {
  if (place.mirelo) return false;
  const hasDistrict = !isArea(place.group) && !isArea(place.kind) && Boolean(place.district);
  return hasDistrict || hasOtherCity(place);
}

interface PrecisionOption {
  precision: LocationPrecision;
  title: string;
  subtitle: string;
}

export function precisionOptions(place: CommunityPlace): PrecisionOption[] {
  const { name, group, district, city = '' } = place;
  const area = isArea(group);
  const options: PrecisionOption[] = [
    { precision: 'place', title: area ? name : 'Tam yer', subtitle: area ? 'Bu bölge' : name },
  ];
  if (!area && district) {
    const subtitle = [district, city].filter(Boolean).join(', ');
    options.push({ precision: 'district', title: PRECISION_LABELS.district, subtitle });
  }
  if (hasOtherCity(place)) options.push({ precision: 'city', title: PRECISION_LABELS.city, subtitle: city });
  return options;
}
