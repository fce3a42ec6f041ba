/*
 * Takes a link, shows what was recognised in it, and lets the viewer start, queue or change to it.
 * Text, error and the choice of who controls belong to the caller: they come in as props, and
 * every change goes out through a callback. Only the reading of the link happens here, anew at
 * each render. Its result decides on the preview, the note about sites and whether the button can
 * be pressed, while the mode alone decides whether the question of control is asked.
 */
import { Image } from 'expo-image';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { WatchControl } from '@/api/records/watch';
import { useAccent } from '@/ui/accent';
import { ClipboardPaste, Film, Globe, Lock, Music, User, Users } from '@/ui/icons';
import { useLargeLetters } from '@/ui/largeLetters';
import { alpha, colors, layout, radius, type } from '@/ui/theme';
import { Button, Field, haptic, IconButton } from '@/ui/uiKit';
import { formatTime } from '../core/serverClock';
import { isAudio, type MediaRef, parseMedia, providerLabel } from '../sources/mediaLinks';
import { LOGIN_SITES } from '../sources/sites';
import type { StartMode } from './StartSheet';

/**
 * Typed by `StartMode`, so a new mode does not compile until it has a title here.
 */
const BUTTONS: Record<StartMode, string> = { start: 'Başlat', queue: 'Sıraya ekle', change: 'Değiştir' };
/**
 * For text that is not blank and cannot be read as a link. An error from the caller takes its
 * place.
 */
const UNKNOWN = 'Bu bağlantı açılamıyor. https ile başlayan bir video ya da site bağlantısı yapıştırın.';

interface LinkTabProps {
  mode: StartMode;
  text: string;
  /**
   * Changes only the hint under the field, to say where the text came from.
   */
  fromClipboard: boolean;
  error: string | null;
  isBusy: boolean;
  control: WatchControl;
  onText: (text: string) => void;
  onPaste: () => void;
  onControl: (control: WatchControl) => void;
  /**
   * Called by the button, and also by the keyboard's go key, which does not wait for a link that
   * can be read.
   */
  onSubmit: () => void;
}

export function LinkTab(props: LinkTabProps) {
  const { mode, text, fromClipboard, error, isBusy, control, onText, onPaste, onControl, onSubmit } = props;
  // Null when the text holds no usable link. An empty field gives null as well but draws no
  // complaint, because the error also asks for `text.trim()`.
  const media = parseMedia(text);
  return (
    <>
      <Field
        value={text}
        onChangeText={onText}
        onSubmitEditing={onSubmit}
        placeholder="Bağlantı yapıştır: YouTube, Netflix, Vimeo, Twitch…"
        aria-label="Bağlantı"
        autoCapitalize="none"
        autoCorrect={false}
        keyboardType="url"
        returnKeyType="go"
        error={error ?? (text.trim() && !media ? UNKNOWN : null)}
        hint={
          fromClipboard
            ? 'Panodaki bağlantı yapıştırıldı.'
            : 'YouTube, Vimeo, Dailymotion, Twitch, Spotify, SoundCloud, video dosyası ve her site.'
        }
        right={
          <IconButton label="Panodan yapıştır" onPress={onPaste}>
            <ClipboardPaste size={18} color={colors.textMuted} />
          </IconButton>
        }
      />
      {media && <Preview media={media} />}
      {media?.provider === 'web' && <SiteNote media={media} />}
      {mode === 'start' && <ControlChoice control={control} onControl={onControl} />}
      <Button title={BUTTONS[mode]} disabled={!media} loading={isBusy} onPress={onSubmit} />
    </>
  );
}

/**
 * A thumbnail fills the whole box and takes the place of icon and label. The badges come later in
 * the tree and therefore lie on top of it. The one for the start appears only above 0 seconds.
 */
function Preview({ media: { provider, site, start, thumb, label } }: { media: MediaRef }) {
  const accent = useAccent();
  // Sound is asked for first, so an audio provider gets the note; of the others, `web` gets the
  // globe and the rest the film. It is seen only when there is no thumbnail.
  const Icon = isAudio(provider) ? Music : provider === 'web' ? Globe : Film;
  return (
    <View style={[styles.preview, { backgroundColor: alpha(accent, 0.14) }]}>
      {thumb ? (
        <Image
          accessibilityLabel="Önizleme"
          source={{ uri: thumb }}
          contentFit="cover"
          transition={150}
          style={StyleSheet.absoluteFill}
        />
      ) : (
        <>
          <Icon size={40} color={colors.text} />
          <Text numberOfLines={2} style={styles.previewText}>
            {label}
          </Text>
        </>
      )}
      <Text maxFontSizeMultiplier={1.3} style={[styles.badge, styles.origin]}>
        {providerLabel(provider, site)}
      </Text>
      {start > 0 && (
        <Text maxFontSizeMultiplier={1.3} style={[styles.badge, styles.start]}>
          Başlangıç: {formatTime(start)}
        </Text>
      )}
    </View>
  );
}

