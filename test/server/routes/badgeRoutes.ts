/*
 * Serves and stores which badges a person shows and hides. Both routes answer with the same view,
 * built from the account, so a PUT returns what the next GET would.
 */
import { sanitizeShowcase } from '@/api/badgeRules';
import type { MyBadges } from '@/api/records/people';
import { DEMO_CATALOG } from '@/demo/people/badgeCatalog';
import { type HttpCore, Refusal } from '../core.ts';
import type { Account } from '../world.ts';
import type { Signed } from './accountRoutes.ts';

/**
 * Anything that is not an array counts as an empty list, so a PUT without hidden hides nothing.
 */
const keys = (value: unknown): string[] => (Array.isArray(value) ? value.map(String) : []);

const badgesView = ({ badges, badgeChoice }: Account): MyBadges => ({
  badges,
  ...badgeChoice,
  catalog: [...DEMO_CATALOG],
});

export function addBadgeRoutes(core: HttpCore, signed: Signed): void {
  core.route(
    'GET',
    '/chat/profile/badges',
    signed((_call, account) => badgesView(account)),
  );
  core.route(
    'PUT',
    '/chat/profile/badges',
    signed(({ body }, account) => {
      const [showcase, hidden] = [keys(body.showcase), keys(body.hidden)];
      const owned = account.badges.map(({ key }) => key);
      // Hidden keys are checked along with shown ones, and before anything is stored, so a refusal
      // leaves the earlier choice as it was.
      if ([...showcase, ...hidden].some((key) => !owned.includes(key)))
        throw new Refusal(422, 'Bu rozet sizde yok.', 'validation_failed');
      account.badgeChoice = { showcase: sanitizeShowcase(showcase, owned, hidden), hidden };
      return badgesView(account);
    }),
  );
}
