/*
 * Renders the neighbouring `Ayarlar` component as it is, without passing any props.
 */
import { Ayarlar } from './Ayarlar';

export default function AyarlarTab() {
  return <Ayarlar />;
}
