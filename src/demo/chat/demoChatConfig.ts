import type { ChatConfig } from '@/api/records/chat';

/** The chat configuration's blocks about identity, badges, watching together and sharing the screen. */
export const demoChatConfigV14 = () =>
  ({
    identity: { display_name_max: 40, display_name_changes_per_day: 5 },
    badges: { showcase_max: 3, rarities: ['common', 'rare', 'epic', 'legendary'] },
    watch: {
      enabled: true,
      providers: ['youtube'],
      heartbeat_seconds: 20,
      viewer_ttl_seconds: 60,
      drift_seek_seconds: 1,
      drift_nudge_seconds: 0.25,
      rates: [0.25, 0.5, 0.75, 1, 1.25, 1.5, 1.75, 2],
    },
    share: { enabled: true, modes: ['film', 'text'], max_kbps: 6000, base_kbps: 6000, stats: false },
    ice_ttl: null,
  }) satisfies ChatConfig & { share: NonNullable<ChatConfig['calls']>['share']; ice_ttl: number | null };
