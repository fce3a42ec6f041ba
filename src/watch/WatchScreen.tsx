import { useIsFocused, useLocalSearchParams } from 'expo-router';
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import type { WatchConfig } from '@/api/records/chat';
import { useChatConfig } from '@/chat/engine/config/chatConfigQuery';
import { realtime } from '@/chat/engine/realtime/realtime';
import { safeBack } from '@/services/backNavigation';
import { useKeepAwakeWhen } from '@/services/useKeepAwakeWhen';
import { useAccent } from '@/ui/accent';
import { Minimize, MonitorPlay } from '@/ui/icons';
import { colors, space, type } from '@/ui/theme';
import { Button, EmptyState, Header, IconButton } from '@/ui/uiKit';
import { useWatchConfig, webViewAvailable } from './core/watchAvailability';
import { controlWatch, fetchWatch, reactWatch } from './core/watchRequests';
import { setMini, useConvWatch } from './core/watchStore';
import { FloatingReactions } from './player/FloatingReactions';
import { QuickReactions } from './player/QuickReactions';
import { SeekBar } from './player/SeekBar';
import { type PlayerInfo, SyncedPlayer, type SyncedPlayerHandle } from './player/SyncedPlayer';
import { UpdateRequiredCard } from './player/UpdateRequiredCard';
import { Viewers } from './player/Viewers';

const REACTIONS = ['❤️', '😂', '😮', '👏', '🔥', '😢'];

/** Joins what a conversation, or a room of a space, is watching. */
export default function WatchScreen() {
  const { id } = useLocalSearchParams<{ id: string }>();
  const conv = Number(id);
  const config = useWatchConfig();
  const { session } = useConvWatch(conv);
  const canShow = config && webViewAvailable();

  useEffect(() => {
    setMini(null);
    // The player asks again.
    fetchWatch(conv).catch(() => {});
  }, [conv]);
  const isFocused = useIsFocused();
  useEffect(() => (isFocused && conv > 0 ? realtime.claim(conv) : undefined), [conv, isFocused]);

  const minimise = () => {
    setMini(conv);
    safeBack();
  };
  return (
    <View style={styles.screen}>
      <Header
        title="Birlikte İzle"
        subtitle={session?.title}
        right={
          canShow && session ? (
            <IconButton label="Küçült" onPress={minimise}>
              <Minimize size={20} color={colors.text} />
            </IconButton>
          ) : null
        }
      />
      {!config && <NotOffered />}
      {config && !canShow && <UpdateRequiredCard />}
      {canShow && (session ? <Film key={session.id} conv={conv} config={config} /> : <NoFilm />)}
    </View>
  );
}

const NotOffered = () => (
  <EmptyState
    icon={<MonitorPlay size={28} color={colors.textMuted} />}
    title="Birlikte İzle kullanılamıyor"
    text="Bu sunucu henüz Birlikte İzle'yi desteklemiyor."
  />
);

const NoFilm = () => (
  <EmptyState
    icon={<MonitorPlay size={28} color={colors.textMuted} />}
    title="Şu anda birlikte izlenen bir video yok."
  />
);

function Film({ conv, config }: { conv: number; config: WatchConfig }) {
  const { session } = useConvWatch(conv);
  const { width } = useWindowDimensions();
  const accent = useAccent();
  const emojis = useChatConfig().data?.quick_reactions?.slice(0, 6);
  const player = useRef<SyncedPlayerHandle>(null);
  const [info, setInfo] = useState<PlayerInfo | null>(null);
  const isPlaying = session?.state === 'playing';
  useKeepAwakeWhen(isPlaying, 'mirelo-izle');
  if (!session) return null;

  const toggle = () => {
    const position = session.state === 'ended' ? 0 : (player.current?.time() ?? session.position);
    void controlWatch(conv, isPlaying ? 'pause' : 'play', { position });
  };
  return (
    <>
      <SyncedPlayer
        ref={player}
        conv={conv}
        heartbeatSeconds={config.heartbeat_seconds}
        driftSeek={config.drift_seek_seconds}
        driftNudge={config.drift_nudge_seconds}
        onInfo={setInfo}
        style={{ width, height: Math.round((width * 9) / 16) }}
      >
        <FloatingReactions conv={conv} />
      </SyncedPlayer>
      <View style={styles.controls}>
        <SeekBar
          value={info?.time ?? session.position}
          duration={info?.duration || session.duration || 0}
          disabled={!session.can_control}
          onSeek={(position) => void controlWatch(conv, 'seek', { position })}
          accent={accent}
        />
        <Button title={isPlaying ? 'Duraklat' : 'Oynat'} disabled={!session.can_control} onPress={toggle} />
        {!session.can_control && <Text style={styles.note}>Kontrol ev sahibinde</Text>}
        <Viewers viewers={session.viewers} />
        <QuickReactions emojis={emojis?.length ? emojis : REACTIONS} onReact={(emoji) => reactWatch(conv, emoji)} />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.bg },
  controls: { padding: space.lg, gap: space.lg },
  note: { ...type.small, textAlign: 'center' },
});
