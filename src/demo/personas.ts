import { BUSINESS_DEMO_EMAIL } from '@/api/demoMode';

/** Who and what the demo world is made of. Every part of the demo takes its names from here. */

export const PRODUCT_DOMAIN = 'mirelo.example';

export const CAFE = { name: 'Yakamoz Kahve', domain: 'yakamozkahve.example' } as const;

/** The two branches, in the order in which they are listed everywhere. */
export const FIRST_BRANCH = { id: 3, name: 'Moda', code: 'MOD' } as const;
export const SECOND_BRANCH = { id: 4, name: 'Karaköy', code: 'KRK' } as const;
export const DEMO_BRANCHES = [FIRST_BRANCH, SECOND_BRANCH] as const;

/** The signed-in user of the business world. */
export const OWNER = {
  name: 'Deniz Korkmaz',
  firstName: 'Deniz',
  username: 'deniz.korkmaz',
  email: BUSINESS_DEMO_EMAIL,
} as const;

/** The signed-in user of the personal world. */
export const PERSONAL = { name: 'Ece Yalman', username: 'ece.yalman' } as const;

export const PLATFORM_EMAIL = `yonetim@${PRODUCT_DOMAIN}`;
export const SUPPORT_EMAIL = `destek@${PRODUCT_DOMAIN}`;

// Colleagues, who are also the accounts of the demo roles.
export const CHEF = { id: 18, name: 'Burak Şener', firstName: 'Burak', handle: 'burak.sener' } as const;
export const CASHIER = { id: 21, name: 'Elif Tan', firstName: 'Elif', handle: 'elif.tan' } as const;
export const WAITER = { id: 25, name: 'Mert Doğan', firstName: 'Mert', handle: 'mert.dogan' } as const;
export const MANAGER = { id: 26, name: 'Zeynep Arslan', firstName: 'Zeynep', handle: null } as const;

export const SUPPORT_AGENT = { id: 2, name: 'Mirelo Destek', handle: 'mirelo' } as const;

// People outside the business.
export const OTHER_OWNER = { id: 30, name: 'Okan Balcı', handle: 'okan.balci', business: 'Liman Fırın' } as const;
/** Shows nothing but the username. */
export const CONTACT = { id: 31, name: '@nehir.okur', handle: 'nehir.okur' } as const;
export const SUPPLIER = { id: 40, name: 'Murat Ersoy', handle: 'murat.ersoy', business: 'Kavruk Tedarik' } as const;
export const STRANGER = {
  id: 41,
  name: 'Pelin Uysal',
  handle: 'pelin.uysal',
  business: 'Çınaraltı Lokantası',
} as const;
export const TRAVELLER = { id: 42, name: 'Kaan Demirel', handle: 'kaan.demirel' } as const;

/** The loyalty member whom the till and the waiters know. */
export const GUEST = { name: 'Aslı Kaya', shortName: 'Aslı K.', maskedPhone: '0532 *** ** 18' } as const;
