import { useEffect, useEffectEvent, useState } from 'react';
import { View } from 'react-native';
import { normalizeUsernameInput, USERNAME_MAX, validateUsername } from '@/api/accountRules';
import { getApi } from '@/api/apiFactory';
import { Check, X } from '@/ui/icons';
import { colors } from '@/ui/theme';
import { Field, type FieldProps } from '@/ui/uiKit';
import { Wheel } from '@/ui/Wheel';

export interface UsernameStatus {
  /** "ok" also when the check failed: the server decides when the name is saved. */
  state: 'idle' | 'invalid' | 'checking' | 'ok' | 'taken';
  message: string | null;
}

export const IDLE: UsernameStatus = { state: 'idle', message: null };

/** An invalid name is reported only after a pause in typing. */
const INVALID_AFTER_MS = 500;
const ASK_AFTER_MS = 450;

interface UsernameFieldProps extends Omit<FieldProps, 'value' | 'onChangeText'> {
  value: string;
  onChangeText: (text: string) => void;
  onStatus?: (status: UsernameStatus) => void;
  /** Asks the server whether the name is free. */
  live?: boolean;
  /** The name that the user already owns. */
  unchanged?: string | null;
  optional?: boolean;
}

export function UsernameField({
  value,
  onChangeText,
  onStatus,
  live = false,
  unchanged = null,
  optional = false,
  label = 'Kullanıcı adı',
  hint,
  error,
  ...field
}: UsernameFieldProps) {
  const [status, setStatus] = useState(IDLE);
  const tell = useEffectEvent((next: UsernameStatus) => {
    setStatus(next);
    onStatus?.(next);
  });

  useEffect(() => judge(value, unchanged, live, (next) => tell(next)), [value, unchanged, live]);

  const bad = status.state === 'invalid' || status.state === 'taken';
  return (
    <Field
      autoCapitalize="none"
      autoCorrect={false}
      // Browsers have no word for a name that is still to be chosen.
      autoComplete={process.env.EXPO_OS === 'web' ? 'username' : 'username-new'}
      // Android alone has a keyboard that suggests nothing; elsewhere the type is ignored.
      keyboardType="visible-password"
      placeholder="ornek.kullanici"
      maxLength={USERNAME_MAX}
      {...field}
      label={optional ? `${label} (isteğe bağlı)` : label}
      value={value}
      onChangeText={(text) => onChangeText(normalizeUsernameInput(text))}
      error={error ?? (bad ? status.message : null)}
      hint={status.state === 'ok' && status.message ? `@${value} · ${status.message}` : hint}
      right={<UsernameMark state={status.state} />}
    />
  );
}

/** Checks a name and returns a function that cancels the check. */
function judge(
  value: string,
  unchanged: string | null,
  live: boolean,
  tell: (status: UsernameStatus) => void,
): (() => void) | undefined {
  if (value === '' || value === unchanged) {
    tell(IDLE);
    return;
  }
  const problem = validateUsername(value);
  if (problem) {
    const timer = setTimeout(() => tell({ state: 'invalid', message: problem }), INVALID_AFTER_MS);
    return () => clearTimeout(timer);
  }
  if (!live) {
    tell({ state: 'ok', message: null });
    return;
  }
  tell({ state: 'checking', message: null });
  let current = true;
  const timer = setTimeout(async () => {
    const status = await askServer(value);
    if (current) tell(status);
  }, ASK_AFTER_MS);
  return () => {
    current = false;
    clearTimeout(timer);
  };
}

async function askServer(username: string): Promise<UsernameStatus> {
  try {
    const { ok, message } = await getApi().checkUsername(username);
    return ok
      ? { state: 'ok', message: message || 'Kullanılabilir' }
      : { state: 'taken', message: message || 'Bu kullanıcı adı alınmış.' };
  } catch {
    return { state: 'ok', message: null };
  }
}

function UsernameMark({ state }: { state: UsernameStatus['state'] }) {
  if (state === 'idle') return null;
  if (state === 'checking') return <Wheel size="small" color={colors.textMuted} />;
  const free = state === 'ok';
  return (
    <View accessible accessibilityRole="image" accessibilityLabel={free ? 'Uygun' : 'Uygun değil'}>
      {free ? <Check size={20} color={colors.success} /> : <X size={20} color={colors.danger} />}
    </View>
  );
}
