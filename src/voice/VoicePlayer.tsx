import { useEffect, useState } from 'react';
import { type GestureResponderEvent, Pressable, StyleSheet, Text, View } from 'react-native';
import { useStore } from 'zustand';
import { formatClock } from '@/api/formatters';
import type { Attachment } from '@/api/records/chat';
import { ensureLocal } from '@/chat/engine/files/attachmentFiles';
import { Pause, Play } from '@/ui/icons';
import { innerButton } from '@/ui/innerTaps';
import { alpha, colors, radius, type } from '@/ui/theme';
import { Wheel } from '@/ui/Wheel';
import { VoicePlayback } from './voicePlayback';
import { playerBars } from './voiceWave';

export { useVoiceNowPlaying } from './voicePlayback';

export interface VoicePlayerProps {
  /** The conversation's id, or minus the id of a space's room. */
  conversationId: number;
  attachment: Attachment;
  /** The file of a message that was recorded here. */
  localUri?: string;
  mine?: boolean;
  accent: string;
  /** Opens the message's menu. */
  onLongPress?: () => void;
}

const STRIP_WIDTH = 160;

/** A voice message: play, bars to seek in, time and speed. */
export function VoicePlayer(props: VoicePlayerProps) {
  const { conversationId, attachment, localUri } = props;
  // Lists reuse rows for other messages. The key stops the sound of the last one.
  return <Player key={localUri ?? `${conversationId}:${attachment.id}`} {...props} />;
}

function Player({ conversationId, attachment, localUri, mine = false, accent, onLongPress }: VoicePlayerProps) {
  const [playback] = useState(() => new VoicePlayback((attachment.duration_ms ?? 0) / 1000));
  const { loading, playing, position, duration, rate } = useStore(playback.store);
  useEffect(() => () => playback.close(), [playback]);

  const toggle = () =>
    playback.toggle(`${conversationId}:${attachment.id}:${localUri ?? ''}`, async () =>
      localUri ? localUri : ensureLocal({ conversationId, attachment }),
    );
  const started = playing || position > 0;
  const progress = duration > 0 ? Math.min(1, position / duration) : 0;
  const bars = playerBars(attachment);
  const played = mine ? colors.white : accent;
  const ahead = alpha(colors.white, mine ? 0.32 : 0.2);

  return (
    <View style={styles.player}>
      <Pressable
        {...innerButton}
        onPress={toggle}
        onLongPress={onLongPress}
        role="button"
        aria-label={playing ? 'Duraklat' : 'Sesli mesajı oynat'}
        hitSlop={6}
        style={[styles.button, { backgroundColor: mine ? alpha(colors.white, 0.22) : accent }]}
      >
        <ButtonSymbol loading={loading} playing={playing} />
      </Pressable>
      <View>
        <Pressable
          onPress={(event) => playback.seek(offsetIn(event) / STRIP_WIDTH)}
          onLongPress={onLongPress}
          focusable={false}
          aria-hidden
          style={styles.strip}
        >
          {bars.map((height, i) => (
            <View
              key={i}
              style={[
                styles.bar,
                { height: 4 + 20 * height, backgroundColor: i / bars.length <= progress ? played : ahead },
              ]}
            />
          ))}
        </Pressable>
        <View style={styles.line}>
          <Text style={[styles.time, mine && styles.timeMine]}>{formatClock(started ? position : duration)}</Text>
          {started ? (
            <Pressable
              {...innerButton}
              onPress={() => playback.nextRate()}
              role="button"
              hitSlop={8}
              style={styles.rate}
            >
              <Text style={styles.rateText}>{rate}x</Text>
            </Pressable>
          ) : null}
        </View>
      </View>
    </View>
  );
}

function ButtonSymbol({ loading, playing }: { loading: boolean; playing: boolean }) {
  if (loading) return <Wheel size="small" color={colors.white} />;
  const Icon = playing ? Pause : Play;
  return <Icon size={18} color={colors.white} fill={colors.white} />;
}

/** How far from the strip's left edge it was touched. A browser reports it under another name. */
function offsetIn({ nativeEvent }: GestureResponderEvent): number {
  const { locationX, offsetX } = nativeEvent as { locationX?: number; offsetX?: number };
  return locationX ?? offsetX ?? 0;
}

const styles = StyleSheet.create({
  player: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  button: { width: 40, height: 40, borderRadius: radius.pill, alignItems: 'center', justifyContent: 'center' },
  strip: {
    width: STRIP_WIDTH,
    height: 26,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  // Touches go to the strip, so that their position is measured from its edge.
  bar: { width: 2.8, borderRadius: 1.4, pointerEvents: 'none' },
  line: { minHeight: 18, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  time: { ...type.caption, fontVariant: ['tabular-nums'] },
  timeMine: { color: alpha(colors.white, 0.75) },
  rate: { paddingHorizontal: 6, borderRadius: radius.pill, backgroundColor: alpha(colors.white, 0.16) },
  rateText: { ...type.caption, fontWeight: '700', color: colors.white },
});
