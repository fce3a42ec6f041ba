import type { MusicTrack } from '@/api/records/community';

const SERVICE = 'https://open.spotify.com';

/** How a copied link begins. */
export const LINK_EXAMPLE = `${SERVICE}/track/…`;

/** The song of a link that was copied in the music service's app, or null. */
export function trackFromLink(text: string): MusicTrack | null {
  const id = /track[/:]([A-Za-z0-9]{22})/.exec(text)?.[1];
  if (!id) return null;
  return {
    provider: 'spotify',
    id,
    title: 'Spotify şarkısı',
    artist: '',
    cover: null,
    url: `${SERVICE}/track/${id}`,
    embed: `${SERVICE}/embed/track/${id}`,
  };
}
