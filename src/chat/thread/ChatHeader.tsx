/*
 * Renders the bar at the top of a conversation: back, the tappable name with its status, the call
 * buttons and the menu. Stable facts about the conversation come in `facts`, while `thread` brings
 * what changes live, such as presence, typing and pins; `row` fills in while `thread.detail` lacks
 * a value. The component keeps no state of its own. Navigation, reporting and calls start here
 * directly, whereas search, summary and pins are handed back to the parent through callbacks.
 */
import { router } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { openReport } from '@/account/core/reportTarget';
import { formatLastSeen } from '@/api/formatters';
import type { CallKind, ConversationSummary } from '@/api/records/chat';
import { withCalls, withGroupCalls } from '@/calls/core/loadCalls';
import { disappearLabel } from '@/chat/engine/conversations/chatOptions';
import { typingText } from '@/chat/engine/messages/chatListItems';
import type { ThreadState } from '@/chat/engine/threads/threadState';
import { safeBack } from '@/services/backNavigation';
import { useNow } from '@/services/useNow';
import { type ActionSheetOption, actionSheet } from '@/ui/actionSheets';
import { Avatar, avatarKindFor } from '@/ui/avatars';
import { BadgeRow, VerifiedSeal } from '@/ui/badges/badgeGlyphs';
import {
  CalendarClock,
  ChevronLeft,
  EllipsisVertical,
  Flag,
  Images,
  Info,
  Phone,
  Pin,
  Search,
  Sparkles,
  Timer,
  Video,
} from '@/ui/icons';
import { alpha, colors, layout, radius, type } from '@/ui/theme';
import { haptic, IconButton, PlainButton } from '@/ui/uiKit';
import { TypingDots } from './TypingDots';
import type { ThreadFacts } from './threadFacts';

/**
 * `accent` colours only the typing line. The three callbacks are reached from the menu alone:
 * `onSummary` needs `facts.kioUsable`, and `onPins` needs `isPro` and at least one pin.
 */
interface ChatHeaderProps {
  conversationId: number;
  facts: ThreadFacts;
  /**
   * May be undefined. It backs up `detail` for the subtitle and the seal, and the seal shows as
   * soon as either of the two says verified.
   */
  row: ConversationSummary | undefined;
  thread: Pick<ThreadState, 'detail' | 'presence' | 'typing' | 'pins'>;
  /** The server offers the advanced features. */
  isPro: boolean;
  accent: string;
  onSearch(): void;
  onSummary(): void;
  onPins(): void;
}

export function ChatHeader(props: ChatHeaderProps) {
  // The whole `props` object is kept as well, because the menu is built from it at the moment of
  // the press and so shows the scheduled and pinned counts of the latest render.
  const { conversationId, facts, row, thread, accent } = props;
  const { detail, presence } = thread;
  const { top } = useSafeAreaInsets();
  const { name, kind, disappearSeconds } = facts;
  // Route parameters are texts, so the numeric id is converted first.
  const params = { id: String(conversationId) };

  return (
    <View style={[styles.bar, { paddingTop: top + 6 }]}>
      <IconButton label="Geri" onPress={safeBack}>
        <ChevronLeft size={26} color={colors.text} />
      </IconButton>
      <PlainButton
        onPress={() => router.push({ pathname: '/sohbet-bilgi/[id]', params })}
        aria-label={`${name} sohbet bilgisi`}
        style={styles.face}
        lit={alpha(colors.white, 0.06)}
      >
        <Avatar
          uri={facts.avatar}
          name={name}
          kind={avatarKindFor(kind)}
          seed={facts.peerId ?? conversationId}
          size={40}
          online={presence?.online === true}
        />
        <View style={layout.fill}>
          <View style={styles.titleLine}>
            <Text numberOfLines={1} style={styles.title}>
              {name || ' '}
            </Text>
            {detail?.verified || row?.verified ? (
              <VerifiedSeal size={14} />
            ) : (
              <View style={styles.badges}>
                <View style={styles.start} />
                <BadgeRow badges={detail?.badges} size={13} max={2} />
              </View>
            )}
            {disappearSeconds !== 0 && (
              <View accessible role="img" aria-label={`Kaybolan mesajlar: ${disappearLabel(disappearSeconds)}`}>
                <Timer size={13} color={colors.textSubtle} />
              </View>
            )}
          </View>
          <StatusLine facts={facts} row={row} thread={thread} accent={accent} />
        </View>
      </PlainButton>
      <CallButtons conversationId={conversationId} facts={facts} />
      <IconButton label="Diğer seçenekler" onPress={() => showMenu(props)}>
        <EllipsisVertical size={21} color={colors.text} />
      </IconButton>
    </View>
  );
}

