import { usePathname } from 'expo-router';
import { type ComponentType, useEffect, useState } from 'react';
import { useSession } from '@/api/sessionStore';
import { TapShield } from '@/ui/TapShield';
import { webViewAvailable } from './core/watchAvailability';
import { setMini, useWatch } from './core/watchStore';

/** The floating player of a video that is watched together, on every screen but its own. */
export function MiniPlayerHost() {
  const conv = useWatch(({ mini }) => mini);
  const signedIn = useSession(({ token }) => Boolean(token));
  const path = usePathname();
  const [Card, setCard] = useState<ComponentType<{ conv: number }> | null>(null);

  // The players are loaded with the first film.
  const isWanted = conv !== null;
  useEffect(() => {
    if (!isWanted) return;
    if (webViewAvailable())
      import('./player/MiniCard').then(
        ({ MiniCard }) => setCard(() => MiniCard),
        () => setMini(null),
      );
    else setMini(null);
  }, [isWanted]);

  if (!Card) return null;
  // The second tap on the card's "leave" must not press what lay beneath it, like a call.
  if (conv === null || !signedIn || path === `/izle/${conv}`) return <TapShield />;
  return <Card key={conv} conv={conv} />;
}
