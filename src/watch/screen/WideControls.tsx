/*
 * Lays out the scrolling column of controls under a wide player. The whole state arrives as one
 * StageView, which is handed on unchanged to the parts below; nothing is kept here. Taps go back
 * through the view's actions, menus, openSheet and full, except for reactions, which go straight
 * to the conversation through reactWatch. What a viewer sees depends on the session: its provider,
 * the right to control it, and whether the viewer manages it.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Gauge, Globe, Maximize, RotateCcw, RotateCw, Timer } from '@/ui/icons';
import { TapShield } from '@/ui/TapShield';
import { colors, layout, radius, type } from '@/ui/theme';
import { Button, IconButton } from '@/ui/uiKit';
import { formatTime } from '../core/serverClock';
import { reactWatch } from '../core/watchRequests';
import { rateLabel } from '../core/watchRules';
import { QuickReactions } from '../player/QuickReactions';
import { Viewers } from '../player/Viewers';
import { providerLabel } from '../sources/mediaLinks';
import { FilmBar } from './FilmBar';
import { PlayButton } from './PlayButton';
import { QueueSection } from './QueueSection';
import type { StageView } from './stageView';
import { countdownLabel } from './watchMenus';

/** Everything about the session, under a wide player. */
export function WideControls({ view }: { view: StageView }) {
  const { facts, session, config, manages, menus, openSheet } = view;
  // The system's bottom inset is added to the last padding, so that the final buttons can be
  // scrolled clear of it.
  const { bottom } = useSafeAreaInsets();
  // A session without a provider is labelled as 'youtube'. Any control value other than 'all'
  // reads as the host's. The three parts end up on one line with dots between them.
  const origin = [
    providerLabel(session.provider ?? 'youtube', session.site),
    session.is_host ? 'Siz başlattınız' : `Başlatan: ${session.host.name}`,
    session.control === 'all' ? 'Herkes kontrol edebilir' : 'Kontrol ev sahibinde',
  ];
  // The queue is chosen with a ternary because a queue_max of 0 joined by && would be rendered as
  // a bare number, which React Native refuses outside a Text. The TapShield's key is the playing
  // state as a string, so each start or stop mounts a fresh one. With 'handled', a tap reaches its
  // button even while the keyboard is open.
  return (
    <ScrollView
      keyboardShouldPersistTaps="handled"
      style={layout.fill}
      contentContainerStyle={[styles.column, { paddingBottom: bottom + 24 }]}
    >
      <View>
        <Text role="heading" numberOfLines={2} style={type.heading}>
          {session.title}
        </Text>
        <Text style={type.small}>{origin.join(' · ')}</Text>
      </View>
      {session.provider === 'web' && <SiteNote view={view} />}
      <ControlsCard view={view} />
      {config.queue_max ? <QueueSection view={view} /> : null}
      <Viewers viewers={session.viewers} />
      <View style={styles.group}>
        <Text style={type.label}>TEPKİ GÖNDER</Text>
        <QuickReactions emojis={facts.emojis} onReact={(emoji) => reactWatch(facts.conv, emoji)} />
      </View>
      {manages && (
        <View style={styles.buttons}>
          <Button
            title="Videoyu değiştir"
            variant="secondary"
            onPress={() => openSheet('change')}
            style={layout.fill}
          />
          <Button title="Bitir" variant="danger" onPress={menus.confirmEnd} style={layout.fill} />
        </View>
      )}
      {/* The queue moves up beneath the finger that has started the film. */}
      <TapShield key={String(view.isPlaying)} />
    </ScrollView>
  );
}

/**
 * The warning text also carries the shared position and state, which lets somebody whose page has
 * no player yet see where the others are.
 */
function SiteNote({ view: { info, position, isPlaying } }: { view: StageView }) {
  // Compared with true because info is null until the player has reported: until then the ordinary
  // note shows, not the warning.
  const isMissing = info?.noVideo === true;
  const text = isMissing
    ? 'Uyumluluk modu: bu sayfada oynatıcı bulunamadı. Giriş yapıp videoyu açın; açılınca otomatik eşitlenir. ' +
      `Ortak an: ${formatTime(position)} · ${isPlaying ? 'oynuyor' : 'durdu'}`
    : 'Herkes kendi hesabıyla izliyor. Sitenin kendi düğmeleriyle oynatıp durdurabilirsiniz; herkese yansır.';
  // The later style wins, so a missing player only recolours the border; a false entry in a style
  // array is skipped.
  return (
    <View style={[styles.note, isMissing && styles.warning]}>
      <Globe size={18} color={isMissing ? colors.warning : colors.textMuted} />
      <Text style={styles.noteText}>{text}</Text>
    </View>
  );
}

function ControlsCard({ view }: { view: StageView }) {
  const { session, config, isPlaying, isWaiting, actions, menus, full } = view;
  // Locks the rate, both skips and the play button. Full screen stays usable, as it changes only
  // this device's view, and the countdown button depends on its label alone.
  const isLocked = !session.can_control;
  // A rate of 0 or none counts as 1. When the label comes back as 'Normal', the button shows the
  // shorter 1×.
  const rate = rateLabel(session.rate || 1);
  const countdown = countdownLabel(session, config);
  // The skips pass signed seconds, -10 for back and 10 for forward. The rate's caption shares a
  // button of size 44 with its icon, so large system fonts may enlarge it by 1.3 at most.
  return (
    <View style={styles.card}>
      <FilmBar view={view} />
      <View style={styles.row}>
        <IconButton label="Hız" size={44} disabled={isLocked} onPress={menus.openRates}>
          <Gauge size={20} color={colors.text} />
          <Text maxFontSizeMultiplier={1.3} style={type.caption}>
            {rate === 'Normal' ? '1×' : rate}
          </Text>
        </IconButton>
        <IconButton label="10 saniye geri" size={44} disabled={isLocked} onPress={() => actions.skip(-10)}>
          <RotateCcw size={22} color={colors.text} />
        </IconButton>
        <PlayButton isPlaying={isPlaying} isWaiting={isWaiting} disabled={isLocked} onPress={actions.toggle} />
        <IconButton label="10 saniye ileri" size={44} disabled={isLocked} onPress={() => actions.skip(10)}>
          <RotateCw size={22} color={colors.text} />
        </IconButton>
        <IconButton label="Tam ekran" size={44} onPress={full.enter}>
          <Maximize size={20} color={colors.text} />
        </IconButton>
      </View>
      {isLocked && <Text style={styles.locked}>Kontrol ev sahibinde</Text>}
      {countdown && (
        <Button
          title={countdown}
          variant="secondary"
          icon={<Timer size={18} color={colors.text} />}
          onPress={actions.countDown}
        />
      )}
    </View>
  );
}

/**
 * warning holds nothing but the border colour and relies on note for the rest. The flex in
 * noteText makes a long text wrap beside the icon instead of running past the edge.
 */
const styles = StyleSheet.create({
  column: { padding: 16, gap: 16 },
  group: { gap: 8 },
  buttons: { flexDirection: 'row', gap: 10 },
  note: {
    flexDirection: 'row',
    gap: 10,
    padding: 12,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
  },
  warning: { borderColor: colors.warning },
  noteText: { ...type.small, flex: 1 },
  card: { gap: 12, padding: 14, borderRadius: radius.lg, backgroundColor: colors.surface },
  row: { ...layout.row, justifyContent: 'space-between' },
  locked: { ...type.small, textAlign: 'center' },
});
