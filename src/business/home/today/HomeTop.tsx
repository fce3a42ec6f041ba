/*
 * Draws the head of the home screen in three independent pieces: date and greeting with bell and
 * profile button, the row that names the current business, and the chips for branch and shift.
 * Each piece reads the session, the branch store and the queries for itself, so a parent passes no
 * more than an accent colour. Choosing a business or a branch is handed on to a route or to
 * `pickBranch`; the pieces then follow what the session, store and queries say.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { router } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import { greeting, initials, trUpper } from '@/api/formatters';
import { useSession } from '@/api/sessionStore';
import { FitText } from '@/platform/fitText';
import { useNow } from '@/services/useNow';
import { ArrowLeftRight, Bell, Building2, ChevronDown } from '@/ui/icons';
import { useLargeLetters } from '@/ui/largeLetters';
import { MireloLogo } from '@/ui/logo';
import { TenantLogo } from '@/ui/tenantLogos';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { IconButton, PlainButton } from '@/ui/uiKit';
import { useBizBranch, useBranches, useForgetForeignBranch, useUnreadNotifications } from '../../core/bizHooks';
import { pickBranch } from '../../core/pickBranch';
import { branchChip, shiftChip } from './homeFacts';
import { dayLabel } from './homeForecasts';
import { useHomeSwitches, useSummary } from './homeQueries';

/**
 * Nine unread show as "9" and twelve as "9+", since the badge is small. The spoken label of the
 * bell keeps the full number.
 */
const MOST_ON_BELL = 9;

/**
 * This and `hello` stand outside the component, so `useNow` gets the same function on every
 * render. Neither uses an argument; the day and the greeting are worked out by the helpers they
 * call.
 */
const today = () => trUpper(dayLabel());
const hello = () => greeting();

export function TopRow() {
  // Empty until the account is there. The greeting then stands without a name, and the logo takes
  // the place of the initials.
  const name = useSession(({ me }) => me?.user.name.trim() ?? '');
  // While this is off the bell is not mounted, so this row does not ask for the unread count
  // either.
  const { dashboard } = useHomeSwitches();
  const date = useNow(today);
  const greets = useNow(hello);
  // Relies on the name being trimmed: a space in front would make the first piece empty. For an
  // empty name the split gives one empty string, which counts as no name below.
  const firstName = name.split(/\s+/)[0];
  return (
    <View style={styles.top}>
      <View style={styles.fill}>
        <Text style={type.label}>{date}</Text>
        <FitText role="heading" maxFontSizeMultiplier={1.5} style={type.display}>
          {firstName ? `${greets}, ${firstName}` : greets}
        </FitText>
      </View>
      {dashboard && <BellButton />}
      <PlainButton
        accessibilityLabel="Profil ve ayarlar"
        hitSlop={6}
        onPress={() => router.navigate('/ayarlar')}
        fade={0.8}
      >
        <LinearGradient colors={['#8b5cf6', '#ec4899']} start={{ x: 0, y: 0 }} end={{ x: 1, y: 1 }} style={styles.ring}>
          <View style={styles.face}>
            {name ? (
              <Text allowFontScaling={false} style={styles.initials}>
                {initials(name)}
              </Text>
            ) : (
              <MireloLogo size={20} />
            )}
          </View>
        </LinearGradient>
      </PlainButton>
    </View>
  );
}

/**
 * A component of its own, because a hook may not be called conditionally: the count is read only
 * while the bell is shown.
 */
function BellButton() {
  // Counts as 0 until the answer comes, so neither the badge nor the word "yeni" appears too
  // early.
  const { data: unread = 0 } = useUnreadNotifications();
  return (
    <View>
      <IconButton
        label={unread > 0 ? `Bildirimler, ${unread} yeni` : 'Bildirimler'}
        tint={alpha(colors.white, 0.06)}
        size={42}
        onPress={() => router.navigate('/bildirimler')}
      >
        <Bell size={20} color={colors.text} />
      </IconButton>
      {unread > 0 && (
        <View style={styles.badge}>
          <Text allowFontScaling={false} style={styles.count}>
            {unread > MOST_ON_BELL ? `${MOST_ON_BELL}+` : unread}
          </Text>
        </View>
      )}
    </View>
  );
}

