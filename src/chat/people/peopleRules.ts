import { searchKey } from '@/api/formatters';
import type { PersonRelation } from '@/api/records/people';

/** Fewest letters of a search. */
export const SEARCH_FROM = 3;

/** Most people in a private person's group, its maker included. */
export const GROUP_MEMBERS_MAX = 50;

/** What is looked up for a typed text: a username may be written with its "@". */
export const wantedPerson = (typed: string): string => typed.trim().replace(/^@/, '');

/** Whether the typed text is found in somebody's name, role and so on, joined by spaces. */
export const appearsIn = (typed: string, ...facts: (string | null | undefined)[]): boolean =>
  searchKey(facts.map((fact) => fact ?? '').join(' ')).includes(searchKey(typed));

/** How many people may be chosen for a group that has this many members already. */
export const groupRoom = (members: number, personal: boolean): number =>
  personal ? Math.max(0, GROUP_MEMBERS_MAX - Math.max(1, members)) : Number.POSITIVE_INFINITY;

export interface Offer {
  text: string;
  enabled: boolean;
  /** Drawn in the accent colour. */
  strong: boolean;
}

const offer = (text: string, enabled = true, strong = enabled): Offer => ({ text, enabled, strong });

/** The button beside a found person. */
export function searchOffer({ state, can_request }: PersonRelation): Offer {
  switch (state) {
    case 'connected':
    case 'support':
    case 'colleague':
      return offer('Yaz');
    case 'requested':
      return offer('İstek gönderildi', false);
    case 'incoming':
      return offer('İsteği gör', true, false);
    default:
      return state === 'none' && can_request ? offer('İstek gönder') : offer('Kapalı', false);
  }
}

/** The main button of a person's page. Support may write to everybody. */
export function pageOffer({ state, can_request }: PersonRelation, bySupport: boolean): Offer {
  if (state === 'requested') return offer('İstek gönderildi', false);
  if (state === 'incoming') return offer('İsteğini gör');
  if (state !== 'none') return offer('Mesaj yaz');
  if (can_request) return offer('Mesaj isteği gönder');
  return bySupport ? offer('Destek sohbeti aç') : offer('Mesaj isteği kapalı', false);
}
