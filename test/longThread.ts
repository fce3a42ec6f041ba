import type { Conversation, World } from './server/world.ts';

const SAYINGS = [
  'Tamam',
  'Süt geldi mi?',
  'Bahçedeki 4 numara hesabı istiyor, kartla ödeyecekler.',
  'Öğleden sonra on iki kişilik bir grup gelecek. Masaları birleştirelim, menüyü de onlara göre sadeleştirelim; çocuklar için iki mama sandalyesi lazım.',
  'Çekirdek siparişini verdim, yarın 09:00 gibi gelecekmiş 🙏',
  'Fırındaki kurabiyeler hazır.\nVitrini doldurur musun?\nLimonlu olanlar en öne.',
  '👍',
  'Müşteri filtre kahvenin soğuk olduğunu söyledi, yenisini ikram ettim. Termosun kapağı tam kapanmıyor galiba; bir baksak iyi olur, yoksa akşama kadar böyle gider.',
  'Ben çıktım, anahtar kasada.',
];

const HOUR_MS = 3600_000;

/** Months of a café's talk: rows of every height, runs of one sender, day dividers, quotes and reactions. */
export function fillThread(world: World, conversation: Conversation, count: number): void {
  const members = [...conversation.members.keys()];
  const end = Date.now() - HOUR_MS;
  for (let at = 0; at < count; at += 1) {
    const message = world.addMessage(conversation, {
      type: at % 41 === 40 ? 'sticker' : 'text',
      userId: members[Math.floor(at / 3) % members.length]!,
      body: at % 41 === 40 ? 'kahve' : `${at + 1}. ${SAYINGS[(at * 7) % SAYINGS.length]}`,
      replyTo: at % 13 === 12 ? (conversation.messages.at(-4)?.id ?? null) : null,
    });
    message.createdAt = end - (count - at) * 0.4 * HOUR_MS;
    if (at % 9 === 4) message.reactions.set('❤️', new Set(members.slice(0, 1 + (at % 2))));
  }
  for (const member of conversation.members.values()) member.readUpto = conversation.messages.at(-1)?.id ?? 0;
}
