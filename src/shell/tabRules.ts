export type TabName = 'index' | 'salon' | 'mesajlar' | 'topluluk' | 'islemler' | 'bildirimler' | 'ayarlar';

export interface Tab {
  name: TabName;
  title: string;
  /** The account has this tab. One outside the bar can still be opened by its route. */
  exists: boolean;
  inBar: boolean;
}

interface TabFacts {
  personal: boolean;
  waiter: boolean;
  /** The server offers the community. */
  community: boolean;
}

/** The account's tabs. The first one is its home. */
export function accountTabs({ personal, waiter, community }: TabFacts): Tab[] {
  const tab = (name: TabName, title: string, exists: boolean, inBar: boolean): Tab => ({
    name,
    title,
    exists,
    inBar: exists && inBar,
  });
  const home = tab('index', 'Bugün', !personal, true);
  const salon = tab('salon', 'Salon', true, !personal && waiter);
  const rest = [
    tab('mesajlar', personal ? 'Mesajlar' : 'Sohbet', true, true),
    tab('topluluk', 'Topluluk', community, personal),
    tab('islemler', 'Daha', !personal, true),
    tab('bildirimler', personal ? 'Bildirim' : 'Bildirimler', !personal || community, personal),
    tab('ayarlar', personal ? 'Profil' : 'Ayarlar', true, personal),
  ];
  // The first tab is the home, so the business tabs come last here.
  return personal ? [...rest, salon, home] : [home, salon, ...rest];
}
