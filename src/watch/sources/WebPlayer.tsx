/*
 * Shows a film's web site in a WebPage, after asking the viewer where `needsSiteConfirm` demands
 * it. WebPlayer is the gate: it mounts Site once the host is agreed to, and Question until then.
 * SITE_AGENT runs in the page, and its messages reach `events` through `readMessage` if
 * `messageFromSession` accepts their sender. Commands go the other way, through the handle that
 * `playerIn` makes. Every navigation passes `navDecision` and `follow`, and each address reported
 * by the page updates the address bar.
 */
import { type ReactNode, useImperativeHandle, useRef, useState } from 'react';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { WebPage, type WebPageHandle } from '@/platform/webPage';
import { Globe, Lock, TriangleAlert } from '@/ui/icons';
import { TapShield } from '@/ui/TapShield';
import { colors, layout, radius, space, type } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import type { SitePlayerEvents, WatchPlayer } from '../player/watchPlayer';
import { follow, playerIn } from './PagePlayer';
import { readMessage } from './playerMessages';
import { SITE_AGENT } from './siteAgent';
import { addressInfo, hostOf, messageFromSession, navDecision, needsSiteConfirm } from './siteRules';

/** Streaming sites refuse phones, or send them to their own app. */
const DESKTOP_UA =
  'Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/131.0.0.0 Safari/537.36';

/** The end of a long host tells whose it is. */
const endOf = (host: string, length: number) => (host.length > length ? `…${host.slice(-length)}` : host);

/** Hosts that the viewer has agreed to open, until the app ends. */
const confirmed = new Set<string>();

/** What the handle can do besides. */
interface SitePlayer extends WatchPlayer {
  back(): void;
  reload(): void;
}

interface WebPlayerProps {
  ref?: React.Ref<WatchPlayer>;
  /** An http or https address. */
  url: string;
  /**
   * True gives the page DESKTOP_UA as its user agent; otherwise none is passed on.
   */
  desktop: boolean;
  /** Whether there is room for the address bar and for questions. */
  chrome?: boolean;
  events: SitePlayerEvents;
  /** Lies over the site, and beneath the question. */
  cover?: ReactNode;
  /**
   * Gets every address that the page reports, even an empty one, which the address bar leaves out.
   */
  onNav?: (address: string, canGoBack: boolean) => void;
  style?: StyleProp<ViewStyle>;
}

/** A whole web site, whose video is found and kept in step. */
export function WebPlayer({ chrome = true, cover, style, ...rest }: WebPlayerProps) {
  // Only the first address counts. The host and the consent hang on it, so another site needs a
  // new mount, not a new property.
  const [url] = useState(rest.url);
  const host = hostOf(url) ?? '';
  // Read once at mount: a host agreed to earlier opens without a question, also in another player.
  const [isOpen, setOpen] = useState(!needsSiteConfirm(url) || confirmed.has(host));
  const open = () => {
    confirmed.add(host);
    setOpen(true);
  };
  // Later children lie over earlier ones: site, cover, question, shield. `url` stands after
  // `rest`, so that the kept address wins over a changed property. The shield's key changes when
  // the question gives way to the site, which mounts a new shield at that moment.
  return (
    <View style={[styles.box, style]}>
      {/* Beneath the controls of the full screen, nobody types: the address would only lie under them. */}
      {isOpen && <Site chrome={chrome && !cover} {...rest} url={url} />}
      {cover}
      {!isOpen && <Question host={host} chrome={chrome} onOpen={open} />}
      <TapShield key={String(isOpen)} />
    </View>
  );
}

function Site({ ref, url, desktop, chrome, events, onNav }: WebPlayerProps) {
  const page = useRef<WebPageHandle>(null);
  // `address` follows the page, while `url` stays the site that the session began with.
  const [address, setAddress] = useState(url);
  // Without a dependency list the handle is made anew on each render. That costs nothing in state,
  // because every command goes through `page`.
  useImperativeHandle<WatchPlayer, SitePlayer>(ref, () => ({
    ...playerIn(page),
    back: () => page.current?.back(),
    reload: () => page.current?.reload(),
  }));
  // Messages and the address bar are measured against `url`, not `address`: a page that has moved
  // on is still compared with the session's site. A sender that does not pass stops at the `&&`,
  // and its text is never read.
  return (
    <>
      {chrome && <AddressBar address={address} session={url} />}
      <WebPage
        ref={page}
        source={{ uri: url }}
        scriptAfter={SITE_AGENT}
        userAgent={desktop ? DESKTOP_UA : undefined}
        protectedMedia
        onMessage={(text, from) => messageFromSession(from, url) && readMessage(text, events)}
        allowNavigation={(to, isTopFrame) => follow(navDecision(to, isTopFrame), to)}
        onAddress={(to, canGoBack) => {
          // An empty address leaves the last one in the bar.
          if (to) setAddress(to);
          onNav?.(to, canGoBack);
        }}
        style={styles.page}
      />
    </>
  );
}

