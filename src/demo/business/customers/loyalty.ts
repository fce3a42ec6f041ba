/*
 * Answers a phone number typed at the till with a masked number and, for even last digits, a
 * made-up member. The caller's tenant and role are checked first, then the number is reduced to
 * its last ten digits. Those digits are the only source of the member's varying figures, so
 * nothing is stored and the same number brings the same member.
 */
import type { LoyaltyAnswer, LoyaltyCustomer, StampCard } from '@/api/records/restaurant';
import { invalid } from '../../answering';
import type { DemoContext } from '../../demoState';
import { needRole, needTenant, TILL_ROLES } from '../callers';
import { rnd } from '../figures';

const FIRST_NAMES = ['Aslı', 'Emre', 'Gizem', 'Tolga', 'Sevgi', 'Barış'];

/** The server sends some members that the app has no use for. */
type Sent<Known> = Known & Record<string, unknown>;

/**
 * One draw feeds all varying fields, so they rise together: 0.9 gives id 86, the name at index 5,
 * 620 points, 6 stamps and one reward.
 */
function memberOf(digits: string, masked: string): Sent<LoyaltyCustomer> & { cards: Sent<StampCard>[] } {
  const luck = rnd(`cust:${digits}`);
  // The draw stays below 1, so this is at most 7 and the card never reaches its 8 stamps.
  const stamps = Math.round(luck * 7);
  return {
    id: 50 + Math.round(luck * 40),
    name: FIRST_NAMES[Math.floor(luck * FIRST_NAMES.length)]!,
    masked,
    points: Math.round(80 + luck * 600),
    pointValue: 0.1,
    minRedeem: 100,
    maxPct: 50,
    verified: luck > 0.3,
    source: 'pos',
    canRedeem: luck > 0.2,
    stamps: { 2: stamps },
    cards: [
      {
        id: 2,
        name: 'Kahve kartı',
        have: stamps,
        req: 8,
        rewards: luck > 0.85 ? 1 : 0,
        reward: '1 kahve',
        rewardItem: 12,
      },
    ],
    birthday: '14.03',
    birthdayOffer: null,
    visits: Math.round(3 + luck * 30),
    lastVisit: '04.10.2026',
    expiringSoon: luck > 0.7 ? 40 : 0,
    consentMarketing: luck > 0.5,
  };
}

/** Every second number belongs to a member. */
export function loyaltyCustomer(phone: string, context: DemoContext): LoyaltyAnswer {
  needTenant(context);
  needRole(context, TILL_ROLES);
  const typed = phone.replace(/\D/g, '');
  if (typed.length < 10 || typed.length > 13) {
    const message = 'Telefon numarası geçersiz. 10 haneli cep numarası yazın.';
    throw invalid(message, undefined, 'invalid_request');
  }
  // Prefixes such as 0 or +90 fall away here, so each way of typing a number leads to the same
  // member.
  const digits = typed.slice(-10);
  const phone_masked = `+90 ${digits[0]}•• ••• ${digits.slice(6, 8)} ${digits.slice(8)}`;
  const isMember = Number(digits[9]) % 2 === 0;
  return { phone_masked, customer: isMember ? memberOf(digits, phone_masked) : null };
}
