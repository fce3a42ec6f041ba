import { StyleSheet, Text, View } from 'react-native';
import { checkApk } from '@/services/appUpdates';
import { MonitorPlay } from '@/ui/icons';
import { colors, radius, space, type } from '@/ui/theme';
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
    alignSelf: 'center',
    alignItems: 'center',
    width: '100%',
    maxWidth: 380,
    gap: space.md,
    padding: space.xl,
    borderRadius: radius.xl,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  badge: {
    width: 60,
    height: 60,
    borderRadius: radius.pill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.brandSoft,
  },
  heading: { ...type.heading, textAlign: 'center' },
  text: { ...type.small, textAlign: 'center' },
  button: { alignSelf: 'stretch' },
});