/**
 * The keys are the reasons that `addressInfo` can give. `spoken` starts with a comma because it is
 * joined straight onto the host in the label.
 */
const REASONS = {
  insecure: { note: 'güvenli değil', spoken: ', güvenli bağlantı değil' },
  left: { note: 'Mirelo dışı site', spoken: ', Mirelo dışı bir site' },
};

function AddressBar({ address, session }: { address: string; session: string }) {
  const { host, reason } = addressInfo(address, session);
  const Sign = reason ? TriangleAlert : Lock;
  // Screen readers get the bar as one element with the whole host, while the eye sees its end: of
  // a 40-character host, an ellipsis and the last 34.
  return (
    <View
      accessible
      role="group"
      aria-label={`Adres: ${host}${reason ? REASONS[reason].spoken : ''}`}
      style={[styles.bar, reason && styles.warned]}
    >
      <Sign size={13} color={reason ? colors.warningText : colors.textMuted} />
      <Text
        numberOfLines={1}
        ellipsizeMode="head"
        maxFontSizeMultiplier={1.4}
        style={[type.caption, styles.host, reason && styles.warnedText]}
      >
        {endOf(host, 34)}
      </Text>
      {reason && (
        <Text numberOfLines={1} maxFontSizeMultiplier={1.4} style={[type.caption, styles.warnedText]}>
          {REASONS[reason].note}
        </Text>
      )}
    </View>
  );
}

/** A site that another member has chosen opens only if the viewer wants it. */
function Question({ host, chrome, onOpen }: { host: string; chrome: boolean; onOpen: () => void }) {
  // Declining lasts only as long as this question is mounted, and the site can still be opened
  // from here. Without `chrome` the buttons are missing, so the question stays unanswered until
  // there is room for them.
  const [isDeclined, setDeclined] = useState(false);
  const shown = endOf(host, 60);
  return (
    <View style={styles.question}>
      <Globe size={chrome ? 26 : 18} color={colors.warningText} />
      <Text
        accessibilityLiveRegion="polite"
        numberOfLines={chrome ? 4 : 2}
        maxFontSizeMultiplier={chrome ? 1.3 : 1}
        style={[chrome ? type.small : type.caption, styles.text]}
      >
        {isDeclined
          ? `Site açılmadı: ${shown}`
          : `Bu site Mirelo dışında bir site: ${shown}. Şifreni yalnızca adres doğruysa gir.`}
      </Text>
      {chrome && (
        <View style={styles.buttons}>
          {!isDeclined && <Choice title="Vazgeç" onPress={() => setDeclined(true)} />}
          <Choice
            isMain
            title={isDeclined ? 'Yine de aç' : 'Devam'}
            label={isDeclined ? `${host} sitesini yine de aç` : `${host} sitesine devam et`}
            onPress={onOpen}
          />
        </View>
      )}
      {/* The second tap on "Vazgeç" must not open the site after all. */}
      <TapShield key={String(isDeclined)} />
    </View>
  );
}

interface ChoiceProps {
  title: string;
  /**
   * What a screen reader says, by default the title. The main button names the full host here,
   * since "Devam" alone does not tell which site opens.
   */
  label?: string;
  isMain?: boolean;
  onPress: () => void;
}

const Choice = ({ title, label = title, isMain = false, onPress }: ChoiceProps) => (
  <PlainButton onPress={onPress} aria-label={label} style={[styles.choice, isMain && styles.main]} fade={0.8}>
    <Text maxFontSizeMultiplier={1.3} style={[type.bodyStrong, styles.choiceText]}>
      {title}
    </Text>
  </PlainButton>
);

/**
 * In `question`, 'box-none' and the text's 'none' let taps beside the buttons through to what lies
 * beneath, such as the cover.
 */
const styles = StyleSheet.create({
  box: { flex: 1, backgroundColor: colors.black },
  page: { flex: 1, backgroundColor: colors.black },
  bar: {
    ...layout.row,
    gap: 6,
    paddingHorizontal: 10,
    paddingVertical: 5,
    borderBottomWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  warned: { borderColor: colors.warning, backgroundColor: colors.warningSoft },
  host: { flex: 1, color: colors.text },
  warnedText: { color: colors.warningText },
  question: { ...layout.centred, flex: 1, pointerEvents: 'box-none', gap: 10, padding: space.md },
  text: { pointerEvents: 'none', color: colors.text, textAlign: 'center' },
  buttons: { flexDirection: 'row', gap: 10 },
  choice: {
    minHeight: 44,
    justifyContent: 'center',
    paddingHorizontal: 20,
    borderRadius: radius.pill,
    backgroundColor: colors.surface3,
  },
  main: { backgroundColor: colors.brand },
  choiceText: { color: colors.onBrand },
});
