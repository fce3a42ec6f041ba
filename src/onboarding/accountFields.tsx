/*
 * Holds the account form parts that carry rules: a username field that checks itself, a checkbox,
 * and the aids of a password field. All of them are controlled by their parent, which owns the
 * name, the tick and the password. The username field alone keeps a state, the outcome of its last
 * check, and also reports it upwards. A check goes from local rules to a delayed question to the
 * server, and a change of the name cancels whatever is still pending.
 */
import { type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, Text, View } from 'react-native';
import { normalizeUsernameInput, passwordStrength, USERNAME_MAX, validateUsername } from '@/api/accountRules';
import { getApi } from '@/api/apiFactory';
import { keyPress } from '@/platform/keyPress';
import { useAccent } from '@/ui/accent';
import { Check, Eye, EyeOff, X } from '@/ui/icons';
import { colors, textOn, type } from '@/ui/theme';
import { Field, type FieldProps, haptic } from '@/ui/uiKit';

// The username -----------------------------------------------------------------

export interface UsernameStatus {
  /** "ok" also when the check failed: the server decides when the name is saved. */
  state: 'idle' | 'invalid' | 'checking' | 'ok' | 'taken';
  /**
   * The problem for a bad name or the server's remark on a free one; null leaves the field's usual
   * hint in place.
   */
  message: string | null;
}

/**
 * One shared object: setting it while it is already the state gives React the same value, so
 * nothing renders again.
 */
export const IDLE: UsernameStatus = { state: 'idle', message: null };

/** An invalid name is reported only after a pause in typing. */
const INVALID_AFTER_MS = 500;
/**
 * Counted from the last change, so a name typed without such a pause costs one request, not one
 * for each letter.
 */
const ASK_AFTER_MS = 450;

interface UsernameFieldProps extends Omit<FieldProps, 'value' | 'onChangeText'> {
  value: string;
  onChangeText: (text: string) => void;
  /**
   * Receives every status that the field shows, `idle` and `checking` included.
   */
  onStatus?: (status: UsernameStatus) => void;
  /** Asks the server whether the name is free. */
  live?: boolean;
  /** The name that the user already owns. */
  unchanged?: string | null;
  /**
   * Changes the label only; an empty name is idle with or without it.
   */
  optional?: boolean;
}

