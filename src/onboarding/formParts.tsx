import { type ReactNode, useRef } from 'react';
import { StyleSheet, Text, View, type ViewInstance } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useFormSight } from '@/platform/formSight';
import { KeyboardScroll } from '@/platform/keyboardScroll';
import { CircleAlert } from '@/ui/icons';
import { layout } from '@/ui/theme';
import { Backdrop, ON, TextLink } from './Onboard';

interface FormPageProps {
  /** The glows behind the form. */
  lights: ReactNode;
  /** Stays in place above the scrolling form. */
  header?: ReactNode;
  children: ReactNode;
}

/** A signed-out page with fields to fill in. */
export function FormPage({ lights, header, children }: FormPageProps) {
  const { top, bottom } = useSafeAreaInsets();
  return (
    <View style={[styles.page, { paddingTop: top }]}>
      <Backdrop>{lights}</Backdrop>
      {header}
      <KeyboardScroll
        showsVerticalScrollIndicator={false}
        contentContainerStyle={[styles.form, { paddingBottom: bottom + 24 }]}
      >
        {children}
      </KeyboardScroll>
    </View>
  );
}

export function ErrorCard({ text }: { text: string }) {
  const card = useRef<ViewInstance>(null);
  useFormSight(card, text);
  return (
    <View ref={card} role="alert" accessibilityLiveRegion="assertive" style={styles.errorCard}>
      <CircleAlert size={18} color="#fca5a5" style={styles.errorIcon} />
      <Text style={styles.errorText}>{text}</Text>
    </View>
  );
}

/** The line at a form's end that leads to the other form. */
export function OtherWay({ question, link, onPress }: { question: string; link: string; onPress: () => void }) {
  return (
    <View style={styles.otherWay}>
      <Text style={styles.question}>{question} </Text>
      <TextLink title={link} onPress={onPress} style={styles.link} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: ON.bg, overflow: 'hidden' },
  form: { flexGrow: 1, gap: 16, width: '100%', maxWidth: 480, alignSelf: 'center', paddingHorizontal: 24 },
  errorCard: {
    flexDirection: 'row',
    gap: 10,
    padding: 14,
    borderRadius: 14,
    borderWidth: 1,
    borderColor: 'rgba(248,113,113,0.35)',
    backgroundColor: 'rgba(127,29,29,0.32)',
  },
  errorIcon: { marginTop: 1 },
  errorText: { flex: 1, color: '#fecaca', fontSize: 13.5, lineHeight: 19 },
  otherWay: { ...layout.row, flexWrap: 'wrap', justifyContent: 'center', minHeight: 44 },
  question: { color: ON.muted, fontSize: 14 },
  link: { color: ON.link, fontSize: 14, fontWeight: '600' },
});
