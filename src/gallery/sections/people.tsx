/*
 * Lays out avatars and logos over the inputs that change their look: name, kind, photo, size,
 * shape and colour. It holds no state; all samples are fixed.
 */
import { Avatar, avatarKindFor } from '@/ui/avatars';
import { MireloLogo } from '@/ui/logo';
import { TenantLogo } from '@/ui/tenantLogos';
import { Specimen } from '../parts';

export const title = 'Kişiler';

/**
 * Builds an absolute address from the page's own, read at render and not when the module loads.
 */
const photo = () => new URL('/icon.png', window.location.href).href;
/**
 * Covers dotted and dotless Turkish capitals, a lower-case name, one, two and three words, and no
 * name at all. The names are also React keys, so they must differ.
 */
const PEOPLE = ['Ayşe Yılmaz', 'İbrahim Işık', 'çağla', 'Ömer Faruk Şahin', 'Zeynep Ünal', 'Umut', ''];

export default function PeopleSection() {
  // In the first row even positions are online, so both states alternate. The logos take two,
  // three and no initials, the last without a colour as well, and pictures that load stand beside
  // ones that do not.
  return (
    <>
      <Specimen name="Avatar" row>
        {PEOPLE.map((name, i) => (
          <Avatar key={name} name={name} online={i % 2 === 0} />
        ))}
      </Specimen>
      <Specimen name="Avatar: türler" row>
        {['direct', 'group', 'announce', 'branch', 'support'].map((kind) => (
          <Avatar key={kind} name="Deniz Ak" kind={avatarKindFor(kind)} size={56} online />
        ))}
      </Specimen>
      <Specimen name="Avatar: fotoğraf, bozuk fotoğraf, köşeli" row>
        <Avatar name="Deniz Ak" uri={photo()} size={56} online />
        <Avatar name="Deniz Ak" uri="https://localhost:1/yok.png" size={56} />
        <Avatar name="Destek" kind="support" uri="https://localhost:1/yok.png" size={56} />
        <Avatar name="Deniz Ak" seed={7} size={56} rounded={14} />
      </Specimen>
      <Specimen name="Avatar: boylar" row>
        {[24, 34, 48, 72, 96].map((size) => (
          <Avatar key={size} name="Selin Öz" size={size} online />
        ))}
      </Specimen>
      <Specimen name="MireloLogo" row>
        {[16, 24, 40, 96].map((size) => (
          <MireloLogo key={size} size={size} />
        ))}
      </Specimen>
      <Specimen name="TenantLogo" row>
        <TenantLogo initials="KK" color="#fde68a" />
        <TenantLogo initials="KKA" color="#f59e0b" />
        <TenantLogo initials="" />
        <TenantLogo initials="ŞG" color="#1e3a8a" size={72} />
        <TenantLogo initials="KK" logoUrl={photo()} size={72} />
        <TenantLogo initials="BZ" logoUrl="https://localhost:1/yok.png" color="#10b981" />
      </Specimen>
    </>
  );
}
