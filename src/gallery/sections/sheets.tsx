/*
 * Opens the two kinds of bottom panel with sample content. Action sheets are called as functions
 * and need nothing in the tree here, while each `Sheet` is an element whose `open` prop follows
 * the state of the section. Both kinds have a short and a long sample, the long one to show what
 * happens when the content outgrows the screen. No option changes any data.
 */
import { useState } from 'react';
import { ScrollView, Text } from 'react-native';
import { actionSheet } from '@/ui/actionSheets';
import { Archive, BellOff, Copy, Pin, Reply, Trash2 } from '@/ui/icons';
import { Sheet } from '@/ui/Sheet';
import { type } from '@/ui/theme';
import { Button, Field, Row } from '@/ui/uiKit';
import { Specimen } from '../parts';

export const title = 'Paneller';

const nothing = () => {};
/**
 * Shared by the chat menu and its confirmation, which both put it last.
 */
const cancel = { label: 'Vazgeç', onPress: nothing };

const chatMenu = () =>
  actionSheet.show({
    title: 'Ayşe Yılmaz',
    message: 'Bu sohbetle ne yapmak istersiniz?',
    options: [
      { label: 'Sabitle', icon: Pin, onPress: nothing },
      { label: 'Bildirimleri sessize al', icon: BellOff, onPress: nothing },
      { label: 'Arşivle', icon: Archive, onPress: nothing },
      {
        label: 'Sohbeti sil',
        icon: Trash2,
        destructive: true,
        // Choosing this option calls `show` again from its own handler, so the sample also covers
        // one action sheet that follows another.
        onPress: () =>
          actionSheet.show({
            title: 'Sohbet silinsin mi?',
            options: [{ label: 'Sil', destructive: true, onPress: nothing }, cancel],
          }),
      },
      cancel,
    ],
  });

/**
 * Fourteen options under a drawn header instead of a title, and no cancel option. Odd indexes get
 * the reply icon, so "Seçenek 1" has Copy and "Seçenek 2" has Reply.
 */
const longMenu = () =>
  actionSheet.show({
    header: <Text style={[type.hero, { textAlign: 'center' }]}>👍 ❤️ 😂 😮</Text>,
    options: Array.from({ length: 14 }, (_, i) => ({
      label: `Seçenek ${i + 1}`,
      icon: i % 2 ? Reply : Copy,
      onPress: nothing,
    })),
  });

export default function SheetsSection() {
  // One value for both sheets, so they can't be open together; null means that neither is. Both
  // sheets stay in the tree and compare this value with their own name.
  const [open, setOpen] = useState<'form' | 'list' | null>(null);
  const close = () => setOpen(null);
  return (
    <>
      <Specimen name="actionSheet">
        <Button title="Sohbet menüsü" variant="secondary" onPress={chatMenu} />
        <Button title="Uzun menü" variant="secondary" onPress={longMenu} />
      </Specimen>
      <Specimen name="Sheet">
        <Button title="Form" variant="secondary" onPress={() => setOpen('form')} />
        <Button title="Uzun liste" variant="secondary" onPress={() => setOpen('list')} />
      </Specimen>
      <Sheet
        open={open === 'form'}
        onClose={close}
        title="Yeni anket"
        subtitle="En fazla on seçenek ekleyebilirsiniz."
        right={<Button title="Oluştur" size="md" onPress={close} />}
        contentStyle={{ padding: 20, gap: 12 }}
      >
        <Field label="Soru" placeholder="Öğle yemeğinde ne yiyelim?" />
        <Field label="Seçenek" placeholder="Mercimek çorbası" />
      </Sheet>
      <Sheet open={open === 'list'} onClose={close}>
        <ScrollView>
          {Array.from({ length: 30 }, (_, i) => (
            <Row key={i} title={`Sabitlenmiş mesaj ${i + 1}`} onPress={close} />
          ))}
        </ScrollView>
      </Sheet>
    </>
  );
}
