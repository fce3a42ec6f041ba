import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import type { WatchControl } from '@/api/records/watch';
import { readText } from '@/platform/clipboard';
import { PanelScroll } from '@/platform/keyboardScroll';
import { Film, Globe, History, Link } from '@/ui/icons';
import { haptic } from '@/ui/uiKit';
import { parseMedia } from '../sources/mediaLinks';
import { LinkTab } from './LinkTab';
import type { StartMode } from './StartSheet';
import { type StartTab, StartTabs } from './StartTabs';
import { FilmsTab, HistoryTab, PlatformsTab } from './startLists';

export interface StartFormProps {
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

interface Typed {
  text: string;
  fromClipboard: boolean;
  /** Why the last try has failed. */
  error: string | null;
}

const typed = (text: string, fromClipboard = false): Typed => ({ text, fromClipboard, error: null });

export function StartForm({ mode, conv, control, onControl, onSubmit }: StartFormProps) {
  const [tab, setTab] = useState<StartTab['key']>('link');
  const [field, setField] = useState(() => typed(''));
  const [isBusy, setBusy] = useState(false);

  useEffect(() => {
    let isOpen = true;
    void readText().then((text) => {
      const media = parseMedia(text);
      if (!isOpen || !media || media.provider === 'web') return;
      setField((now) => (now.text ? now : typed(text.trim(), true)));
    });
    return () => {
      isOpen = false;
    };
  }, []);

  const paste = async () => {
    const text = (await readText()).trim();
    if (text) setField(typed(text, true));
  };
  const choose = (url: string) => {
    haptic.select();
    setField(typed(url));
    setTab('link');
  };
  const submit = async () => {
    if (isBusy || !parseMedia(field.text)) return;
    setBusy(true);
    setField({ ...field, error: null });
    try {
      await onSubmit(field.text.trim(), control);
    } catch (error) {
      haptic.error();
      const message = error instanceof Error ? error.message : 'Başlatılamadı.';
      setField((now) => ({ ...now, error: message }));
    } finally {
      setBusy(false);
    }
  };

  return (
    <>
      <StartTabs tabs={TABS.filter(({ key }) => key !== 'history' || conv !== undefined)} tab={tab} onTab={setTab} />
      <PanelScroll style={styles.scroll} contentContainerStyle={styles.body}>
        {tab === 'link' && (
          <LinkTab
            {...field}
            {...{ mode, isBusy, control, onControl }}
            onText={(text) => setField(typed(text))}
            onPaste={() => void paste()}
            onSubmit={() => void submit()}
          />
        )}
        {tab === 'platforms' && <PlatformsTab onChoose={choose} />}
        {tab === 'films' && <FilmsTab onChoose={choose} />}
        {tab === 'history' && conv !== undefined && <HistoryTab conv={conv} onChoose={choose} />}
      </PanelScroll>
    </>
  );
}

const styles = StyleSheet.create({
  scroll: { flexGrow: 0, flexShrink: 1 },
  body: { paddingHorizontal: 20, paddingTop: 12, paddingBottom: 16, gap: 14 },
});
