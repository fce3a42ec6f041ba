/*
 * Draws one campaign as a card with its status, its switch, its schedule and its branches. The
 * wording comes from the campaign rules, and the switch runs through the campaign hook, which
 * writes the changed campaign into the cached list. The card therefore keeps no state of its own
 * and draws whatever campaign it is given. Switching on happens at once, while switching off first
 * asks in an action sheet.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Campaign } from '@/api/records/operations';
import { actionSheet } from '@/ui/actionSheets';
import { CalendarDays, type LucideIcon, Pause, QrCode, Store, X } from '@/ui/icons';
import { colors, layout, space, type } from '@/ui/theme';
import { SwitchMark } from '@/ui/uiKit';
import { Card, ToneChip } from '../../core/biz';
import { branchesLabel, scheduleLines, statusChip } from './campaignRules';
import { useCampaignSwitch } from './useCampaignSwitch';

interface CampaignCardProps {
  /**
   * Both the drawing and the switch start from this object: the hook puts it back into the list
   * when a change fails.
   */
  campaign: Campaign;
  /**
   * Names by branch id. An id without an entry still gets a text, for example "Şube 9".
   */
  branchNames: ReadonlyMap<number, string>;
}

export function CampaignCard({ campaign, branchNames }: CampaignCardProps) {
  const { name, label, status, active, type_label, description, branch_ids, show_on_qr } = campaign;
  // The function takes the wanted state, true or false, and does not flip the present one. The
  // switch is disabled while a change is under way.
  const { busy, run: switchTo } = useCampaignSwitch(campaign);
  // The card is dimmed by the active flag and not by the status, so a campaign that is switched on
  // but has ended keeps its full colour.
  return (
    <Card style={!active && styles.paused}>
      <View style={styles.head}>
        <View style={layout.fill}>
          <Text numberOfLines={2} style={type.heading}>
            {name}
          </Text>
          <View style={styles.chips}>
            <ToneChip {...statusChip(status)} />
            {label && <ToneChip label={label} tone="violet" />}
          </View>
        </View>
        <Pressable
          role="switch"
          aria-checked={active}
          aria-label={`${name}: ${active ? 'açık, durdur' : 'kapalı, aç'}`}
          disabled={busy}
          hitSlop={8}
          onPress={() => (active ? askToStop(name, () => switchTo(false)) : switchTo(true))}
          style={[styles.switch, busy && styles.busy]}
        >
          <SwitchMark on={active} />
        </Pressable>
      </View>
      <View style={styles.facts}>
        <Text style={type.caption}>{type_label}</Text>
        {description ? <Text style={type.body}>{description}</Text> : null}
      </View>
      <View style={styles.facts}>
        <Fact icon={CalendarDays} text={scheduleLines(campaign).join('\n')} />
        <Fact icon={Store} text={branchesLabel(branch_ids, branchNames)} lines={2} />
        {show_on_qr && <Fact icon={QrCode} text="QR menüde görünür" />}
      </View>
    </Card>
  );
}

/**
 * Without a line limit the text is shown whole. The schedule needs this, as it may be two lines
 * joined by a line break; the list of branches can grow long and is cut after two lines.
 */
const Fact = ({ icon: Icon, text, lines }: { icon: LucideIcon; text: string; lines?: number }) => (
  <View style={styles.fact}>
    <Icon size={15} color={colors.textSubtle} style={styles.icon} />
    <Text numberOfLines={lines} style={[type.small, layout.fill]}>
      {text}
    </Text>
  </View>
);

/**
 * Only the destructive option calls onStop. The other option does nothing, so the campaign stays
 * as it was.
 */
const askToStop = (name: string, onStop: () => void): void =>
  actionSheet.show({
    title: `"${name}" durdurulsun mu?`,
    message: 'Durdurulan kampanya kasada ve QR menüde uygulanmaz. İstediğiniz zaman yeniden açabilirsiniz.',
    options: [
      {
        label: 'Durdur',
        icon: Pause,
        destructive: true,
        onPress: onStop,
      },
      { label: 'Vazgeç', icon: X, onPress: () => {} },
    ],
  });

const styles = StyleSheet.create({
  paused: { opacity: 0.75 },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: space.md },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 6, paddingTop: 6 },
  switch: { minHeight: 36, justifyContent: 'center' },
  busy: { opacity: 0.5 },
  facts: { gap: 4 },
  fact: { flexDirection: 'row', gap: space.sm },
  icon: { marginTop: 2 },
});
