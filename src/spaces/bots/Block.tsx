/*
 * Draws the steps of a bot's flow as pressable cards. `Block` is the common frame with a coloured
 * chip, a main line and an optional part below. `StepBlock` chooses chip, colour and wording from
 * the type of the step and fills that frame, using `Tpl` where a message is previewed. Nothing is
 * edited here: a press goes straight to the caller's `onPress`.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { BotRoom, BotStep } from '@/api/records/spaces';
import { alpha, colors, layout } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import { CARD, MONO } from '../core/spaceKit';
import { NAME_TOKEN, textParts } from './flowRules';

/**
 * One colour for each kind of block. It fills the chip and, at 35% opacity, draws the border. They
 * are six-digit hex values, the same form as the grey used for unknown steps.
 */
export const TONES = { when: '#a78bfa', act: '#fb923c', wait: '#38bdf8', only: '#4ade80' } as const;

interface BlockProps {
  /** The colour of its kind. */
  tone: string;
  /**
   * The short word in the coloured label, such as "YAP" or "BEKLE".
   */
  chip: string;
  children: ReactNode;
  /**
   * Sits under the head line at the full width of the card; left out when a step has nothing to
   * preview.
   */
  below?: ReactNode;
  onPress: () => void;
}

export function Block({ tone, chip, children, below, onPress }: BlockProps) {
  return (
    <PlainButton onPress={onPress} style={[styles.block, { borderColor: alpha(tone, 0.35) }]} fade={0.8}>
      <View style={styles.head}>
        <Text style={[styles.chip, { backgroundColor: tone }]}>{chip}</Text>
        <Text style={styles.main}>{children}</Text>
      </View>
      {below}
    </PlainButton>
  );
}

/** A text as it will be sent, with the place of the member's name. */
function Tpl({ text }: { text: string }) {
  // The token goes before each part except the first, so two parts have one token between them and
  // a single part has none. The index can serve as key because the parts hold no state and are
  // always drawn in order.
  return (
    <Text style={styles.preview}>
      {textParts(text).map((part, i) => (
        <Text key={i}>
          {i > 0 ? <Text style={styles.token}>{` ${NAME_TOKEN} `}</Text> : null}
          {part}
        </Text>
      ))}
    </Text>
  );
}

interface StepBlockProps {
  step: BotStep;
  /**
   * Used to turn the `room_id` of a message step into a name.
   */
  rooms: readonly BotRoom[];
  /** What the space calls its supporters. */
  supporter: string;
  onPress: () => void;
}

export function StepBlock({ step, rooms, supporter, onPress }: StepBlockProps) {
  // Each case reads only the fields its own step type carries. A new type needs a case here, or it
  // falls through to the grey block at the end.
  switch (step.type) {
    // If the room is not in `rooms`, the line shows the general word "Oda" instead of a name.
    case 'message':
      return (
        <Block tone={TONES.act} chip="YAP" onPress={onPress} below={<Tpl text={step.text} />}>
          Mesaj gönder · {rooms.find(({ id }) => id === step.room_id)?.name ?? 'Oda'}
        </Block>
      );
    case 'role':
      return (
        <Block tone={TONES.act} chip="YAP" onPress={onPress}>
          Rol ver · {supporter}
        </Block>
      );
    case 'wait':
      return (
        <Block tone={TONES.wait} chip="BEKLE" onPress={onPress}>
          <Text style={styles.number}>{step.days}</Text> gün
        </Block>
      );
    // The condition and its consequence share one card: the main line states the condition, and
    // the part below shows the private message that follows from it. The text is printed as it is,
    // without the highlighting `Tpl` adds.
    case 'if_silent':
      return (
        <Block
          tone={TONES.only}
          chip="EĞER"
          onPress={onPress}
          below={<Text style={styles.answer}>→ Özel mesaj: “{step.text}”</Text>}
        >
          Hiç mesaj yazmadıysa
        </Block>
      );
    case 'dm':
      return (
        <Block tone={TONES.act} chip="YAP" onPress={onPress} below={<Tpl text={step.text} />}>
          Özel mesaj gönder
        </Block>
      );
    // Keeps a step visible and pressable when this app does not know its type, so the flow is not
    // shown with a gap.
    default:
      return (
        <Block tone="#a1a1aa" chip="YAP" onPress={onPress}>
          Bu sürümün tanımadığı blok
        </Block>
      );
  }
}

const styles = StyleSheet.create({
  block: { gap: 10, padding: 13, borderWidth: 1, borderRadius: 15, backgroundColor: CARD },
  head: { ...layout.row, flexWrap: 'wrap', gap: 9 },
  chip: {
    paddingHorizontal: 7,
    paddingVertical: 2,
    borderRadius: 6,
    overflow: 'hidden',
    fontFamily: MONO,
    fontSize: 10.5,
    lineHeight: 15,
    fontWeight: '700',
    color: '#09090b',
  },
  main: {
    flexGrow: 1,
    flexBasis: 150,
    fontSize: 14.5,
    lineHeight: 20,
    fontWeight: '600',
    color: colors.text,
  },
  number: { fontFamily: MONO },
  preview: {
    padding: 10,
    borderRadius: 10,
    overflow: 'hidden',
    backgroundColor: 'rgba(0,0,0,0.35)',
    fontSize: 13.5,
    lineHeight: 20,
    color: '#d4d4d8',
  },
  token: { fontFamily: MONO, backgroundColor: 'rgba(251,146,60,0.2)', color: '#fdba74' },
  answer: { fontSize: 13.5, lineHeight: 19, color: '#d4d4d8' },
});
