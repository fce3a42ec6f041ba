import type { ErrorBoundaryProps } from 'expo-router';
import { Component, type ErrorInfo, type ReactNode } from 'react';
import { fetchMissingCode } from '@/platform/missingCode';
import { safeBack } from '@/services/backNavigation';
import { logError } from '@/services/errorLog';
import { FullScreenNotice } from './FullScreenNotice';
import { RotateCcw, TriangleAlert } from './icons';
import { colors } from './theme';
import { Button } from './uiKit';

interface ErrorScreenProps {
  error?: { message?: string } | null;
  onRetry: () => void;
  showBack?: boolean;
}

export function ErrorScreen({ error, onRetry, showBack = true }: ErrorScreenProps) {
  return (
    <FullScreenNotice
      icon={TriangleAlert}
      tint={colors.warning}
      title="Bir şey ters gitti"
      text="Bu ekran açılırken beklenmeyen bir hata oldu. Uygulama çalışmaya devam ediyor; yeniden deneyebilirsiniz."
      detail={error?.message}
      top={48}
    >
      <Button
        title="Yeniden dene"
        variant="brand"
        icon={<RotateCcw size={18} color={colors.white} />}
        onPress={onRetry}
      />
      {showBack ? <Button title="Geri dön" variant="ghost" onPress={safeBack} /> : null}
    </FullScreenNotice>
  );
}

/** Stands in for one route whose rendering failed. Every route file hands it on. */
export function ErrorBoundary({ error, retry }: ErrorBoundaryProps) {
  return <ErrorScreen error={error} onRetry={() => fetchMissingCode(error) || retry()} />;
}

/** For the router: a screen whose file did not even load has no boundary of its own. */
export const layoutSettings = { screenErrorBoundary: ErrorBoundary };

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
