import { useEffect, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { WebPageProps } from './webPage';

export type { WebPageHandle, WebPageProps } from './webPage';

// Gives the page the same messaging as on the phone, and lets the app run scripts in it. The frame has another origin,
// so the two share nothing else.
const BRIDGE = `<script>
window.ReactNativeWebView={postMessage:function(t){parent.postMessage({mireloPage:String(t)},'*')}};
addEventListener('message',function(e){if(e.source===parent&&e.data&&typeof e.data.mireloRun==='string'){(0,eval)(e.data.mireloRun)}});
</script>`;

const scriptOf = (text = '') => text && `<script>${text}</script>`;

const withBridge = (html: string, before?: string, after?: string) => {
  const head = BRIDGE + scriptOf(before);
  const page = /<head[^>]*>/i.test(html) ? html.replace(/<head[^>]*>/i, (tag) => tag + head) : head + html;
  return page + scriptOf(after);
};

/**
 * A page of another origin keeps that, and with it its storage. One of the app's own origin loses it, or it could read
 * the session.
 */
const isForeign = (address: string) =>
  URL.canParse(address, location.href) && new URL(address, location.href).origin !== location.origin;

/** A browser always shows pages. */
export const loadWebView = () => WebPage;

export function WebPage({
  ref,
  source,
  scriptBefore,
  scriptAfter,
  onMessage,
  onLoad,
  onError,
  silentUntilTap,
  style,
}: WebPageProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  const [round, setRound] = useState(0);

  const run = (script: string) => frame.current?.contentWindow?.postMessage({ mireloRun: script }, '*');
  useImperativeHandle(ref, () => ({
    run,
    // The same event as on the phone.
    post: (text) => run(`document.dispatchEvent(new MessageEvent('message',{data:${JSON.stringify(text)}}))`),
    reload: () => setRound((n) => n + 1),
    // Going back in the frame would take the whole tab back, and the app with it.
    back() {},
  }));

  useEffect(() => {
    const listen = (event: MessageEvent) => {
      if (event.source === frame.current?.contentWindow && typeof event.data?.mireloPage === 'string')
        onMessage?.(event.data.mireloPage, event.origin);
    };
    window.addEventListener('message', listen);
    return () => window.removeEventListener('message', listen);
  }, [onMessage]);

  const content =
    'html' in source ? { srcDoc: withBridge(source.html, scriptBefore, scriptAfter) } : { src: source.uri };
  const origin = 'uri' in source && isForeign(source.uri) ? ' allow-same-origin' : '';
  return (
    <View style={[styles.box, style]}>
      <iframe
        key={round}
        ref={frame}
        title="Sayfa"
        sandbox={`allow-scripts allow-forms allow-popups allow-presentation${origin}`}
        allow={`${silentUntilTap ? '' : 'autoplay; '}fullscreen; encrypted-media`}
        style={{ border: 0, width: '100%', height: '100%' }}
        onLoad={onLoad}
        onError={onError}
        {...content}
      />
    </View>
  );
}

const styles = StyleSheet.create({ box: { flex: 1, overflow: 'hidden' } });
