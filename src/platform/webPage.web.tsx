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

const withBridge = (html: string, before = '') => {
  const head = `${BRIDGE}${before && `<script>${before}</script>`}`;
  return /<head[^>]*>/i.test(html) ? html.replace(/<head[^>]*>/i, (tag) => tag + head) : head + html;
};

export function WebPage({
  ref,
  source,
  scriptBefore,
  onMessage,
  onLoad,
  onError,
  silentUntilTap,
  style,
}: WebPageProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  const [round, setRound] = useState(0);

  useImperativeHandle(ref, () => ({
    run: (script) => frame.current?.contentWindow?.postMessage({ mireloRun: script }, '*'),
    reload: () => setRound((n) => n + 1),
  }));

  useEffect(() => {
    const listen = (event: MessageEvent) => {
      if (event.source === frame.current?.contentWindow && typeof event.data?.mireloPage === 'string')
        onMessage?.(event.data.mireloPage);
    };
    window.addEventListener('message', listen);
    return () => window.removeEventListener('message', listen);
  }, [onMessage]);

  const content = 'html' in source ? { srcDoc: withBridge(source.html, scriptBefore) } : { src: source.uri };
  return (
    <View style={[styles.box, style]}>
      <iframe
        key={round}
        ref={frame}
        title="Sayfa"
        sandbox="allow-scripts allow-forms allow-popups allow-presentation"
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
