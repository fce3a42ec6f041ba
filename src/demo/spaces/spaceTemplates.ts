import type { SpaceTemplate } from '@/api/records/spaces';

const protection = 'Kio spam ve hakareti yakalar. Yeni gelenler ilk 10 dakika bağlantı paylaşamaz.';

/** What a new space can be for. */
export const SPACE_TEMPLATES: readonly SpaceTemplate[] = [
  {
    key: 'streamer',
    label: 'Yayıncı',
    hint: 'İzleyicilerin buluşsun',
    icon: 'radio',
    rooms: ['Duyurular', 'Sohbet', 'Klipler', 'Yayın takvimi', 'Yayın sonrası'],
    roles: ['Moderatör', 'Destekçi', 'Yeni gelen'],
    protection,
  },
  {
    key: 'gaming',
    label: 'Oyun ekibi',
    hint: 'Oyun gecesi, ekip, sesli oda',
    icon: 'gamepad',
    rooms: ['Duyurular', 'Sohbet', 'Oyun gecesi', 'Klipler', 'Sesli oda'],
    roles: ['Moderatör', 'Ekip kaptanı', 'Yeni gelen'],
    protection,
  },
  {
    key: 'campus',
    label: 'Sınıf, kampüs',
    hint: 'Ders, not, duyuru',
    icon: 'graduation',
    rooms: ['Duyurular', 'Sohbet', 'Ders notları', 'Etkinlikler', 'Çalışma odası'],
    roles: ['Moderatör', 'Sınıf temsilcisi', 'Yeni gelen'],
    protection,
  },
  {
    key: 'neighborhood',
    label: 'Mahalle, site',
    hint: 'Komşular, yardımlaşma',
    icon: 'home',
    rooms: ['Duyurular', 'Yardımlaşma', 'Sohbet', 'Fotoğraflar', 'Etkinlikler'],
    roles: ['Yönetici', 'Gönüllü', 'Yeni gelen'],
    protection,
  },
];
