import { useQuery } from '@tanstack/react-query';
import { useLocalSearchParams } from 'expo-router';
import { ScrollView, StyleSheet, View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import { errorMessage } from '@/api/errors';
import type { SpaceEvent } from '@/api/records/spaces';
import { shareText } from '@/services/shareText';
import { useChange } from '@/services/useChange';
import { Share2 } from '@/ui/icons';
import { colors, layout } from '@/ui/theme';
import { ErrorBanner, Header, IconButton, Skeleton } from '@/ui/uiKit';
import { BG } from '../core/spaceKit';
import { SK } from '../core/spaceRules';
import { Answers } from './Answers';
import { EventDetails } from './EventDetails';
import { eventText } from './eventRules';

/** A meeting of a space: when, where, who comes, and the user's answer. */
export default function EventScreen() {
  const id = Number(useLocalSearchParams<{ id: string }>().id);
  const { data, isError, error, refetch } = useQuery({
    queryKey: SK.event(id),
    queryFn: () => getApi().spaces.event(id),
    enabled: id > 0,
  });
  const event = data?.event;
  const share = useChange({
    send: (shown: SpaceEvent) => shareText(eventText(shown)),
    failure: 'Paylaşılamadı',
  });

  return (
    <View style={styles.screen}>
      <Header
        title={event ? `${event.space.name} · Buluşma` : ' '}
        right={
          <IconButton label="Paylaş" onPress={() => event && share.run(event)}>
            <Share2 size={20} color={colors.text} />
          </IconButton>
        }
      />
      {event ? (
        <>
          <ScrollView style={layout.fill} contentContainerStyle={styles.body}>
            <EventDetails event={event} />
          </ScrollView>
          <Answers event={event} />
        </>
      ) : isError ? (
        <ErrorBanner text={errorMessage(error)} onRetry={() => void refetch()} />
      ) : (
        <View role="status" accessibilityLiveRegion="polite" aria-label="Buluşma açılıyor" style={styles.body}>
          <Skeleton width="100%" height={70} radius={14} />
          <Skeleton width="100%" height={180} radius={16} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: BG },
  body: { gap: 18, paddingHorizontal: 16, paddingTop: 8, paddingBottom: 24 },
});
