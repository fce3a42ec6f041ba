import { useState } from 'react';
import type { WatchControl } from '@/api/records/watch';
import { Sheet } from '@/ui/Sheet';
import { emptyStart, StartForm } from './StartForm';

export type StartMode = 'start' | 'queue' | 'change';

const HEADS: Record<StartMode, { title: string; subtitle: string }> = {
  start: { title: 'Birlikte İzle', subtitle: 'Video, dizi, film ya da müzik: sohbetteki herkes aynı anda izler.' },
  queue: { title: 'Sıraya ekle', subtitle: 'Şu anki bitince sıradaki otomatik başlar.' },
  change: { title: 'Videoyu değiştir', subtitle: 'Yeni içerik herkeste aynı anda açılır.' },
};

interface StartSheetProps {
  open: boolean;
  onClose: () => void;
  mode?: StartMode;
  /** The conversation's id, or minus the id of a space room. */
  conv?: number;
  /** Gets the text as typed. Fails with what is to stand under the field. */
  onSubmit: (text: string, control: WatchControl) => Promise<void>;
}

/** Chooses what to watch: by link, from the catalogue, or again. */
export function StartSheet({ open, onClose, mode = 'start', conv, onSubmit }: StartSheetProps) {
  const [control, setControl] = useState<WatchControl>('host');
  // Each opening has an empty form, also one that comes while the last one still fades out.
  const [opening, setOpening] = useState({ open, number: 0 });
  const [form, setForm] = useState(emptyStart);
  if (open !== opening.open) {
    setOpening({ open, number: opening.number + (open ? 1 : 0) });
    if (open) setForm(emptyStart);
  }
  return (
    <Sheet open={open} onClose={onClose} {...HEADS[mode]} maxHeight="92%">
      <StartForm
        key={opening.number}
        form={form}
        onForm={setForm}
        mode={mode}
        conv={conv}
        control={control}
        onControl={setControl}
        onSubmit={onSubmit}
      />
    </Sheet>
  );
}
