import { BUSINESS_SCREENS } from '@/api/accountRules';

// The stack's routes by access group. The order matters: the app opens the first route of a group when the other group
// is removed.

export const SIGNED_OUT_ROUTES = [
  'giris',
  'kayit',
  'dogrulama',
  'sunucu',
  'tanitim',
  'kullanim',
  'karsilama',
  'yol-isletme',
  'yol-bireysel',
];

export const SIGNED_IN_ROUTES = [
  '(tabs)',
  'sohbet/[id]',
  'sohbet-bilgi/[id]',
  'ilet',
  'kaydedilenler',
  'vardiya-notu',
  'bahsetmeler',
  'mesaj-ara',
  'sohbet-medya/[id]',
  'zamanlanmis',
  'gorenler',
  'klasor',
  'yeni-sohbet',
  'yeni-grup',
  'istekler',
  'profil',
  'rozetlerim',
  'kisi/[id]',
  'destek',
  'cihazlar',
  'hata-kayitlari',
  'bildirim-izni',
  'bildirim-ayarlari',
  'bildirim-sesleri',
  'hosgeldin',
  'hesap',
  'hesap-sil',
  'arama/[id]',
  'grup-arama/[conv]',
  'gorsel',
  'bildir',
  'bildirimlerim',
  'izle/[id]',
  'topluluk/p/[id]',
  'topluluk/u/[username]',
  'topluluk/isletme/[slug]',
  'topluluk/etiket/[tag]',
  'topluluk/yer/[id]',
  'topluluk/konum',
  'topluluk/ara',
  'topluluk/bildirimler',
  'topluluk/kaydedilenler',
  'topluluk/taslaklar',
  'topluluk/sarki',
  'topluluk/ayarlar',
  'topluluk/istekler',
  'topluluk/kisiler',
  'topluluk/yeni',
  'topluluk/gonder',
  'topluluk/duzenle',
  'topluluk/yorumlar/[id]',
  'alan/[id]',
  'alan/kur',
  'alan/odalar/[id]',
  'alan/oda/[id]',
  'alan/sekillendir/[id]',
  'alan/bulusma/[id]',
  'alan/botlar/[id]',
  'alan/bot-atolye/[id]',
];

/** Most can be opened by a link from outside (`BUSINESS_SCREENS`), the others only from inside the app. */
export const BUSINESS_ROUTES = [
  ...BUSINESS_SCREENS,
  'garson/index',
  'garson/[code]',
  'hesap-bol/[code]',
  'kazanc',
  'kio',
  'menu',
  'menu-kur',
  'mutfak',
  'vardiya-notlari',
];

/** Stack options that work on both platforms. */
export interface RouteOptions {
  animation?: 'fade' | 'slide_from_bottom';
  gestureEnabled?: false;
  presentation?: 'transparentModal';
  contentStyle?: { backgroundColor: 'transparent' };
}

const fade: RouteOptions = { animation: 'fade' };
const fromBottom: RouteOptions = { animation: 'slide_from_bottom' };
/** No swipe back: it would lose typed text or hang up. */
const stays: RouteOptions = { gestureEnabled: false };
const overScreen: RouteOptions = {
  ...fade,
  presentation: 'transparentModal',
  contentStyle: { backgroundColor: 'transparent' },
};

export const ROUTE_OPTIONS: Record<string, RouteOptions> = {
  giris: fade,
  tanitim: fade,
  kullanim: fade,
  karsilama: fade,
  '(tabs)': fade,
  'mesaj-ara': fade,
  'grup-arama/[conv]': fade,
  'topluluk/ara': fade,
  'arama/[id]': { ...fade, ...stays },
  ilet: fromBottom,
  klasor: fromBottom,
  'yeni-sohbet': fromBottom,
  'kisi/[id]': fromBottom,
  'bildirim-izni': fromBottom,
  hosgeldin: fromBottom,
  'topluluk/konum': fromBottom,
  'topluluk/sarki': fromBottom,
  'topluluk/gonder': fromBottom,
  'topluluk/duzenle': fromBottom,
  'isletme-sec': fromBottom,
  'yeni-talep': fromBottom,
  'vardiya-notu': { ...fromBottom, ...stays },
  'topluluk/yeni': { ...fromBottom, ...stays },
  gorsel: overScreen,
  bildir: { ...overScreen, ...stays },
  'topluluk/yorumlar/[id]': { ...overScreen, ...stays },
};
