/*
 * Shows the sections of the gallery one at a time, below a bar that chooses page, accent and text
 * size. The address hash is the source of truth: a press only writes the hash, the hashchange
 * event brings it back into state, and the state decides what is drawn. The accent goes on into
 * the session store as a brand colour. Sections are found by the bundler, so a new file needs no
 * registration here.
 */
import { QueryClientProvider } from '@tanstack/react-query';
import { Component, type ComponentType, type ReactNode, useEffect, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import type { Me } from '@/api/records/session';
import { queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { sideways } from '@/platform/rowEnds';
import { ActionSheetHost } from '@/ui/actionSheets';
import { colors, layout, type } from '@/ui/theme';
import { Chip, ErrorBanner } from '@/ui/uiKit';
import { enlargeTexts } from './textScale';

/**
 * What each section file has to export. The cast below only asserts this, so the compiler does not
 * notice a file without a title or a default component.
 */
interface SectionModule {
  title: string;
  default: ComponentType;
}

// Every file in `sections` is a page of the gallery.
const files = (
  require as unknown as {
    /**
     * The bundler resolves this call while it builds, which is why folder and pattern are written
     * out as literals. The result lists its keys and loads a module when called with one of them.
     */
    context: (folder: string, deep: boolean, names: RegExp) => { keys: () => string[]; (key: string): SectionModule };
  }
).context('./sections', false, /\.tsx$/);
/**
 * './calls.tsx' becomes 'calls', the form used in the hash; titleOf and Page add the prefix and
 * the ending again to load the module.
 */
const names = files.keys().map((key) => key.replace(/^\.\/|\.tsx$/g, ''));

/**
 * The first entry means no accent; its swatch is painted in the theme's brand colour.
 */
const ACCENTS = [undefined, '#000000', '#1e3a8a', '#b91c1c', '#10b981', '#fde68a'];

/** A session with this brand colour. */
const withBrand = (primary: string | undefined) =>
  ({ tenant: { name: 'Köşe Kahve', brand: { primary } }, user: {}, permissions: {}, modules: {} }) as unknown as Me;

/** `#kit` opens a page, `#kit/200` with texts at twice their size, `#kit/100/fde68a` with an accent. */
function readHash(): { name: string; scale: number; accent: string | undefined } {
  // '#calls/200/fde68a' gives the page calls, scale 200 and accent '#fde68a'. Missing parts fall
  // back to 100 and to no accent, an unknown name to the first page.
  const [name = '', scale, accent] = window.location.hash.slice(1).split('/');
  return {
    name: names.includes(name) ? name : names[0]!,
    scale: Number(scale ?? 100),
    accent: accent ? `#${accent}` : undefined,
  };
}

export function Gallery() {
  const [{ name, scale, accent }, setPlace] = useState(readHash);
  const go = (to: { name?: string; scale?: number; accent?: string }) => {
    // Whatever `to` names wins, even an accent of undefined, which is how the first swatch clears
    // the colour. The hash then ends in an empty part, as in 'calls/100/', and readHash turns that
    // back into undefined.
    const next = { name, scale, accent, ...to };
    window.location.hash = [next.name, next.scale, next.accent?.slice(1) ?? ''].join('/');
  };
  useEffect(() => {
    const follow = () => setPlace(readHash());
    window.addEventListener('hashchange', follow);
    return () => window.removeEventListener('hashchange', follow);
  }, []);
  useEffect(() => {
    useSession.setState({ me: withBrand(accent) });
  }, [accent]);

  // The lower scroll view is keyed by page and scale, so changing either mounts Guard and Page
  // anew. Without that, an error caught on one page would stay on screen for the next.
  return (
    <GestureHandlerRootView style={layout.screen}>
      <QueryClientProvider client={queryClient}>
        <SafeAreaProvider>
          <View key={scale} style={styles.bar}>
            <ScrollView {...sideways} contentContainerStyle={styles.chips}>
              {names.map((key) => (
                <Chip key={key} label={titleOf(key)} active={key === name} onPress={() => go({ name: key })} />
              ))}
            </ScrollView>
            <View style={styles.chips}>
              {ACCENTS.map((color) => (
                <Pressable
                  key={color ?? 'none'}
                  onPress={() => go({ accent: color })}
                  style={[styles.swatch, { backgroundColor: color ?? colors.brand }, color === accent && styles.chosen]}
                />
              ))}
              <Text style={type.caption} onPress={() => go({ scale: scale === 100 ? 200 : 100 })}>
                Yazı % {scale}
              </Text>
            </View>
          </View>
          <ScrollView key={`${name}/${scale}`} role="main" aria-label={name} contentContainerStyle={styles.content}>
            <Guard>
              <Page name={name} scale={scale} />
            </Guard>
          </ScrollView>
          <ActionSheetHost />
        </SafeAreaProvider>
      </QueryClientProvider>
    </GestureHandlerRootView>
  );
}

/** The page's title, or the file name if it cannot be loaded. */
function titleOf(name: string): string {
  // The bar asks for every title, so all sections are loaded with the first render. That happens
  // outside Guard, where one module that throws while loading would take the whole gallery down.
  try {
    return files(`./${name}.tsx`).title;
  } catch {
    return name;
  }
}

function Page({ name, scale }: { name: string; scale: number }) {
  useEffect(() => {
    // Effects run after the section has been drawn, so its texts are already there to be enlarged;
    // scale 200 passes a factor of 2.
    if (scale !== 100) enlargeTexts(scale / 100);
  }, [scale]);
  // A module that fails to load throws during this render, beneath Guard, which shows the error in
  // place of the page.
  const Section = files(`./${name}.tsx`).default;
  return <Section />;
}

/** One broken page leaves the others usable. */
class Guard extends Component<{ children: ReactNode }, { error: Error | null }> {
  state = { error: null as Error | null };
  /**
   * React calls this with an error thrown while rendering below; the returned error makes render
   * switch to the banner. Nothing here resets it, only a new mount does.
   */
  static getDerivedStateFromError = (error: Error) => ({ error });
  render() {
    return this.state.error ? <ErrorBanner text={String(this.state.error.stack)} /> : this.props.children;
  }
}

const styles = StyleSheet.create({
  bar: { borderBottomWidth: 1, borderBottomColor: colors.border },
  chips: { ...layout.row, gap: 8, padding: 8 },
  swatch: { width: 22, height: 22, borderRadius: 11, borderWidth: 1, borderColor: colors.borderStrong },
  chosen: { borderWidth: 3, borderColor: colors.text },
  content: { paddingBottom: 40 },
});
