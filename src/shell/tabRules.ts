export type TabName = 'index' | 'salon' | 'mesajlar' | 'topluluk' | 'islemler' | 'bildirimler' | 'ayarlar';

export interface Tab {
  name: TabName;
  title: string;
  /** A tab that exists but is not in the bar still opens by its route. */
  exists: boolean;
  inBar: boolean;
}

interface TabFacts {
  personal: boolean;
  waiter: boolean;
  /** The server offers the community. */
  community: boolean;
}

/** The main tabs of an account. The first one is its home, to which a step back returns. */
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
  // The hall is no home for a personal account, which sees nothing there.
  return personal ? [...rest, salon, home] : [home, salon, ...rest];
}
