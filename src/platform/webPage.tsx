import { useImperativeHandle, useRef } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { WebView } from 'react-native-webview';

export interface WebPageHandle {
  /** Runs a script inside the page. */
  run(script: string): void;
  reload(): void;
}

export interface WebPageProps {
  ref?: React.Ref<WebPageHandle>;
  source: { html: string; baseUrl?: string } | { uri: string; headers?: Record<string, string> };
  /** Runs before the page's own scripts. */
  scriptBefore?: string;
  onMessage?: (text: string) => void;
  /** Says whether the page may go to an address. */
  allowNavigation?: (url: string) => boolean;
  onLoad?: () => void;
  onError?: () => void;
  /** Sound and video begin with a tap inside the page only. */
  silentUntilTap?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** A web page inside the app. It can only send text messages to the app. */
export function WebPage({
  ref,
  source,
  scriptBefore,
  onMessage,
  allowNavigation,
  onLoad,
  onError,
  silentUntilTap = false,
  style,
}: WebPageProps) {
  const view = useRef<WebView<object>>(null);
  useImperativeHandle(ref, () => ({
    run: (script) => view.current?.injectJavaScript(`${script};true;`),
    reload: () => view.current?.reload(),
  }));
  return (
    <WebView<object>
      ref={view}
      source={source}
      style={style}
      originWhitelist={['*']}
      javaScriptEnabled
      domStorageEnabled
      allowsInlineMediaPlayback
      allowsFullscreenVideo
      mediaPlaybackRequiresUserAction={silentUntilTap}
      setSupportMultipleWindows={false}
      injectedJavaScriptBeforeContentLoaded={scriptBefore}
      onMessage={onMessage && ((event) => onMessage(event.nativeEvent.data))}
      onShouldStartLoadWithRequest={allowNavigation && ((request) => allowNavigation(request.url))}
      onLoad={onLoad}
      onError={onError}
    />
  );
}
