import { StyleSheet, Text, View, type ViewStyle } from 'react-native';
import type { Attachment, Message } from '@/api/records/chat';
import { RichText } from '@/chat/engine/messages/RichText';
import type { MessageActions } from '@/chat/thread/threadTypes';
import { Sticker } from '@/ui/pixel/stickers';
import { colors } from '@/ui/theme';
import { VoicePlayer } from '@/voice/VoicePlayer';
import { BizCard } from './BizCard';
import { FileContent } from './FileContent';
import { ImageContent } from './ImageContent';
import { LinkCard } from './LinkCard';
import { messageText, softText } from './messageLook';
import { PollView } from './PollView';
import { isPostCard, PostShareCard } from './PostShareCard';
import { ViewOnceBubble } from './ViewOnceBubble';

export type ContentKind = 'deleted' | 'viewOnce' | 'poll' | 'card' | 'sticker' | 'image' | 'file' | 'voice' | 'text';

/** What a bubble shows. A type whose record or attachment is missing falls back to its text. */
export function contentKind({ type, deleted, view_once, poll, card, attachment }: Message): ContentKind {
  if (deleted) return 'deleted';
  if (view_once) return 'viewOnce';
  if (type === 'poll' && poll) return 'poll';
  if (type === 'card' && card) return 'card';
  if (type === 'sticker') return 'sticker';
  if ((type === 'image' || type === 'file' || type === 'voice') && attachment) return type;
  return 'text';
}

interface MessageContentProps {
  m: Message;
  kind: ContentKind;
  mine: boolean;
  accent: string;
  personal: boolean;
  actions: MessageActions;
  /** Absent while the message has no menu. */
  onLongPress?: () => void;
  photoWidth: number;
  photoCorners: ViewStyle;
}

export function MessageContent(props: MessageContentProps) {
  const { m, kind, mine, accent, personal, actions, onLongPress, photoWidth, photoCorners } = props;
  const shared = { mine, accent, onLongPress };
  const withFile = m as Message & { attachment: Attachment };
  // The list reuses rows for other messages. The key resets what belongs to one message.
  const key = m.client_id ?? String(m.id);
  switch (kind) {
    case 'deleted':
      return <Text style={[messageText, styles.deleted, { color: softText(mine) }]}>Bu mesaj silindi</Text>;
    case 'viewOnce':
      return <ViewOnceBubble m={m} {...shared} />;
    case 'poll':
      return (
        <PollView
          key={key}
          poll={m.poll!}
          pending={Boolean(m.pending) || m.poll!.id <= 0}
          onVote={(optionIds) => actions.onVote(m, optionIds)}
          onClose={() => actions.onClosePoll(m)}
          onShowVoters={() => actions.onShowVoters(m)}
          {...shared}
        />
      );
    case 'card':
      return (
        <>
          {isPostCard(m.card) ? (
            <PostShareCard card={m.card!} {...shared} />
          ) : (
            <BizCard card={m.card!} personal={personal} {...shared} />
          )}
          <Caption {...props} below={styles.belowCard} />
        </>
      );
    case 'sticker':
      return <Sticker name={m.body ?? ''} size={150} />;
    case 'image':
      return (
        <>
          <ImageContent m={withFile} width={photoWidth} corners={photoCorners} onLongPress={onLongPress} />
          <Caption {...props} below={styles.belowPhoto} />
        </>
      );
    case 'file':
      return (
        <>
          <FileContent key={key} m={withFile} {...shared} />
          <Caption {...props} below={styles.belowCard} />
        </>
      );
    case 'voice':
      return (
        <VoicePlayer
          conversationId={m.conversation_id}
          attachment={withFile.attachment}
          localUri={m.local_uri}
          {...shared}
        />
      );
    case 'text':
      return (
        <>
          <Body {...props} />
          {m.link ? <LinkCard link={m.link} mine={mine} onLongPress={onLongPress} /> : null}
        </>
      );
  }
}

function Body({ m, mine, accent, actions, onLongPress }: MessageContentProps) {
  return (
    <RichText
      // Closes spoilers when the row is reused. Other texts need no key, which would slow down scrolling.
      key={m.body?.includes('||') ? (m.client_id ?? m.id) : undefined}
      text={m.body}
      style={messageText}
      mine={mine}
      accent={accent}
      mentions={m.mentions}
      onLongPress={onLongPress}
      onMention={({ id }) => {
        if (id) actions.onOpenProfile(id);
      }}
    />
  );
}

function Caption({ below, ...props }: MessageContentProps & { below: object }) {
  if (!props.m.body) return null;
  return (
    <View style={below}>
      <Body {...props} />
    </View>
  );
}

const styles = StyleSheet.create({
  deleted: { fontStyle: 'italic', color: colors.textSubtle },
  // The bubble is as wide as the photo.
  belowPhoto: { paddingHorizontal: 6, paddingTop: 6, paddingBottom: 3 },
  belowCard: { paddingTop: 6 },
});
