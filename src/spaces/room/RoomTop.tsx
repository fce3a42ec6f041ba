import { ScrollView, StyleSheet, useWindowDimensions } from 'react-native';
import type { RoomView } from '@/api/records/spaces';
import { fadingFolds, sideways } from '@/platform/rowEnds';
import type { RoomTheme } from '../core/roomTheme';
import { ReplyCount, RoomBar, RoomFacts, RoomHeader } from './RoomHeader';
import { VoiceCard } from './VoiceCard';
import { WatchStrip } from './WatchStrip';
import { Widget, type WidgetProps } from './Widget';

/** Above an open keyboard, the messages get the room of everything pinned. A browser's window shrinks with it. */
const LOW = 480;
const LOW_SHARE = 0.8;

interface RoomTopProps extends Pick<WidgetProps, 'rulesCount' | 'onOpen' | 'onVote'> {
  v: RoomView;
  t: RoomTheme;
  inThread: boolean;
  /** Of the room's screen above the keyboard. */
  height: number;
}

/** What stands above the messages: the header, and in a room its cards. */
export function RoomTop({ v, t, inThread, height, rulesCount, onOpen, onVote }: RoomTopProps) {
  const window = useWindowDimensions();
  const { room, polls, voice, watch } = v;
  if (inThread) {
    return (
      <RoomBar v={v} t={t}>
        <ReplyCount v={v} t={t} />
      </RoomBar>
    );
  }
  if (height < Math.max(LOW, LOW_SHARE * window.height)) {
    return (
      <RoomBar v={v} t={t}>
        <RoomFacts v={v} t={t} />
      </RoomBar>
    );
  }
  return (
    <>
      <RoomHeader v={v} t={t} />
      <ScrollView keyboardShouldPersistTaps="handled" nestedScrollEnabled {...fadingFolds} style={styles.cards}>
        {room.widgets.length > 0 && (
          <ScrollView keyboardShouldPersistTaps="handled" {...sideways} contentContainerStyle={styles.widgets}>
            {room.widgets.map((widget) => (
              <Widget
                key={widget.type}
                w={widget}
                t={t}
                polls={polls}
                rulesCount={rulesCount}
                onOpen={onOpen}
                onVote={onVote}
              />
            ))}
          </ScrollView>
        )}
        {room.format === 'voice' && <VoiceCard rid={room.id} name={room.name} voice={voice} t={t} />}
        {watch ? <WatchStrip rid={room.id} name={room.name} watch={watch} t={t} /> : null}
      </ScrollView>
    </>
  );
}

const styles = StyleSheet.create({
  // They shrink where the messages need the room.
  cards: { flexGrow: 0, flexShrink: 1 },
  widgets: { gap: 8, paddingHorizontal: 12, paddingTop: 8 },
});
