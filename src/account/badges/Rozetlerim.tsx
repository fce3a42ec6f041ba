/*
 * Loads the user's badges and hands them to the editor. While nothing has arrived it shows a
 * skeleton; if loading fails with nothing cached, it falls back to the badges in the user's
 * profile, which can be looked at but not arranged.
 */
import { useQuery } from '@tanstack/react-query';
import { ScrollView, StyleSheet, View } from 'react-native';
import { errorMessage, getApi } from '@/api/apiFactory';
import { ApiError } from '@/api/errors';
import { BadgeRow } from '@/ui/badges/badgeGlyphs';
import { MY_BADGES_KEY } from '@/ui/badges/badgeSheetStore';
import { layout, space } from '@/ui/theme';
import { ErrorBanner, Header, ListSkeleton } from '@/ui/uiKit';
import { useMyProfile } from '../core/ownProfile';
import { BadgeEditor } from './BadgeEditor';

/**
 * Counts repeats, not requests: failures 0 and 1 are tried again and 2 is not, which makes three
 * requests in all.
 */
const RETRIES = 2;
/**
 * A 404 is an answer that repeating will not change, so it is reported at once.
 */
const isUnknownThere = (error: Error) => error instanceof ApiError && error.status === 404;

/** The user's badges, and which of them others see. */
export default function Rozetlerim() {
  const { data, error, refetch } = useQuery({
    queryKey: MY_BADGES_KEY,
    queryFn: () => getApi().myBadges(),
    retry: (failures, reason) => !isUnknownThere(reason) && failures < RETRIES,
  });
  // Data from an earlier load outweighs an error, so a failed refetch does not take the editor
  // away from somebody in the middle of a change.
  const isMissing = error !== null && !data;
  const profile = useMyProfile(isMissing).data;
  return (
    <View style={layout.screen}>
      <Header title="Rozetlerim" subtitle={data && `${data.badges.length} rozet`} />
      {data && <BadgeEditor mine={data} />}
      {!data && !error && <ListSkeleton rows={5} />}
      {isMissing && (
        <ScrollView>
          <ErrorBanner
            text={profile ? 'Vitrin ve rozet kataloğu sunucu güncellendiğinde açılacak.' : errorMessage(error)}
            onRetry={() => void refetch()}
          />
          <View style={styles.row}>
            <BadgeRow badges={profile?.badges} size={28} max={20} interactive />
          </View>
        </ScrollView>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { paddingHorizontal: space.lg, flexWrap: 'wrap', flexDirection: 'row' },
});