/**
 * Shown for the `web` provider only, where viewers open the site itself in the app.
 */
function SiteNote({ media: { site, label } }: { media: MediaRef }) {
  // For a site in `LOGIN_SITES` the note says that each viewer signs in with an account of their
  // own. For any other it warns against typing passwords into sites one does not trust.
  const needsAccount = LOGIN_SITES.has(site ?? '');
  const Icon = needsAccount ? Lock : Globe;
  return (
    <View style={styles.note}>
      <Icon size={16} color={colors.textMuted} />
      <Text style={styles.noteText}>
        {needsAccount
          ? `Herkes uygulamanın içinde kendi ${label} hesabıyla girer; film herkesin kendi aboneliğinden oynar. Videoyu açınca Mirelo oynatmayı herkese eşitler.`
          : 'Site herkesin uygulamasında açılır; videoyu açınca oynatma eşitlenir. Güvenmediğin sitelere şifre girme.'}
      </Text>
    </View>
  );
}

/**
 * `as const` keeps the values as the literals 'host' and 'all' instead of plain strings, so they
 * can be handed on as a `WatchControl`.
 */
const CHOICES = [
  { value: 'host', label: 'Yalnızca ben', Icon: User },
  { value: 'all', label: 'Herkes', Icon: Users },
] as const;

function ControlChoice({ control, onControl }: Pick<LinkTabProps, 'control' | 'onControl'>) {
  const accent = useAccent();
  // With large letters the choices stand one below the other, and `layout.fill` is left out, which
  // is for sharing a row.
  const stacked = useLargeLetters();
  return (
    <View style={styles.group}>
      <Text style={styles.question}>Kim kontrol edebilir?</Text>
      <View role="radiogroup" aria-label="Kim kontrol edebilir?" style={[styles.choices, stacked && styles.stacked]}>
        {CHOICES.map(({ value, label, Icon }) => {
          // Marked by the caller's value alone: a tap changes nothing to be seen until the caller
          // passes the new `control`.
          const isOn = control === value;
          return (
            <Pressable
              key={value}
              onPress={() => {
                // A tap on the choice that is already on runs this too, so `onControl` may bring
                // the same value again.
                haptic.select();
                onControl(value);
              }}
              role="radio"
              aria-checked={isOn}
              style={[
                styles.choice,
                !stacked && layout.fill,
                isOn && { backgroundColor: alpha(accent, 0.16), borderColor: alpha(accent, 0.7) },
              ]}
            >
              <Icon size={18} color={isOn ? colors.text : colors.textMuted} />
              <Text style={styles.choiceText}>{label}</Text>
            </Pressable>
          );
        })}
      </View>
    </View>
  );
}

/**
 * The preview keeps 16:9 with or without a picture, so a width of 320 gives a height of 180.
 * `overflow` cuts the picture to the round corners. A choice has a least height rather than a
 * fixed one, so that longer or larger text can make it grow.
 */
const styles = StyleSheet.create({
  preview: {
    ...layout.centred,
    aspectRatio: 16 / 9,
    gap: 10,
    padding: 16,
    borderRadius: radius.md,
    overflow: 'hidden',
  },
  previewText: { ...type.bodyStrong, textAlign: 'center' },
  badge: {
    ...type.caption,
    position: 'absolute',
    paddingHorizontal: 8,
    paddingVertical: 3,
    borderRadius: radius.xs,
    overflow: 'hidden',
    color: colors.white,
    backgroundColor: alpha(colors.black, 0.7),
  },
  origin: { top: 8, left: 8 },
  start: { bottom: 8, right: 8 },
  note: { flexDirection: 'row', gap: 8 },
  noteText: { ...type.small, flex: 1 },
  group: { gap: 8 },
  question: { ...type.small, fontWeight: '600' },
  choices: { flexDirection: 'row', gap: 10 },
  stacked: { flexDirection: 'column' },
  choice: {
    ...layout.row,
    flexWrap: 'wrap',
    alignContent: 'center',
    justifyContent: 'center',
    gap: 8,
    minHeight: 48,
    padding: 8,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
  },
  choiceText: { ...type.bodyStrong, flexShrink: 1, textAlign: 'center' },
});
