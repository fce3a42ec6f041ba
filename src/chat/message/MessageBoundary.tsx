import { Component, type ErrorInfo, type ReactNode } from 'react';
import { StyleSheet, Text } from 'react-native';
import type { Message } from '@/api/records/chat';
import { logError } from '@/services/errorLog';
import { type } from '@/ui/theme';

interface MessageBoundaryProps {
  m: Message;
  children: ReactNode;
}

interface Tried {
  m: Message | null;
  failed: boolean;
}

/** Shows a line in place of a message that cannot be drawn, until the message changes. */
export class MessageBoundary extends Component<MessageBoundaryProps, Tried> {
  state: Tried = { m: null, failed: false };

  static getDerivedStateFromProps({ m }: MessageBoundaryProps, tried: Tried): Tried | null {
    return m === tried.m ? null : { m, failed: false };
  }

  static getDerivedStateFromError(): Partial<Tried> {
    return { failed: true };
  }

  componentDidCatch(error: Error, { componentStack }: ErrorInfo) {
    logError('render', error, { stack: `${error?.stack ?? ''}\n${componentStack ?? ''}` });
  }

  render() {
    if (!this.state.failed) return this.props.children;
    return <Text style={styles.line}>Bu mesaj gösterilemiyor.</Text>;
  }
}

const styles = StyleSheet.create({
  line: { ...type.small, paddingVertical: 8, paddingHorizontal: 14, textAlign: 'center', fontStyle: 'italic' },
});
