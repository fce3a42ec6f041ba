/*
 * Lets the user write a comment on a request and sends it, without losing the text when sending
 * fails. The field is emptied at once on sending; on failure the text returns to the field or, if
 * the composer is gone by then, waits in a map at module level for its next mounting. That map
 * outlives the screen but not the session.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { MaterialRequest } from '@/api/records/operations';
import { whenSignedOut } from '@/api/sessionStore';
import { useMountedRef } from '@/services/useMountedRef';
import { useAccent } from '@/ui/accent';
import { SendHorizontal } from '@/ui/icons';
import { colors, radius, space, textOn, type } from '@/ui/theme';
import { IconButton, PlainInput } from '@/ui/uiKit';
import { useLeaveGuard } from '@/ui/useLeaveGuard';
import { useComment } from './useComment';

const LONGEST = 1000;
const COUNTED_FROM = 900;

const UNSENT_COMMENT = {
  title: 'Yorum gönderilmedi',
  message: 'Çıkarsanız yazdıklarınız silinir.',
  leave: 'Sil ve çık',
};

/** Texts that could not be sent after their screen had been left, by request. */
const unsent = new Map<number, string>();
// Drafts belong to whoever wrote them, so the next user to sign in must not find them.
whenSignedOut(() => unsent.clear());

interface CommentComposerProps {
  request: MaterialRequest;
  reload: () => Promise<unknown>;
}

export function CommentComposer({ request, reload }: CommentComposerProps) {
  const accent = useAccent();
  const [typed, setTyped] = useState(() => unsent.get(request.id) ?? '');
  // Runs after the state above has taken over the draft. From then on the field holds it, and a
  // copy left in the map would come back later, even after being sent.
  useEffect(() => void unsent.delete(request.id), [request.id]);
  const mounted = useMountedRef();
  const comment = useComment({
    request,
    reload,
    // Called with the text that failed, perhaps long after the press, hence the look at whether
    // the composer is still mounted.
    onFailed(text) {
      // What the user has begun to write meanwhile stays.
      if (mounted.current) setTyped((now) => now || text);
      else unsent.set(request.id, text);
    },
  });
  const text = typed.trim();
  // Guards only unsent text. Spaces alone do not count, and a comment on its way has already left
  // the field.
  useLeaveGuard(text !== '', UNSENT_COMMENT);
  const ready = text !== '' && !comment.busy;
  return (
    <View style={styles.column}>
      <View style={styles.row}>
        <PlainInput
          multiline
          value={typed}
          onChangeText={setTyped}
          maxLength={LONGEST}
          placeholder="Yorum yazın…"
          aria-label="Yorum"
          style={styles.input}
        />
        <IconButton
          label="Yorumu gönder"
          size={44}
          tint={ready ? accent : colors.surface3}
          disabled={!ready}
          onPress={() => {
            // Emptying first does no harm to the sending, as "text" is a constant of this render.
            // It leaves the field free for the next comment.
            setTyped('');
            comment.send(text);
          }}
        >
          <SendHorizontal size={19} color={ready ? textOn(accent) : colors.textMuted} />
        </IconButton>
      </View>
      {typed.length > COUNTED_FROM && (
        <Text style={styles.count}>
          {typed.length} / {LONGEST}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  column: { gap: 4 },
  row: { flexDirection: 'row', alignItems: 'flex-end', gap: space.sm },
  input: {
    minHeight: 44,
    maxHeight: 140,
    paddingHorizontal: space.md,
    paddingVertical: 11,
    borderRadius: radius.md,
    backgroundColor: colors.surface2,
    fontSize: 15,
  },
  count: { ...type.caption, textAlign: 'right' },
});
