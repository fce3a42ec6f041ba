/** The part of the day, as a restaurant speaks of it. The small hours already count as the morning. */
export function serviceName(now = new Date()): string {
  const hour = now.getHours();
  if (hour <= 10) return 'SABAH SERVİSİ';
  if (hour <= 15) return 'ÖĞLEN SERVİSİ';
  return hour <= 22 ? 'AKŞAM SERVİSİ' : 'GECE SERVİSİ';
}
