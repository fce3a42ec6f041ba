/*
 * Provides the notices that stand at the bottom of a thread in place of the composer: a hint
 * during a selection, or the reason why the conversation is closed. Both use the same bar. The
 * closed notice can also unblock a person, after which it refreshes the blocked list and the
 * conversation detail, the record from which Thread decides whether to show this notice.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { getApi } from '@/api/apiFactory';
import { refreshBlocked } from '@/chat/engine/threads/blocking';
import { renewDetail, useConversationChange } from '@/chat/info/conversationChanges';
import { removal } from '@/services/repeated';
import { ListChecks, Lock } from '@/ui/icons';
import { colors, layout, type } from '@/ui/theme';
import { Button } from '@/ui/uiKit';

/** Shown in place of the composer. */
function Notice({ icon, text, children }: { icon: ReactNode; text: string; children?: ReactNode }) {
  // The inset is added to the normal padding: an inset of 34 gives 48, and no inset leaves 14.
  const { bottom } = useSafeAreaInsets();
  return (
    <View style={[styles.bar, { paddingBottom: bottom + 14 }]}>
      <View style={styles.line}>
        {icon}
        <Text style={styles.text}>{text}</Text>
      </View>
      {children}
    </View>
  );
}

/**
 * Without Pro the text leaves out forwarding, in line with SelectionHeader, which then hides that
 * button.
 */
export function SelectionNotice({ isPro }: { isPro: boolean }) {
  return (
    <Notice
      icon={<ListChecks size={17} color={colors.textSubtle} />}
      text={
        isPro
          ? 'İletmek, silmek ya da kopyalamak için mesajlara dokunarak seçin.'
          : 'Silmek ya da kopyalamak için mesajlara dokunarak seçin.'
      }
    />
  );
}

interface ClosedNoticeProps {
  conversationId: number;
  text: string;
  /** Id of the person to unblock, or null. */
  unblock: number | null;
}

export function ClosedNotice({ conversationId, text, unblock }: ClosedNoticeProps) {
  // Both refreshes are needed, since the block shows in the list of blocked people and in this
  // conversation. Only the result of renewDetail is handed back to the hook.
  const letIn = useConversationChange(conversationId, {
    ...removal((userId: number) => getApi().unblock(userId)),
    done() {
      refreshBlocked();
      return renewDetail(conversationId);
    },
  });
  // The button appears only when there is somebody to unblock, and shows its loading state while
  // the change is running.
  return (
    <Notice icon={<Lock size={16} color={colors.textSubtle} />} text={text}>
      {unblock !== null && (
        <Button
          title="Engeli kaldır"
          variant="secondary"
          size="md"
          loading={letIn.busy}
          onPress={() => letIn.run(unblock)}
        />
      )}
    </Notice>
  );
}

const styles = StyleSheet.create({
  bar: {
    paddingHorizontal: 18,
    paddingTop: 14,
    gap: 12,
    backgroundColor: 'rgba(13,13,17,0.92)',
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.borderStrong,
  },
  line: { ...layout.row, justifyContent: 'center', gap: 8 },
  text: { ...type.small, flexShrink: 1 },
});
