/*
 * Lays out the shared interface components in their variants, one small function per family. Press
 * handlers either do nothing or change state held in the same function, so each family can be
 * tried without touching the others. Where several specimens share one state, a press in one also
 * moves the others. Text and counts are fixed samples picked around lengths and limits.
 */
import { useState } from 'react';
import { Text } from 'react-native';
import { Bell, ChevronRight, Inbox, LogOut, Plus, Search, SendHorizontal, X } from '@/ui/icons';
import { colors, type } from '@/ui/theme';
import {
  Button,
  Chip,
  ChipRow,
  CountBadge,
  Divider,
  EmptyState,
  ErrorBanner,
  Field,
  Header,
  IconButton,
  ListSkeleton,
  LoadFailure,
  LoadingWheel,
  Row,
  SearchBox,
  Section,
  Segments,
  Skeleton,
} from '@/ui/uiKit';
import { Frame, Specimen } from '../parts';

export const title = 'Takım';

/**
 * Stands in button, row and header titles; the header adds more words to it to make the title
 * longer still.
 */
const LONG = 'Bildirimlerinizi özelleştirin';
/**
 * One shared empty handler for controls whose press has no result to show here.
 */
const nothing = () => {};

export default function KitSection() {
  return (
    <>
      <Buttons />
      <Fields />
      <Headers />
      <Rows />
      <Counts />
      <Waiting />
      <EmptyAndFailed />
    </>
  );
}

/**
 * The disabled samples still receive a handler, so what they show comes from the disabled prop and
 * not from a missing onPress. Loading appears both with and without an icon, because the two start
 * from different content. IconButton has only an icon for content, so its label prop is the one
 * place where its purpose is put in words.
 */
function Buttons() {
  return (
    <>
      <Specimen name="Button">
        <Button title="Devam et" onPress={nothing} />
        <Button title="Vazgeç" variant="secondary" onPress={nothing} />
        <Button title="Daha sonra" variant="ghost" onPress={nothing} />
        <Button title="Hesabı sil" variant="danger" onPress={nothing} />
        <Button title="Hemen başla" variant="brand" onPress={nothing} />
        <Button title={LONG} icon={<Bell size={20} color="#fff" />} onPress={nothing} />
        <Button title="Kapalı" disabled onPress={nothing} />
        <Button title="Gönderiliyor" loading onPress={nothing} />
        <Button title="Gönder" loading icon={<SendHorizontal size={20} color="#fff" />} onPress={nothing} />
      </Specimen>
      <Specimen name="Button md" row>
        <Button title="Kaydet" size="md" onPress={nothing} />
        <Button title="Ekle" size="md" variant="secondary" icon={<Plus size={18} color={colors.text} />} />
        <Button title="Sil" size="md" variant="danger" onPress={nothing} />
      </Specimen>
      <Specimen name="IconButton" row>
        <IconButton label="Ara" onPress={nothing}>
          <Search size={22} color={colors.text} />
        </IconButton>
        <IconButton label="Ekle" tint={colors.brand} onPress={nothing}>
          <Plus size={22} color="#fff" />
        </IconButton>
        <IconButton label="Gönder" size={52} tint={colors.surface2} onPress={nothing}>
          <SendHorizontal size={22} color={colors.text} />
        </IconButton>
        <IconButton label="Kapalı" disabled tint={colors.surface3} onPress={nothing}>
          <X size={22} color={colors.text} />
        </IconButton>
      </Specimen>
    </>
  );
}

function Fields() {
  // Shared by the name field and the search box, so typing in either one rewrites both. The
  // password field stays outside it: it has a defaultValue and keeps its own text. That field is
  // also given an error and a hint together, which shows how Field treats the two at once.
  const [text, setText] = useState('');
  return (
    <Specimen name="Field">
      <Field label="Ad soyad" placeholder="Ayşe Yılmaz" value={text} onChangeText={setText} hint="Herkes görür." />
      <Field
        label="Parola"
        secureTextEntry
        defaultValue="parola"
        error="Parola en az 8 karakter olmalı."
        hint="Gizli"
      />
      <SearchBox placeholder="Ekibinizde ara" text={text} onChange={setText} style={{ marginHorizontal: 0 }} />
    </Specimen>
  );
}

/**
 * Three ways to fill a header: title with subtitle and a control on the right, a large title with
 * the back control turned off, and children in place of a title. The Dividers mark where one ends
 * and the next begins inside the same Frame.
 */
function Headers() {
  return (
    <Specimen name="Header">
      <Frame>
        <Header
          title={`${LONG} ve yönetin`}
          subtitle="Çevrim içi"
          right={
            <IconButton label="Ara">
              <Search size={22} color={colors.text} />
            </IconButton>
          }
        />
        <Divider />
        <Header title="Mesajlar" large back={false} />
        <Divider />
        <Header>
          <Text style={type.bodyStrong}>Kendi içeriği</Text>
        </Header>
      </Frame>
    </Specimen>
  );
}

