import { useQuery } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { getApi } from '@/api/apiFactory';
import { UserX } from '@/ui/icons';
import { colors, layout } from '@/ui/theme';
import { EmptyState, ErrorBanner, Skeleton } from '@/ui/uiKit';
import { GRID_MAX, useColumn } from '../column';
import { communityErrorKind, communityErrorText } from '../communityErrors';
import { CK } from '../communityKeys';
import { BackToFeed, GridSkeleton } from '../placeholders';
import { ProfileBody } from './ProfileBody';
import { COVER_HEIGHT } from './ProfileCover';

const STALE_MS = 30_000;

interface ProfileViewProps {
  username: string;
  /** It is the settings tab: there is nothing to go back to, and the gear opens the account's settings. */
  asTab?: boolean;
  /** A header for what is shown when there is no profile. */
  chrome?: ReactNode;
}

/** A member's profile. */
export function ProfileView({ username, asTab = false, chrome }: ProfileViewProps) {
  const { top } = useSafeAreaInsets();
  const { data, error, refetch } = useQuery({
    queryKey: CK.user(username),
    queryFn: ({ signal }) => getApi().community.user(username, { signal }),
    staleTime: STALE_MS,
    enabled: username !== '',
  });

  // After a block the server does not show it any more; a bad line leaves what is there.
  const isGone = error !== null && communityErrorKind(error) === 'gone';
  if (data && !isGone) return <ProfileBody key={data.id} profile={data} refetch={refetch} asTab={asTab} />;
  if (!error) {
    return (
      <>
        {chrome}
        <ProfileSkeleton />
      </>
    );
  }
  return (
    <View style={[layout.fill, !chrome && { paddingTop: top }]}>
      {chrome}
      {isGone ? <NoProfile /> : <ErrorBanner text={communityErrorText(error)} onRetry={() => void refetch()} />}
    </View>
  );
}

const NoProfile = () => (
  <EmptyState
    icon={<UserX size={30} color={colors.textMuted} />}
    title="Kullanıcı bulunamadı"
    text="Bu profil yok, kapatılmış ya da sana görünmüyor."
    action={<BackToFeed />}
  />
);

function ProfileSkeleton() {
  const { width } = useColumn(GRID_MAX);
  return (
    <View style={styles.placeholder}>
      <Skeleton width={width} height={COVER_HEIGHT} radius={0} style={styles.cover} />
      <GridSkeleton width={width} rows={2} />
    </View>
  );
}

const styles = StyleSheet.create({
  placeholder: { alignItems: 'center' },
  cover: { marginBottom: 160 },
});
