import { router, useNavigation } from 'expo-router';
import { openReport } from '@/account/core/reportTarget';
import { getApi } from '@/api/apiFactory';
import { isUnanswered } from '@/api/errors';
import type { Member } from '@/api/records/chat';
import { queryClient } from '@/api/serverCache';
import { ARCHIVED_KEY, refreshConversations } from '@/chat/engine/conversations/conversationList';
import { refreshBlocked } from '@/chat/engine/threads/blocking';
import { forgetDetail } from '@/chat/engine/threads/conversationDetail';
import { canClearForBoth } from '@/chat/engine/threads/threadRules';
import { useThreads } from '@/chat/engine/threads/threads';
import { RowSection } from '@/chat/inbox/RowSection';
import { toast } from '@/services/toastStore';
import { actionSheet } from '@/ui/actionSheets';
import { Archive, ArchiveRestore, Ban, Flag, LogOut, type LucideIcon, Trash2, Undo2 } from '@/ui/icons';
import { colors } from '@/ui/theme';
import type { RowProps } from '@/ui/uiKit';
import { Wheel } from '@/ui/Wheel';
import { renewDetail, useConversationChange } from './conversationChanges';
import type { InfoPartProps } from './InfoHead';

interface Action {
  icon: LucideIcon;
  title: string;
  subtitle?: string;
  danger?: boolean;
  /** While its change is under way. */
  busy?: boolean;
  onPress(): void;
}

function actionRow({ icon: Icon, busy, onPress, ...row }: Action): RowProps {
  const look = { ...row, icon: <Icon size={18} color={row.danger ? colors.danger : colors.text} /> };
  if (!busy) return { ...look, onPress };
  return { ...look, right: <Wheel size="small" color={colors.textMuted} /> };
}

/** Clears the conversation, for the user or for both sides. */
export function HistorySection({ facts }: InfoPartProps) {
  const { id, detail } = facts;
  const { kind, title } = detail;
  const clear = useConversationChange(id, {
    send: (mode: 'me' | 'both') => useThreads.getState().clearConversation(id, mode),
    done: (_, mode) => toast.success(mode === 'me' ? 'Sohbet temizlendi' : 'Mesajların her iki taraf için silindi'),
  });
  const ask = (question: string, message: string, label: string, onPress: () => void) =>
    actionSheet.show({
      title: question,
      message,
      options: [{ label, icon: Trash2, destructive: true, onPress }],
    });
  return (
    <RowSection
      title="Sohbet geçmişi"
      rows={[
        actionRow({
          icon: Trash2,
          title: 'Sohbeti temizle',
          subtitle: 'Mesajlar yalnızca senden kaldırılır',
          danger: true,
          busy: clear.input === 'me',
          onPress: () =>
            ask(
              'Sohbet temizlensin mi?',
              'Bu sohbetteki tüm mesajlar yalnızca senin görünümünden kaldırılır. Diğerleri görmeye devam eder. Geri alınamaz.',
              'Sohbeti temizle',
              () => clear.run('me'),
            ),
        }),
        canClearForBoth(kind) &&
          actionRow({
            icon: Trash2,
            title: 'Her iki taraf için sil',
            subtitle: `Mesajların ${title} için de silinir`,
            danger: true,
            busy: clear.input === 'both',
            onPress: () =>
              ask(
                'Her iki taraf için silinsin mi?',
                `Yazdığın bütün mesajlar ${title} için de silinir ve sohbet geçmişin temizlenir. Geri alınamaz.`,
                'Her iki taraf için sil',
                () => clear.run('both'),
              ),
          }),
      ]}
    />
  );
}

/** Archive, leave, block and report. */
export function LeavingSection({ facts }: InfoPartProps) {
  const { id, detail, group, direct, support, platform, peer } = facts;
  const navigation = useNavigation();

  const archive = useConversationChange(id, {
    repeatable: true,
    send: () => getApi().setSupportArchived(id, !detail.archived),
    done: () => renewDetail(id),
  });
  const leave = useConversationChange<void, unknown>(id, {
    send: () => getApi().leave(id),
    async find() {
      // Whoever is out no longer sees the group: a second request would be refused.
      const isIn = await getApi().conversation(id).then(Boolean, isUnanswered);
      if (isIn) await getApi().leave(id);
      return true;
    },
    async done() {
      await refreshConversations();
      void queryClient.invalidateQueries({ queryKey: ARCHIVED_KEY });
      void forgetDetail(id);
      if (navigation.isFocused()) router.dismissTo('/mesajlar');
    },
    failure: 'Ayrılamadı',
  });
  const askToLeave = () =>
    actionSheet.show({
      title: 'Gruptan ayrılmak istiyor musunuz?',
      options: [
        {
          label: 'Ayrıl',
          icon: LogOut,
          destructive: true,
          onPress: () => leave.run(),
        },
      ],
    });
  const isBlocked = detail.blocked === 'me';
  const block = useConversationChange(id, {
    repeatable: true,
    send: ({ person, on }: { person: Member; on: boolean }) =>
      on ? getApi().block(person.id) : getApi().unblock(person.id),
    done(_, { person, on }) {
      toast.info(on ? `${person.name} engellendi` : 'Engel kaldırıldı');
      refreshBlocked();
      return renewDetail(id);
    },
  });

  const rows: (Action | false | undefined)[] = [
    support &&
      platform && {
        icon: detail.archived ? ArchiveRestore : Archive,
        title: detail.archived ? 'Arşivden çıkar' : 'Arşivle',
        busy: archive.busy,
        onPress: () => archive.run(),
      },
    group && { icon: LogOut, title: 'Gruptan ayrıl', danger: true, busy: leave.busy, onPress: askToLeave },
    direct &&
      peer && {
        icon: isBlocked ? Undo2 : Ban,
        title: isBlocked ? 'Engeli kaldır' : 'Engelle',
        danger: !isBlocked,
        busy: block.busy,
        onPress: () => block.run({ person: peer, on: !isBlocked }),
      },
    direct &&
      peer &&
      !platform && {
        icon: Flag,
        title: 'Bildir',
        subtitle: 'Mirelo ekibine kanıtla bildirin; kişiye adınız gösterilmez',
        danger: true,
        onPress: () =>
          openReport({ type: 'user', userId: peer.id, name: peer.name, avatar: peer.avatar, conversationId: id }),
      },
    group &&
      !platform && {
        icon: Flag,
        title: 'Grubu bildir',
        subtitle: 'Grubun adı, içeriği ya da amacıyla ilgili bir sorun',
        danger: true,
        onPress: () => openReport({ type: 'group', conversationId: id, name: detail.title }),
      },
  ];
  return <RowSection rows={rows.map((row) => row && actionRow(row))} />;
}
