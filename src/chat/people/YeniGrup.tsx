import { router, useLocalSearchParams, useNavigation } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { usePersonal } from '@/api/accountHooks';
import { errorMessage, getApi } from '@/api/apiFactory';
import { handleLine } from '@/api/displayNames';
import { contactsFrom, refreshConversations, useConversations } from '@/chat/engine/conversations/conversationList';
import { useConversationDetail } from '@/chat/engine/threads/conversationDetail';
import { openConversationById } from '@/chat/inbox/rowActions';
import { renewDetail, useConversationChange } from '@/chat/info/conversationChanges';
import { Tick } from '@/chat/shared/Tick';
import { KeyboardRoom } from '@/platform/keyboard';
import { List } from '@/platform/list';
import { useBackFromHere } from '@/services/backNavigation';
import { toast } from '@/services/toastStore';
import { useChange } from '@/services/useChange';
import { useAccent } from '@/ui/accent';
import { UserSearch, Users } from '@/ui/icons';
import { searchedList } from '@/ui/searchedList';
import { colors, layout } from '@/ui/theme';
import { Button, EmptyState, ErrorBanner, Field, FootBar, Header, haptic, ListSkeleton, SearchBox } from '@/ui/uiKit';
import { createGroupOnce } from './createGroupOnce';
import { PersonRow } from './PersonRow';
import { appearsIn, GROUP_MEMBERS_MAX, groupRoom } from './peopleRules';
import { useTeam } from './TeamList';

const NAME_LENGTH = 80;
const NOBODY: ReadonlySet<number> = new Set();

/** Makes a group, or with the parameter `add` brings more people into a conversation. */
export default function YeniGrup() {
  const params = useLocalSearchParams<{ add?: string }>();
  const target = params.add ? Number(params.add) : null;
  const navigation = useNavigation();
  const goBack = useBackFromHere();
  const personal = usePersonal();
  const accent = useAccent();
  const candidates = useCandidates(personal);
  const members = useMembers(target);
  const [name, setName] = useState('');
  const [filter, setFilter] = useState('');
  const [chosen, setChosen] = useState(NOBODY);

  // Somebody may have been chosen before the members were known.
  const selected = [...chosen].filter((id) => !members.has(id));
  const shown = candidates.people?.filter(
    (one) => !members.has(one.id) && appearsIn(filter, one.name, one.role, one.branch),
  );

  const toggle = (id: number) => {
    haptic.select();
    if (!chosen.has(id) && selected.length >= groupRoom(members.size, personal)) {
      toast.info('Grup dolu', `Bir grupta en fazla ${GROUP_MEMBERS_MAX} kişi olabilir.`);
      return;
    }
    const next = new Set(chosen);
    if (!next.delete(id)) next.add(id);
    setChosen(next);
  };

  const add = useConversationChange<number>(target ?? 0, {
    repeatable: true,
    async send(conversationId) {
      const { members: now } = await getApi().addMembers(conversationId, selected);
      void renewDetail(conversationId);
      // Some groups take nobody in, and answer with the members they had.
      if (now && !now.some(({ id }) => selected.includes(id))) throw new Error('Bu gruba buradan kişi eklenemiyor.');
    },
    done() {
      toast.success('Üyeler eklendi');
      goBack();
    },
    failure: 'Eklenemedi',
  });
  const create = useChange({
    send: () => createGroupOnce(name.trim(), selected),
    async done(id) {
      await refreshConversations();
      haptic.success();
      if (!navigation.isFocused()) return goBack();
      router.dismissTo('/mesajlar');
      openConversationById(id);
    },
    failure: 'Grup oluşturulamadı',
  });
  const submit = () => {
    if (!selected.length) return toast.error('Kişi seçin', 'En az bir kişi seçmelisiniz.');
    if (target !== null) return add.run(target);
    if (!name.trim()) return toast.error('Grup adı gerekli');
    create.run();
  };

  const invitation = personal ? 'Sohbet ettiğin kişilerden seç' : 'Ekibinizden kişi seçin';
  return (
    <View style={layout.screen}>
      <KeyboardRoom>
        <Header
          title={target === null ? 'Yeni grup' : 'Üye ekle'}
          subtitle={selected.length ? `${selected.length} kişi seçildi` : invitation}
        />
        {target === null && (
          <View style={styles.name}>
            <Field
              value={name}
              onChangeText={setName}
              maxLength={NAME_LENGTH}
              placeholder={personal ? 'Grup adı (ör. Kitap kulübü)' : 'Grup adı (ör. Hafta sonu ekibi)'}
              aria-label="Grup adı"
            />
          </View>
        )}
        <SearchBox placeholder="Ara" text={filter} onChange={setFilter} />
        <View style={layout.fill}>
          {shown ? (
            <List
              data={shown}
              keyExtractor={keyOf}
              renderItem={({ item }) => {
                const isChosen = chosen.has(item.id);
                return (
                  <PersonRow
                    person={item}
                    facts={[item.role, item.branch]}
                    role="checkbox"
                    aria-checked={isChosen}
                    onPress={() => toggle(item.id)}
                    right={<Tick on={isChosen} accent={accent} />}
                  />
                );
              }}
              {...searchedList}
              contentContainerStyle={styles.content}
              ListEmptyComponent={<Nobody personal={personal} filtered={filter !== ''} />}
            />
          ) : candidates.error ? (
            <ErrorBanner text={errorMessage(candidates.error)} onRetry={candidates.retry} />
          ) : (
            <ListSkeleton rows={6} />
          )}
        </View>
        <FootBar room={12} style={styles.footer}>
          <Button
            title={target === null ? 'Grubu oluştur' : `Ekle (${selected.length})`}
            disabled={!selected.length}
            loading={add.busy || create.busy}
            onPress={submit}
          />
        </FootBar>
      </KeyboardRoom>
    </View>
  );
}

