import { useImperativeHandle, useRef, useState } from 'react';
import { Pressable, type StyleProp, StyleSheet, Text, TurboModuleRegistry, View, type ViewStyle } from 'react-native';
import type { WebView } from 'react-native-webview';

export interface WebPageHandle {
  /** Runs a script inside the page. */
  run(script: string): void;
  /** Gives the page a message, as a text. */
  post(text: string): void;
  reload(): void;
  back(): void;
}

export interface WebPageProps {
  ref?: React.Ref<WebPageHandle>;
  source: { html: string; baseUrl?: string } | { uri: string; headers?: Record<string, string> };
  /** Runs before the page's own scripts. */
  scriptBefore?: string;
  /** Runs after every load, perhaps twice. A browser lets the app do so in its own pages only. */
  scriptAfter?: string;
  /** `from` is the address of the page that speaks, or its origin. */
  onMessage?: (text: string, from: string) => void;
  /** Says whether the page may go to an address. Android does not tell whether it is for a frame inside the page. */
  allowNavigation?: (url: string, isTopFrame?: boolean) => boolean;
  onAddress?: (url: string, canGoBack: boolean) => void;
  onLoad?: () => void;
  onError?: () => void;
  /** Sound and video begin with a tap inside the page only. */
  silentUntilTap?: boolean;
  /** The page neither scrolls nor fills the screen. */
  fixed?: boolean;
  /** The page shows one file of the phone: it may read that, and runs no scripts. */
  localFile?: boolean;
  /** What the page takes the browser for. */
  userAgent?: string;
  /** Films that only a licence opens. */
  protectedMedia?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** How often a page that the phone has ended begins anew. One that ends every time would do so for ever. */
const MOST_RENEWALS = 3;

type NativeWebView = typeof WebView<object>;
let loaded: NativeWebView | null | undefined;

/** Null when the installed app is older than this code and has no web view. Looked up once. */
export function loadWebView(): NativeWebView | null {
  if (loaded !== undefined) return loaded;
  loaded = null;
  try {
    if (TurboModuleRegistry.get('RNCWebViewModule')) loaded = require('react-native-webview').WebView ?? null;
  } catch {
    // A web view that cannot be loaded is as good as none.
  }
  return loaded ?? null;
}

/** In place of the package's own message, which is English and has codes. */
const Failure = ({ onRetry }: { onRetry: () => void }) => (
  <View style={styles.failure}>
    <Text style={styles.text}>Sayfa açılamadı. Bağlantınızı kontrol edin.</Text>
    <Pressable role="button" onPress={onRetry} hitSlop={12} style={styles.retry}>
      <Text style={[styles.text, styles.again]}>Yeniden dene</Text>
    </Pressable>
  </View>
);

/** A web page inside the app. It can only send text messages to the app. */
export function WebPage({
  ref,
  source,
  scriptBefore,
  scriptAfter,
  onMessage,
  allowNavigation,
  onAddress,
  onLoad,
  onError,
  silentUntilTap = false,
  fixed = false,
  localFile = false,
  userAgent,
  protectedMedia,
  style,
}: WebPageProps) {
  const view = useRef<WebView<object>>(null);
  const run = (script: string) => view.current?.injectJavaScript(`${script};true;`);
  useImperativeHandle(ref, () => ({
    run,
    post: (text) => view.current?.postMessage(text),
    reload: () => view.current?.reload(),
    back: () => view.current?.goBack(),
  }));
  const [renewals, setRenewals] = useState(0);
  const NativeView = loadWebView();
  if (!NativeView) return <View style={style} />;
  return (
    <NativeView
      // Once the phone has ended a page, mostly for want of memory, its view stays empty: a new one takes its place.
      key={renewals}
      onRenderProcessGone={() => (renewals < MOST_RENEWALS ? setRenewals(renewals + 1) : onError?.())}
      ref={view}
      source={source}
      style={style}
      // Whatever is not on this list would be opened outside the app, without a question.
      originWhitelist={[localFile ? 'file://*' : '*']}
      allowFileAccess={localFile}
      javaScriptEnabled={!localFile}
      domStorageEnabled
      allowsInlineMediaPlayback
      allowsFullscreenVideo={!fixed}
      scrollEnabled={!fixed}
      overScrollMode={fixed ? 'never' : 'always'}
      showsHorizontalScrollIndicator={!fixed}
      showsVerticalScrollIndicator={!fixed}
      mediaPlaybackRequiresUserAction={silentUntilTap}
      setSupportMultipleWindows={false}
      userAgent={userAgent}
      allowsProtectedMedia={protectedMedia}
      injectedJavaScriptBeforeContentLoaded={scriptBefore}
      injectedJavaScript={scriptAfter}
      onMessage={onMessage && (({ nativeEvent }) => onMessage(nativeEvent.data, nativeEvent.url))}
      onShouldStartLoadWithRequest={allowNavigation && (({ url, isTopFrame }) => allowNavigation(url, isTopFrame))}
      onNavigationStateChange={onAddress && (({ url, canGoBack }) => onAddress(url, canGoBack))}
      onLoad={onLoad}
      onLoadEnd={scriptAfter ? () => run(scriptAfter) : undefined}
      onError={onError}
      onHttpError={onError}
      renderError={() => <Failure onRetry={() => view.current?.reload()} />}
    />
  );
}

const styles = StyleSheet.create({
  failure: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    padding: 16,
    backgroundColor: '#08080a',
  },
  text: { fontSize: 14.5, lineHeight: 20, textAlign: 'center', color: '#fff' },
  retry: { padding: 8 },
  again: { fontWeight: '700' },
});