function Rows() {
  // Drives only the vibration row: its value goes in as on, and a press flips it. The other rows
  // have no on prop at all, which is different from passing false. In both sections the final row
  // carries last, so a row added below it must take that prop over.
  const [on, setOn] = useState(true);
  return (
    <>
      <Section title="Bildirim ayarları" footer="Sessize alınan sohbetler burada görünmez.">
        <Row
          icon={<Bell size={18} color={colors.text} />}
          title={LONG}
          subtitle="Sesler, titreşim ve önizleme"
          onPress={nothing}
          right={<ChevronRight size={18} color={colors.textFaint} />}
        />
        <Row title="Titreşim" subtitle="Sessizdeyken de" on={on} onPress={() => setOn(!on)} />
        <Row icon={<LogOut size={18} color={colors.danger} />} title="Çıkış yap" danger last onPress={nothing} />
      </Section>
      <Section>
        <Row title="Sürüm" right={<Text style={type.small}>2.0.0</Text>} last />
      </Section>
    </>
  );
}

/**
 * Pairs of value and label: [0, 'Salon planı'], [1, 'Liste'], [2, 'Tutar']. Without as const each
 * pair would widen to an array of number or string, and Segments could not tell value from label.
 */
const VIEWS = ['Salon planı', 'Liste', 'Tutar'].map((label, i) => [i, label] as const);

function Counts() {
  // One index drives the chips, the ChipRow and both Segments. Their ranges differ: the counted
  // chips and the full Segments cover 0 to 2, the ChipRow 0 to 4, the small Segments 1 and 2. So
  // at the start, with 0, the small Segments have no item for the value, and pressing the last
  // ChipRow entry sets 4, which matches nothing in the other groups.
  const [active, setActive] = useState(0);
  // The counts double as React keys, so each list must hold distinct numbers. The badges run
  // through zero, one digit, two digits and the step from 99 to 100, where the width is most
  // likely to change.
  return (
    <>
      <Specimen name="Chip" row>
        {[0, 3, 120].map((count, i) => (
          <Chip
            key={count}
            label={['Tümü', 'Okunmamış', 'İşletmeler'][i]!}
            count={count}
            active={i === active}
            onPress={() => setActive(i)}
          />
        ))}
        <Chip label="Grup" count={7} />
      </Specimen>
      <Specimen name="ChipRow">
        <ChipRow edge={0}>
          {['Tümü', 'Şubeler', 'Gruplar', 'Kişiler', 'İstekler'].map((label, i) => (
            <Chip key={label} label={label} active={i === active} onPress={() => setActive(i)} />
          ))}
        </ChipRow>
      </Specimen>
      <Specimen name="Segments">
        <Segments<number> items={VIEWS} value={active} onChange={setActive} />
        <Segments<number> small items={VIEWS.slice(1)} value={active} onChange={setActive} />
      </Specimen>
      <Specimen name="CountBadge" row>
        {[0, 1, 12, 99, 100].map((n) => (
          <CountBadge key={n} n={n} />
        ))}
        <CountBadge n={4} muted />
      </Specimen>
    </>
  );
}

/**
 * Skeleton is given a width as a share of its parent and a height in points. The list and the
 * wheel sit in a Frame, which bounds them as a screen would.
 */
function Waiting() {
  return (
    <Specimen name="Skeleton, ListSkeleton, LoadingWheel">
      <Skeleton width="60%" height={20} />
      <Frame>
        <ListSkeleton rows={4} />
        <LoadingWheel />
      </Frame>
    </Specimen>
  );
}

/**
 * The fixed Frame heights give the empty and failed states a bounded space to lay themselves out
 * in. The EmptyState samples go from icon, text and action down to a title alone, so each optional
 * part is seen both present and absent.
 */
function EmptyAndFailed() {
  // Printed inside the banner text, so a press on retry is visible: the first one turns (1) into
  // (2). The second banner gets no onRetry and shows the form without that control.
  const [failures, setFailures] = useState(1);
  return (
    <>
      <Specimen name="EmptyState">
        <Frame height={320}>
          <EmptyState
            icon={<Inbox size={30} color={colors.textMuted} />}
            title="Gelen kutunuz boş"
            text="Onay bekleyen talepler, uyarılar ve masa çağrıları burada toplanır."
            action={<Button title="Yenile" size="md" variant="secondary" />}
          />
        </Frame>
        <Frame height={320}>
          <EmptyState pemmo title="Henüz mesaj yok" text="İlk mesajı siz gönderin." />
        </Frame>
        <Frame height={280}>
          <EmptyState pemmo title="Bildirimleriniz burada görünür" />
        </Frame>
      </Specimen>
      <Specimen name="LoadFailure">
        <Frame height={280}>
          <LoadFailure text="Bağlantı kurulamadı. İnternetinizi kontrol edin." onRetry={() => {}} />
        </Frame>
      </Specimen>
      <Specimen name="ErrorBanner">
        <Frame>
          <ErrorBanner
            text={`Bağlantı kurulamadı. İnternetinizi kontrol edin. (${failures})`}
            onRetry={() => setFailures(failures + 1)}
          />
          <ErrorBanner text="Bu bölüm kişisel hesaplarda kullanılamaz." />
        </Frame>
      </Specimen>
    </>
  );
}
