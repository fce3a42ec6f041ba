/*
 * Draws the conversation with the assistant: a welcome while it is empty, otherwise the messages
 * with a row of suggestions beneath, and the field for the next question. Typed texts and tapped
 * suggestions both go through `send` to `askKio`, which writes the question and later the answer
 * into the query cache. The screen keeps no messages of its own but reads them from that cache, so
 * those changes appear without being passed back. Only the unsent text is local state, and a
 * question that fails returns to it.
 */
import { useRef, useState } from 'react';
import { ScrollView, type ScrollViewInstance, StyleSheet, Text, View } from 'react-native';
import { cut } from '@/api/cut';
import { errorMessage } from '@/api/errors';
import { QueryError } from '@/business/core/biz';
import { sideways } from '@/platform/rowEnds';
import { toast } from '@/services/toastStore';
import { useChange } from '@/services/useChange';
import { useAccent } from '@/ui/accent';
import { Sparkles } from '@/ui/icons';
import { alpha, colors, layout, radius, type } from '@/ui/theme';
import { haptic, ListSkeleton, PlainButton } from '@/ui/uiKit';
import { KioBubble, Thinking } from './KioBubble';
import { KioComposer } from './KioComposer';
import { askKio, KIO_COLOR, QUESTION_LENGTH, useKioKey, useKioMessages } from './kioChat';

/** The chat with the assistant. */
export function KioTalk() {
  // The key follows the chosen business, so reading and asking both move to the other conversation
  // when it changes.
  const key = useKioKey();
  const { data: chat, error, refetch } = useKioMessages(key);
  const accent = useAccent();
  const list = useRef<ScrollViewInstance>(null);
  const [text, setText] = useState('');
  // `askKio` looks after the list and takes the question out again on failure. What remains here
  // is the field, the vibration and the message to the user.
  const asking = useChange({
    send: (question: string) => askKio(key, question),
    onScreen: haptic.success,
    // Works on the field's current text, not on the one from when the question was sent. A failed
    // "a" and a begun "b" become two lines, "a" above "b"; with an empty field the filter drops
    // the blank part, so no stray line break follows the question.
    failed(failure, question) {
      // The next question may have been begun meanwhile.
      setText((now) => [question, now.trim()].filter(Boolean).join('\n'));
      haptic.error();
      toast.error(errorMessage(failure));
      return false;
    },
  });

  // Trims before cutting, so that spaces at the front do not use up the permitted length.
  const send = (written: string) => {
    const question = cut(written.trim(), QUESTION_LENGTH);
    // Stands before the field is emptied: whatever is written while an answer is pending stays
    // there, and a blank text sends nothing.
    if (!question || asking.busy) return;
    haptic.light();
    setText('');
    asking.run(question);
  };

  // A chat in the cache wins over an error, so a failed refresh leaves the messages on screen and
  // the error view appears only when nothing has been loaded. The hooks stand above this line
  // because React needs them to run in the same order in each render.
  if (!chat) return error ? <QueryError error={error} onRetry={() => void refetch()} /> : <ListSkeleton rows={5} />;

  const { messages, suggestions } = chat;
  // The question enters the list before its answer, so the welcome gives way as soon as something
  // is asked, and comes back if that first question fails.
  const isNew = messages.length === 0;
  // Runs when the content grows and when the visible area changes, to keep the newest message in
  // view. The welcome is left out, as it is read from the top.
  const showEnd = () => {
    if (!isNew) list.current?.scrollToEnd({ animated: false });
  };
  return (
    <>
      {/* The server sends one page; a list that draws only what is seen would jump while it measures. */}
      <ScrollView
        ref={list}
        onContentSizeChange={showEnd}
        // The keyboard makes the list smaller.
        onLayout={showEnd}
        keyboardShouldPersistTaps="handled"
        keyboardDismissMode="interactive"
        style={layout.fill}
        contentContainerStyle={[styles.messages, isNew && styles.welcoming]}
      >
        {isNew && <Welcome suggestions={suggestions} onChoose={send} />}
        {messages.map((message) => (
          <KioBubble key={message.id} message={message} accent={accent} />
        ))}
        {asking.busy && <Thinking />}
      </ScrollView>
      {!isNew && suggestions.length > 0 && (
        <ScrollView
          {...sideways}
          keyboardShouldPersistTaps="handled"
          style={styles.pillRow}
          contentContainerStyle={styles.pills}
        >
          {suggestions.map((suggestion) => (
            <PlainButton
              key={suggestion}
              onPress={() => send(suggestion)}
              disabled={asking.busy}
              style={[styles.pill, asking.busy && styles.waiting]}
              lit={colors.surface3}
            >
              <Text numberOfLines={1} style={type.small}>
                {suggestion}
              </Text>
            </PlainButton>
          ))}
        </ScrollView>
      )}
      <KioComposer text={text} onChange={setText} onSend={() => send(text)} sending={asking.busy} />
    </>
  );
}

