import type { ErrorBoundaryProps } from 'expo-router';
import { Component, type ErrorInfo, type ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { RotateCcw, TriangleAlert } from '@/ui/icons';
import { colors, type } from '@/ui/theme';
import { Button } from '@/ui/uiKit';
import { safeBack } from './backNavigation';
import { logError } from './errorLog';

interface ErrorScreenProps {
  error?: { message?: string } | null;
  onRetry: () => void;
  showBack?: boolean;
}

export function ErrorScreen({ error, onRetry, showBack = true }: ErrorScreenProps) {
  const insets = useSafeAreaInsets();
  return (
    <View style={[styles.screen, { paddingTop: insets.top + 48, paddingBottom: insets.bottom + 24 }]}>
      <View style={styles.circle}>
        <TriangleAlert size={34} color={colors.warning} />
      </View>
      <Text style={[type.title, styles.centred]}>Bir şey ters gitti</Text>
      <Text style={[type.body, styles.centred, styles.muted]}>
        Bu ekran açılırken beklenmeyen bir hata oldu. Uygulama çalışmaya devam ediyor; yeniden deneyebilirsiniz.
      </Text>
      {error?.message ? (
        <Text numberOfLines={3} style={[styles.centred, styles.detail]}>
          {error.message}
        </Text>
      ) : null}
      <View style={styles.space} />
      <Button
        title="Yeniden dene"
        variant="brand"
        icon={<RotateCcw size={18} color={colors.white} />}
        onPress={onRetry}
      />
      {showBack ? <Button title="Geri dön" variant="ghost" onPress={safeBack} /> : null}
    </View>
  );
}

/** Stands in for one route whose rendering failed. Every route file hands it on. */
export function ErrorBoundary({ error, retry }: ErrorBoundaryProps) {
  return <ErrorScreen error={error} onRetry={() => void retry()} />;
}

/** Catches what no route's own boundary did. */
export class AppErrorBoundary extends Component<{ children: ReactNode }, { error: Error | null }> {
  state: { error: Error | null } = { error: null };

  static getDerivedStateFromError(error: Error) {
    return { error };
  }

  componentDidCatch(error: Error, info: ErrorInfo) {
    logError('render', error, { stack: `${error?.stack ?? ''}\n${info.componentStack ?? ''}` });
  }

  render() {
    const { error } = this.state;
    if (!error) return this.props.children;
    return <ErrorScreen error={error} showBack={false} onRetry={() => this.setState({ error: null })} />;
  }
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: colors.bg, paddingHorizontal: 24, gap: 12 },
  circle: {
    width: 80,
    height: 80,
    borderRadius: 40,
    backgroundColor: colors.surface2,
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: 12,
  },
  centred: { textAlign: 'center' },
  muted: { color: colors.textMuted },
  detail: { fontSize: 12.5, color: colors.textFaint, fontFamily: 'monospace' },
  space: { flex: 1 },
});
