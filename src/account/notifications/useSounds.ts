/*
 * Keeps the chosen sound of a channel in step with the native module and tracks which preview is
 * marked as playing. A choice is written to the native side first and then read back into state,
 * so the list shows what was really stored. Choosing and trying share one timer, which takes the
 * mark away after the channel's preview length.
 */
import { useEffect, useRef, useState } from 'react';
import { MireloNative, type SoundChoice } from '@/platform/mireloNative';
import { toast } from '@/services/toastStore';
import { haptic } from '@/ui/uiKit';
import type { ChannelSound } from './soundTable';

const markOf = (channel: ChannelSound, choice: SoundChoice) => `${channel.key}:${choice}`;

/** The sounds that this phone plays, and the one that is being tried. */
export function useSounds() {
  const [choices, setChoices] = useState(MireloNative.getSoundChoices);
  const [playing, setPlaying] = useState<string | null>(null);
  const end = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(
    () => () => {
      clearTimeout(end.current);
      MireloNative.stopSoundPreview();
    },
    [],
  );

  const mark = (channel: ChannelSound, choice: SoundChoice) => {
    // The timer of an earlier preview would otherwise clear the new mark: with 3000 ms each, a
    // second tap after 2000 ms would lose its mark after 1000.
    clearTimeout(end.current);
    setPlaying(markOf(channel, choice));
    end.current = setTimeout(() => setPlaying(null), channel.previewMs);
  };

  return {
    isChosen: ({ key }: ChannelSound, choice: SoundChoice) => (choices[key] ?? 'mirelo') === choice,
    isPlaying: (channel: ChannelSound, choice: SoundChoice) => playing === markOf(channel, choice),

    choose(channel: ChannelSound, choice: SoundChoice): void {
      // Without a stored choice the default is marked, and a tap still stores it.
      if (choices[channel.key] === choice) return;
      haptic.select();
      if (!MireloNative.setSoundChoice(channel.key, choice)) {
        toast.error('Kaydedilemedi', 'Bu telefonda ses ayarı değiştirilemedi.');
        return;
      }
      setChoices(MireloNative.getSoundChoices());
      MireloNative.previewSound(channel.key, choice);
      mark(channel, choice);
    },

    tryOut(channel: ChannelSound, choice: SoundChoice): void {
      if (playing === markOf(channel, choice)) {
        MireloNative.stopSoundPreview();
        clearTimeout(end.current);
        setPlaying(null);
        return;
      }
      haptic.light();
      // The mark waits for a successful start, so a preview that fails shows only the toast.
      if (MireloNative.previewSound(channel.key, choice)) mark(channel, choice);
      else toast.error('Çalınamadı', 'Ses dosyası açılamadı.');
    },
  };
}
