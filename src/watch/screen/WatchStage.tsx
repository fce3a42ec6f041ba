import { Stack } from 'expo-router';
import { StatusBar } from 'expo-status-bar';
import { useRef, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { WatchConfig } from '@/api/records/chat';
import type { WatchSession } from '@/api/records/watch';
import { KeyboardRoom } from '@/platform/keyboard';
import { MireloNative } from '@/platform/mireloNative';
import { useKeepAwakeWhen } from '@/services/useKeepAwakeWhen';
import { Ellipsis, Minimize } from '@/ui/icons';
import { TapShield } from '@/ui/TapShield';
import { colors, radius } from '@/ui/theme';
import { Header, IconButton } from '@/ui/uiKit';
import { expectedPosition } from '../core/serverClock';
import { reactWatch } from '../core/watchRequests';
import { canManage } from '../core/watchRules';
import { serverNow } from '../core/watchStore';
import { FloatingReactions } from '../player/FloatingReactions';
import { type PlayerInfo, SyncedPlayer, type SyncedPlayerHandle } from '../player/SyncedPlayer';
import { ChatToggle } from './ChatToggle';
import { FullControls } from './FullControls';
import { CARD_MARGIN, playerBox, watchLayout } from './layout';
import { FilmFoot, NarrowControls, NarrowHeader } from './NarrowParts';
import { SpaceWatchFooter } from './SpaceWatchFooter';
import type { StageView } from './stageView';
import { useFullScreen } from './useFullScreen';
import { useWatchChatUnread, useWatchWriting } from './useWatchChat';
import type { WatchFacts } from './useWatchFacts';
import { WatchChat } from './WatchChat';
import { WatchChatCard } from './WatchChatCard';
import { WatchGlow } from './WatchGlow';
import { WideControls } from './WideControls';
import { watchActions } from './watchActions';
import { watchMenus } from './watchMenus';

/** What the controls and a readable chat need beneath the film. */
const BELOW_FILM = 330;
/** What the chat's head and the next film need besides, more with large letters. */
const forExtras = (fontScale: number) => 170 + 220 * fontScale;
/** What the seek bar, the buttons and the chat's field or the room's panel need, more with large letters. */
const forControls = (fontScale: number, isRoom: boolean) => (isRoom ? 250 + 100 * fontScale : 200 + 60 * fontScale);
/** In half of a phone's screen, beside another app. */
const FILM_MIN = 90;
/** Of the height that an open keyboard leaves, for the film. */
const FILM_PART = 0.5;

/** Whether the chat stands beside the film. The last choice holds until the app is closed. */
let wantsChatFirst = true;

interface WatchStageProps {
  facts: WatchFacts;
  session: WatchSession;
  config: WatchConfig;
  /** The film plays elsewhere. */
  isAway: boolean;
  openSheet: (mode: 'queue' | 'change') => void;
  onMinimise: () => void;
  endsMyself: (ends: boolean) => void;
}

/** The running session: the film, its controls and the chat. The player stays the same in every layout. */
export function WatchStage({ facts, session, config, isAway, openSheet, onMinimise, endsMyself }: WatchStageProps) {
  const { conv, isRoom, emojis, userId } = facts;
  const window = useWindowDimensions();
  const insets = useSafeAreaInsets();
  const player = useRef<SyncedPlayerHandle>(null);
  const [info, setInfo] = useState<PlayerInfo | null>(null);
  const [wantsChat, setWantsChat] = useState(wantsChatFirst);
  const [room, setRoom] = useState(window.height);
  const isPlaying = session.state === 'playing' && !info?.ended;
  useKeepAwakeWhen(isPlaying && !isAway, 'mirelo-izle');
  const full = useFullScreen(info?.playing ?? false);

  const layout = watchLayout(
    { ...window, right: insets.right },
    { isFull: full.isFull, canTurn: MireloNative.orientationAvailable, wantsChat: wantsChat && !isRoom },
  );
  const isNarrow = !layout.isWide && !full.isFull;
  const showChat = (shows: boolean) => {
    wantsChatFirst = shows;
    setWantsChat(shows);
  };
  const isUnread = useWatchChatUnread(conv, layout.showsChat);
  const writing = useWatchWriting(conv, isNarrow ? 'card' : 'panel');
  const box = playerBox(layout, window.height, session.provider === 'web');
  // While one writes above the keyboard, film and chat need all that is left.
  const isShort = isNarrow && writing.isFocused && room < box.height + BELOW_FILM;
  const besideControls = Math.max(FILM_MIN, room - insets.bottom - forControls(window.fontScale, isRoom));

  const actions = watchActions(conv, player);
  const menus = watchMenus({
    ...{ conv, userId, config, emojis, actions, endsMyself },
    rates: info?.rates,
    enterFull: full.enter,
    changeVideo: () => openSheet('change'),
  });
  const view: StageView = {
    ...{ facts, session, config, info, isPlaying, layout, full, actions, menus, openSheet },
    isWaiting: isPlaying && info?.buffering === true,
    manages: canManage(session, facts.isAdmin),
    position: info?.ready ? info.time : expectedPosition(session, serverNow(conv)),
    duration: info?.duration || session.duration || 0,
    chat: isRoom ? null : { isShown: layout.showsChat, isUnread, onPress: () => showChat(!layout.showsChat) },
  };

  const film = full.isFull
    ? layout.isTurned
      ? turned(window)
      : styles.whole
    : isNarrow
      ? { ...box, height: Math.min(box.height, isShort ? Math.round(FILM_PART * room) : besideControls) }
      : box;
  const openQueue = () => openSheet('queue');
  const react = (emoji: string) => reactWatch(conv, emoji);
  return (
    <View style={[styles.screen, full.isFull && styles.black]}>
      <Stack.Screen options={{ gestureEnabled: !full.isFull }} />
      <StatusBar style="light" hidden={full.isFull} />
      {isNarrow && <WatchGlow />}
      {isNarrow && <NarrowHeader view={view} onMinimise={onMinimise} />}
      {layout.isWide && !full.isFull && <WideHeader view={view} onMinimise={onMinimise} />}
      <KeyboardRoom style={layout.isWide && styles.row}>
        <View style={styles.column} onLayout={({ nativeEvent }) => setRoom(nativeEvent.layout.height)}>
          <View style={[isNarrow && styles.card, full.isFull && styles.whole]}>
            {isAway ? (
              <View style={film} />
            ) : (
              <SyncedPlayer
                ref={player}
                conv={conv}
                heartbeatSeconds={config.heartbeat_seconds}
                driftSeek={config.drift_seek_seconds}
                driftNudge={config.drift_nudge_seconds}
                onInfo={setInfo}
                onPress={full.isFull ? full.toggleControls : undefined}
                interactive={!full.isFull}
                style={film}
              >
                <FloatingReactions conv={conv} size={full.isFull ? 38 : 30} />
                {full.isFull && full.hasControls && <FullControls view={view} />}
              </SyncedPlayer>
            )}
            {isNarrow && !isShort && <FilmFoot view={view} />}
          </View>
          {isNarrow && !isShort && <NarrowControls view={view} />}
          {isNarrow && isShort && <View style={styles.gap} />}
          {isNarrow &&
            (isRoom ? (
              <SpaceWatchFooter
                viewers={session.viewers}
                next={session.queue?.[0]}
                bottom={insets.bottom}
                quick={emojis}
                onQueue={openQueue}
                onReact={react}
              />
            ) : (
              <WatchChatCard
                conv={conv}
                viewers={session.viewers.length}
                next={session.queue?.[0]}
                writing={writing}
                isShort={isShort || room < box.height + forExtras(window.fontScale)}
                onQueue={openQueue}
              />
            ))}
          {layout.isWide && !full.isFull && <WideControls view={view} />}
        </View>
        {layout.showsChat && (
          <WatchChat
            conv={conv}
            group={facts.isGroup}
            quick={emojis}
            writing={writing}
            onReact={react}
            onClose={() => showChat(false)}
            style={{ width: layout.chatWidth, paddingRight: insets.right }}
          />
        )}
      </KeyboardRoom>
      {/* Other buttons come beneath the finger when the film gets another size. */}
      <TapShield key={`${full.isFull} ${layout.showsChat}`} />
    </View>
  );
}

function WideHeader({ view, onMinimise }: { view: StageView; onMinimise: () => void }) {
  return (
    <Header
      title="Birlikte İzle"
      subtitle={view.facts.title}
      right={
        <>
          {view.chat && <ChatToggle {...view.chat} />}
          <IconButton label="Küçült" onPress={onMinimise}>
            <Minimize size={20} color={colors.text} />
          </IconButton>
          {view.manages && (
            <IconButton label="Oturum seçenekleri" onPress={view.menus.openOptions}>
              <Ellipsis size={20} color={colors.text} />
            </IconButton>
          )}
        </>
      }
    />
  );
}

/** Fills an upright window sideways. */
const turned = ({ width, height }: { width: number; height: number }) =>
  ({
    position: 'absolute',
    width: height,
    height: width,
    left: (width - height) / 2,
    top: (height - width) / 2,
    transform: [{ rotate: '90deg' }],
  }) as const;

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.bg },
  black: { backgroundColor: colors.black },
  row: { flexDirection: 'row' },
  column: { flex: 1, minWidth: 0 },
  whole: { flex: 1 },
  card: { marginHorizontal: CARD_MARGIN, borderRadius: radius.xl, overflow: 'hidden', backgroundColor: colors.black },
  gap: { height: 8 },
});
