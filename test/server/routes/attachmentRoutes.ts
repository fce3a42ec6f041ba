/*
 * Takes uploads into a conversation as messages, serves their bytes, and handles photos that may
 * be seen once. For those, the open address marks the account as having looked and returns an
 * address with a key, which the download address then asks for.
 */
import { type ChatAccess, text } from '../chatAccess.ts';
import { FileAnswer, Refusal } from '../core.ts';

export function addAttachmentRoutes(chat: ChatAccess): void {
  const { core, world, inside, target, show, showChanged, guardPost, sentBefore } = chat;

  core.route(
    'POST',
    '/chat/conversations/{}/attachments',
    inside(async (place, { body, files }) => {
      const uuid = text(body.client_uuid);
      // Checked before `guardPost` and before anything is stored, so a repeated upload returns the
      // first message instead of adding a second.
      const known = sentBefore(place, uuid);
      if (known) return show(place, known);
      guardPost(place);
      const file = files.find(({ field }) => field === 'file')?.file;
      if (!file) throw new Refusal(422, 'Dosya gerekli.', null, { file: ['Dosya gerekli.'] });
      // Any other kind is kept as a plain file.
      const kind = body.kind === 'image' || body.kind === 'voice' ? body.kind : 'file';
      const id = world.nextId();
      const stored = { id, bytes: await file.bytes(), mime: file.type, name: file.name };
      world.files.set(id, stored);
      const levels = text(body.waveform);
      const message = world.addMessage(place.conversation, {
        type: kind,
        userId: place.account.id,
        body: text(body.caption) || null,
        clientUuid: uuid || null,
        replyTo: Number(body.reply_to_id) || null,
        file: stored,
        durationMs: Number(body.duration_ms) || null,
        waveform: levels ? readLevels(levels) : null,
        viewOnce: body.view_once === '1' ? new Set() : null,
        silent: body.silent === '1',
      });
      return show(place, message);
    }),
  );

  core.route(
    'GET',
    '/chat/conversations/{}/attachments/{}',
    inside(({ account, conversation }, { params, query }) => {
      const id = Number(params[1]);
      const message = conversation.messages.find((one) => one.file?.id === id);
      // Undefined or null for ordinary files, which need no key. The `x` before the id keeps
      // accounts apart: a key ending in `x17` doesn't end in `x7`.
      const once = message?.viewOnce;
      if (!message?.file || message.deletedAt !== null || (once && !query.get('once')?.endsWith(`x${account.id}`)))
        throw new Refusal(404, 'Dosya bulunamadı.');
      return new FileAnswer(message.file.bytes, message.file.mime);
    }),
  );

  core.route(
    'POST',
    '/chat/conversations/{}/messages/{}/open',
    inside((place, call) => {
      const message = target(place, call);
      if (
        !message.viewOnce ||
        !message.file ||
        message.viewOnce.has(place.account.id) ||
        message.userId === place.account.id
      )
        throw new Refusal(409, 'Bu fotoğraf daha önce açıldı.', 'already_opened');
      // The set holds the ids of those who opened it, so a second try by the same account gets the
      // 409.
      message.viewOnce.add(place.account.id);
      showChanged(place, message);
      const key = `x${place.account.id}`.padStart(40, '0');
      return { url: `/mesajlar/${place.conversation.id}/ekler/${message.file.id}?once=${key}`, expires_in: 60 };
    }),
  );
}

/**
 * Accepts a JSON list such as `[3,8,5]` or the bare form `3,8,5`, which fails to parse and is
 * split at the commas.
 */
function readLevels(field: string): number[] | null {
  try {
    const value: unknown = JSON.parse(field);
    return Array.isArray(value) ? value.map(Number) : null;
  } catch {
    return field.split(',').map(Number);
  }
}
