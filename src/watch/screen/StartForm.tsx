import { useEffect, useEffectEvent, useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import type { WatchControl } from '@/api/records/watch';
import { readText } from '@/platform/clipboard';
import { PanelScroll } from '@/platform/keyboardScroll';
import { Film, Globe, History, Link } from '@/ui/icons';
import { TapShield } from '@/ui/TapShield';
import { haptic } from '@/ui/uiKit';
import { parseMedia } from '../sources/mediaLinks';
import { LinkTab } from './LinkTab';
import type { StartMode } from './StartSheet';
import { type StartTab, StartTabs } from './StartTabs';
import { FilmsTab, HistoryTab, PlatformsTab } from './startLists';

interface StartFormProps {
  form: StartFields;
  onForm: (change: (now: StartFields) => StartFields) => void;
  mode: StartMode;
  conv: number | undefined;
  control: WatchControl;
  onControl: (control: WatchControl) => void;
  onSubmit: (text: string, control: WatchControl) => Promise<void>;
}

const TABS: readonly StartTab[] = [
  { key: 'link', label: 'Bağlantı', Icon: Link },
  { key: 'platforms', label: 'Platformlar', Icon: Globe },
  { key: 'films', label: 'Filmler', Icon: Film },
  { key: 'history', label: 'Geçmiş', Icon: History },
];

/** Their owner is the sheet's: a call that opens over the sheet takes the form away until it is over. */
interface StartFields {
  tab: StartTab['key'];
  text: string;
  fromClipboard: boolean;
  /** Why the last try has failed. */
  error: string | null;
}

const typed = (text: string, fromClipboard = false): StartFields => ({
  tab: 'link',
  text,
  fromClipboard,
  error: null,
});

export const emptyStart = typed('');

export function StartForm({ form, onForm, mode, conv, control, onControl, onSubmit }: StartFormProps) {
  const { tab, text, fromClipboard, error } = form;
  const [isBusy, setBusy] = useState(false);
  const fill = useEffectEvent(onForm);

  useEffect(() => {
    let isOpen = true;
    void readText().then((text) => {
      const media = parseMedia(text);
      if (!isOpen || !media || media.provider === 'web') return;
      fill((now) => (now.text ? now : { ...typed(text.trim(), true), tab: now.tab }));
    });
    return () => {
      isOpen = false;
    };
  }, []);

  const paste = async () => {
    const text = (await readText()).trim();
    if (text) onForm(() => typed(text, true));
  };
  const choose = (url: string) => {
    haptic.select();
    onForm(() => typed(url));
  };
  const submit = async () => {
    if (isBusy || !parseMedia(form.text)) return;
    // A refusal stands under the link, which the button and the keyboard have pushed out of sight.
    Keyboard.dismiss();
    setBusy(true);
    onForm((now) => ({ ...now, error: null }));
    try {
      await onSubmit(form.text.trim(), control);
    } catch (error) {
      haptic.error();
      const message = error instanceof Error ? error.message : 'Başlatılamadı.';
      onForm((now) => ({ ...now, error: message }));
    } finally {
      setBusy(false);
    }
  };

  return (
    <>
      <StartTabs
        tabs={TABS.filter(({ key }) => key !== 'history' || conv !== undefined)}
        tab={tab}
        onTab={(next) => onForm((now) => ({ ...now, tab: next }))}
      />
      <View style={styles.scroll}>
        <PanelScroll style={styles.scroll} contentContainerStyle={styles.body}>
          {tab === 'link' && (
            <LinkTab
              {...{ text, fromClipboard, error, mode, isBusy, control, onControl }}
              onText={(next) => onForm(() => typed(next))}
              onPaste={() => void paste()}
              onSubmit={() => void submit()}
            />
          )}
          {tab === 'platforms' && <PlatformsTab onChoose={choose} />}
          {tab === 'films' && <FilmsTab onChoose={choose} />}
          {tab === 'history' && conv !== undefined && <HistoryTab conv={conv} onChoose={choose} />}
        </PanelScroll>
        {/* The second tap on a film must not press what the link's tab has there. */}
        <TapShield key={tab} />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  scroll: { flexGrow: 0, flexShrink: 1 },
  body: { paddingHorizontal: 20, paddingTop: 12, paddingBottom: 16, gap: 14 },
});
