import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { withGroupCalls } from '@/calls/core/loadCalls';
import { Ellipsis, Mic, Minimize, RotateCcw } from '@/ui/icons';
import { alpha, colors, radius, type } from '@/ui/theme';
import { FilmBar } from './FilmBar';
import { durationText } from './layout';
import { PlayButton } from './PlayButton';
import type { StageView } from './stageView';
import { ViewerStack } from './ViewerStack';

const STATUS_LETTERS = 1.4;

export function NarrowHeader({ view, onMinimise }: { view: StageView; onMinimise: () => void }) {
  const { top } = useSafeAreaInsets();
  const { facts, session, info, menus } = view;
  const status = session.can_control ? 'Herkes eş zamanlı' : 'Kontrol ev sahibinde';
  return (
    <View style={[styles.header, { paddingTop: top + 8 }]}>
      <SquareButton label="Küçült" onPress={onMinimise}>
        <Minimize size={20} color={colors.text} />
      </SquareButton>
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
      <SquareButton label="Diğer seçenekler" onPress={menus.openMore}>
        <Ellipsis size={20} color={colors.text} />
      </SquareButton>
    </View>
  );
}

const SquareButton = ({ label, onPress, children }: { label: string; onPress: () => void; children: ReactNode }) => (
  <Pressable
    onPress={onPress}
    role="button"
    aria-label={label}
    hitSlop={4}
    style={({ pressed }) => [styles.square, pressed && styles.pressed]}
  >
    {children}
  </Pressable>
);

/** Under the film, in its card. */
export function FilmFoot({ view }: { view: StageView }) {
  const { session, duration } = view;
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

export function NarrowControls({ view }: { view: StageView }) {
  const { facts, session, info, actions, isPlaying, isWaiting } = view;
  const join = () => withGroupCalls((groupCalls) => groupCalls.join(facts.conv, 'audio', facts.title));
  return (
    <>
      <View style={styles.controls}>
        <RoundButton label="10 saniye geri" disabled={!session.can_control} onPress={() => actions.skip(-10)}>
          <RotateCcw size={20} color={colors.text} />
        </RoundButton>
        <PlayButton
          isPlaying={isPlaying}
          isWaiting={isWaiting}
          disabled={!session.can_control}
          onPress={actions.toggle}
        />
        {facts.mayTalk && (
          <RoundButton label="Sesli sohbete katıl" onPress={join} color={colors.success}>
            <Mic size={20} color={colors.white} />
          </RoundButton>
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

interface RoundButtonProps {
  label: string;
  onPress: () => void;
  disabled?: boolean;
  color?: string;
  children: ReactNode;
}

const RoundButton = ({ label, onPress, disabled = false, color, children }: RoundButtonProps) => (
  <Pressable
    onPress={onPress}
    disabled={disabled}
    role="button"
    aria-label={label}
    aria-disabled={disabled}
    style={({ pressed }) => [
      styles.round,
      color ? { backgroundColor: color } : null,
      disabled && styles.dimmed,
      pressed && styles.pressed,
    ]}
  >
    {children}
  </Pressable>
);

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 12, paddingBottom: 10 },
  titles: { flex: 1, alignItems: 'center' },
  status: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  dot: { width: 6, height: 6, borderRadius: 3, backgroundColor: colors.online },
  waiting: { backgroundColor: colors.warning },
  statusText: { ...type.caption, flexShrink: 1 },
  square: {
    width: 44,
    height: 44,
    borderRadius: radius.md,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: alpha(colors.white, 0.08),
  },
  pressed: { opacity: 0.7 },
  foot: { paddingHorizontal: 12, paddingTop: 10, paddingBottom: 8, gap: 2 },
  footRow: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  film: { ...type.bodyStrong, flex: 1 },
  controls: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 20, paddingVertical: 12 },
  round: {
    width: 46,
    height: 46,
    borderRadius: 23,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: alpha(colors.white, 0.1),
  },
  dimmed: { opacity: 0.4 },
  warning: { ...type.small, color: colors.warningText, textAlign: 'center', paddingHorizontal: 16, paddingBottom: 8 },
});
