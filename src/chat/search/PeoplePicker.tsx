/*
 * Offers the people of the user's direct conversations in a sheet and reports the one tapped. The
 * people are derived from the conversation list on each render, so nothing is loaded just for this
 * sheet and nobody without a direct conversation appears. The parent holds whether the sheet is
 * open; a tap reports the choice and then asks to close.
 */
import { StyleSheet, Text, View } from 'react-native';
import { trCompare } from '@/api/formatters';
import type { ConversationSummary } from '@/api/records/chat';
import { useConversations } from '@/chat/engine/conversations/conversationList';
import { List } from '@/platform/list';
import { Avatar } from '@/ui/avatars';
import { Sheet } from '@/ui/Sheet';
import { alpha, colors, layout, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import type { Named } from './useFilters';

/**
 * Used both as the least height of a row and to compute the list's height, so the two stay in
 * step.
 */
const ROW_HEIGHT = 54;
/**
 * The most the list takes: 3 people need 162, but 8 would need 432 and get 420, so the rest is
 * scrolled to.
 */
const LIST_HEIGHT = 420;

interface PeoplePickerProps {
  open: boolean;
  onClose: () => void;
  onPick(person: Named): void;
}

/** Chooses whose messages are searched. */
export function PeoplePicker({ open, onClose, onPick }: PeoplePickerProps) {
  // Until the conversations are there, this is empty and the sheet shows its text for nobody.
  const people = peopleIn(useConversations().data?.list ?? []);
  return (
    <Sheet open={open} onClose={onClose} title="Kimden?" subtitle="Bu kişinin yazdığı mesajlar">
      {people.length === 0 ? (
        <Text style={styles.nobody}>Birebir sohbetiniz olan kişiler burada listelenir.</Text>
      ) : (
        <View style={[styles.list, { height: Math.min(people.length * ROW_HEIGHT, LIST_HEIGHT) }]}>
          <List
            data={people}
            keyExtractor={keyOf}
            renderItem={({ item: { id, name, avatar } }) => (
              <PlainButton
                onPress={() => {
                  // Hands on the id and name alone, as a filter has no use for the picture.
                  onPick({ id, name });
                  onClose();
                }}
                android_ripple={{ color: alpha(colors.white, 0.06) }}
                style={styles.row}
                lit={alpha(colors.white, 0.05)}
              >
                <Avatar uri={avatar} name={name} size={36} seed={id} />
                <Text numberOfLines={1} style={styles.name}>
                  {name}
                </Text>
              </PlainButton>
            )}
          />
        </View>
      )}
    </Sheet>
  );
}

interface Person extends Named {
  avatar: string | null;
}

const keyOf = ({ id }: Person): string => String(id);

/** The people of the user's direct conversations. */
function peopleIn(list: readonly ConversationSummary[]): Person[] {
  const people = new Map<number, Person>();
  for (const { kind, peer_id, title, avatar } of list) {
    // The first conversation with a person supplies the name and picture; later ones with the same
    // peer_id are skipped, as the id is also the row's key.
    if ((kind !== 'direct' && kind !== 'direct_x') || !peer_id || people.has(peer_id)) continue;
    people.set(peer_id, { id: peer_id, name: title, avatar });
  }
  return [...people.values()].sort((a, b) => trCompare(a.name, b.name));
}

const styles = StyleSheet.create({
  list: { flexShrink: 1 },
  row: { ...layout.row, gap: 12, minHeight: ROW_HEIGHT, paddingHorizontal: 20 },
  name: { ...type.body, flex: 1 },
  nobody: { ...type.small, textAlign: 'center', paddingHorizontal: 32, paddingVertical: 28 },
});
