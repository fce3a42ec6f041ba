/*
 * Lets the user pick conversations and forwards to them the messages that the route names. A tap
 * on a row goes through `choose`, which keeps the choice within the limit, and the bar at the foot
 * appears once something is chosen. Its button runs `send`, whose answer becomes a notice and
 * decides through `leaveFor` where the user goes next. If no conversation took the messages, the
 * screen stays as it is for another try.
 */
import { router, useLocalSearchParams, useNavigation } from 'expo-router';
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { errorMessage } from '@/api/apiFactory';
import type { ConversationSummary } from '@/api/records/chat';
import { PRO_DEFAULTS, useProConfig } from '@/chat/engine/config/proChatSettings';
import {
  filterConversations,
  refreshConversations,
  useConversations,
} from '@/chat/engine/conversations/conversationList';
import { useSteadyOrder } from '@/chat/engine/conversations/steadyOrder';
import { KeyboardRoom } from '@/platform/keyboard';
import { List } from '@/platform/list';
import { useBackFromHere } from '@/services/backNavigation';
import { toast } from '@/services/toastStore';
import { useChange } from '@/services/useChange';
import { useAccent } from '@/ui/accent';
import { MessagesSquare } from '@/ui/icons';
import { searchedList } from '@/ui/searchedList';
import { colors, layout } from '@/ui/theme';
import { EmptyState, ErrorBanner, Header, haptic, ListSkeleton, SearchBox } from '@/ui/uiKit';
import { ForwardBar } from './ForwardBar';
import { forwardOnce } from './forwardOnce';
import { outcomeOf, readIds, toggled } from './forwardRules';
import { TargetRow } from './TargetRow';

/**
 * Shared by the state and the ref below, so both start from the same value. Its type also makes
 * the choice read-only.
 */
const NONE: readonly ConversationSummary[] = [];

/** Forwards messages to other conversations. */
export default function Ilet() {
  const { conv, ids } = useLocalSearchParams<{ conv: string; ids?: string }>();
  const navigation = useNavigation();
  const goBack = useBackFromHere();
  // The defaults stand in while there are no settings, so the limits have a value from the first
  // draw.
  const { forward_targets_max: targetsMax, forward_messages_max: messagesMax } = useProConfig() ?? PRO_DEFAULTS;
  const accent = useAccent();
  const { data, error, refetch } = useConversations();
  const [search, setSearch] = useState('');
  const [chosen, setChosen] = useState(NONE);
  // Two taps may come before the first is drawn.
  const latest = useRef(NONE);
  const [silent, setSilent] = useState(false);

  const messageIds = readIds(ids);
  // With a limit of 2, three ids give 2 and two ids give null, which means that nothing is cut.
  const cutTo = messageIds.length > messagesMax ? messagesMax : null;
  // The search narrows only the rows. A chosen conversation that it hides stays chosen and is
  // still sent to.
  const rows = filterConversations(useSteadyOrder(data?.list), 'all', search).filter(({ can_post }) => can_post);

  const choose = (row: ConversationSummary) => {
    haptic.select();
    // Builds on the ref and not on the state. With two quick taps both calls would see the same
    // old `chosen`, and the second would undo the first.
    const next = toggled(latest.current, row, targetsMax);
    // At the limit neither the ref nor the state changes. Removing a row does not give null, so
    // the user can still swap one conversation for another.
    if (!next) return toast.info('Sınıra ulaşıldı', `En fazla ${targetsMax} sohbete iletebilirsiniz.`);
    latest.current = next;
    setChosen(next);
  };

  const send = useChange({
    // The targets are handed in by `run`, and `done` gets the same list, so the notice names those
    // that were sent to even if the ticks have changed since. Messages beyond the limit are cut
    // here, and `silent` is left out of the request when it is off.
    send: (targets: typeof chosen) =>
      forwardOnce({
        conversation_id: Number(conv),
        message_ids: messageIds.slice(0, messagesMax),
        targets: targets.map(({ id }) => id),
        ...(silent && { silent: true }),
      }),
    done(answer, targets) {
      const { kind, title, body } = outcomeOf(answer, targets, cutTo);
      toast[kind](title, body);
      const [first, ...others] = answer.sent;
      // Nobody took the messages, so the choice is kept and the user stays here.
      if (!first) return haptic.error();
      haptic.success();
      // Not awaited, so leaving the screen does not depend on the list being loaded.
      void refreshConversations();
      // With exactly one success that conversation opens, even if others failed. With two or more
      // the screen just goes back.
      leaveFor(others.length ? null : first.conversation_id);
    },
    failed: () => haptic.error(),
    failure: 'İletilemedi',
  });
  const leaveFor = (conversationId: number | null) => {
    // The focus is asked for when the answer is there, because the user may have moved on while it
    // was under way. `replace` takes this screen out of the history, so going back from the
    // conversation does not lead to the finished form.
    if (conversationId === null || !navigation.isFocused()) goBack();
    else router.replace({ pathname: '/sohbet/[id]', params: { id: String(conversationId) } });
  };

  // A loaded list comes before an error, so a failed refresh does not take the rows away. The
  // skeleton shows only while there is neither.
  return (
    <View style={layout.screen}>
      <KeyboardRoom>
        <Header
          title={messageIds.length > 1 ? `${messageIds.length} mesajı ilet` : 'İlet'}
          subtitle={`En fazla ${targetsMax} sohbet seçin`}
        />
        <SearchBox placeholder="Sohbet ara" text={search} onChange={setSearch} />
        <View style={layout.fill}>
          {data ? (
            <List
              data={rows}
              keyExtractor={keyOf}
              renderItem={({ item }) => (
                <TargetRow
                  c={item}
                  chosen={chosen.some(({ id }) => id === item.id)}
                  accent={accent}
                  onPress={() => choose(item)}
                />
              )}
              {...searchedList}
              contentContainerStyle={styles.content}
              ListEmptyComponent={
                <EmptyState
                  icon={<MessagesSquare size={30} color={colors.textSubtle} />}
                  title="Sohbet bulunamadı"
                  text={search ? `"${search}" ile eşleşen sohbet yok.` : 'Yazabileceğiniz sohbet yok.'}
                />
              }
            />
          ) : error ? (
            <ErrorBanner text={errorMessage(error)} onRetry={() => void refetch()} />
          ) : (
            <ListSkeleton rows={8} />
          )}
        </View>
        {chosen.length > 0 && (
          <ForwardBar
            chosen={chosen}
            cutTo={cutTo}
            silent={silent}
            onSilent={setSilent}
            sending={send.busy}
            onSend={() => send.run(chosen)}
            accent={accent}
          />
        )}
      </KeyboardRoom>
    </View>
  );
}

const keyOf = ({ id }: ConversationSummary): string => String(id);

const styles = StyleSheet.create({
  content: { paddingVertical: 8 },
});
