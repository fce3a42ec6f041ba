import type { ErrorBoundaryProps } from 'expo-router';
import { Component, type ErrorInfo, type ReactNode, useEffect, useEffectEvent } from 'react';
import { queryClient } from '@/api/serverCache';
import { fetchMissingCode } from '@/platform/missingCode';
import { safeBack } from '@/services/backNavigation';
import { logError } from '@/services/errorLog';
import { whenDataChange } from '@/services/newData';
import { FullScreenNotice } from './FullScreenNotice';
import { RotateCcw, TriangleAlert } from './icons';
import { colors } from './theme';
import { Button } from './uiKit';

interface ErrorScreenProps {
  error: Error;
  /** Draws the screen again. */
  retry: () => unknown;
  showBack?: boolean;
}

function ErrorScreen({ error, retry, showBack = true }: ErrorScreenProps) {
  const retryOnNewData = useEffectEvent(retry);
  useEffect(() => whenDataChange(retryOnNewData), []);

  const retryFromScratch = () => {
    if (fetchMissingCode(error)) return;
    // What the screen draws may be what broke it, and nobody else shows these data now.
    queryClient.removeQueries({ type: 'inactive' });
    retry();
  };

  return (
    <FullScreenNotice
      icon={TriangleAlert}
      tint={colors.warning}
      title="Bir şey ters gitti"
      text="Bu ekran açılırken beklenmeyen bir hata oldu. Uygulama çalışmaya devam ediyor; yeniden deneyebilirsiniz."
      detail={error.message}
      top={48}
    >
      <Button
        title="Yeniden dene"
        variant="brand"
        icon={<RotateCcw size={18} color={colors.white} />}
        onPress={retryFromScratch}
      />
      {showBack ? <Button title="Geri dön" variant="ghost" onPress={safeBack} /> : null}
    </FullScreenNotice>
  );
}

/** Stands in for one route whose rendering failed. Every route file hands it on. */
export function ErrorBoundary({ error, retry }: ErrorBoundaryProps) {
  return <ErrorScreen error={error} retry={retry} />;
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
    return <ErrorScreen error={error} showBack={false} retry={() => this.setState({ error: null })} />;
  }
}
