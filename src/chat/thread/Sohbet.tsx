/*
 * Turns the text parameters of the route into the typed props of Thread.
 */
import { useLocalSearchParams } from 'expo-router';
import { Thread } from './Thread';

export default function Sohbet() {
  // A missing unread stays null, unreadable text becomes 0. A missing mesaj gives NaN, which also
  // ends as 0.
  const { id = '', unread, mesaj, katil } = useLocalSearchParams<Record<'id' | 'unread' | 'mesaj' | 'katil', string>>();
  // The key resets the state for another conversation.
  return (
    <Thread
      key={id}
      id={Number(id)}
      unread={unread === undefined ? null : Number(unread) || 0}
      messageId={Number(mesaj) || 0}
      joinsCall={katil === '1'}
    />
  );
}
