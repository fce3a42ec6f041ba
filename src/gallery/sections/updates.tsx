/*
 * Puts the two update sheets into each state that they can show, without a download. Every button
 * writes a prepared state into the real store, and the sheet reads it from there. The tables below
 * hold the states by button title, so a new case needs only a new entry.
 */
import { useApk, useOta } from '@/services/appUpdates';
import type { UpdateInfo } from '@/services/updateRules';
import { ApkSheet } from '@/shell/ApkSheet';
import { OtaSheet } from '@/shell/OtaSheet';
import { Button } from '@/ui/uiKit';
import { Specimen } from '../parts';

export const title = 'Güncellemeler';

/**
 * Bytes in a mebibyte, 1024 × 1024. The sample that is downloading has 12 of 48.6, about a
 * quarter.
 */
const MB = 1_048_576;
const offer: UpdateInfo = {
  version: '2.3.0',
  code: 230,
  url: 'https://mirelo.example/uygulama',
  apk: { url: 'https://mirelo.example/mirelo.apk', sha256: 'a'.repeat(64), size: 48.6 * MB },
  changelog:
    '• Aramada ekran paylaşımı\n• Garson modunda masa arama\n• Bağlantı koptuğunda mesajlar sırayla gider\n• Kasa raporlarında gün seçimi',
  mandatory: false,
};
/**
 * Twenty-four numbered lines, to make the notes longer than those of `offer`.
 */
const long = {
  ...offer,
  changelog: Array.from({ length: 24 }, (_, i) => `${i + 1}. düzeltme ve iyileştirme`).join('\n'),
};

type Apk = Partial<ReturnType<typeof useApk.getState>>;
/**
 * An entry holds only what differs from the store's initial state with `offer` as its info; an
 * empty one shows just that. The merge is shallow: an entry with its own `info` replaces the whole
 * offer, which is why those entries spread `offer` first.
 */
const apk: Record<string, Apk> = {
  'Yeni sürüm': {},
  'Sürümü ve paketi belirsiz': { info: { ...offer, version: '', apk: null, changelog: null } },
  'Uzun notlar': { info: long },
  Zorunlu: { info: { ...offer, mandatory: true } },
  İniyor: { phase: 'downloading', received: 12 * MB, total: 48.6 * MB },
  'İniyor, boyut yok': { phase: 'downloading', received: -1, total: 0 },
  İzin: { phase: 'permission' },
  Hazır: { phase: 'ready' },
  Hata: { phase: 'error', error: 'İndirilen dosya Mirelo uygulamasının imzasını taşımıyor; kurulmadı.' },
};

const note = 'Mesaj kutusu klavyenin altında kalmıyor; bildirimler artık doğru sohbeti açıyor.';
/**
 * The entries lack `id` and `phase`; the button adds them, the same for each entry.
 */
const ota = {
  'Paket hazır': { message: note, mandatory: false, rollback: false },
  'Paket zorunlu': { message: note, mandatory: true, rollback: false },
  'Geri dönüş': {
    message: 'Son güncelleme geri alındı; uygulama önceki kararlı sürüme dönüyor.',
    mandatory: false,
    rollback: true,
  },
};

/**
 * The order of the spreads in the first handler matters. The initial state comes first and clears
 * what an earlier button left, such as an error or a byte count; then come the offer, the entry
 * and finally `sheet: true`, which opens the sheet.
 */
export default function UpdatesSection() {
  // The sheets are mounted only while their store's flag is set, so each opening mounts a fresh
  // one.
  const showsApk = useApk((state) => state.sheet);
  const showsOta = useOta((state) => state.sheet);
  return (
    <>
      <Specimen name="ApkSheet">
        {Object.entries(apk).map(([name, state]) => (
          <Button
            key={name}
            title={name}
            size="md"
            variant="secondary"
            onPress={() => useApk.setState({ ...useApk.getInitialState(), info: offer, ...state, sheet: true })}
          />
        ))}
      </Specimen>
      <Specimen name="OtaSheet">
        {Object.entries(ota).map(([name, info]) => (
          <Button
            key={name}
            title={name}
            size="md"
            variant="secondary"
            onPress={() => useOta.setState({ phase: 'ready', info: { id: null, ...info }, sheet: true })}
          />
        ))}
      </Specimen>
      {showsApk && <ApkSheet />}
      {showsOta && <OtaSheet />}
    </>
  );
}
