/** The routes of the spaces' screens. */
export const SpaceRoutes = {
  setup: '/alan/kur',
  home: (id: number) => `/alan/${id}`,
  rooms: (id: number) => `/alan/odalar/${id}`,
  room: (roomId: number) => `/alan/oda/${roomId}`,
  thread: (roomId: number, rootId: number) => `/alan/oda/${roomId}?konu=${rootId}`,
  shapeRoom: (roomId: number) => `/alan/sekillendir/${roomId}`,
  event: (eventId: number) => `/alan/bulusma/${eventId}`,
  bots: (id: number) => `/alan/botlar/${id}`,
  /** Without a bot, a new one is built. */
  workshop: (id: number, botId?: number) => `/alan/bot-atolye/${id}${botId ? `?bot=${botId}` : ''}`,
} as const;