interface WelcomeProps {
  suggestions: readonly string[];
  onChoose(text: string): void;
}

/**
 * A tap sends the suggestion at once instead of placing it in the field. The buttons are not
 * disabled while a question is pending; `send` ignores the tap then. The suggestions serve as
 * keys, so they have to differ from one another.
 */
function Welcome({ suggestions, onChoose }: WelcomeProps) {
  return (
    <View style={styles.welcome}>
      <View style={styles.halo}>
        <View style={styles.orb}>
          <Sparkles size={34} color={colors.white} />
        </View>
      </View>
      <Text role="heading" style={styles.title}>
        Merhaba, ben Kio
      </Text>
      <Text style={styles.intro}>
        Menüler arasında kaybolmayın. Ne istediğinizi yazın; işletmenizin verisiyle ben yapayım.
      </Text>
      {suggestions.map((suggestion) => (
        <PlainButton
          key={suggestion}
          onPress={() => onChoose(suggestion)}
          style={styles.suggestion}
          lit={colors.surface3}
        >
          <Sparkles size={17} color={KIO_COLOR} />
          <Text style={styles.suggestionText}>{suggestion}</Text>
        </PlainButton>
      ))}
    </View>
  );
}

/**
 * `welcoming` grows to the full height so that centring has room to work, yet can still scroll if
 * the suggestions need more. Halo and orb are circles because each radius is half the side: 52 of
 * 104 and 38 of 76.
 */
const styles = StyleSheet.create({
  messages: { gap: 10, paddingHorizontal: 14, paddingVertical: 12 },
  welcoming: { flexGrow: 1, justifyContent: 'center' },
  welcome: { alignItems: 'center', gap: 10, paddingHorizontal: 6 },
  halo: {
    ...layout.centred,
    width: 104,
    height: 104,
    borderRadius: 52,
    marginBottom: 6,
    backgroundColor: alpha(KIO_COLOR, 0.16),
  },
  orb: { ...layout.centred, width: 76, height: 76, borderRadius: 38, backgroundColor: KIO_COLOR },
  title: type.title,
  intro: { ...type.body, maxWidth: 320, marginBottom: 10, textAlign: 'center', color: colors.textMuted },
  suggestion: {
    ...layout.row,
    ...layout.card,
    alignSelf: 'stretch',
    gap: 12,
    minHeight: 52,
    paddingHorizontal: 16,
    paddingVertical: 10,
    borderRadius: radius.md,
  },
  suggestionText: { ...type.body, flex: 1 },
  pillRow: { flexGrow: 0 },
  pills: { gap: 8, paddingHorizontal: 12, paddingTop: 4 },
  pill: {
    ...layout.card,
    maxWidth: 280,
    minHeight: 40,
    justifyContent: 'center',
    paddingHorizontal: 14,
    borderRadius: radius.pill,
  },
  waiting: { opacity: 0.5 },
});
