/*
 * Builds the advanced settings section of a conversation's page from one facts object, and renders
 * nothing without pro. Each entry of the rows array is either a row or a falsy value left by its
 * condition, so what a viewer may see is decided right beside the row. The two settings sent from
 * here follow one path: a tap opens an action sheet, the chosen option calls run of its
 * useConversationChange, and done hands the answer to showDetail and confirms with a toast.
 * Muting, sound and pinning in the list work on row, the entry of the conversation list, and are
 * left out while it is missing.
 */
import { router } from 'expo-router';
import { getApi } from '@/api/apiFactory';
import type { ConversationDetail, PinPolicy } from '@/api/records/chat';
import { SOUND_LABELS } from '@/chat/engine/config/proChatSettings';
import { showSoundSheet, togglePin } from '@/chat/engine/conversations/chatListActions';
import { DISAPPEAR_OPTIONS, disappearLabel, mutedText } from '@/chat/engine/conversations/chatOptions';
import { RowSection } from '@/chat/inbox/RowSection';
import { toast } from '@/services/toastStore';
import { actionSheet } from '@/ui/actionSheets';
import { useSingleTap } from '@/ui/doubleTap';
import { BellOff, CalendarClock, Images, type LucideIcon, Music, Pin, PinOff, Timer } from '@/ui/icons';
import { colors } from '@/ui/theme';
import type { RowProps } from '@/ui/uiKit';
import { Wheel } from '@/ui/Wheel';
import { showDetail, useConversationChange } from './conversationChanges';
import type { InfoPartProps } from './InfoHead';
import type { InfoFacts } from './infoFacts';

/**
 * With active false the icon is drawn faint: for the mute row, which has no tap action, and for
 * the timer when the viewer may not change it.
 */
const icon = (Icon: LucideIcon, active = true) => <Icon size={18} color={active ? colors.text : colors.textFaint} />;

/** Media, sound and rules of the conversation: the advanced features. */
export function ChatSettings({ facts }: InfoPartProps) {
  const { id, detail, row, pro, muted, group, canPinInList } = facts;
  // The row can be undefined when the conversation is not in the loaded list, and a tap then does
  // nothing. The hook still has to run on each render, so the check sits inside the callback.
  const pin = useSingleTap(() => row && void togglePin(row));
  const disappear = useConversationChange(id, {
    repeatable: true,
    // Only the one changed field is sent, here and for the pin policy, so a stale copy of the
    // other settings cannot travel along with it.
    send: (seconds: number) => getApi().settings(id, { disappear_seconds: seconds }),
    done(changed, seconds) {
      showDetail(id, changed);
      // Turning the timer off is sent as 0, which is falsy and so picks the second text; 3600
      // would pick the first, with its label.
      toast.success(seconds ? `Kaybolan mesajlar: ${disappearLabel(seconds)}` : 'Kaybolan mesajlar kapatıldı');
    },
  });
  const pinPolicy = useConversationChange(id, {
    repeatable: true,
    send: (policy: PinPolicy) => getApi().settings(id, { pin_policy: policy }),
    done(changed, policy) {
      showDetail(id, changed);
      toast.success(policy === 'all' ? 'Herkes sabitleyebilir' : 'Yalnızca yöneticiler sabitleyebilir');
    },
  });

  // This return has to stay below the hooks: React needs the same hooks in the same order on each
  // render, and pro can change from null to a value while the page is open.
  if (!pro) return null;
  // The defaults matter for the conditions below. Without the 0 for disappear_seconds, a
  // conversation lacking the field would pass the test "!== 0", and its timer row would appear
  // even for someone who cannot change settings.
  const { scheduled_count = 0, can_settings, disappear_seconds = 0, pin_policy } = detail;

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
            // The sheet gets the sounds that pro lists. A sound without an entry in SOUND_LABELS
            // is shown in the subtitle by its raw key.
            onPress: () => showSoundSheet(row, pro.sounds),
          },
        row &&
          canPinInList && {
            icon: icon(row.pinned ? PinOff : Pin),
            title: row.pinned ? 'Sohbetin sabitlemesini kaldır' : 'Sohbeti listede sabitle',
            onPress: pin,
          },
        (can_settings || disappear_seconds !== 0) && {
          icon: icon(Timer, can_settings),
          title: 'Kaybolan mesajlar',
          subtitle: disappearLabel(disappear_seconds),
          ...(can_settings && whileChanging(disappear, () => pickDisappear(facts, disappear.run))),
        },
        group &&
          can_settings && {
            icon: icon(Pin),
            title: 'Kim mesaj sabitleyebilir?',
            subtitle: pin_policy === 'all' ? 'Herkes' : 'Yalnızca yöneticiler',
            ...whileChanging(pinPolicy, () => pickPinPolicy(detail, pinPolicy.run)),
          },
      ]}
    />
  );
}

/** A row that shows a spinner while its change is being sent. */
const whileChanging = ({ busy }: { busy: boolean }, onPress: () => void): Pick<RowProps, 'right' | 'onPress'> =>
  busy ? { right: <Wheel size="small" color={colors.textMuted} /> } : { onPress };

/**
 * Offers those entries of DISAPPEAR_OPTIONS whose value the pro settings list too, in the order of
 * DISAPPEAR_OPTIONS. If they list 0 and 3600, just the entries with these two values appear; a
 * value listed there but absent from DISAPPEAR_OPTIONS gets no entry. A missing disappear_seconds
 * counts as 0 when the current choice is marked.
 */
function pickDisappear({ detail, pro }: InfoFacts, choose: (seconds: number) => void): void {
  actionSheet.show({
    title: 'Kaybolan mesajlar',
    message:
      'Açıldıktan SONRA gönderilen mesajlar seçilen sürenin sonunda herkesten silinir. Ekran görüntüsü engellenemez.',
    options: DISAPPEAR_OPTIONS.filter(({ value }) => pro?.disappear_options.includes(value)).map(
      ({ value, label }) => ({
        label,
        chosen: value === (detail.disappear_seconds ?? 0),
        icon: Timer,
        onPress: () => choose(value),
      }),
    ),
  });
}

function pickPinPolicy({ pin_policy }: ConversationDetail, choose: (policy: PinPolicy) => void): void {
  // A missing or unknown policy counts as 'admins', the same reading as in the subtitle of the
  // row, so the marked option and the row agree.
  const current: PinPolicy = pin_policy === 'all' ? 'all' : 'admins';
  const option = (policy: PinPolicy, label: string) => ({
    label,
    chosen: policy === current,
    // The sheet does not send anything itself: choose is the run function of the change that
    // ChatSettings holds, which is how the row learns that it is busy.
    onPress: () => choose(policy),
  });
  actionSheet.show({
    title: 'Kim mesaj sabitleyebilir?',
    options: [option('admins', 'Yalnızca yöneticiler'), option('all', 'Herkes')],
  });
}
