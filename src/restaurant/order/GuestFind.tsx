/*
 * Brings a loyalty member to a table by phone number. GuestFindRow is a row whose tap is left to
 * the parent, and GuestFindSheet asks for the number and sends it. The guest in the answer goes
 * into the table cache through showGuest, so the parent is told only that the sheet closes.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import { Sheet } from '@/business/core/biz';
import { useSoleChange } from '@/services/useChange';
import { UserSearch } from '@/ui/icons';
import { colors, layout, radius, space, type } from '@/ui/theme';
import { Button, Field, haptic, PlainButton } from '@/ui/uiKit';
import type { TablePlace } from '../core/waiterKeys';
import { guestChange, showGuest } from './tableCache';

/**
 * Measured after everything but digits is removed: "0555 111 22 33" counts 11 and enables the
 * button, while "0555 111 2" counts 8 and leaves it disabled.
 */
const FEWEST_DIGITS = 10;

export const GuestFindRow = ({ onPress, accent }: { onPress(): void; accent: string }) => (
  <PlainButton onPress={onPress} style={styles.row} fade={0.6}>
    <UserSearch size={22} color={accent} />
    <View style={layout.fill}>
      <Text style={[type.bodyStrong, { color: accent }]}>Müşteriyi tanı</Text>
      <Text style={type.caption}>Sadakat kartı numarasıyla “her zamanki”ni görün</Text>
    </View>
  </PlainButton>
);

interface GuestFindSheetProps {
  visible: boolean;
  onClose(): void;
  place: TablePlace;
}

/** Brings a member of the loyalty programme to the table by the number of their card. */
export function GuestFindSheet({ visible, onClose, place }: GuestFindSheetProps) {
  // Closing the sheet by hand does not clear this, so a number typed halfway is still there on
  // reopening while the component stays mounted.
  const [phone, setPhone] = useState('');
  const find = useSoleChange(guestChange(place), {
    repeatable: true,
    // The number goes out as typed, spaces included; it is reduced to digits only for counting
    // them.
    send: () => getApi().waiterGuest(place.code, phone, place.branch),
    done({ guest }) {
      haptic.success();
      showGuest(place, guest);
    },
    // Clearing and closing concern this sheet alone, so they are kept apart from done, which
    // updates the table cache.
    onScreen() {
      setPhone('');
      onClose();
    },
    failed: haptic.error,
    failure: 'Müşteri',
  });
  return (
    <Sheet
      visible={visible}
      onClose={onClose}
      title="Müşteriyi tanı"
      subtitle={`Masa ${place.code} · sadakat kartı telefonu`}
      footer={
        <Button
          title="Tanı"
          disabled={phone.replace(/\D/g, '').length < FEWEST_DIGITS}
          loading={find.busy}
          onPress={find.run}
          style={styles.button}
        />
      }
    >
      <Field
        value={phone}
        onChangeText={setPhone}
        onSubmitEditing={() => find.run()}
        placeholder="0555 111 22 33"
        aria-label="Telefon numarası"
        hint="Yalnızca sadakat programına onay vermiş üyeler. Numara ekranda gösterilmez."
        keyboardType="phone-pad"
        // The number is the guest's, not the phone owner's.
        autoComplete="off"
        importantForAutofill="no"
        returnKeyType="search"
        submitBehavior="submit"
        autoFocus
      />
    </Sheet>
  );
}

const styles = StyleSheet.create({
  row: {
    ...layout.row,
    gap: space.md,
    padding: space.lg,
    borderRadius: radius.lg,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: colors.borderStrong,
  },
  button: { marginHorizontal: space.lg, marginTop: space.md },
});
