/*
 * Draws one notification topic as a card with two switches and, where the phone has a channel for
 * it, a link to the sound settings. The card keeps no state: the switches show the topic that is
 * passed in, and a tap reports the key, the field and the opposite value through onToggle. A
 * switch therefore moves only when the caller passes a changed topic.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { NotificationChannelKey, NotificationTopic } from '@/api/records/business';
import { MireloNative } from '@/platform/mireloNative';
import { Inbox, Smartphone, Volume2 } from '@/ui/icons';
import { colors, layout, radius, type } from '@/ui/theme';
import { Row } from '@/ui/uiKit';
import { LinkRow } from '../settings/LinkRow';
import { CHANNELS } from './channels';
import { openPhoneSettings } from './phoneSettings';

interface CategoryCardProps {
  c: NotificationTopic;
  accent: string;
  onToggle(key: string, field: NotificationChannelKey, value: boolean): void;
}

/** One topic: whether it rings on the phone, and whether it stands in the inbox. */
export function CategoryCard({ c, accent, onToggle }: CategoryCardProps) {
  const { key, label, description, available, push, inbox_supported } = c;
  // Without inbox support the switch stands off whatever c.inbox holds, so a disabled row never
  // looks turned on.
  const inbox = inbox_supported && c.inbox;
  // Undefined for a closed topic, without the native module, and for a topic CHANNELS doesn't
  // list. The link is then left out and the inbox row becomes the last one, so an unknown topic
  // from the server still gets a whole card.
  const channel = available && MireloNative.available ? CHANNELS.get(key) : undefined;
  const tint = (on: boolean) => (on ? accent : colors.textMuted);
  return (
    <View style={[styles.card, !available && styles.closed]}>
      <View style={styles.head}>
        <Text role="heading" style={type.bodyStrong}>
          {label}
        </Text>
        {description ? <Text style={type.small}>{description}</Text> : null}
        {!available && <Text style={styles.note}>Rolünüz ya da işletmenin modülleri bu bildirimi almıyor.</Text>}
      </View>
      <Row
        icon={<Smartphone size={18} color={tint(push)} />}
        title="Telefon bildirimi"
        label={`${label}: telefon bildirimi`}
        on={push}
        disabled={!available}
        onPress={() => onToggle(key, 'push', !push)}
      />
      <Row
        icon={<Inbox size={18} color={tint(inbox)} />}
        title="Gelen kutusunda göster"
        subtitle={inbox_supported ? null : 'Bu konu gelen kutusunda yer almaz'}
        label={`${label}: gelen kutusu`}
        on={inbox}
        disabled={!available || !inbox_supported}
        onPress={() => onToggle(key, 'inbox', !inbox)}
        last={!channel}
      />
      {channel &&
        (MireloNative.soundsAvailable ? (
          <LinkRow icon={Volume2} title="Bildirim sesi" to="/bildirim-sesleri" last />
        ) : (
          <LinkRow
            icon={Volume2}
            title={`Ses ve titreşim · ${channel.label}`}
            onPress={() => openPhoneSettings(() => MireloNative.openNotificationSettings(channel.id))}
            last
          />
        ))}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { ...layout.card, overflow: 'hidden', borderRadius: radius.lg },
  closed: { opacity: 0.55 },
  head: { gap: 2, paddingHorizontal: 16, paddingTop: 14, paddingBottom: 4 },
  note: { ...type.small, color: colors.warningText, marginTop: 4 },
});
