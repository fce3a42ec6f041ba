import type { ReportCategory } from '@/api/records/people';

/** What people can be reported for, in the order shown, while the server names nothing else. */
export const DEFAULT_CATEGORIES: readonly ReportCategory[] = [
  {
    code: 'taklit',
    label: 'Taklit ediyor',
    hint: 'Başka biri gibi davranıyor (ünlü, işletme, Mirelo ekibi ya da tanıdığınız biri).',
  },
  {
    code: 'dolandiricilik',
    label: 'Dolandırıcılık',
    hint: 'Para, şifre, kod ya da kişisel bilgi istiyor; sahte bağlantı gönderiyor.',
  },
  { code: 'taciz', label: 'Taciz / zorbalık', hint: 'Rahatsız edici, aşağılayıcı ya da ısrarlı mesajlar.' },
  { code: 'spam', label: 'Spam', hint: 'İstenmeyen reklam, toplu ya da tekrarlanan mesajlar.' },
  { code: 'uygunsuz', label: 'Uygunsuz içerik', hint: 'Müstehcen ya da rahatsız edici görseller ve mesajlar.' },
  { code: 'nefret', label: 'Nefret söylemi', hint: 'Bir gruba yönelik aşağılama ya da ayrımcılık.' },
  { code: 'siddet', label: 'Şiddet / tehdit', hint: 'Zarar verme tehdidi ya da şiddeti övme.' },
  {
    code: 'cocuk_guvenligi',
    label: 'Reşit olmayanların güvenliği',
    hint: '18 yaşından küçükleri tehlikeye atan her şey. Acil durumda 112’yi arayın.',
  },
  { code: 'diger', label: 'Diğer', hint: 'Yukarıdakilere uymayan başka bir sorun.' },
];
