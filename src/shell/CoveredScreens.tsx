import { type ReactNode, use } from 'react';
import { View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { useSession } from '@/api/sessionStore';
import { covered } from '@/platform/dialog';
import { PILL_ROOM, usePillShown } from './CallReturnPill';

const fill = { flex: 1 } as const;

/** Contains all screens. They make room for the call pill, and cannot be used while the lock screen is shown. */
export function CoveredScreens({ children }: { children: ReactNode }) {
  const insets = use(SafeAreaInsetsContext);
  const locked = useSession(({ token, lock }) => Boolean(token && lock));
  const pill = usePillShown();
  return (
    <SafeAreaInsetsContext value={insets && pill ? { ...insets, top: insets.top + PILL_ROOM } : insets}>
      <View role="main" {...(locked && covered)} style={fill}>
        {children}
      </View>
    </SafeAreaInsetsContext>
  );
}
