import { router, useLocalSearchParams } from 'expo-router';
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import type { WatchConfig } from '@/api/records/chat';
import { useChatConfig } from '@/chat/engine/config/chatConfigQuery';
import { toast } from '@/services/toastStore';
import { MonitorPlay, Play } from '@/ui/icons';
import { colors, layout, type } from '@/ui/theme';
import { Button, EmptyState, Header, LoadingWheel } from '@/ui/uiKit';
import { useWatchConfig, webViewAvailable } from './core/watchAvailability';
import { setMini, useConvWatch } from './core/watchStore';
import { UpdateRequiredCard } from './player/UpdateRequiredCard';
import { type StartMode, StartSheet } from './screen/StartSheet';
import { useSubmitLink } from './screen/useSubmitLink';
import { useWatchFacts, type WatchFacts } from './screen/useWatchFacts';
import { useFilmAway, useSessionEnd, useWatchLife } from './screen/useWatchLife';
import { WatchStage } from './screen/WatchStage';

const SHEET_DELAY_MS = 120;

/** Joins what a conversation, or a room of a space, is watching, or begins to watch something. */
export default function WatchScreen() {
  const { id, ad = '', yeni } = useLocalSearchParams<{ id: string; ad?: string; yeni?: string }>();
  return <WatchPlace key={id} conv={Number(id)} name={ad} startsNew={yeni === '1'} />;
}

interface WatchPlaceProps {
  /** The conversation's id, or minus the id of a space room. */
  conv: number;
  /** Of the room. */
  name: string;
  startsNew: boolean;
}

function WatchPlace({ conv, name, startsNew }: WatchPlaceProps) {
  const facts = useWatchFacts(conv, name);
  const refusal = useWatchLife(conv);
  const isAway = useFilmAway(conv);
  const config = useWatchConfig();
  const isLoading = useChatConfig().isLoading;
  const [canShow] = useState(webViewAvailable);
  if (config && canShow) return <Watching {...{ facts, config, refusal, isAway, startsNew }} />;
  return (
    <View style={layout.screen}>
      <Header title="Birlikte İzle" subtitle={facts.title} />
      {config ? <UpdateRequiredCard /> : isLoading ? <LoadingWheel /> : <NotOffered />}
    </View>
  );
}

const NotOffered = () => (
  <EmptyState
    icon={<MonitorPlay size={28} color={colors.textMuted} />}
    title="Birlikte İzle kullanılamıyor"
    text="Bu sunucu henüz Birlikte İzle'yi desteklemiyor."
  />
);

interface WatchingProps {
  facts: WatchFacts;
  config: WatchConfig;
  refusal: ReturnType<typeof useWatchLife>;
  /** The film plays elsewhere. */
  isAway: boolean;
  startsNew: boolean;
}

function Watching({ facts, config, refusal, isAway, startsNew }: WatchingProps) {
  const { conv, isRoom, title } = facts;
  const mayStart = facts.mayStart && !refusal;
  const { session } = useConvWatch(conv);
  const endsMyself = useSessionEnd(conv);
  // A sheet that closes keeps its texts.
  const [sheet, setSheet] = useState<{ open: boolean; mode: StartMode }>({ open: false, mode: 'start' });
  const openSheet = (mode: StartMode) => setSheet((now) => (now.open ? now : { open: true, mode }));
  const closeSheet = () => setSheet((now) => ({ ...now, open: false }));
  const submit = useSubmitLink(conv, sheet.mode, closeSheet);

  const begin = useEffectEvent(() => {
    if (session) {
      const place = isRoom ? 'odadaki' : 'sohbetteki';
      toast.info('Birlikte İzle zaten sürüyor', `Bu ${place} oturuma katıldınız.`);
      return;
    }
    const timer = setTimeout(() => mayStart && openSheet('start'), SHEET_DELAY_MS);
    return () => clearTimeout(timer);
  });
  const begins = startsNew && refusal !== undefined;
  useEffect(() => (begins ? begin() : undefined), [begins]);

  const minimise = () => {
    setMini(conv);
    if (router.canGoBack()) router.back();
    else if (isRoom) router.replace({ pathname: '/alan/oda/[id]', params: { id: String(-conv) } });
    else router.replace({ pathname: '/sohbet/[id]', params: { id: String(conv) } });
  };
  return (
    <View style={layout.screen}>
      {session ? (
        <WatchStage
          key={session.id}
          facts={facts}
          session={session}
          config={config}
          isAway={isAway}
          openSheet={openSheet}
          onMinimise={minimise}
          endsMyself={endsMyself}
        />
      ) : (
        <>
          <Header title="Birlikte İzle" subtitle={title} />
          {refusal === undefined ? (
            <LoadingWheel />
          ) : (
            <NoFilm reason={refusal} onStart={mayStart ? () => openSheet('start') : undefined} />
          )}
        </>
      )}
      <StartSheet {...sheet} conv={conv} onClose={closeSheet} onSubmit={submit} />
    </View>
  );
}

function NoFilm({ reason, onStart }: { reason: string | null; onStart: (() => void) | undefined }) {
  const { width, height } = useWindowDimensions();
  return (
    <>
      <View style={[styles.noFilm, { minHeight: Math.min(Math.round((width * 9) / 16), 0.6 * height) }]}>
        <MonitorPlay size={32} color={colors.textMuted} />
        <Text style={styles.noFilmText}>{reason ?? 'Şu anda birlikte izlenen bir video yok.'}</Text>
      </View>
      {onStart && (
        <Button
          title="Video seç"
          icon={<Play size={18} color={colors.white} />}
          onPress={onStart}
          style={styles.start}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  noFilm: { ...layout.centred, gap: 12, padding: 16, backgroundColor: colors.black },
  noFilmText: { ...type.small, textAlign: 'center' },
  start: { margin: 16 },
});
