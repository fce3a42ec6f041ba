/*
 * Draws one tenant as a card to press, with logo, name, details, status and counts. The card keeps
 * no state: the list tells it whether its tenant is open, being entered or disabled, and gets the
 * whole tenant back on a press. One status object serves both the pill and the spoken label, so
 * the two can't differ.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { formatNumber } from '@/api/formatters';
import type { PlatformTenant } from '@/api/records/business';
import { Check, ChevronRight, type LucideIcon, Store, Users } from '@/ui/icons';
import { TenantLogo } from '@/ui/tenantLogos';
import { alpha, colors, layout, radius, space, textOn, type } from '@/ui/theme';
import { Wheel } from '@/ui/Wheel';
import { type TenantStatus, tenantStatus } from '../core/tenantSwitch';
import { tenantMeta } from './tenantPages';

interface TenantRowProps {
  t: PlatformTenant;
  /** The tenant that is open now. */
  current: boolean;
  /** The tenant is being entered. */
  busy: boolean;
  /**
   * Holds for the whole list while a switch runs, so a row may be disabled without being busy.
   */
  disabled: boolean;
  accent: string;
  onPress: (tenant: PlatformTenant) => void;
}

/**
 * The right edge shows a single sign, and the wheel comes before the check, so a current row that
 * is busy shows the wheel. A tenant that isn't active is drawn faded but can still be pressed,
 * since only disabled blocks a press; its fading also takes the place of the pressed look.
 */
export function TenantRow({ t, current, busy, disabled, accent, onPress }: TenantRowProps) {
  const status = tenantStatus(t);
  return (
    <Pressable
      disabled={disabled}
      accessibilityRole="button"
      accessibilityLabel={`${t.name}, ${status.label}, ${t.branch_count} şube, ${t.user_count} kullanıcı`}
      accessibilityState={{ selected: current, busy }}
      // Browsers know no selected buttons, only pressed ones.
      aria-pressed={current}
      android_ripple={ripple}
      onPress={() => onPress(t)}
      style={({ pressed }) => [
        styles.row,
        current && { borderColor: alpha(accent, 0.55), backgroundColor: alpha(accent, 0.08) },
        t.active ? pressed && styles.pressed : styles.passive,
      ]}
    >
      <TenantLogo size={48} logoUrl={t.logo_url} initials={t.initials} color={t.primary_color} />
      <View style={styles.middle}>
        <Text style={type.bodyStrong} numberOfLines={2}>
          {t.name}
        </Text>
        <Text style={type.caption} numberOfLines={2}>
          {tenantMeta(t)}
        </Text>
        <View style={styles.facts}>
          <Pill {...status} />
          <Count icon={Store} text={`${formatNumber(t.branch_count)} şube`} />
          <Count icon={Users} text={`${formatNumber(t.user_count)} kullanıcı`} />
        </View>
      </View>
      {busy ? (
        <Wheel color={accent} />
      ) : current ? (
        <View style={[styles.check, { backgroundColor: accent }]}>
          <Check size={15} color={textOn(accent)} strokeWidth={3} />
        </View>
      ) : (
        <ChevronRight size={18} color={colors.textFaint} />
      )}
    </Pressable>
  );
}

/**
 * A constant, so that the rows share one object instead of making a new one at each render.
 */
const ripple = { color: alpha(colors.white, 0.06) };

/**
 * The icon is renamed because JSX takes only capitalised names for components.
 */
const Count = ({ icon: Icon, text }: { icon: LucideIcon; text: string }) => (
  <View style={styles.count}>
    <Icon size={13} color={colors.textSubtle} />
    <Text style={type.caption}>{text}</Text>
  </View>
);

/**
 * Any tone but 'good' gets the grey look. One colour makes both the fill, at 14 percent, and the
 * border, at 30.
 */
function Pill({ label, tone }: TenantStatus) {
  const good = tone === 'good';
  const color = good ? colors.success : '#a1a1aa';
  return (
    <View style={[styles.pill, { backgroundColor: alpha(color, 0.14), borderColor: alpha(color, 0.3) }]}>
      <Text numberOfLines={1} style={[styles.pillText, { color: good ? colors.success : colors.textMuted }]}>
        {label}
      </Text>
    </View>
  );
}

/**
 * The hidden overflow keeps the Android ripple within the rounded corners. The check is a circle
 * because its radius of 13 is half of its 26.
 */
const styles = StyleSheet.create({
  row: {
    ...layout.row,
    ...layout.card,
    gap: space.md,
    marginHorizontal: space.lg,
    marginBottom: space.sm,
    padding: space.md,
    borderRadius: radius.lg,
    overflow: 'hidden',
  },
  pressed: { opacity: 0.85 },
  passive: { opacity: 0.72 },
  middle: { flex: 1, minWidth: 0, gap: 2 },
  facts: { ...layout.row, flexWrap: 'wrap', columnGap: 9, rowGap: 3, marginTop: 4 },
  count: { ...layout.row, gap: 5 },
  check: { ...layout.centred, width: 26, height: 26, borderRadius: 13 },
  pill: { paddingHorizontal: 7, paddingVertical: 2, borderRadius: radius.pill, borderWidth: 1 },
  pillText: { fontSize: 11.5, fontWeight: '700' },
});
