import { router } from 'expo-router';
import type { MusicTrack } from '@/api/records/community';
import { CommunityRoutes } from '../communityRoutes';

export { MusicCard, MusicChip } from './musicCard';

let answer: ((track: MusicTrack | null) => void) | null = null;

/** Opens the song search and gives the chosen song, or null. */
export function pickMusic(): Promise<MusicTrack | null> {
  finishMusicPick(null);
  const picked = new Promise<MusicTrack | null>((resolve) => {
    answer = resolve;
  });
  router.push(CommunityRoutes.music);
  return picked;
}

/** The song search answers once: with the choice, or with null when it closes without one. */
export function finishMusicPick(track: MusicTrack | null): void {
  const resolve = answer;
  answer = null;
  resolve?.(track);
}
