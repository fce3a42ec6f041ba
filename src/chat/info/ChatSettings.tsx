import { router } from 'expo-router';
import { ActivityIndicator } from 'react-native';
import { getApi } from '@/api/apiFactory';
import type { PinPolicy } from '@/api/records/chat';
import { SOUND_LABELS } from '@/chat/engine/config/proChatSettings';
import { setPrefs, showSoundSheet } from '@/chat/engine/conversations/chatListActions';
import { DISAPPEAR_OPTIONS, disappearLabel, mutedText } from '@/chat/engine/conversations/chatOptions';
import { patchConversation } from '@/chat/engine/conversations/conversationList';
import { RowSection } from '@/chat/inbox/RowSection';
import { toast } from '@/services/toastStore';
import { actionSheet } from '@/ui/actionSheets';
import { BellOff, CalendarClock, Images, type LucideIcon, Music, Pin, PinOff, Timer } from '@/ui/icons';
import { colors } from '@/ui/theme';
import { showDetail } from './conversationChanges';
import type { InfoPartProps } from './InfoHead';

const icon = (Icon: LucideIcon, active = true) => <Icon size={18} color={active ? colors.text : colors.textFaint} />;

/** Media, sound and rules of the conversation: the advanced features. */
export function ChatSettings({ facts, changes }: InfoPartProps) {
  const { id, detail, row, pro, muted, group, canPinInList } = facts;
  if (!pro) return null;
  const { scheduled_count = 0, can_settings, disappear_seconds = 0, pin_policy } = detail;

  /** A row that a change of its own keeps busy. */
  const changing = (control: string, onPress: () => void) =>
    changes.isBusy(control) ? { right: <ActivityIndicator size="small" color={colors.textMuted} /> } : { onPress };

  return (
    <RowSection
      title="Sohbet ayarları"
      rows={[
        {
          icon: icon(Images),
          title: 'Medya, belgeler ve bağlantılar',
          onPress: () => router.push({ pathname: '/sohbet-medya/[id]', params: { id: String(id) } }),
        },
        {
          icon: icon(CalendarClock),
          title: 'Zamanlanmış mesajlar',
          subtitle: scheduled_count > 0 ? `${scheduled_count} bekliyor` : null,
          onPress: () => router.push({ pathname: '/zamanlanmis', params: { conv: String(id) } }),
        },
        row?.muted_until != null &&
          muted && {
            icon: icon(BellOff, false),
            title: mutedText(row) ?? 'Sessiz',
            subtitle: 'Süre dolunca kendiliğinden açılır',
          },
        row &&
          detail.kind !== 'self' && {
            icon: icon(Music),
            title: 'Bildirim sesi',
            subtitle: row.sound ? (SOUND_LABELS[row.sound] ?? row.sound) : 'Genel ayar',
            onPress: () => showSoundSheet(row, pro.sounds),
          },
        row &&
          canPinInList && {
            icon: icon(row.pinned ? PinOff : Pin),
            title: row.pinned ? 'Sohbetin sabitlemesini kaldır' : 'Sohbeti listede sabitle',
            ...changing('pin in list', () =>
              changes.make({
                control: 'pin in list',
                send: () =>
                  setPrefs(row, { pinned: !row.pinned }, row.pinned ? 'Sabitleme kaldırıldı' : 'Sohbet sabitlendi'),
              }),
            ),
          },
        (can_settings || disappear_seconds !== 0) && {
          icon: icon(Timer, can_settings),
          title: 'Kaybolan mesajlar',
          subtitle: disappearLabel(disappear_seconds),
          ...(can_settings && changing('disappear', () => pickDisappear({ facts, changes }))),
        },
        group &&
          can_settings && {
            icon: icon(Pin),
            title: 'Kim mesaj sabitleyebilir?',
            subtitle: pin_policy === 'all' ? 'Herkes' : 'Yalnızca yöneticiler',
            ...changing('pin policy', () => pickPinPolicy({ facts, changes })),
          },
      ]}
    />
  );
}

function pickDisappear({ facts, changes }: InfoPartProps): void {
  const { id, detail, pro } = facts;
  const choose = (seconds: number, label: string) =>
    changes.make({
      control: 'disappear',
      send: () => getApi().settings(id, { disappear_seconds: seconds }),
      async show(changed) {
        patchConversation(id, (row) => ({
          ...row,
          disappear_seconds: changed.disappear_seconds ?? row.disappear_seconds,
        }));
        await showDetail(id, () => changed);
        toast.success(seconds ? `Kaybolan mesajlar: ${label}` : 'Kaybolan mesajlar kapatıldı');
      },
    });
  actionSheet.show({
    title: 'Kaybolan mesajlar',
    message:
      'Açıldıktan SONRA gönderilen mesajlar seçilen sürenin sonunda herkesten silinir. Ekran görüntüsü engellenemez.',
    options: DISAPPEAR_OPTIONS.filter(({ value }) => pro?.disappear_options.includes(value)).map(
      ({ value, label }) => ({
        label: value === (detail.disappear_seconds ?? 0) ? `${label} ✓` : label,
        icon: <Timer size={20} color={colors.text} />,
        onPress: () => choose(value, label),
      }),
    ),
  });
}

function pickPinPolicy({ facts, changes }: InfoPartProps): void {
  const { id, detail } = facts;
  const current: PinPolicy = detail.pin_policy === 'all' ? 'all' : 'admins';
  const option = (policy: PinPolicy, label: string, done: string) => ({
    label: policy === current ? `${label} ✓` : label,
    onPress: () =>
      changes.make({
        control: 'pin policy',
        send: () => getApi().settings(id, { pin_policy: policy }),
        async show(changed) {
          await showDetail(id, () => changed);
          toast.success(done);
        },
      }),
  });
  actionSheet.show({
    title: 'Kim mesaj sabitleyebilir?',
    options: [
      option('admins', 'Yalnızca yöneticiler', 'Yalnızca yöneticiler sabitleyebilir'),
      option('all', 'Herkes', 'Herkes sabitleyebilir'),
    ],
  });
}