/**
 * Typed text is normalized before it reaches the parent, so a value that comes from typing is
 * checked in the form in which it is held. `field` is spread before the value, the error, the hint
 * and the mark: callers can replace the placeholder or the keyboard, but not those.
 */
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
  // An effect event sees the newest `onStatus` without being a dependency. A parent that passes a
  // new function on each render therefore doesn't restart the check.
  const tell = useEffectEvent((next: UsernameStatus) => {
    setStatus(next);
    onStatus?.(next);
  });

  // The cancel function that `judge` returns becomes the effect's cleanup, so React runs it before
  // the next check and on unmounting. The event is wrapped in an arrow because it is meant to be
  // called from the effect, not handed on.
  useEffect(() => judge(value, unchanged, live, (next) => tell(next)), [value, unchanged, live]);

  const bad = status.state === 'invalid' || status.state === 'taken';
  return (
    <Field
      autoCapitalize="none"
      autoCorrect={false}
      autoComplete="username-new"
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
  // Nothing to check, and nothing pending that would need a cancel function. With `unchanged` null
  // only the empty name ends here.
  if (value === '' || value === unchanged) {
    tell(IDLE);
    return;
  }
  const problem = validateUsername(value);
  // Every further change cancels this timer. Two invalid values typed 200 ms apart give one
  // report, 500 ms after the second.
  if (problem) {
    const timer = setTimeout(() => tell({ state: 'invalid', message: problem }), INVALID_AFTER_MS);
    return () => clearTimeout(timer);
  }
  // Without `live` the local rules alone decide, and the null message shows no claim that the name
  // is free.
  if (!live) {
    tell({ state: 'ok', message: null });
    return;
  }
  tell({ state: 'checking', message: null });
  // Clearing the timer stops a question not yet asked, but not one already on its way. This flag
  // drops the late answer: a reply about "ay" must not mark "ayse", typed meanwhile, as taken.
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

/**
 * Turns a failed request into a status and so doesn't reject, which the timer's callback relies
 * on: it has no handler for errors. `||` instead of `??` makes an empty message fall back to the
 * default text too.
 */
async function askServer(username: string): Promise<UsernameStatus> {
  try {
    const { ok, message } = await getApi().checkUsername(username);
    return ok
      ? { state: 'ok', message: message || 'Kullanılabilir' }
      : { state: 'taken', message: message || 'Bu kullanıcı adı alınmış.' };
  } catch {
    // The null message sets this apart from a confirmed name: the check mark appears, but no text
    // says that the name is available.
    return { state: 'ok', message: null };
  }
}

function UsernameMark({ state }: { state: UsernameStatus['state'] }) {
  if (state === 'idle') return null;
  if (state === 'checking') return <ActivityIndicator size="small" color={colors.textMuted} />;
  const free = state === 'ok';
  return (
    <View accessible accessibilityRole="image" accessibilityLabel={free ? 'Uygun' : 'Uygun değil'}>
      {free ? <Check size={20} color={colors.success} /> : <X size={20} color={colors.danger} />}
    </View>
  );
}

// Consent ----------------------------------------------------------------------

interface CheckboxProps {
  checked: boolean;
  onChange: (next: boolean) => void;
  children: ReactNode;
  error?: string | null;
  accessibilityLabel?: string;
}

/**
 * The red border needs both an error and a missing tick, so ticking the box removes it at once.
 * The error's text stays until the parent clears `error`.
 */
export function Checkbox({ checked, onChange, children, error, accessibilityLabel }: CheckboxProps) {
  const accent = useAccent();
  // Shared by the press and the space key, so both give the same haptic. The box changes only when
  // the parent passes the new `checked` back.
  const toggle = () => {
    haptic.select();
    onChange(!checked);
  };
  return (
    <View>
      <Pressable
        role="checkbox"
        aria-checked={checked}
        aria-label={accessibilityLabel}
        onPress={toggle}
        {...keyPress(' ', toggle)}
        style={styles.checkRow}
      >
        <View
          style={[
            styles.box,
            error && !checked ? { borderColor: colors.danger } : null,
            checked && { backgroundColor: accent, borderColor: accent },
          ]}
        >
          {checked ? <Check size={17} strokeWidth={3} color={textOn(accent)} /> : null}
        </View>
        <View style={styles.checkLabel}>{children}</View>
      </Pressable>
      {error ? <Text style={styles.checkError}>{error}</Text> : null}
    </View>
  );
}

// Passwords --------------------------------------------------------------------

/** At the end of a password field. */
export function ShowPasswordButton({ shown, onToggle }: { shown: boolean; onToggle: () => void }) {
  const Icon = shown ? EyeOff : Eye;
  return (
    <Pressable
      role="button"
      aria-label={shown ? 'Şifreyi gizle' : 'Şifreyi göster'}
      hitSlop={12}
      onPress={onToggle}
      style={styles.eye}
    >
      <Icon size={20} color={colors.textMuted} />
    </Pressable>
  );
}

const BARS = [1, 2, 3, 4];
/**
 * Indexed by the score. Position 0 is never drawn, because the bar returns null for that score.
 */
const SCORE_COLORS = ['', colors.danger, colors.warning, '#a3e635', colors.success];

/**
 * Fills as many of the four bars as the score says, all in that score's colour. A score of 2 gives
 * two bars and the label in the warning colour; a score of 3 gives three bars, but a subdued
 * label, since only weak passwords get coloured text.
 */
export function PasswordStrengthBar({ password }: { password: string }) {
  const { score, label } = passwordStrength(password);
  if (score === 0) return null;
  const color = SCORE_COLORS[score];
  return (
    <View accessible role="img" aria-label={`Şifre gücü: ${label}`} style={styles.strength}>
      <View style={styles.bars}>
        {BARS.map((bar) => (
          <View key={bar} style={[styles.bar, { backgroundColor: bar <= score ? color : colors.surface3 }]} />
        ))}
      </View>
      <Text style={[type.caption, { color: score <= 2 ? color : colors.textSubtle }]}>{label}</Text>
    </View>
  );
}

/**
 * `flex: 1` on the checkbox's label lets a long consent text wrap beside the box. The eye's
 * negative margin moves its icon, centred in a 44-wide target, nearer to the field's edge.
 */
const styles = StyleSheet.create({
  checkRow: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 44 },
  box: {
    width: 26,
    height: 26,
    borderRadius: 8,
    borderWidth: 1.5,
    borderColor: colors.borderStrong,
    alignItems: 'center',
    justifyContent: 'center',
  },
  checkLabel: { flex: 1 },
  checkError: { marginTop: 4, color: colors.dangerText, fontSize: 13 },
  eye: { width: 44, height: 44, marginRight: -10, alignItems: 'center', justifyContent: 'center' },
  strength: { gap: 6 },
  bars: { flexDirection: 'row', gap: 6 },
  bar: { flex: 1, height: 4, borderRadius: 2 },
});
