/*
 * Replaces a screen that threw while rendering with a notice that offers another try. Two
 * boundaries share the notice: the router's, which hands in its own retry, and a class that keeps
 * the error in its state and draws its children again once that is null. Changed data call the
 * retry directly; the button first checks for missing code and drops unused query data.
 */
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
  // The effect event calls the latest `retry` although the subscription is made only once; the
  // class passes a new function on each render.
  const retryOnNewData = useEffectEvent(retry);
  useEffect(() => whenDataChange(retryOnNewData), []);

  const retryFromScratch = () => {
    // A true result ends the press here: the cache stays as it is and the notice remains.
    if (fetchMissingCode(error)) return;
    // The screen's cached data may have caused the error, so they are dropped.
    queryClient.removeQueries({ type: 'inactive' });
    // Comes after the removal, so that the new draw cannot read the old data. The broken screen's
    // queries count as inactive because it is unmounted; those in use by mounted screens are kept.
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

/** Shown when a route fails to render. Every route file exports it. */
export function ErrorBoundary({ error, retry }: ErrorBoundaryProps) {
  return <ErrorScreen error={error} retry={retry} />;
}

/** For the router: handles screens whose file could not be loaded. */
export const layoutSettings = { screenErrorBoundary: ErrorBoundary };

/** Catches errors outside the routes' own boundaries. */
export class AppErrorBoundary extends Component<{ children: ReactNode }, { error: Error | null }> {
  state: { error: Error | null } = { error: null };

  /**
   * Runs during rendering and must have no side effects, so logging waits for componentDidCatch.
   */
  static getDerivedStateFromError(error: Error) {
    return { error };
  }

  componentDidCatch(error: Error, info: ErrorInfo) {
    // React's component stack names the components around the failure, which the JavaScript stack
    // may not show.
    logError('render', error, { stack: `${error?.stack ?? ''}\n${info.componentStack ?? ''}` });
  }

  render() {
    const { error } = this.state;
    if (!error) return this.props.children;
    // Clearing the error mounts the children afresh, with their state lost. If they throw again,
    // the notice returns.
    return <ErrorScreen error={error} showBack={false} retry={() => this.setState({ error: null })} />;
  }
}
