/*
 * Draws a message request and carries out the user's answer to it. A request that the user sent
 * offers only to be withdrawn, while a received one can be accepted, declined, declined with a
 * block, or reported. After a change the cached lists are loaded again, and the card goes away
 * when its request is no longer among them. When a change fails, the requests are fetched again,
 * since the reason may be that this one is gone.
 */
import { useNavigation } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import { openReport } from '@/account/core/reportTarget';
import { getApi } from '@/api/apiFactory';
import { handleLine } from '@/api/displayNames';
import { formatRelative, inOneLine } from '@/api/formatters';
import type { MessageRequest } from '@/api/records/people';
import { queryClient } from '@/api/serverCache';
import { chatKeys } from '@/chat/engine/chatKeys';
import { refreshConversations, useChatCounts } from '@/chat/engine/conversations/conversationList';
import { refreshBlocked } from '@/chat/engine/threads/blocking';
import { sendOnce } from '@/services/sendOnce';
import { toast } from '@/services/toastStore';
import { useChange } from '@/services/useChange';
import { useNow } from '@/services/useNow';
import { actionSheet } from '@/ui/actionSheets';
import { Avatar } from '@/ui/avatars';
import { BadgeRow } from '@/ui/badges/badgeGlyphs';
import { Ban, Flag, UserX } from '@/ui/icons';
import { colors, layout, radius, type } from '@/ui/theme';
import { Button, haptic } from '@/ui/uiKit';
import { openConversationById } from './rowActions';

interface RequestCardProps {
  r: MessageRequest;
  /** Sent by the user. */
  outgoing?: boolean;
}

/** A message request with its buttons. It stays until the server no longer lists it. */
export function RequestCard({ r, outgoing = false }: RequestCardProps) {
  const { name, handle, avatar, business, badges, id } = r.user;
  // Worked out through `useNow`, because the text ages although the request stays the same.
  const since = useNow(() => formatRelative(r.created_at));
  const facts = inOneLine(handleLine(name, handle), business);
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <Avatar uri={avatar} name={name} seed={id} size={46} />
        <View style={styles.who}>
          <View style={styles.nameLine}>
            <Text numberOfLines={1} style={styles.name}>
              {name}
            </Text>
            <BadgeRow badges={badges} size={14} />
          </View>
          <Text numberOfLines={1} style={type.caption}>
            {facts}
          </Text>
        </View>
        <Text style={styles.time}>{since}</Text>
      </View>
      {r.message ? <Text style={styles.message}>{r.message}</Text> : null}
      {outgoing ? <Waiting r={r} /> : <Answers r={r} />}
    </View>
  );
}

async function refreshLists(): Promise<void> {
  // People searches and profiles show the request, too.
  for (const queryKey of [chatKeys.allPeople, chatKeys.allPersons]) void queryClient.invalidateQueries({ queryKey });
  // These two are awaited, unlike the searches and profiles above, because accepting opens the
  // conversation only after them.
  await queryClient.invalidateQueries({ queryKey: chatKeys.requests });
  await refreshConversations();
}

/** A request that could not be answered may be gone already: taken back, or answered though no word of it came. */
const lookAgain = () => void queryClient.invalidateQueries({ queryKey: chatKeys.requests });

/** Accepts a request. When no answer arrives, the person's page says whether a conversation has begun. */
const acceptOnce = ({ id, user }: MessageRequest): Promise<number> =>
  sendOnce({
    key: `accept:${id}`,
    // Accepting goes by the id of the request, but `find` below looks the person up by the user's
    // id.
    send: () => getApi().acceptRequest(id),
    async find() {
      const { relation } = await getApi().person(user.id);
      // Both parts are needed: a connection without a conversation id gives nothing to open. `||
      // null` turns false or a missing id into the one value for "not found".
      return (relation.state === 'connected' && relation.conversation_id) || null;
    },
  });

/** Sends an answer to a request again after silence, and gives how the user stands to the person then. */
async function relationAfter({ user }: MessageRequest, send: () => Promise<unknown>) {
  // A refusal may only mean that the first attempt has arrived.
  await send().catch(() => {});
  // Asked only after the second attempt has ended, so the relation reflects it. An error of this
  // request is not swallowed, unlike that of the attempt.
  return (await getApi().person(user.id)).relation;
}

