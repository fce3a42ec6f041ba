/*
 * Lays two rows over the film: leaving, title and chat button at the top, play button and film bar
 * at the bottom. All of them work from the one `StageView` that is passed in, and nothing is kept
 * here.
 */
import { StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Minimize } from '@/ui/icons';
import { alpha, colors, type } from '@/ui/theme';
import { IconButton } from '@/ui/uiKit';
import { ChatToggle } from './ChatToggle';
import { FilmBar } from './FilmBar';
import { PlayButton } from './PlayButton';
import type { StageView } from './stageView';

/** Over the film in full screen. Touches between the controls reach the player. */
export function FullControls({ view }: { view: StageView }) {
  const { session, actions, full, layout, chat, isPlaying } = view;
  // The insets are those of the upright window. On a turned player the window's top lies at its
  // left and the bottom at its right: with a top of 47 and a bottom of 34, the padding is 59 on
  // the left and 46 on the right.
  const { top, bottom, left, right } = useSafeAreaInsets();
  // A player that lies on its side has other edges.
  const edges = layout.isTurned
    ? { paddingLeft: top + 12, paddingRight: bottom + 12, paddingTop: 8, paddingBottom: 12 }
    : {
        paddingLeft: left + 12,
        paddingRight: (layout.showsChat ? 0 : right) + 12,
        paddingTop: top + 8,
        paddingBottom: bottom + 12,
      };
  // With the chat beside the film, the right inset is no longer the film's edge, so only 12 remain
  // there.
  return (
    <View style={[styles.veil, edges]}>
      <View style={styles.row}>
        <IconButton label="Tam ekrandan çık" onPress={full.leave}>
          <Minimize size={22} color={colors.white} />
        </IconButton>
        <Text numberOfLines={1} style={styles.title}>
          {session.title}
        </Text>
        {layout.isWide && chat && <ChatToggle {...chat} />}
      </View>
      <View style={styles.row}>
        <PlayButton size={44} isPlaying={isPlaying} disabled={!session.can_control} onPress={actions.toggle} />
        <View style={styles.bar}>
          <FilmBar view={view} compact />
        </View>
      </View>
    </View>
  );
}

/**
 * `box-none` leaves touches on a view's empty parts to what lies beneath, while its children still
 * get theirs. A new wrapper across the film without it would keep touches from the player.
 */
const styles = StyleSheet.create({
  veil: {
    ...StyleSheet.absoluteFill,
    justifyContent: 'space-between',
    backgroundColor: alpha(colors.black, 0.25),
    pointerEvents: 'box-none',
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, pointerEvents: 'box-none' },
  title: { ...type.bodyStrong, flex: 1, color: colors.white, pointerEvents: 'none' },
  bar: { flex: 1 },
});
