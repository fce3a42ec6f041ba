import { QueryClientProvider } from '@tanstack/react-query';
import { DarkTheme, Stack, type Theme, ThemeProvider, usePathname, useUnstableGlobalHref } from 'expo-router';
import { StatusBar } from 'expo-status-bar';
import { type ReactNode, useEffect } from 'react';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { usePersonal } from '@/api/accountHooks';
import { afterFirstFrame } from '@/api/firstFrame';
import { introStep } from '@/api/introFlags';
import { queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { KeyboardMotionProvider } from '@/platform/keyboard';
import { fetchScreensWhenIdle } from '@/platform/screenFiles';
import { hideSplash } from '@/platform/splash';
import { PathInFront, ScreenInFront } from '@/services/screenInFront';
import { AppErrorBoundary } from '@/ui/errorBoundary';
import { colors } from '@/ui/theme';
import { CoveredScreens } from './CoveredScreens';
import { GlobalHosts } from './GlobalHosts';
import { wirePush } from './pushService';
import { BUSINESS_ROUTES, ROUTE_OPTIONS, SIGNED_IN_ROUTES, SIGNED_OUT_ROUTES } from './rootRoutes';
import { ScreenArrival } from './ScreenArrival';
import { reactToSession, renewAccountOnReturn } from './sessionReactions';
import { startUp } from './startUp';

startUp();

const theme: Theme = {
  ...DarkTheme,
  colors: {
    ...DarkTheme.colors,
    background: colors.bg,
    card: colors.bg,
    border: colors.border,
    primary: colors.brand,
    text: colors.text,
  },
};

const fill = { flex: 1, backgroundColor: colors.bg } as const;

const screens = (names: readonly string[]) =>
  names.map((name) => <Stack.Screen key={name} name={name} options={ROUTE_OPTIONS[name]} />);

export function RootLayout() {
  const ready = useSession((session) => session.ready);
  const token = useSession((session) => session.token);

  useEffect(() => wirePush(), []);
  useEffect(renewAccountOnReturn, []);

  useEffect(() => {
    if (!ready) return;
    void hideSplash();
    fetchScreensWhenIdle(useSession.getState().token ? ['sohbet/[id]'] : SIGNED_OUT_ROUTES);
  }, [ready]);

  useEffect(() => {
    if (ready) void afterFirstFrame(() => reactToSession(Boolean(token)));
  }, [ready, token]);

  if (!ready) return null;
  return (
    <GestureHandlerRootView style={fill}>
      <SafeAreaProvider>
        <KeyboardMotionProvider>
          <QueryClientProvider client={queryClient}>
            <ThemeProvider value={theme}>
              <StatusBar style="light" />
              <PathTeller>
                <AppErrorBoundary>
                  <CoveredScreens>
                    <Routes />
                  </CoveredScreens>
                </AppErrorBoundary>
                <GlobalHosts />
              </PathTeller>
            </ThemeProvider>
          </QueryClientProvider>
        </KeyboardMotionProvider>
      </SafeAreaProvider>
    </GestureHandlerRootView>
  );
}

const PathTeller = ({ children }: { children: ReactNode }) => (
  <PathInFront value={usePathname()}>
    <ScreenInFront value={useUnstableGlobalHref()}>{children}</ScreenInFront>
  </PathInFront>
);

/** The route that replaces a forbidden one. */
function homeRoute(signedIn: boolean): string {
  if (signedIn) return '(tabs)';
  return introStep() ? 'karsilama' : 'giris';
}

function Routes() {
  const signedIn = useSession((session) => Boolean(session.token));
  const personal = usePersonal();
  const home = homeRoute(signedIn);
  return (
    <Stack
      screenOptions={{ headerShown: false, contentStyle: fill, animation: 'slide_from_right' }}
      screenLayout={({ route, children }) => <ScreenArrival name={route.name}>{children}</ScreenArrival>}
    >
      <Stack.Protected guard={!signedIn} redirectTo={home}>
        {screens(SIGNED_OUT_ROUTES)}
      </Stack.Protected>
      <Stack.Protected guard={signedIn} redirectTo={home}>
        {screens(SIGNED_IN_ROUTES)}
      </Stack.Protected>
      <Stack.Protected guard={signedIn && !personal} redirectTo={home}>
        {screens(BUSINESS_ROUTES)}
      </Stack.Protected>
    </Stack>
  );
}