function Waiting({ r }: { r: MessageRequest }) {
  // Shared by the first attempt and by the repetition in `find`.
  const send = () => getApi().withdrawRequest(r.id);
  const withdraw = useChange<void>({
    send,
    // Only `none` proves that the request is withdrawn. If the person has accepted in the
    // meantime, the state is another one and this gives false.
    find: async () => (await relationAfter(r, send)).state === 'none',
    done() {
      toast.info('İstek geri çekildi');
      return refreshLists();
    },
    failed: lookAgain,
    failure: 'Geri çekilemedi',
  });
  return (
    <View style={styles.actions}>
      <Text style={styles.waiting}>Yanıt bekleniyor</Text>
      <Button title="Geri çek" variant="secondary" size="md" loading={withdraw.busy} onPress={() => withdraw.run()} />
    </View>
  );
}

function Answers({ r }: { r: MessageRequest }) {
  const navigation = useNavigation();
  // Needs no `find` of its own, because `acceptOnce` already deals with a missing answer.
  const accept = useChange({
    send: () => acceptOnce(r),
    async done(conversationId) {
      haptic.success();
      const { requests, set } = useChatCounts.getState();
      // Lowers the count before the lists are loaded, so the badge need not wait for them. It
      // stops at 0, as the count may be behind: 2 becomes 1, and 0 stays 0.
      set({ requests: Math.max(0, requests - 1) });
      await refreshLists();
      // Do not open the conversation if the user has left the screen.
      if (navigation.isFocused()) openConversationById(conversationId);
    },
    failed: lookAgain,
    failure: 'Kabul edilemedi',
  });
  // Declining and blocking are one request, so `block` has to travel with both the first attempt
  // and the repetition.
  const send = (block: boolean) => getApi().declineRequest(r.id, block);
  const decline = useChange<boolean>({
    send,
    async find(block) {
      // With `block` set, a declined request is not enough: state `none` without `blocked` being
      // `me` gives false, so the user is not told of a block that did not happen. Without it,
      // `none` alone will do.
      const { state, blocked } = await relationAfter(r, () => send(block));
      return state === 'none' && (!block || blocked === 'me');
    },
    done(_, block) {
      toast.info(block ? 'İstek reddedildi ve kişi engellendi' : 'İstek reddedildi');
      // The list of blocked people changes only in this case.
      if (block) refreshBlocked();
      return refreshLists();
    },
    failed: lookAgain,
    failure: 'İşlem yapılamadı',
  });

  // Renamed to keep it apart from `r.id`: reports name the person, while accepting, declining and
  // withdrawing name the request.
  const { id: userId, name, avatar } = r.user;
  const choose = () =>
    actionSheet.show({
      title: `${name} isteği`,
      options: [
        { label: 'Reddet', icon: UserX, onPress: () => decline.run(false) },
        {
          label: 'Reddet ve engelle',
          icon: Ban,
          destructive: true,
          onPress: () => decline.run(true),
        },
        {
          label: 'Bildir',
          icon: Flag,
          destructive: true,
          // A report does not answer the request, so the card stays and can still be accepted or
          // declined.
          onPress: () => openReport({ type: 'user', userId, name, avatar }),
        },
      ],
    });

  // The first button only opens the choice above, and nothing is sent until an option is picked.
  // It shows the progress of either way of declining, since both run through `decline`.
  return (
    <View style={styles.actions}>
      <Button
        title="Reddet"
        variant="secondary"
        size="md"
        loading={decline.busy}
        onPress={choose}
        style={styles.half}
      />
      <Button title="Kabul et" size="md" loading={accept.busy} onPress={() => accept.run()} style={styles.half} />
    </View>
  );
}

/**
 * Two halves of at least 45% fit beside each other with the gap and grow to fill the row. Where
 * the gap leaves too little room, the second wraps below.
 */
const styles = StyleSheet.create({
  card: { ...layout.card, marginHorizontal: 16, marginBottom: 12, padding: 14, gap: 12, borderRadius: radius.lg },
  head: { ...layout.row, gap: 12 },
  who: { flex: 1, gap: 2 },
  nameLine: { ...layout.row, gap: 5 },
  name: { ...type.body, flexShrink: 1, fontWeight: '700' },
  time: { ...type.caption, alignSelf: 'flex-start', marginTop: 4 },
  message: {
    ...type.body,
    paddingHorizontal: 12,
    paddingVertical: 10,
    borderRadius: radius.md,
    backgroundColor: colors.surface3,
    overflow: 'hidden',
  },
  actions: { ...layout.row, flexWrap: 'wrap', gap: 10 },
  half: { flexGrow: 1, minWidth: '45%' },
  waiting: { ...type.caption, flexGrow: 1 },
});