interface Candidate {
  id: number;
  name: string;
  avatar: string | null;
  role: string | null;
  branch: string | null;
}

const keyOf = ({ id }: Candidate): string => String(id);

/** Private people choose among those they talk with, everybody else among their colleagues. */
function useCandidates(personal: boolean): { people?: Candidate[]; error: Error | null; retry: () => void } {
  const conversations = useConversations();
  const team = useTeam(!personal);
  const { error, refetch } = personal ? conversations : team;
  const contacts = () =>
    conversations.data &&
    contactsFrom(conversations.data.list).map(({ id, name, avatar, handle }) => ({
      id,
      name,
      avatar,
      role: handleLine(name, handle),
      branch: '',
    }));
  return { people: personal ? contacts() : team.data, error, retry: () => void refetch() };
}

function useMembers(conversationId: number | null): ReadonlySet<number> {
  const { data } = useConversationDetail(conversationId);
  return data ? new Set(data.members.map(({ id }) => id)) : NOBODY;
}

function Nobody({ personal, filtered }: { personal: boolean; filtered: boolean }) {
  const icon = <Users size={30} color={colors.textSubtle} />;
  if (!personal) return <EmptyState icon={icon} title="Eklenecek kimse yok" />;
  return (
    <EmptyState
      icon={icon}
      title={filtered ? 'Kimse bulunamadı' : 'Eklenecek kimse yok'}
      text="Gruba yalnızca birebir sohbet ettiğin kişileri ekleyebilirsin. Önce @kullanıcı adıyla kişi bulup mesaj isteği gönder."
      action={
        <Button
          title="Kişi bul"
          variant="secondary"
          size="md"
          icon={<UserSearch size={18} color={colors.text} />}
          onPress={() => router.push('/yeni-sohbet')}
        />
      }
    />
  );
}

const styles = StyleSheet.create({
  name: { paddingHorizontal: 16, paddingTop: 4, paddingBottom: 12 },
  content: { paddingVertical: 6 },
  footer: {
    paddingHorizontal: 16,
    paddingTop: 12,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.border,
    backgroundColor: colors.bg,
  },
});
