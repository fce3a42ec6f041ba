import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { BotFlow, BotRoom, BotStep } from '@/api/records/spaces';
import { Sheet } from '@/business/core/biz';
import { toast } from '@/services/toastStore';
import { colors, space, type } from '@/ui/theme';
import { Button, Field } from '@/ui/uiKit';
import { daysTyped, finishedBot, finishedStep, formOf, isMissing, type StepForm, shownForm } from './flowRules';

const NAME_MAX = 40;
const WORD_MAX = 30;
const TEXT_MAX = 500;

/** What the panel edits: the trigger, a new block, or the one at a place in the flow. */
export interface Edit {
  i: 'trigger' | 'new' | number;
  step: BotStep | null;
}

interface StepSheetProps {
  edit: Edit;
  visible: boolean;
  rooms: readonly BotRoom[];
  name: string;
  trigger: BotFlow['trigger'];
  onClose: () => void;
  onSave: (step: BotStep) => void;
  onTrigger: (bot: Pick<BotFlow, 'name' | 'trigger'>) => void;
  onDelete: () => void;
}

const TITLES = new Map<string | undefined, string>([
  [undefined, 'Bot ve tetik'],
  ['message', 'Mesaj gönder'],
  ['wait', 'Bekle'],
  ['if_silent', 'Hiç yazmadıysa özel mesaj'],
  ['dm', 'Özel mesaj'],
  ['role', 'Rol ver'],
]);

/** The panel of one block. Give it a new `key` each time it opens. */
export function StepSheet(props: StepSheetProps) {
  const { edit, visible, rooms, name, trigger, onClose, onSave, onTrigger, onDelete } = props;
  const { i, step } = edit;
  const [typed, setForm] = useState(() => formOf(step, trigger));
  const form = shownForm(typed, name, rooms);
  const change = (part: Partial<StepForm>) => setForm((old) => ({ ...old, ...part }));
  const done = () => {
    const result = step ? finishedStep(step, form) : finishedBot(form);
    if (isMissing(result)) toast.info(result.title, result.text);
    else if ('trigger' in result) onTrigger(result);
    else onSave(result);
  };
  return (
    <Sheet
      visible={visible}
      onClose={onClose}
      title={TITLES.get(step?.type) ?? 'Blok'}
      footer={
        <View style={styles.foot}>
          {typeof i === 'number' ? <Button title="Bloğu sil" variant="ghost" size="md" onPress={onDelete} /> : null}
          <Button title="Tamam" onPress={done} style={styles.done} />
        </View>
      }
    >
      <View style={styles.form}>
        <Fields step={step} form={form} rooms={rooms} onChange={change} />
      </View>
    </Sheet>
  );
}

interface FieldsProps {
  step: BotStep | null;
  form: StepForm;
  rooms: readonly BotRoom[];
  onChange: (part: Partial<StepForm>) => void;
}

function Fields({ step, form, rooms, onChange }: FieldsProps) {
  if (!step) return <TriggerFields form={form} onChange={onChange} />;
  switch (step.type) {
    case 'wait':
      return (
        <Field
          aria-label="Kaç gün"
          placeholder="Gün (1–30)"
          keyboardType="number-pad"
          value={form.days}
          onChangeText={(text) => onChange({ days: daysTyped(text) })}
        />
      );
    case 'role':
      return <Text style={type.body}>Kişiye destekçi rolü verilir (adı Topluluk ayarlarındaki rol adıdır).</Text>;
    case 'message':
    case 'if_silent':
    case 'dm':
      return (
        <>
          {step.type === 'message' && rooms.length > 0 ? (
            <View role="radiogroup" aria-label="Oda" style={styles.rooms}>
              {rooms.map(({ id, name }) => (
                <Choice
                  key={id}
                  label={name}
                  checked={id === form.roomId}
                  look={styles.room}
                  chosen={styles.chosenRoom}
                  onPress={() => onChange({ roomId: id })}
                />
              ))}
            </View>
          ) : null}
          <Field
            aria-label="Mesaj metni"
            placeholder="Selam {isim}, hoş geldin!"
            multiline
            maxLength={TEXT_MAX}
            value={form.text}
            onChangeText={(text) => onChange({ text })}
            style={styles.text}
            hint="{isim} yazdığın yere kişinin adı gelir."
          />
        </>
      );
    default:
      return (
        <Text style={type.body}>Bu blok uygulamanın yeni sürümünde düzenlenir; olduğu gibi çalışmaya devam eder.</Text>
      );
  }
}

function TriggerFields({ form, onChange }: Pick<FieldsProps, 'form' | 'onChange'>) {
  const { name, isKeyword, word } = form;
  return (
    <>
      <Field
        aria-label="Bot adı"
        placeholder="Bot adı"
        maxLength={NAME_MAX}
        value={name ?? ''}
        onChangeText={(text) => onChange({ name: text })}
      />
      <View role="radiogroup" aria-label="Ne zaman" style={styles.triggers}>
        {[false, true].map((keyword) => (
          <Choice
            key={String(keyword)}
            label={keyword ? 'Bir mesajda kelime geçince' : 'Biri topluluğa katıldığında'}
            checked={keyword === isKeyword}
            look={styles.trigger}
            chosen={styles.chosenTrigger}
            onPress={() => onChange({ isKeyword: keyword })}
          />
        ))}
      </View>
      {isKeyword ? (
        <Field
          aria-label="Anahtar kelime"
          placeholder="Kelime (ör. yardım)"
          maxLength={WORD_MAX}
          value={word}
          onChangeText={(text) => onChange({ word: text })}
        />
      ) : null}
    </>
  );
}

interface ChoiceProps {
  label: string;
  checked: boolean;
  look: object;
  chosen: object;
  onPress: () => void;
}

function Choice({ label, checked, look, chosen, onPress }: ChoiceProps) {
  return (
    <Pressable onPress={onPress} role="radio" aria-checked={checked} style={[look, checked && chosen]}>
      <Text style={styles.choice}>{label}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  form: { gap: 12, paddingVertical: 4 },
  foot: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, paddingHorizontal: space.lg, paddingTop: space.sm },
  done: { flexGrow: 1 },
  text: { minHeight: 96, maxHeight: 180, textAlignVertical: 'top' },
  choice: { fontSize: 14, lineHeight: 19, fontWeight: '500', color: colors.text },
  rooms: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  room: {
    maxWidth: '100%',
    minHeight: 38,
    justifyContent: 'center',
    paddingHorizontal: 13,
    borderRadius: 12,
    backgroundColor: colors.surface2,
  },
  chosenRoom: { backgroundColor: '#9a3412' },
  triggers: { gap: 8 },
  trigger: {
    minHeight: 50,
    justifyContent: 'center',
    padding: 13,
    borderWidth: 1.5,
    borderColor: 'transparent',
    borderRadius: 14,
    backgroundColor: colors.surface2,
  },
  chosenTrigger: { borderColor: '#a78bfa' },
});
