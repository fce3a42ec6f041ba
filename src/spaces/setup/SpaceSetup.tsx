import { useQuery } from '@tanstack/react-query';
import { type Href, router } from 'expo-router';
import { useRef, useState } from 'react';
import { ScrollView, type ScrollViewInstance, StyleSheet, Text, type TextInputInstance, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { getApi } from '@/api/apiFactory';
import type { SpaceHome } from '@/api/records/spaces';
import { queryClient } from '@/api/serverCache';
import { KeyboardRoom } from '@/platform/keyboard';
import { safeBack } from '@/services/backNavigation';
import { toast } from '@/services/toastStore';
import { useChange } from '@/services/useChange';
import { Link, X } from '@/ui/icons';
import { TapShield } from '@/ui/TapShield';
import { colors, layout, type } from '@/ui/theme';
import { Button, Field, FootBar, haptic, IconButton } from '@/ui/uiKit';
import { shareInvite } from '../core/shareInvite';
import { BG, CARD, LINE, MONO, SpaceIcon } from '../core/spaceKit';
import { SpaceRoutes } from '../core/spaceRoutes';
import { SK } from '../core/spaceRules';
import { createSpace } from './createSpace';
import { TemplateCard, TemplateTiles } from './templates';

const STALE_MS = 60_000;
/** Without templates there is nothing to choose, so a failed list is asked for again. */
const AGAIN_MS = 5000;
const NAME_MIN = 3;
const NAME_MAX = 60;

/** Founds a space: what it is for and its name, then the invitation. */
export default function SpaceSetup() {
  const { data } = useQuery({
    queryKey: SK.list,
    queryFn: () => getApi().spaces.list(),
    staleTime: STALE_MS,
    refetchInterval: ({ state }) => (state.status === 'error' ? AGAIN_MS : false),
  });
  const form = useRef<ScrollViewInstance>(null);
  const nameField = useRef<TextInputInstance>(null);
  const [chosen, setChosen] = useState('streamer');
  const [name, setName] = useState('');
  const [home, setHome] = useState<SpaceHome | null>(null);
  const templates = data?.templates ?? [];
  const template = templates.find(({ key }) => key === chosen) ?? templates[0];

  const create = useChange({
    send: (wanted: { name: string; template: string }) => createSpace(wanted.name, wanted.template),
    done(answer) {
      // The list's key begins all the others, so the new home is put there after they were marked stale.
      void queryClient.invalidateQueries({ queryKey: SK.list });
      queryClient.setQueryData(SK.home(answer.space.id), answer);
    },
    onScreen(answer) {
      haptic.success();
      setHome(answer);
    },
    failed: haptic.error,
    failure: 'Kurulamadı',
  });
  const next = () => {
    const trimmed = name.trim();
    if (trimmed.length < NAME_MIN) toast.info('Ad gerekli', 'Topluluğun adı en az 3 harf olmalı.');
    else if (template) create.run({ name: trimmed, template: template.key });
  };

  if (home) return <InviteFriends space={home.space} rooms={template?.rooms.length ?? 0} />;
  return (
    <KeyboardRoom style={styles.screen}>
      <Steps step={1} />
      <ScrollView
        ref={form}
        // The name stands last: an opening keyboard must not cover it.
        onLayout={() => nameField.current?.isFocused() && form.current?.scrollToEnd({ animated: false })}
        keyboardShouldPersistTaps="handled"
        style={styles.fill}
        contentContainerStyle={styles.body}
      >
        <View style={styles.words}>
          <Text role="heading" style={type.title}>
            Ne için bir topluluk?
          </Text>
          <Text style={type.small}>Seç, gerisini biz hazırlayalım. Her şeyi sonra değiştirebilirsin.</Text>
        </View>
        <TemplateTiles templates={templates} chosen={chosen} onChoose={setChosen} />
        {template ? <TemplateCard template={template} /> : null}
        <Field
          ref={nameField}
          label="Topluluğun adı"
          value={name}
          onChangeText={setName}
          maxLength={NAME_MAX}
          placeholder="Örn. Gece Kuşları"
          returnKeyType="done"
        />
      </ScrollView>
      <Foot>
        <Button
          title={create.busy ? 'Kuruluyor…' : 'Devam'}
          loading={create.busy}
          disabled={!template}
          onPress={next}
        />
      </Foot>
    </KeyboardRoom>
  );
}

function InviteFriends({ space: { id, name, initials }, rooms }: { space: SpaceHome['space']; rooms: number }) {
  const invite = useChange({ send: () => shareInvite(id, name) });
  return (
    <View style={styles.screen}>
      <Steps step={2} />
      <ScrollView style={styles.fill} contentContainerStyle={styles.body}>
        <View style={styles.words}>
          <Text role="heading" style={type.title}>
            Arkadaşlarını çağır
          </Text>
          <Text style={type.small}>Topluluğun hazır. Davet bağlantısını paylaş; gelenler senin davetinle katılır.</Text>
        </View>
        <View style={styles.made}>
          <SpaceIcon initials={initials} size={48} />
          <View style={styles.fill}>
            <Text numberOfLines={1} style={type.bodyStrong}>
              {name}
            </Text>
            <Text style={type.small}>{rooms} oda hazır · sen kurucusun</Text>
          </View>
        </View>
        <Button
          title="Davet bağlantısını paylaş"
          variant="secondary"
          icon={<Link size={18} color={colors.text} />}
          onPress={invite.run}
        />
      </ScrollView>
      <Foot>
        <Button title="Topluluğa git" onPress={() => router.replace(SpaceRoutes.home(id) as Href)} />
      </Foot>
      {/* The second tap on "Devam" must not leave the invitation. */}
      <TapShield />
    </View>
  );
}

function Steps({ step }: { step: 1 | 2 }) {
  const { top } = useSafeAreaInsets();
  return (
    <View style={[styles.header, { paddingTop: top + 8 }]}>
      <IconButton label="Kapat" onPress={safeBack}>
        <X size={22} color={colors.text} />
      </IconButton>
      <View accessible role="img" aria-label={`Adım ${step} / 2`} style={styles.progress}>
        <View style={[styles.segment, styles.lit]} />
        <View style={[styles.segment, step === 2 && styles.lit]} />
      </View>
      <Text style={styles.step}>{step}/2</Text>
    </View>
  );
}

const Foot = ({ children }: { children: React.ReactNode }) => (
  <FootBar room={12} style={styles.foot}>
    {children}
  </FootBar>
);

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: BG },
  fill: { flex: 1, minWidth: 0 },
  header: { ...layout.row, gap: 12, paddingHorizontal: 10, paddingBottom: 8 },
  progress: { flex: 1, flexDirection: 'row', gap: 6 },
  segment: { flex: 1, height: 4, borderRadius: 2, backgroundColor: '#27272a' },
  lit: { backgroundColor: '#a78bfa' },
  step: { paddingRight: 8, fontFamily: MONO, fontSize: 13, color: colors.textMuted },
  body: { gap: 18, padding: 16 },
  words: { gap: 6 },
  made: { ...layout.row, gap: 13, padding: 14, borderRadius: 16, backgroundColor: CARD },
  foot: { paddingHorizontal: 16, paddingTop: 12, borderTopWidth: 1, borderTopColor: LINE },
});
