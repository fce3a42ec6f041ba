/*
 * Draws the screen on which one of three sounds is picked for each notification channel of this
 * phone. The channels and their options come from the sound table; Channels calls useSounds once
 * and hands the result down, so all the rows read the same choices and the same running preview. A
 * tap on a row's text stores that sound, while the button beside it goes to tryOut, which starts a
 * preview or stops the one playing. Where the native module reports no sound support, a single
 * sentence stands in place of the cards.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { MireloNative } from '@/platform/mireloNative';
import { useAccent } from '@/ui/accent';
import { Play, Settings, Square } from '@/ui/icons';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { Header, IconButton, PlainButton } from '@/ui/uiKit';
import { LinkRow } from '../settings/LinkRow';
import { openPhoneSettings } from './phoneSettings';
import { CHANNEL_SOUNDS, type ChannelSound, type SoundOption, soundOptions } from './soundTable';
import { useSounds } from './useSounds';

/** Which sound this phone plays for what. */
export default function BildirimSesleri() {
  const { bottom } = useSafeAreaInsets();
  // The bottom inset is added to the scroll content's padding, so that the last caption can be
  // scrolled clear of the phone's bottom edge.
  return (
    <View style={layout.screen}>
      <Header title="Bildirim sesleri" subtitle="Bu telefonda hangi ses çalsın?" />
      <ScrollView contentContainerStyle={[styles.content, { paddingBottom: bottom + space.xxl }]}>
        {MireloNative.soundsAvailable ? (
          <Channels />
        ) : (
          <Text style={[type.body, styles.centred]}>Bu ayar yalnızca telefon uygulamasında kullanılabilir.</Text>
        )}
        <Text style={[type.caption, styles.centred]}>
          Telefonun sessiz / titreşim modu ve “Rahatsız etmeyin” ayarı her zaman geçerlidir. Seçim yalnızca bu telefon
          için kaydedilir.
        </Text>
      </ScrollView>
    </View>
  );
}

/**
 * A component of its own, so that useSounds runs only where sounds are available: the parent may
 * leave out a component, but not a hook call.
 */
function Channels() {
  const accent = useAccent();
  const sounds = useSounds();
  // Returns the cards as a bare array without a view around them, so the gap in the scroll
  // content's style also falls between the cards.
  return CHANNEL_SOUNDS.map((channel) => {
    // `key` is the React key and also the name handed to the native module for its settings page,
    // so it has to be unique and known on both sides.
    const { key, title, text, icon: Icon } = channel;
    return (
      <View key={key} style={styles.card}>
        <View style={styles.head}>
          <View style={[styles.tile, { backgroundColor: alpha(accent, 0.18) }]}>
            <Icon size={20} color={accent} />
          </View>
          <View style={styles.texts}>
            <Text role="heading" style={type.bodyStrong}>
              {title}
            </Text>
            <Text style={type.small}>{text}</Text>
          </View>
        </View>
        <View role="radiogroup" aria-label={title}>
          {soundOptions(channel).map((option) => (
            <ChoiceRow key={option.key} channel={channel} option={option} sounds={sounds} accent={accent} />
          ))}
        </View>
        <LinkRow
          icon={Settings}
          title="Sistem bildirim ayarlarını aç"
          onPress={() => openPhoneSettings(() => MireloNative.openNotificationSettings(key))}
          last
        />
      </View>
    );
  });
}

interface ChoiceRowProps {
  channel: ChannelSound;
  option: SoundOption;
  /**
   * Typed from the hook itself, so the rows follow any change in what useSounds returns.
   */
  sounds: ReturnType<typeof useSounds>;
  accent: string;
}

/**
 * Both questions name the channel as well as the option, because the same three option keys occur
 * under each channel: 'sistem' playing for messages must not light the 'sistem' row of calls. The
 * two buttons are siblings and not nested, which keeps a tap on the preview from also choosing the
 * sound.
 */
function ChoiceRow({ channel, option: { key, label, hint }, sounds, accent }: ChoiceRowProps) {
  // While nothing is stored for a channel, 'mirelo' counts as chosen, so a group starts with one
  // ring filled.
  const isChosen = sounds.isChosen(channel, key);
  const isPlaying = sounds.isPlaying(channel, key);
  return (
    <View style={styles.choice}>
      <PlainButton
        onPress={() => sounds.choose(channel, key)}
        role="radio"
        aria-checked={isChosen}
        aria-label={`${channel.title}: ${label}`}
        style={styles.pick}
        lit={alpha(colors.white, 0.04)}
      >
        <View style={[styles.ring, isChosen && { borderColor: accent }]}>
          {isChosen && <View style={[styles.dot, { backgroundColor: accent }]} />}
        </View>
        <View style={styles.texts}>
          <Text style={isChosen ? type.bodyStrong : type.body}>{label}</Text>
          <Text style={type.caption}>{hint}</Text>
        </View>
      </PlainButton>
      <IconButton
        label={isPlaying ? 'Durdur' : `${label} sesini dinle`}
        tint={isPlaying ? alpha(accent, 0.25) : colors.surface3}
        onPress={() => sounds.tryOut(channel, key)}
      >
        {isPlaying ? <Square size={16} color={accent} /> : <Play size={16} color={colors.text} />}
      </IconButton>
    </View>
  );
}

/**
 * Each circle's radius is half its side, so the two change together. The ring's 22 points less a
 * border of 2 on both sides leave 18, in which the centred dot of 12 has 3 points of room all
 * round.
 */
const styles = StyleSheet.create({
  content: { gap: space.md, padding: space.lg },
  centred: { textAlign: 'center', padding: space.md },
  card: { ...layout.card, overflow: 'hidden', borderRadius: radius.lg },
  head: { ...layout.row, gap: 12, padding: 16 },
  tile: { ...layout.centred, width: 40, height: 40, borderRadius: 12 },
  texts: { flex: 1, gap: 1 },
  choice: { ...layout.row, gap: 8, paddingRight: 12 },
  pick: { ...layout.row, flex: 1, gap: 12, minHeight: 56, paddingLeft: 16, paddingVertical: 8 },
  ring: {
    ...layout.centred,
    width: 22,
    height: 22,
    borderRadius: 11,
    borderWidth: 2,
    borderColor: colors.borderStrong,
  },
  dot: { width: 12, height: 12, borderRadius: 6 },
});
