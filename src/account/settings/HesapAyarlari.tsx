import { Ayarlar } from './Ayarlar';

/** The settings as a page of their own, where a personal account's tab shows its community profile. */
export default function HesapAyarlari() {
  return <Ayarlar back />;
}
