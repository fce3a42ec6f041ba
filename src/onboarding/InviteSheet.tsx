import { useEffect, useRef, useState } from 'react';
import { StyleSheet, type TextInputInstance, View } from 'react-native';
import { DEFAULT_SERVER } from '@/api/appConfig';
import { Sheet } from '@/business/core/biz';
import { parseInvite } from '@/services/inviteStore';
import { playChatSound } from '@/ui/chatSounds';
import { duration } from '@/ui/motionTokens';
import { GlowButton, OnbField } from './Onboard';

const EXAMPLE = `${DEFAULT_SERVER.replace(/^https?:\/\//, '')}/t/…`;

interface InviteSheetProps {
  visible: boolean;
  onClose: () => void;
  onInvite: (code: string) => void;
}

/** Asks for an invitation link when the clipboard has none. */
export function InviteSheet({ visible, onClose, onInvite }: InviteSheetProps) {
  return (
    <Sheet visible={visible} onClose={onClose} title="Davet bağlantısı">
      <InviteForm onInvite={onInvite} />
    </Sheet>
  );
}

/** Mounted only while the sheet is open, so it always starts empty. */
function InviteForm({ onInvite }: Pick<InviteSheetProps, 'onInvite'>) {
  const [text, setText] = useState('');
  const [error, setError] = useState<string | null>(null);
  const input = useRef<TextInputInstance>(null);
  // During the opening animation the field takes no focus in a browser, and no keyboard opens on some phones.
  useEffect(() => {
    const timer = setTimeout(() => input.current?.focus(), duration.sheet + 20);
    return () => clearTimeout(timer);
  }, []);
  const submit = () => {
    const code = parseInvite(text);
    if (code) {
      onInvite(code);
      return;
    }
    playChatSound('error');
    setError('Bu bir Mirelo davet bağlantısı değil.');
  };
  return (
    <View style={styles.form}>
      <OnbField
        label="Bağlantı ya da kod"
        placeholder={EXAMPLE}
        value={text}
        onChangeText={(typed) => {
          setText(typed);
          setError(null);
        }}
        error={error}
        inputRef={input}
        autoCapitalize="none"
        autoCorrect={false}
        returnKeyType="go"
        onSubmitEditing={submit}
      />
      <GlowButton title="Devam" onPress={submit} />
    </View>
  );
}

const styles = StyleSheet.create({
  form: { gap: 18, paddingTop: 4, paddingBottom: 14 },
});
