import { CloudOff } from '../icons';
import { colors } from '../theme';
import { Button } from './Button';
import { EmptyState } from './EmptyState';

export interface LoadFailureProps {
  title?: string;
  /** Why. */
  text: string;
  onRetry?: () => void;
  /** Says what the button does. */
  again?: string;
  busy?: boolean;
}

/** In place of a screen or a list that could not be fetched. Above what is there already, `ErrorBanner` tells it. */
export const LoadFailure = ({
  title = 'Yüklenemedi',
  text,
  onRetry,
  again = 'Yeniden dene',
  busy,
}: LoadFailureProps) => (
  <EmptyState
    icon={<CloudOff size={30} color={colors.textMuted} />}
    title={title}
    text={text}
    action={onRetry && <Button title={again} variant="secondary" size="md" loading={busy} onPress={onRetry} />}
  />
);
