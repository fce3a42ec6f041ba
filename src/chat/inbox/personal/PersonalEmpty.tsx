import { router, useNavigation } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import { useMyProfile } from '@/account/core/ownProfile';
import { getApi } from '@/api/apiFactory';
import { useChange } from '@/services/useChange';
import { AtSign, LifeBuoy, Search } from '@/ui/icons';
import { alpha, colors, layout, radius, type } from '@/ui/theme';
import { Button } from '@/ui/uiKit';
import { CommunityTeaserCard } from '../communityTeaser';
import { openConversationById } from '../rowActions';

/** Shown to users without conversations. */
export function PersonalEmpty({ accent }: { accent: string }) {
  const navigation = useNavigation();
  const { data: profile } = useMyProfile();
  const support = useChange({
    send: () => getApi().openSupport(),
    done(id) {
      if (navigation.isFocused()) openConversationById(id);
    },
    failure: 'Açılamadı',
  });
  return (
    <View style={styles.column}>
      <View style={[styles.badge, { backgroundColor: alpha(accent, 0.18) }]}>
        <AtSign size={34} color={accent} />
      </View>
      <Text role="heading" style={styles.title}>
        Arkadaşlarını @kullanıcıadı ile bul
      </Text>
      <Text style={styles.text}>
        Kullanıcı adını yaz, mesaj isteği gönder. Kabul edince sohbet başlar; sesli ve görüntülü de arayabilirsiniz.
      </Text>
      {profile?.username ? (
        <View style={styles.own}>
          <Text style={type.caption}>Seni bulmaları için kullanıcı adın</Text>
          <Text selectable numberOfLines={1} style={styles.username}>
            @{profile.username}
          </Text>
        </View>
      ) : null}
      <Button
        title="Kişi bul"
        variant="brand"
        icon={<Search size={19} color={colors.white} />}
        onPress={() => router.push('/yeni-sohbet')}
        style={styles.wide}
      />
      <Button
        title="Mirelo Destek’e yaz"
        variant="secondary"
        icon={<LifeBuoy size={19} color={colors.text} />}
        loading={support.busy}
        onPress={support.run}
        style={styles.wide}
      />
      <CommunityTeaserCard />
    </View>
  );
}

const styles = StyleSheet.create({
  column: { alignItems: 'center', gap: 12, paddingHorizontal: 24, paddingTop: 28, paddingBottom: 32 },
  badge: { ...layout.centred, width: 76, height: 76, borderRadius: 38, marginBottom: 4 },
  title: { ...type.title, textAlign: 'center' },
  text: { ...type.small, textAlign: 'center', fontSize: 14.5, lineHeight: 21, maxWidth: 330 },
  own: {
    ...layout.card,
    alignSelf: 'stretch',
    alignItems: 'center',
    gap: 3,
    paddingVertical: 12,
    paddingHorizontal: 16,
    borderRadius: radius.md,
  },
  username: { ...type.heading, maxWidth: '100%' },
  wide: { alignSelf: 'stretch' },
});
