/*
 * Explains why the app wants to notify, then asks for the permission, registers the phone and goes
 * back. A tap runs these in a fixed order: permission first, registration only once it is given,
 * then the check for full-screen calls, and last the way back. If notifications are already on,
 * the main button leads to the phone's settings instead.
 */
import { useNavigation } from 'expo-router';
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { MireloNative } from '@/platform/mireloNative';
import { safeBack } from '@/services/backNavigation';
import { tellPermissionNeeded } from '@/services/tellPermissionNeeded';
import { toast } from '@/services/toastStore';
import { useAccent } from '@/ui/accent';
import { BellRing, type LucideIcon, MessageCircle, PhoneIncoming, ShieldCheck } from '@/ui/icons';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { Button } from '@/ui/uiKit';
import { registerPush, requestNotificationPermission } from '../core/pushRegistration';
import { openPhoneSettings, usePhoneSetting } from './phoneSettings';

/**
 * The titles also serve as React keys, so no two may be the same.
 */
const REASONS: [icon: LucideIcon, title: string, text: string][] = [
  [MessageCircle, 'Yeni mesajlar', "Ekibinizden ve Mirelo Destek'ten gelen mesajlar anında."],
  [PhoneIncoming, 'Gelen aramalar', 'Telefon kilitliyken bile tam ekran arama ekranı.'],
  [ShieldCheck, 'Kontrol sizde', 'Sessize aldığınız sohbetlerden bildirim gelmez. İstediğiniz zaman kapatabilirsiniz.'],
];

/** Asks for the permission and registers the phone. Gives whether it may notify now. */
async function allow(): Promise<boolean> {
  // On Androids that have no such question this only reads whether notifications are on, so the
  // answer may come without any dialog.
  if (await requestNotificationPermission()) {
    // A failed registration comes back as `ok: false` and is not looked at: what counts for the
    // screen is the permission. It is awaited all the same, so the button keeps its busy state
    // until the server has answered.
    await registerPush();
    return true;
  }
  tellPermissionNeeded('İzin verilmedi', 'Ayarlar → Uygulamalar → Mirelo → Bildirimler bölümünden açabilirsiniz.');
  return false;
}

/**
 * Notifying and filling a locked screen are two separate permissions. Success is announced only
 * when both are there; otherwise the message explains the settings page that opens right after it.
 */
function allowFullScreen(): void {
  if (MireloNative.canUseFullScreenIntent()) {
    toast.success('Bildirimler açık');
  } else {
    toast.info(
      'Bir adım kaldı',
      'Kilitliyken gelen aramaların tam ekran görünmesi için açılan ayarda Mirelo’ya izin verin.',
    );
    MireloNative.openFullScreenIntentSettings();
  }
}

/** Says why the app wants to notify, before the phone asks. */
export default function BildirimIzni() {
  const accent = useAccent();
  const { top, bottom } = useSafeAreaInsets();
  const notifies = usePhoneSetting(MireloNative.areNotificationsEnabled);
  const [busy, setBusy] = useState(false);
  // `isFocused` is asked at the moment it is needed. A focus value taken while rendering would be
  // the one from the tap, before the wait.
  const navigation = useNavigation();
  const ask = async () => {
    setBusy(true);
    // An exception counts as a refusal, so the busy state is ended on every path and the button
    // can be tapped again.
    const isAllowed = await allow().catch(() => false);
    setBusy(false);
    // The server may answer late, when the user has gone elsewhere or a call has come in.
    if (!isAllowed || !navigation.isFocused()) return;
    // Comes before going back and is skipped along with it, so that neither a message nor a
    // settings page appears over whatever the user is doing by then.
    allowFullScreen();
    safeBack();
  };
  // The main button changes only when nothing is running. The permission may already be given
  // while the registration is still on its way, and without `!busy` the button could turn into the
  // settings button in the middle of it.
  return (
    <View style={[layout.screen, { paddingTop: top, paddingBottom: bottom + space.lg }]}>
      <ScrollView contentContainerStyle={styles.content}>
        <View style={[styles.badge, { backgroundColor: alpha(accent, 0.18) }]}>
          <BellRing size={40} color={accent} />
        </View>
        <Text role="heading" style={[type.title, styles.centred]}>
          Bildirimlere izin verin
        </Text>
        <Text style={[type.body, styles.centred, styles.muted]}>Mirelo kapalıyken bile önemli şeyleri kaçırmayın.</Text>
        {REASONS.map(([Icon, title, text]) => (
          <View key={title} style={styles.reason}>
            <Icon size={22} color={accent} />
            <View style={styles.texts}>
              <Text style={type.bodyStrong}>{title}</Text>
              <Text style={type.small}>{text}</Text>
            </View>
          </View>
        ))}
      </ScrollView>
      <View style={styles.buttons}>
        {notifies && !busy ? (
          <Button
            title="Bildirim ayarlarını aç"
            onPress={() => openPhoneSettings(() => MireloNative.openNotificationSettings())}
          />
        ) : (
          <Button title="İzin ver" variant="brand" loading={busy} onPress={ask} />
        )}
        <Button title="Şimdi değil" variant="ghost" onPress={safeBack} />
      </View>
    </View>
  );
}

/**
 * The badge's radius is half its side, 44 of 88, which makes it a circle. The content grows to the
 * full height so that short text is centred, and scrolls when it is longer.
 */
const styles = StyleSheet.create({
  content: { flexGrow: 1, justifyContent: 'center', gap: space.md, padding: space.lg },
  badge: { ...layout.centred, alignSelf: 'center', width: 88, height: 88, borderRadius: 44 },
  centred: { textAlign: 'center' },
  muted: { color: colors.textMuted, marginBottom: space.md },
  reason: { ...layout.card, flexDirection: 'row', gap: 14, padding: space.lg, borderRadius: radius.lg },
  texts: { flex: 1, gap: 2 },
  buttons: { gap: space.sm, paddingHorizontal: space.lg, paddingTop: space.sm },
});
