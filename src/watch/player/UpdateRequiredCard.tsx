import { StyleSheet, Text, View } from 'react-native';
import { checkApk } from '@/services/appUpdates';
import { MonitorPlay } from '@/ui/icons';
import { colors, layout, radius, space, type } from '@/ui/theme';
import { Button } from '@/ui/uiKit';

/** In place of the player, where the installed app cannot show one. */
export const UpdateRequiredCard = () => (
  <View role="summary" style={styles.card}>
    <View style={styles.badge}>
      <MonitorPlay size={28} color={colors.brandText} />
    </View>
    <Text role="heading" style={styles.heading}>
      Yeni sürüm gerekli
    </Text>
    <Text style={styles.text}>
      Birlikte İzle için uygulamanın 2.3.0 ya da daha yeni sürümü gerekiyor. Güncelleyip yeniden açın.
    </Text>
    <Button title="Güncelle" onPress={() => void checkApk(true)} style={styles.button} />
  </View>
);

const styles = StyleSheet.create({
  card: {
    ...layout.card,
    alignSelf: 'center',
    alignItems: 'center',
    width: '100%',
    maxWidth: 380,
    gap: space.md,
    padding: space.xl,
    borderRadius: radius.xl,
  },
  badge: { ...layout.centred, width: 60, height: 60, borderRadius: radius.pill, backgroundColor: colors.brandSoft },
  heading: { ...type.heading, textAlign: 'center' },
  text: { ...type.small, textAlign: 'center' },
  button: { alignSelf: 'stretch' },
});
