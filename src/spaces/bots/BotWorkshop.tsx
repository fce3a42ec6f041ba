/*
 * Opens the flow editor once everything it needs is loaded. The store data comes first because it
 * tells whether the user may manage bots; only then is an existing bot fetched. Until the editor
 * can open, `Waiting` frames a refusal, a failure with a retry, or a spinner.
 */
import { useQuery } from '@tanstack/react-query';
import { useLocalSearchParams } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import { errorMessage } from '@/api/errors';
import { Bot } from '@/ui/icons';
import { colors } from '@/ui/theme';
import { EmptyState, Header, LoadFailure } from '@/ui/uiKit';
import { Wheel } from '@/ui/Wheel';
import { BG } from '../core/spaceKit';
import { SK } from '../core/spaceRules';
import { FlowEditor } from './FlowEditor';
import { MANAGERS_BUILD, MANAGERS_ONLY } from './storeRules';
import { useBotStore } from './useBotStore';

/** Builds a bot of the space, or changes one. */
export default function BotWorkshop() {
  const params = useLocalSearchParams<{ id: string; bot?: string }>();
  const spaceId = Number(params.id);
  // A missing `bot` parameter becomes NaN and then null, which means a new bot.
  const botId = Number(params.bot) || null;
  const store = useBotStore(spaceId);
  const stored = useQuery({
    queryKey: SK.bot(botId ?? 0),
    // The assertion holds because `enabled` keeps the query from running while `botId` is null.
    queryFn: () => getApi().spaces.bot(botId!),
    enabled: botId !== null && store.data?.can_manage === true,
    staleTime: 0,
  });

  // Compared with `false` on purpose: undefined means the store is still loading.
  if (store.data?.can_manage === false) {
    return (
      <Waiting>
        <EmptyState icon={<Bot size={30} color={colors.textMuted} />} title={MANAGERS_ONLY} text={MANAGERS_BUILD} />
      </Waiting>
    );
  }
  // The bot query waits for the store, so its errors matter only after the store has data.
  const failed = store.data ? stored : store;
  if (failed.isError) {
    return (
      <Waiting>
        <LoadFailure title="Atölye açılamadı" text={errorMessage(failed.error)} onRetry={() => void failed.refetch()} />
      </Waiting>
    );
  }
  // An older answer would bring back what has been changed since.
  const isReady = store.data && (botId === null || (stored.isFetchedAfterMount && stored.data));
  if (!isReady) {
    return (
      <Waiting>
        <Wheel aria-label="Atölye açılıyor" color={colors.textMuted} style={styles.fill} />
      </Waiting>
    );
  }
  // The key remounts the editor for another bot, so no edits carry over. For a new bot `bot` is
  // undefined.
  return <FlowEditor key={botId} spaceId={spaceId} botId={botId} bot={stored.data?.bot} />;
}

function Waiting({ children }: { children: React.ReactNode }) {
  return (
    <View style={styles.screen}>
      <Header />
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: BG }, fill: { flex: 1 } });
