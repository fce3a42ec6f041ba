/*
 * The parts around the film in the narrow layout: a header above it, a foot with title and seek
 * bar, and the row of controls. They keep no state of their own; each reads what it needs from the
 * same `StageView` and sends presses to its actions and menus. Who may control is decided by the
 * session, and the parts only disable buttons or word the status by it.
 */
import { StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { withGroupCalls } from '@/calls/core/loadCalls';
import { Ellipsis, Mic, Minimize, RotateCcw } from '@/ui/icons';
import { alpha, colors, layout, radius, type } from '@/ui/theme';
import { IconButton } from '@/ui/uiKit';
import { FilmBar } from './FilmBar';
import { durationText } from './layout';
import { PlayButton } from './PlayButton';
import type { StageView } from './stageView';
import { ViewerStack } from './ViewerStack';

/**
 * The most that the phone's letter size may enlarge the header's texts: a size of 20 grows to 28
 * at most, which keeps the header's height in bounds.
 */
const STATUS_LETTERS = 1.4;
/**
 * White at a tenth, for the plain buttons, so that the coloured ones stand out beside them.
 */
const QUIET = alpha(colors.white, 0.1);

export function NarrowHeader({ view, onMinimise }: { view: StageView; onMinimise: () => void }) {
  const { top } = useSafeAreaInsets();
  // `info` may be missing. The header then shows the ordinary status, as if the connection held.
  const { facts, session, info, menus } = view;
  // Gives way to the text about waiting while `cutOff` is set. The dot changes along with it, as
  // `waiting` comes after `dot` in the style list and overrides its colour.
  const status = session.can_control ? 'Herkes eş zamanlı' : 'Kontrol ev sahibinde';
  return (
    <View style={[styles.header, { paddingTop: top + 8 }]}>
      <IconButton label="Küçült" size={44} tint={QUIET} style={styles.square} onPress={onMinimise}>
        <Minimize size={20} color={colors.text} />
      </IconButton>
      <View style={styles.titles}>
        <Text role="heading" numberOfLines={1} maxFontSizeMultiplier={STATUS_LETTERS} style={type.heading}>
          {facts.title || 'Birlikte İzle'}
        </Text>
        <View style={styles.status}>
          <View style={[styles.dot, info?.cutOff && styles.waiting]} />
          <Text numberOfLines={1} maxFontSizeMultiplier={STATUS_LETTERS} style={styles.statusText}>
            {info?.cutOff ? 'Bağlantı bekleniyor' : status}
          </Text>
        </View>
      </View>
      <IconButton label="Diğer seçenekler" size={44} tint={QUIET} style={styles.square} onPress={menus.openMore}>
        <Ellipsis size={20} color={colors.text} />
      </IconButton>
    </View>
  );
}

/** Under the film, in its card. */
export function FilmFoot({ view }: { view: StageView }) {
  const { session, duration } = view;
  // Empty when there is no length to show; the separating dot is then left out too.
  const length = durationText(duration);
  return (
    <View style={styles.foot}>
      <View style={styles.footRow}>
        <Text numberOfLines={1} style={styles.film}>
          {session.title}
          {length ? ` · ${length}` : ''}
        </Text>
        <ViewerStack viewers={session.viewers} />
      </View>
      <FilmBar view={view} compact isColourful />
    </View>
  );
}

/**
 * Going back and playing need `can_control`. The microphone does not: it depends on
 * `facts.mayTalk` alone, so a viewer without control can still join the talk.
 */
export function NarrowControls({ view }: { view: StageView }) {
  // The warning under the controls needs both a `web` session and a page reported to hold no
  // video, so it disappears once either changes.
  const { facts, session, info, actions, isPlaying, isWaiting } = view;
  // Joins this conversation's group call with sound only. The call functions are reached through
  // the callback, and not before the button is pressed.
  const join = () => withGroupCalls((groupCalls) => groupCalls.join(facts.conv, 'audio', facts.title));
  return (
    <>
      <View style={styles.controls}>
        <IconButton
          label="10 saniye geri"
          size={46}
          tint={QUIET}
          disabled={!session.can_control}
          onPress={() => actions.skip(-10)}
        >
          <RotateCcw size={20} color={colors.text} />
        </IconButton>
        <PlayButton
          isPlaying={isPlaying}
          isWaiting={isWaiting}
          disabled={!session.can_control}
          onPress={actions.toggle}
        />
        {facts.mayTalk && (
          <IconButton label="Sesli sohbete katıl" size={46} tint={colors.success} onPress={join}>
            <Mic size={20} color={colors.white} />
          </IconButton>
        )}
      </View>
      {session.provider === 'web' && info?.noVideo && (
        <Text style={styles.warning}>
          Uyumluluk modu: sayfada oynatıcı bulunamadı. Giriş yapıp videoyu açın; açılınca eşitlenir.
        </Text>
      )}
    </>
  );
}

/**
 * `titles` takes all the width between two buttons of 44 each, which keeps the heading in the
 * middle of the header.
 */
const styles = StyleSheet.create({
  header: { ...layout.row, gap: 12, paddingHorizontal: 12, paddingBottom: 10 },
  titles: { flex: 1, alignItems: 'center' },
  status: { ...layout.row, gap: 6 },
  dot: { width: 6, height: 6, borderRadius: 3, backgroundColor: colors.online },
  waiting: { backgroundColor: colors.warning },
  statusText: { ...type.caption, flexShrink: 1 },
  square: { borderRadius: radius.md },
  foot: { paddingHorizontal: 12, paddingTop: 10, paddingBottom: 8, gap: 2 },
  footRow: { ...layout.row, gap: 10 },
  film: { ...type.bodyStrong, flex: 1 },
  controls: { ...layout.row, justifyContent: 'center', gap: 20, paddingVertical: 12 },
  warning: { ...type.small, color: colors.warningText, textAlign: 'center', paddingHorizontal: 16, paddingBottom: 8 },
});
