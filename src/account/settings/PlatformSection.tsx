/*
 * Shows which business a platform owner has open, and lets them change or leave it. Both
 * components read tenantOverride from the session store, where null means that none is open and a
 * number is the id of the open one. Choosing takes place on /isletme-sec, while leaving runs the
 * change of useEnterTenant with null. Once the override is null, the leave row goes and
 * TenantButton falls back to its invitation to choose.
 */
import { router } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import { initials } from '@/api/formatters';
import { useSession } from '@/api/sessionStore';
import { useEnterTenant } from '@/business/core/tenantSwitch';
import { useAccent } from '@/ui/accent';
import { Building2, LogOut } from '@/ui/icons';
import { TenantLogo } from '@/ui/tenantLogos';
import { alpha, colors, layout, radius, type } from '@/ui/theme';
import { PlainButton, Row, Section } from '@/ui/uiKit';
import { tenantName } from './settingsTexts';

/** Which business a platform owner looks at. */
export function PlatformSection() {
  // The selector limits re-rendering to changes of this one value. It is compared with null below,
  // not tested for truth, because it is an id.
  const override = useSession(({ tenantOverride }) => tenantOverride);
  const leave = useEnterTenant();
  return (
    <Section
      title="Platform"
      footer="Seçili işletmenin özetini, şubelerini ve bildirimlerini görürsünüz. Sohbetleriniz değişmez."
    >
      <TenantButton />
      {override !== null && (
        <Row
          icon={<LogOut size={18} color={colors.text} />}
          title="Platform görünümüne dön"
          subtitle="İşletmeden çıkar; tüm işletmelerin bildirimleri görünür"
          onPress={() => leave.run(null)}
          last
        />
      )}
    </Section>
  );
}

/**
 * A null name switches the icon, the texts, the spoken label and the pill together. The line
 * underneath is drawn just when the leave row follows.
 */
function TenantButton() {
  const accent = useAccent();
  const { me, tenantCard: card, tenantOverride: open } = useSession();
  // The null test has to come first, since tenantName would otherwise return the name in `me` even
  // with nothing open. With 7 open and no name known, the result is "İşletme #7".
  const name = open === null ? null : tenantName(me, card, open);
  return (
    <PlainButton
      onPress={() => router.push('/isletme-sec')}
      aria-label={name === null ? 'İşletme seç' : `Geçerli işletme ${name}. İşletme değiştir`}
      style={[styles.row, open !== null && styles.line]}
      lit={alpha(colors.white, 0.04)}
    >
      {name === null ? (
        <View style={styles.noLogo}>
          <Building2 size={20} color={colors.textMuted} />
        </View>
      ) : (
        <TenantLogo
          logoUrl={card?.id === open ? card.logo_url : null}
          initials={card?.initials || initials(name)}
          color={me?.tenant?.brand?.primary ?? card?.primary_color}
          size={44}
        />
      )}
      <View style={styles.texts}>
        <Text style={type.caption}>{name === null ? 'İşletme seçilmedi' : 'Geçerli işletme'}</Text>
        <Text numberOfLines={2} style={type.bodyStrong}>
          {name ?? 'Özet için bir işletme seçin'}
        </Text>
      </View>
      <View style={[styles.pill, { backgroundColor: alpha(accent, 0.18) }]}>
        <Text style={[type.small, { color: accent, fontWeight: '700' }]}>{name === null ? 'Seç' : 'Değiştir'}</Text>
      </View>
    </PlainButton>
  );
}

/**
 * `noLogo` has the 44 points of TenantLogo, so the row keeps its layout when a business is opened.
 * As `texts` claims at least 110, the pill wraps to a second line on a narrow screen.
 */
const styles = StyleSheet.create({
  row: { ...layout.row, flexWrap: 'wrap', gap: 12, padding: 16 },
  line: { borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: colors.border },
  noLogo: { ...layout.centred, width: 44, height: 44, borderRadius: 12, backgroundColor: colors.surface3 },
  texts: { flex: 1, minWidth: 110, gap: 1 },
  pill: { paddingHorizontal: 12, paddingVertical: 6, borderRadius: radius.pill },
});
