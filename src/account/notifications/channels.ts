/** The phone's channel through which a topic's notifications arrive. */
export interface Channel {
  id: string;
  label: string;
}

const MESSAGES: Channel = { id: 'mesajlar', label: 'Mesajlar kanalı' };
const BUSINESS: Channel = { id: 'isletme', label: 'İşletme kanalı' };
const GENERAL: Channel = { id: 'genel', label: 'Genel kanal' };

/** By topic. Topics come from the server, which may know more of them. */
export const CHANNELS: ReadonlyMap<string, Channel> = new Map([
  ['messages', MESSAGES],
  ['mentions', MESSAGES],
  ['calls', { id: 'aramalar', label: 'Aramalar kanalı' }],
  ['table_calls', { id: 'garson-cagrilari', label: 'Garson çağrıları kanalı' }],
  ['stock', BUSINESS],
  ['material_requests', BUSINESS],
  ['z_report', BUSINESS],
  ['suspicious', BUSINESS],
  ['community_follows', GENERAL],
  ['community_likes', GENERAL],
  ['community_comments', GENERAL],
  ['community_mentions', GENERAL],
  ['community_pages', GENERAL],
]);