/** Tells a platform owner whose business is on screen. */
export function TenantSwitcher({ accent }: { accent: string }) {
  // The id of the business being worked in, or null when none is chosen. The two lookups below
  // accept only a record with this id.
  const open = useSession((session) => session.tenantOverride);
  // While another business is being entered, the account still names the one before.
  const tenant = useSession(({ me }) => (me?.tenant?.id === open ? me.tenant : null));
  const large = useLargeLetters();
  // Held to the same id, so the card of another business cannot lend its name, logo or colour.
  const card = useSession(({ tenantCard }) => (tenantCard?.id === open ? tenantCard : null));
  // The account's name comes first, then the card's, then the number: id 12 with neither at hand
  // reads "İşletme #12". `||` also passes over an empty name, which `??` would keep.
  const name = tenant?.name || card?.name || (open === null ? '' : `İşletme #${open}`);
  // With no business chosen the name is empty, so icon, text and spoken label all turn into an
  // invitation to choose one.
  return (
    <PlainButton
      accessibilityLabel={open === null ? 'İşletme seç' : `Geçerli işletme ${name}. İşletme değiştir`}
      onPress={() => router.push('/isletme-sec')}
      style={[styles.tenant, large && styles.wrap]}
      fade={0.8}
    >
      {open === null ? (
        <Building2 size={20} color={colors.textMuted} />
      ) : (
        <TenantLogo
          size={26}
          logoUrl={card?.logo_url}
          initials={card?.initials || initials(name)}
          color={tenant?.brand.primary || card?.primary_color}
        />
      )}
      <Text style={[type.bodyStrong, large ? styles.ownLine : styles.fill]} numberOfLines={2}>
        {name || 'İşletme seçilmedi'}
      </Text>
      <ArrowLeftRight size={15} color={accent} />
      <Text style={[styles.change, { color: accent }]}>{open === null ? 'İşletme seç' : 'İşletme değiştir'}</Text>
    </PlainButton>
  );
}

/** Whose figures these are, and whether the day is open. */
export function HomeChips() {
  // The shift chip depends on this alone: it appears only once a summary has come that carries a
  // shift.
  const { data: summary } = useSummary();
  const { data: list } = useBranches();
  const own = useSession(({ me }) => me?.branch?.name);
  // The branch picked on this phone. `branchChip` gets it beside the branch named in the summary
  // and the account's own one, and makes one text of them.
  const selected = useBizBranch(({ branch }) => branch);
  // Called on every render, as a hook must be, so it also receives undefined while the list is
  // loading.
  useForgetForeignBranch(list);
  // Compared with `true`, so a list that has not come yet counts as no. The chip is then a plain
  // label without an arrow, and `pickBranch` is not reached without a list.
  const canSwitch = list?.can_switch === true;

  return (
    <View style={styles.chips}>
      <PlainButton
        accessibilityLabel="Şube seç"
        disabled={!canSwitch}
        hitSlop={6}
        onPress={() => pickBranch(list)}
        style={styles.chip}
        fade={0.8}
      >
        <View style={styles.dot} />
        <Text style={styles.chipText} numberOfLines={2}>
          {branchChip({ shown: summary?.branch?.name, selected, canSwitch, own })}
        </Text>
        {canSwitch && <ChevronDown size={15} color={colors.textMuted} />}
      </PlainButton>
      {summary?.shift && (
        <View style={styles.chip}>
          <Text style={[styles.chipText, styles.muted]} numberOfLines={2}>
            {shiftChip(summary.shift)}
          </Text>
        </View>
      )}
    </View>
  );
}

/**
 * The ring is 44 wide with a padding of 2, which leaves a face of 40; its radius of 20 makes that
 * a circle with a thin coloured edge. The badge lies over the bell and takes no touches, so a tap
 * on it still reaches the button.
 */
const styles = StyleSheet.create({
  fill: { flex: 1, minWidth: 0 },
  top: { ...layout.row, gap: space.md },
  ring: { width: 44, height: 44, borderRadius: 22, padding: 2 },
  face: { ...layout.centred, flex: 1, borderRadius: 20, backgroundColor: colors.bg },
  initials: { color: colors.text, fontSize: 14, fontWeight: '700' },
  badge: {
    ...layout.centred,
    position: 'absolute',
    top: -3,
    right: -3,
    minWidth: 19,
    height: 19,
    paddingHorizontal: 4,
    borderRadius: 10,
    borderWidth: 2,
    borderColor: colors.bg,
    backgroundColor: colors.danger,
    pointerEvents: 'none',
  },
  count: { color: colors.white, fontSize: 10, fontWeight: '800' },
  tenant: {
    ...layout.row,
    ...layout.card,
    minHeight: 48,
    gap: space.sm,
    paddingHorizontal: space.md,
    paddingVertical: space.sm,
    borderRadius: radius.md,
  },
  wrap: { flexWrap: 'wrap' },
  ownLine: { flexBasis: '80%', flexGrow: 1 },
  change: { ...type.small, fontWeight: '600', flexShrink: 1 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  chip: {
    ...layout.row,
    minHeight: 34,
    maxWidth: '100%',
    gap: 7,
    paddingHorizontal: 12,
    paddingVertical: 4,
    borderRadius: radius.pill,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: alpha(colors.white, 0.04),
  },
  dot: { width: 7, height: 7, borderRadius: 4, backgroundColor: colors.online },
  chipText: { flexShrink: 1, color: colors.text, fontSize: 13.5, fontWeight: '600' },
  muted: { color: colors.textMuted, fontWeight: '500' },
});