/**
 * Chooses one line by priority. Outside direct-like conversations typing comes first, then the
 * subtitle. In direct-like ones known presence comes first, typing without presence blanks the
 * line, and the subtitle is left for the rest.
 */
function StatusLine({ facts, row, thread, accent }: Pick<ChatHeaderProps, 'facts' | 'row' | 'thread' | 'accent'>) {
  const { detail, presence, typing } = thread;
  // This hook has to stay above the early return below. Were it called after it, the number of
  // hooks would change whenever somebody starts typing, which React does not allow.
  const lastSeen = useNow(() => formatLastSeen(presence));
  if (!facts.directLike && typing.length) {
    return (
      <View style={styles.typing}>
        <TypingDots color={accent} />
        <Text numberOfLines={1} style={[styles.status, styles.typingText, { color: accent }]}>
          {typingText(typing)}
        </Text>
      </View>
    );
  }
  // `??` passes over null and undefined only, so an empty subtitle in `detail` is kept and does
  // not fall back to `row`.
  const subtitle = detail?.subtitle ?? row?.subtitle ?? '';
  let text = facts.self ? 'Yalnızca sen görürsün' : subtitle;
  // Presence replaces even the text for a conversation with oneself. If `formatLastSeen` gives an
  // empty text, the subtitle of `detail` is used, but not the one of `row`. Since this test comes
  // first, a peer who is typing and whose presence is known still has that presence shown here.
  if (facts.directLike && presence) text = lastSeen || (detail?.subtitle ?? '');
  // The typing dots at the end of the list show it.
  else if (facts.directLike && typing.length) text = '';
  // Presence alone is not enough: in a group the line holds the subtitle, which must not take the
  // online colour.
  const isOnline = facts.directLike && presence?.online === true;
  return (
    <Text numberOfLines={1} style={[styles.status, isOnline && styles.online]}>
      {text}
    </Text>
  );
}

/**
 * Shows a video and an audio button for either a group call or a call to one person, and nothing
 * if neither is possible. Where both flags are set, the group call wins in the labels as well as
 * in the action.
 */
function CallButtons({ conversationId, facts }: Pick<ChatHeaderProps, 'conversationId' | 'facts'>) {
  const { name, avatar, peerId, kind, canCallGroup, canCallPerson } = facts;
  if (!canCallGroup && !canCallPerson) return null;
  // Both buttons share this function and differ only in `media`. The call code is reached through
  // `withGroupCalls` or `withCalls`, which hand over the object to call, so nothing here may
  // expect the call to have begun when the function returns.
  const call = (media: CallKind) => {
    haptic.medium();
    if (canCallGroup) withGroupCalls((groupCalls) => groupCalls.join(conversationId, media, name));
    else {
      // A group is joined by conversation and name, but a call to a person also needs the peer's
      // data. A missing `peerId` becomes 0.
      const peer = { id: peerId ?? 0, name, avatar, mirelo: kind === 'support' };
      withCalls((calls) => calls.start(conversationId, media, peer));
    }
  };
  return (
    <>
      <IconButton label={canCallGroup ? 'Görüntülü grup araması' : 'Görüntülü ara'} onPress={() => call('video')}>
        <Video size={21} color={colors.text} />
      </IconButton>
      <IconButton label={canCallGroup ? 'Sesli grup araması' : 'Sesli ara'} onPress={() => call('audio')}>
        <Phone size={19} color={colors.text} />
      </IconButton>
    </>
  );
}

