import { useLocalSearchParams } from 'expo-router';
import { Thread } from './Thread';

export default function Sohbet() {
  const { id = '', unread, mesaj, katil } = useLocalSearchParams<Record<'id' | 'unread' | 'mesaj' | 'katil', string>>();
  // Another conversation on the same screen starts with nothing of the last one.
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
