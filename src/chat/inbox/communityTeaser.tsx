import { LinearGradient } from 'expo-linear-gradient';
import { router } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { kv } from '@/api/storage';
import { useCommunityEnabled } from '@/community/core/communityStores';
import { Camera, Hash, Heart, Sparkles, X } from '@/ui/icons';
import { alpha, colors, layout, radius, type } from '@/ui/theme';
import { Button, IconButton, PlainButton } from '@/ui/uiKit';

const DISMISSED_KEY = 'community.teaser.live.dismissed.v1';

const openCommunity = () => router.navigate('/topluluk');

const OFFERS = [
  { icon: Camera, text: 'Paylaşımlar' },
  { icon: Heart, text: 'Beğeni ve yorum' },
  { icon: Hash, text: 'Etiketler' },
];

/** Invites users without conversations to the community. */
export function CommunityTeaserCard() {
  const on = useCommunityEnabled((community) => community.on);
  if (!on) return null;
  return (
    <LinearGradient
      colors={[alpha(colors.brand, 0.28), alpha(colors.brand2, 0.14)]}
      start={{ x: 0, y: 0 }}
      end={{ x: 1, y: 1 }}
      style={styles.card}
    >
      <Text style={type.heading}>Mirelo Topluluk</Text>
      <Text style={type.small}>
        Fotoğraf paylaş, insanları ve işletmeleri takip et, gönderileri beğen ve yorum yap.
      </Text>
      <View style={styles.offers}>
        {OFFERS.map(({ icon: Icon, text }) => (
          <View key={text} style={styles.offer}>
            <Icon size={14} color={colors.brandText} />
            <Text style={styles.offerText}>{text}</Text>
          </View>
        ))}
      </View>
      <Button title="Topluluğa git" variant="secondary" size="md" onPress={openCommunity} style={styles.go} />
    </LinearGradient>
  );
}

/** A smaller invitation below the list, until it is dismissed. */
export function CommunityTeaserStrip() {
  const on = useCommunityEnabled((community) => community.on);
  const [dismissed, setDismissed] = useState(wasDismissed);
  if (!on || dismissed) return null;
  const dismiss = () => {
    setDismissed(true);
    kv.set(DISMISSED_KEY, '1');
  };
  return (
    <View style={styles.strip}>
      <PlainButton onPress={openCommunity} aria-label="Mirelo Topluluk'u aç" style={styles.stripBody}>
        <View style={styles.spark}>
          <Sparkles size={19} color={colors.white} />
        </View>
        <View style={styles.stripTexts}>
          <Text style={styles.stripTitle}>Mirelo Topluluk açıldı</Text>
          <Text style={type.caption}>Paylaşımları keşfet, ilk gönderini paylaş.</Text>
        </View>
      </PlainButton>
      <IconButton label="Kapat" size={36} onPress={dismiss}>
        <X size={18} color={colors.textSubtle} />
      </IconButton>
    </View>
  );
}

function wasDismissed(): boolean {
  try {
    return kv.getString(DISMISSED_KEY) === '1';
  } catch {
    // If storage fails, the strip is shown again.
    return false;
  }
}

const styles = StyleSheet.create({
  card: {
    alignSelf: 'stretch',
    padding: 18,
    gap: 8,
    borderRadius: radius.xl,
    borderWidth: 1,
    borderColor: alpha(colors.brand, 0.35),
  },
  offers: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginTop: 4 },
  offer: {
    ...layout.row,
    gap: 6,
    paddingHorizontal: 10,
    paddingVertical: 6,
    borderRadius: radius.pill,
    backgroundColor: alpha(colors.white, 0.07),
  },
  offerText: { color: colors.text, fontSize: 12.5, fontWeight: '600' },
  go: { marginTop: 8 },
  strip: { ...layout.row, ...layout.card, margin: 16, paddingRight: 6, borderRadius: radius.lg },
  stripBody: { ...layout.row, flex: 1, gap: 12, padding: 12 },
  spark: { ...layout.centred, width: 38, height: 38, borderRadius: 12, backgroundColor: colors.brand2 },
  stripTexts: { flex: 1, gap: 1 },
  stripTitle: { ...type.small, color: colors.text, fontWeight: '700' },
});
