import { useState } from 'react';
import { Text, View } from 'react-native';
import type { ProChatConfig } from '@/api/records/chat';
import { cleanOptions, normalizeOptionFields, type PollForm, validatePoll } from '@/chat/engine/messages/pollRules';
import type { PollDraft } from '@/chat/engine/threads/threadState';
import { useChange } from '@/services/useChange';
import { ChartColumn, X } from '@/ui/icons';
import { colors, type } from '@/ui/theme';
import { Button, Field, haptic, IconButton } from '@/ui/uiKit';
import { FormSheet } from './FormSheet';
import { Toggle } from './formControls';

const EMPTY: PollForm = { question: '', options: ['', ''], multiple: false, anonymous: false };

/**
 * Ids for the option fields: each field keeps its own when another one goes. A key held down to empty a field would
 * otherwise go on in the next option.
 */
function idsFor(options: readonly string[], before: readonly string[], ids: readonly number[]): number[] {
  let from = 0;
  let unused = Math.max(...ids) + 1;
  return options.map((text) => {
    const at = before.indexOf(text, from);
    if (at < 0) return unused++;
    from = at + 1;
    return ids[at]!;
  });
}

export interface PollSheetProps {
  open: boolean;
  onClose: () => void;
  onCreate: (poll: PollDraft) => Promise<void>;
  pro: ProChatConfig;
}

export function PollSheet({ open, onClose, onCreate, pro }: PollSheetProps) {
  const [form, setForm] = useState(EMPTY);
  const [ids, setIds] = useState([0, 1]);
  const [error, setError] = useState<string | null>(null);
  const { question, options, multiple, anonymous } = form;

  const write = (changes: Partial<PollForm>) => {
    setForm({ ...form, ...changes });
    setError(null);
  };
  const writeOptions = (fields: readonly string[], fieldIds = ids) => {
    const next = normalizeOptionFields(fields, pro.poll_options_max);
    setIds(idsFor(next, fields, fieldIds));
    write({ options: next });
  };

  const create = useChange({
    send: onCreate,
    onScreen() {
      haptic.success();
      setForm(EMPTY);
      setError(null);
      onClose();
    },
    failure: setError,
  });
  const submit = () => {
    const problem = validatePoll(form, {
      options_min: pro.poll_options_min,
      options_max: pro.poll_options_max,
      question_max: pro.poll_question_max,
      option_max: pro.poll_option_max,
    });
    if (problem) {
      haptic.error();
      setError(problem);
      return;
    }
    create.run({ ...form, question: question.trim(), options: cleanOptions(options) });
  };

  return (
    <FormSheet
      open={open}
      onClose={onClose}
      title="Anket oluştur"
      subtitle="Seçenekler canlı güncellenir; istediğinde kapatabilirsin."
      error={error}
      actions={
        <Button
          title="Anketi gönder"
          variant="brand"
          icon={<ChartColumn size={19} color={colors.white} />}
          loading={create.busy}
          onPress={submit}
        />
      }
    >
      <Field
        value={question}
        onChangeText={(next) => write({ question: next })}
        placeholder="Soru"
        aria-label="Anket sorusu"
        multiline
        maxLength={pro.poll_question_max}
      />
      {options.map((option, i) => {
        const name = `Seçenek ${i + 1}`;
        return (
          <Field
            key={ids[i]}
            value={option}
            onChangeText={(next) => writeOptions(options.with(i, next))}
            placeholder={name}
            aria-label={name}
            maxLength={pro.poll_option_max}
            right={
              options.length > 2 && option ? (
                <IconButton
                  label={`${name} sil`}
                  onPress={() => {
                    const others = (_: unknown, at: number) => at !== i;
                    writeOptions(options.filter(others), ids.filter(others));
                  }}
                >
                  <X size={18} color={colors.textSubtle} />
                </IconButton>
              ) : null
            }
          />
        );
      })}
      <Text style={type.caption}>
        {`${cleanOptions(options).length} / ${pro.poll_options_max} seçenek · boş alan otomatik açılır`}
      </Text>
      <View>
        <Toggle
          label="Birden çok seçim"
          hint="Kişiler birden fazla seçeneği işaretleyebilir"
          value={multiple}
          onChange={(next) => setForm({ ...form, multiple: next })}
        />
        <Toggle
          label="Anonim oylama"
          hint="Kimin neye oy verdiği gösterilmez"
          value={anonymous}
          onChange={(next) => setForm({ ...form, anonymous: next })}
        />
      </View>
    </FormSheet>
  );
}