/**
 * Builds the menu anew at each press. Rows stand in the order in which they are listed, and those
 * that do not apply leave `false` or `null` in their place.
 */
function showMenu({ conversationId, facts, thread, isPro, onSearch, onSummary, onPins }: ChatHeaderProps): void {
  const id = String(conversationId);
  // Until `detail` is loaded the count is 0 and the label carries no number. With 3 scheduled
  // messages it ends in "(3)".
  const scheduled = thread.detail?.scheduled_count ?? 0;
  // Taken out as a constant so that the null check on the row below still holds inside its
  // `onPress`. TypeScript drops such a narrowing of `facts.reportTarget` within a callback.
  const { reportTarget } = facts;
  const rows: (ActionSheetOption | false | null)[] = [
    { label: 'Sohbette ara', icon: Search, onPress: onSearch },
    isPro && {
      label: 'Medya, belgeler ve bağlantılar',
      icon: Images,
      onPress: () => router.push({ pathname: '/sohbet-medya/[id]', params: { id } }),
    },
    facts.kioUsable && { label: 'Kio ile özetle', icon: Sparkles, onPress: onSummary },
    isPro && {
      label: scheduled > 0 ? `Zamanlanmış mesajlar (${scheduled})` : 'Zamanlanmış mesajlar',
      icon: CalendarClock,
      // This path has no `[id]` segment, so the conversation travels as the parameter `conv`.
      onPress: () => router.push({ pathname: '/zamanlanmis', params: { conv: id } }),
    },
    isPro &&
      thread.pins.length > 0 && {
        label: `Sabitlenenler (${thread.pins.length})`,
        icon: Pin,
        onPress: onPins,
      },
    {
      label: 'Sohbet bilgisi ve ayarlar',
      icon: Info,
      onPress: () => router.push({ pathname: '/sohbet-bilgi/[id]', params: { id } }),
    },
    reportTarget && {
      label: 'Bildir',
      icon: Flag,
      destructive: true,
      onPress: () => openReport(reportTarget),
    },
  ];
  // Both values must be filtered out: `isPro &&` leaves `false`, a missing report target leaves
  // `null`.
  actionSheet.show({ title: facts.name, options: rows.filter((row) => row !== false && row !== null) });
}

/** What sets the top of a conversation apart from its backdrop. */
export const headerLook = {
  backgroundColor: 'rgba(13,13,17,0.86)',
  borderBottomWidth: StyleSheet.hairlineWidth,
  borderBottomColor: colors.borderStrong,
} as const;

/**
 * The badges shrink 1e7 times as readily as the title, so they give up their room before the name
 * is cut. `start` keeps the first line occupied at 18 high. A badge row that no longer fits beside
 * it wraps to a line beginning at 18, which the box of height 18 hides completely instead of
 * cutting a badge in half.
 */
const styles = StyleSheet.create({
  bar: { ...headerLook, ...layout.row, paddingHorizontal: 6, paddingBottom: 8 },
  face: { ...layout.row, flex: 1, minWidth: 0, gap: 10, minHeight: 48, paddingHorizontal: 4, borderRadius: radius.md },
  titleLine: { ...layout.row, gap: 5 },
  title: { ...type.heading, fontSize: 16.5, flexShrink: 1 },
  // Where the name needs their room, the badges go to a second line, which is not seen.
  badges: { flexShrink: 1e7, flexDirection: 'row', flexWrap: 'wrap', height: 18, overflow: 'hidden' },
  start: { width: 1, height: 18 },
  status: { ...type.caption, fontSize: 12.5, color: colors.textMuted },
  online: { color: colors.online },
  typing: { ...layout.row, gap: 6 },
  typingText: { flexShrink: 1 },
});
