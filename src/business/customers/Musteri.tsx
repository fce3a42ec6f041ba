/*
 * Looks up a loyalty member by phone number and shows the answer below the form. The screen draws
 * the header and leaves it to the module gate, through the loyaltyLookup access, whether the form
 * appears at all. The form sends the typed number with the chosen branch and keeps the answer
 * together with the question that led to it. That pairing decides later whether the answer may
 * still be drawn, since branch and tenant can change while it is on the screen.
 */
import { useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { getApi } from '@/api/apiFactory';
import { ApiError } from '@/api/errors';
import { isPhoneLike, normalizePhone } from '@/api/formatters';
import type { LoyaltyAnswer } from '@/api/records/restaurant';
import { useSession } from '@/api/sessionStore';
import { KeyboardScroll } from '@/platform/keyboardScroll';
import { useChange } from '@/services/useChange';
import { useAccent } from '@/ui/accent';
import { Phone, UserX } from '@/ui/icons';
import { colors, layout, space, textOn } from '@/ui/theme';
import { Button, EmptyState, Field, Header, haptic } from '@/ui/uiKit';
import { BranchButton, ModuleGate } from '../core/biz';
import { useBizBranch } from '../core/bizHooks';
import { CustomerCard } from './lookup/CustomerCard';

/** Holds a copied number with its brackets and blanks: cut off, it could be somebody else's. */
const LONGEST_NUMBER = 24;

/** Tells the staff what a loyalty member has, by phone number. */
export default function Musteri() {
  return (
    <View style={layout.screen}>
      <Header title="Müşteri sorgula" action={<BranchButton />} />
      <ModuleGate allowed={(access) => access.loyaltyLookup}>
        <CustomerLookup />
      </ModuleGate>
    </View>
  );
}

/**
 * The question as it stood when it was sent. The text is kept as typed, not normalized, so that it
 * can be compared with what the field holds when the answer arrives. The tenant is not sent with
 * the lookup; it is kept only to tell whether the answer still belongs to the tenant in view.
 */
interface Asked {
  typed: string;
  branch: number | null;
  tenant: number | null;
}

/** Whether the refusal concerns the number, and stands under its field. */
const isAboutNumber = (error: unknown): error is ApiError =>
  error instanceof ApiError && (error.status === 422 || error.status === 429);

function CustomerLookup() {
  const accent = useAccent();
  const { bottom } = useSafeAreaInsets();
  const branch = useBizBranch((state) => state.branch);
  const tenant = useSession((session) => session.tenantOverride);
  const [typed, setTyped] = useState('');
  const [refusal, setRefusal] = useState<string | null>(null);
  const [found, setFound] = useState<{ answer: LoyaltyAnswer; asked: Asked } | null>(null);

  // The callbacks work with the question handed to them and not with the current state, because
  // the field, the branch and the tenant can all change during the request.
  const lookup = useChange({
    send: (asked: Asked) => getApi().loyaltyCustomer(normalizePhone(asked.typed), asked.branch),
    onScreen(answer, asked) {
      haptic.success();
      setFound({ answer, asked });
      // The user may have typed the next number meanwhile.
      setTyped((now) => (now === asked.typed ? '' : now));
      setRefusal(null);
      Keyboard.dismiss();
    },
    // Returns false only for a refusal that it has placed under the field itself, and true for
    // every other error. For a refusal the server's first message about the phone field is
    // preferred; without one, the message of the error as a whole is shown.
    failed(error) {
      haptic.error();
      if (!isAboutNumber(error)) return true;
      setRefusal(error.fields?.phone?.[0] ?? error.message);
      return false;
    },
    failure: 'Sorgulanamadı',
  });
  const valid = isPhoneLike(typed);
  // The search key of the keyboard calls this as well, and the disabled state of the button does
  // not hold that key back, so the number is tested here again.
  const ask = () => {
    if (valid) lookup.run({ typed, branch, tenant });
  };

  // Branches know different things about a member, so an answer is shown only under the branch that gave it.
  const shown = found?.asked.branch === branch && found.asked.tenant === tenant ? found.answer : null;
  return (
    <KeyboardScroll
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={[styles.content, { paddingBottom: bottom + space.xxl }]}
    >
      <Field
        label="Telefon numarası"
        placeholder="05xx xxx xx xx"
        value={typed}
        onChangeText={(text) => {
          setTyped(text);
          // A refusal speaks of the text that was sent, so it goes with the first edit. An answer
          // already found stays until the next one replaces it or the branch or tenant changes.
          setRefusal(null);
        }}
        error={refusal}
        hint="Numara yalnızca sorgu için gönderilir; sonuçta maskeli görünür."
        keyboardType="phone-pad"
        autoFocus
        autoComplete="off"
        importantForAutofill="no"
        maxLength={LONGEST_NUMBER}
        returnKeyType="search"
        onSubmitEditing={ask}
      />
      <Button
        title="Sorgula"
        icon={<Phone size={18} color={textOn(accent)} />}
        disabled={!valid}
        loading={lookup.busy}
        onPress={ask}
      />
      {shown?.customer && <CustomerCard customer={shown.customer} masked={shown.phone_masked} />}
      {shown && !shown.customer && (
        <EmptyState
          icon={<UserX size={30} color={colors.textMuted} />}
          title="Üye değil"
          text={`${shown.phone_masked} numarasıyla kayıtlı sadakat üyesi yok.`}
        />
      )}
    </KeyboardScroll>
  );
}

const styles = StyleSheet.create({
  content: { gap: space.md, paddingHorizontal: space.lg, paddingTop: space.xs },
});
