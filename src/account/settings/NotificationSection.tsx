/*
 * Renders the settings rows about notifications: topic settings, two phone permissions, sounds and
 * a test push. The permission values come from usePhoneSetting, and each one sets the colour and
 * the wording of its row. A row either opens a route of the app or hands a MireloNative opener to
 * openPhoneSettings. The test row runs through useChange and ends in a toast.
 */
import { usePersonal } from '@/api/accountHooks';
import { getApi } from '@/api/apiFactory';
import { useBizAccess } from '@/business/core/bizHooks';
import { MireloNative } from '@/platform/mireloNative';
import { toast } from '@/services/toastStore';
import { useChange } from '@/services/useChange';
import { Bell, BellRing, PhoneIncoming, Settings, Volume2 } from '@/ui/icons';
import { colors } from '@/ui/theme';
import { Row, Section } from '@/ui/uiKit';
import { openPhoneSettings, usePhoneSetting } from '../notifications/phoneSettings';
import { LinkRow } from './LinkRow';

/**
 * Serves both as the title for an answer that is not ok and as the failure text of useChange, so
 * both cases read alike.
 */
const NOT_SENT = 'Gönderilemedi';
const toneOf = (allowed: boolean) => (allowed ? colors.success : colors.warning);

export function NotificationSection() {
  const personal = usePersonal();
  // Without v11 the topic row is left out, and the section begins with the permission row.
  const { v11 } = useBizAccess();
  const notifies = usePhoneSetting(MireloNative.areNotificationsEnabled);
  const fullScreen = usePhoneSetting(MireloNative.canUseFullScreenIntent);
  // Decides the subtitle and the target of the sounds row together: true leads to
  // /bildirim-sesleri, false to the phone's own settings. LinkRow is given either `to` or
  // `onPress`, not both.
  const hasSounds = MireloNative.soundsAvailable;
  const test = useChange({
    send: () => getApi().testPush(),
    // An answer that arrives can still carry a false `ok`, so the toast is chosen by that flag.
    done: ({ ok, message }) => (ok ? toast.success('Gönderildi', message) : toast.error(NOT_SENT, message)),
    failure: NOT_SENT,
  });
  return (
    <Section title="Bildirimler">
      {v11 && (
        <LinkRow
          icon={Settings}
          title="Bildirim ayarları"
          subtitle={
            personal
              ? 'Mesajlar ve aramalar: telefon bildirimi'
              : 'Konu başına: mesaj, garson çağrısı, stok, talepler, gün sonu'
          }
          to="/bildirim-ayarlari"
        />
      )}
      <LinkRow
        icon={Bell}
        tint={toneOf(notifies)}
        title="Bildirim izni"
        subtitle={notifies ? 'Açık' : 'Kapalı — mesaj ve aramalardan haberiniz olmaz'}
        to="/bildirim-izni"
      />
      <LinkRow
        icon={PhoneIncoming}
        tint={toneOf(fullScreen)}
        title="Tam ekran arama"
        subtitle={fullScreen ? 'Kilitliyken gelen arama tam ekran görünür' : 'Kapalı — açmak için dokunun'}
        onPress={() => openPhoneSettings(MireloNative.openFullScreenIntentSettings)}
      />
      <LinkRow
        icon={Volume2}
        title="Bildirim sesleri"
        subtitle={
          hasSounds
            ? 'Mirelo zil sesi ve bildirim sesleri; telefonun sesi ya da sessiz'
            : 'Mesajlar, Aramalar, Garson çağrıları, İşletme kanalları (Android ayarları)'
        }
        {...(hasSounds
          ? { to: '/bildirim-sesleri' }
          : { onPress: () => openPhoneSettings(() => MireloNative.openNotificationSettings()) })}
      />
      <Row
        icon={<BellRing size={18} color={colors.text} />}
        title="Test bildirimi gönder"
        subtitle="Sunucudan bu telefona deneme bildirimi"
        onPress={test.run}
        last
      />
    </Section>
  );
}
