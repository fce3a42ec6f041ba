import { SHOWCASE_MAX, sanitizeShowcase } from '@/api/badgeRules';
import {
  chatNameOf,
  DISPLAY_NAME_CHANGES_PER_DAY,
  normalizeDisplayName,
  validateDisplayName,
} from '@/api/displayNames';
import type { Badge, BadgeChoice, ChatProfile, MyBadges, ProfileChanges } from '@/api/records/people';
import { daysAgo, invalid } from '../answering';
import { WatchSessions } from '../watch/WatchSessions';
import { DEMO_CATALOG, demoBadge } from './badgeCatalog';
import { OwnReports } from './OwnReports';

const DAY_MS = 86_400_000;

const businessBadges = (): Badge[] => [
  demoBadge('developer', { since: daysAgo(400) }),
  demoBadge('bug_hunter', { level: 2, since: daysAgo(60) }),
  demoBadge('owner', { since: daysAgo(700) }),
  demoBadge('veteran', { level: 2, since: daysAgo(365) }),
  demoBadge('seller', { level: 3, since: daysAgo(20) }),
  demoBadge('early', { since: daysAgo(720) }),
  demoBadge('event_ekim_2026', { since: daysAgo(2), expires_at: '2027-10-31T00:00:00Z' }),
];

const personalBadges = (): Badge[] => [demoBadge('early_supporter'), demoBadge('beta', { since: daysAgo(30) })];

/** The user's chat identity and badges, their reports, and what they watch with others. */
export class MockV14 {
  private readonly badges: Badge[];
  private showcase: string[];
  private hidden: string[] = [];
  /** When the display name was changed. */
  private nameChanges: number[] = [];

  readonly reports: OwnReports;
  readonly watching: WatchSessions;

  /** `onChange` is called when something changes by itself. */
  constructor(
    personal: boolean,
    onChange: () => void = () => {},
    private readonly now: () => number = () => Date.now(),
  ) {
    this.reports = new OwnReports(onChange, now);
    this.watching = new WatchSessions(onChange, now);
    this.badges = personal ? personalBadges() : businessBadges();
    this.showcase = personal ? ['early_supporter'] : ['developer', 'bug_hunter', 'owner'];
  }

  /** Every badge that the user holds; the ones they hide are marked. */
  get visible(): Badge[] {
    return this.badges.map((badge) => ({ ...badge, hidden: this.hidden.includes(badge.key) }));
  }

  decorate(profile: ChatProfile, platform = false): ChatProfile {
    const realName = profile.real_name || profile.name;
    return {
      ...profile,
      real_name: realName,
      chat_name: chatNameOf({ ...profile, name: realName, platform }),
      badges: this.visible,
      showcase: [...this.showcase],
      hidden_badges: [...this.hidden],
      display_name_changes_left: this.changesLeft(),
    };
  }

  changesLeft(): number {
    const since = this.now() - DAY_MS;
    this.nameChanges = this.nameChanges.filter((at) => at > since);
    return Math.max(0, DISPLAY_NAME_CHANGES_PER_DAY - this.nameChanges.length);
  }

  /** Changes the profile it is given, or refuses and leaves it as it was. */
  applyIdentity(profile: ChatProfile, changes: Pick<ProfileChanges, 'display_name' | 'nick_only'>): void {
    if (changes.display_name !== undefined) {
      const name = normalizeDisplayName(changes.display_name ?? '');
      const problem = validateDisplayName(name);
      if (problem) throw invalid(problem, 'display_name');
      if ((name || null) !== (profile.display_name ?? null)) {
        if (!this.changesLeft()) {
          const perDay = DISPLAY_NAME_CHANGES_PER_DAY;
          throw invalid(`Sohbet adını 24 saatte en fazla ${perDay} kez değiştirebilirsiniz.`, 'display_name');
        }
        this.nameChanges.push(this.now());
        profile.display_name = name || null;
      }
    }
    if (changes.nick_only !== undefined) profile.nick_only = changes.nick_only;
  }

  myBadges(): MyBadges {
    return {
      badges: this.visible,
      showcase: [...this.showcase],
      hidden: [...this.hidden],
      catalog: [...DEMO_CATALOG],
    };
  }

  /** A list that is not sent keeps its value; hiding a badge also takes it out of the showcase. */
  setMyBadges({ showcase, hidden }: Partial<BadgeChoice>): MyBadges {
    const owned = this.badges.map((badge) => badge.key);
    if ([...(showcase ?? []), ...(hidden ?? [])].some((key) => !owned.includes(key))) {
      throw invalid('Bu rozet sizde yok.', 'showcase');
    }
    if (showcase && showcase.length > SHOWCASE_MAX) throw invalid(`Vitrinde en fazla ${SHOWCASE_MAX} rozet olabilir.`);
    if (hidden) this.hidden = [...new Set(hidden)];
    this.showcase = sanitizeShowcase(showcase ?? this.showcase, owned, this.hidden);
    return this.myBadges();
  }
}
