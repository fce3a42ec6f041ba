/*
 * Shows the account's notification topics as cards and passes each switch on to be saved. The
 * topics come from one query whose key contains the chosen tenant, and everything drawn here
 * follows from its data and error. The phone's own permission is read separately and only adds a
 * warning on top: the topics can be changed without it, since they belong to the account.
 */
import { useQuery } from '@tanstack/react-query';
import { RefreshControl, ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { getApi } from '@/api/apiFactory';
import type { NotificationChannelKey } from '@/api/records/business';
import { useSession } from '@/api/sessionStore';
import { ModuleGate, QueryError } from '@/business/core/biz';
import { MireloNative } from '@/platform/mireloNative';
import { useAccent } from '@/ui/accent';
import { BellOff } from '@/ui/icons';
import { colors, layout, radius, space, type } from '@/ui/theme';
import { Button, Header, haptic, Skeleton } from '@/ui/uiKit';
import { usePullToRefresh } from '@/ui/usePullToRefresh';
import { CategoryCard } from './CategoryCard';
import { openPhoneSettings, usePhoneSetting } from './phoneSettings';
import { chooseTopic, topicsKey } from './topicChoices';

/**
 * Five minutes: within that time, opening the screen again uses the cached topics.
 */
const FRESH_MS = 300_000;
const SAVED = 'Ayarlar hesabınıza kaydedilir ve tüm cihazlarınızda geçerlidir.';

/** Which topics the account wants to hear of, and where. */
export default function BildirimAyarlari() {
  return (
    <View style={layout.screen}>
      <Header title="Bildirim ayarları" subtitle="Hangi konularda haber almak istersiniz?" />
      <ModuleGate allowed={() => true}>
        <Topics />
      </ModuleGate>
    </View>
  );
}

/**
 * Data goes before error: if a later fetch fails, the cards already loaded stay. Placeholders show
 * only while there is neither, and the error with its retry only when nothing was ever loaded.
 */
function Topics() {
  const accent = useAccent();
  const { bottom } = useSafeAreaInsets();
  // Part of the query key, so a change of tenant reads another cache entry instead of showing the
  // topics of the one before.
  const tenant = useSession((session) => session.tenantOverride);
  // The function itself is handed over, not its result, so that the hook can call it.
  const notifies = usePhoneSetting(MireloNative.areNotificationsEnabled);
  const { data, error, refetch } = useQuery({
    queryKey: topicsKey(tenant),
    queryFn: () => getApi().notificationSettings(),
    staleTime: FRESH_MS,
  });
  // Pulling down fetches at once, even while the data still counts as fresh.
  const pull = usePullToRefresh(() => [refetch()]);
  // The screen keeps no copy of the choice and does not wait for it to be saved. Since the promise
  // is dropped, `chooseTopic` has to deal with its own failures.
  const toggle = (topic: string, field: NotificationChannelKey, value: boolean) => {
    haptic.select();
    void chooseTopic(topic, field, value);
  };
  // The foot line appears only with data. Without an `updated_at` it also says that the default
  // settings are in use.
  return (
    <ScrollView
      refreshControl={<RefreshControl {...pull} />}
      contentContainerStyle={[styles.content, { paddingBottom: bottom + space.xxl }]}
    >
      {!notifies && <NoPermission />}
      {!data && !error && [0, 1, 2, 3].map((key) => <Skeleton key={key} height={170} radius={radius.lg} />)}
      {!data && error && <QueryError error={error} onRetry={() => void refetch()} />}
      {data?.categories.map((topic) => (
        <CategoryCard key={topic.key} c={topic} accent={accent} onToggle={toggle} />
      ))}
      {data && (
        <Text style={styles.foot}>{data.updated_at ? SAVED : `${SAVED} Şu an varsayılan ayarlar kullanılıyor.`}</Text>
      )}
    </ScrollView>
  );
}

/** Whatever is chosen below, the phone itself shows nothing. */
const NoPermission = () => (
  <View role="alert" accessibilityLiveRegion="polite" style={styles.warning}>
    <BellOff size={20} color={colors.warning} />
    <View style={styles.warningTexts}>
      <Text style={type.bodyStrong}>Telefon bildirimleri kapalı</Text>
      <Text style={type.small}>Aşağıdaki ayarlar açık olsa da Android izni olmadan bildirim görünmez.</Text>
    </View>
    <Button
      title="Aç"
      size="md"
      variant="secondary"
      onPress={() => openPhoneSettings(() => MireloNative.openNotificationSettings())}
    />
  </View>
);

/**
 * The warning may wrap, and its texts keep a width of at least 140. Where icon, texts and button
 * do not fit side by side, the button moves to the next line instead of squeezing the words.
 */
const styles = StyleSheet.create({
  content: { flexGrow: 1, gap: space.md, padding: space.lg },
  foot: { ...type.caption, textAlign: 'center', paddingHorizontal: space.md },
  warning: {
    ...layout.row,
    flexWrap: 'wrap',
    gap: space.md,
    padding: space.lg,
    borderRadius: radius.lg,
    backgroundColor: colors.warningSoft,
  },
  warningTexts: { flex: 1, minWidth: 140, gap: 2 },
});
