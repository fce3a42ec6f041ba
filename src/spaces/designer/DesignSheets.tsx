import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { SpaceColorValue } from '@/api/records/spaces';
import { Sheet } from '@/business/core/biz';
import { toast } from '@/services/toastStore';
import { colors, layout, space } from '@/ui/theme';
import { Button, Field, PlainButton } from '@/ui/uiKit';
import { isHex } from '../core/spaceColors';
import { CARD } from '../core/spaceKit';
import { CUSTOM_PALETTE, REACTIONS_MAX, typedColor, withReaction } from './designRules';

interface ColorSheetProps {
  visible: boolean;
  color: SpaceColorValue;
  onClose: () => void;
  onChoose: (color: SpaceColorValue) => void;
}

/** Any colour for the room. */
export function ColorSheet({ visible, color, onClose, onChoose }: ColorSheetProps) {
  const [typed, setTyped] = useState<string | null>(null);
  const code = typed ?? (isHex(color) ? color : '');
  const close = () => {
    setTyped(null);
    onClose();
  };

  function done() {
    const chosen = typedColor(code);
    if (!chosen) {
      toast.info('Geçersiz renk', 'Paletten seçin ya da #3b82f6 gibi 6 haneli bir kod yazın.');
      return;
    }
    onChoose(chosen as SpaceColorValue);
    close();
  }

  return (
    <Sheet
      visible={visible}
      onClose={close}
      title="Özel renk"
      subtitle="Odanın vurgu rengi; zemin ve yazı tonları bu renkten çıkar"
      footer={<Button title="Tamam" onPress={done} style={styles.done} />}
    >
      <View style={styles.form}>
        <View style={styles.palette}>
          {CUSTOM_PALETTE.map((one) => {
            const isChosen = one === code.toLowerCase();
            return (
              <PlainButton
                key={one}
                onPress={() => setTyped(one)}
                aria-label={isChosen ? `${one}, seçili` : one}
                style={[styles.swatch, { backgroundColor: one }, isChosen && styles.ringed]}
              />
            );
          })}
        </View>
        <View style={styles.row}>
          <View style={[styles.sample, { backgroundColor: typedColor(code) ?? CARD }]} />
          <View style={layout.fill}>
            <Field
              aria-label="Renk kodu"
              placeholder="#3b82f6"
              autoCapitalize="none"
              autoCorrect={false}
              value={code}
              onChangeText={(text) => setTyped(text.replace(/[^#\da-f]/gi, ''))}
              maxLength={7}
            />
          </View>
        </View>
      </View>
    </Sheet>
  );
}

interface ReactionsSheetProps {
  visible: boolean;
  reactions: string[];
  onClose: () => void;
  onChange: (reactions: string[]) => void;
}

export function ReactionsSheet({ visible, reactions, onClose, onChange }: ReactionsSheetProps) {
  const [typed, setTyped] = useState('');
  const add = () => {
    onChange(withReaction(reactions, typed));
    setTyped('');
  };
  return (
    <Sheet visible={visible} onClose={onClose} title="Odaya özel tepkiler" subtitle="En çok 8; dokununca kaldırılır">
      <View style={styles.form}>
        <View style={styles.palette}>
          {reactions.map((one) => (
            <PlainButton
              key={one}
              onPress={() => onChange(reactions.filter((other) => other !== one))}
              aria-label={`${one} kaldır`}
              style={styles.reaction}
            >
              <Text style={styles.emoji}>{one}</Text>
            </PlainButton>
          ))}
        </View>
        {reactions.length < REACTIONS_MAX ? (
          <View style={styles.row}>
            <View style={layout.fill}>
              <Field
                aria-label="Emoji"
                placeholder="Bir emoji yaz"
                value={typed}
                onChangeText={setTyped}
                onSubmitEditing={add}
                maxLength={8}
              />
            </View>
            <Button title="Ekle" size="md" variant="secondary" onPress={add} />
          </View>
        ) : null}
      </View>
    </Sheet>
  );
}

const styles = StyleSheet.create({
  form: { gap: 14, paddingVertical: 4 },
  done: { marginHorizontal: space.lg, marginTop: space.sm },
  palette: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  swatch: { width: 40, height: 40, borderRadius: 12 },
  ringed: { borderWidth: 3, borderColor: colors.white },
  row: { ...layout.row, gap: 10 },
  sample: { width: 44, height: 44, borderRadius: 12 },
  reaction: {
    ...layout.centred,
    minWidth: 46,
    minHeight: 46,
    paddingHorizontal: 10,
    borderRadius: 14,
    backgroundColor: colors.surface2,
  },
  emoji: { fontSize: 20, color: colors.text },
});
