import { router, useNavigation } from 'expo-router';
import { ActivityIndicator } from 'react-native';
import { openReport } from '@/account/core/reportTarget';
import { getApi } from '@/api/apiFactory';
import { queryClient } from '@/api/serverCache';
import { chatKeys } from '@/chat/engine/chatKeys';
import { refreshConversations } from '@/chat/engine/conversations/conversationList';
import { canClearForBoth } from '@/chat/engine/threads/threadRules';
import { useThreads } from '@/chat/engine/threads/threads';
import { RowSection } from '@/chat/inbox/RowSection';
import { toast } from '@/services/toastStore';
import { actionSheet } from '@/ui/actionSheets';
import { Archive, ArchiveRestore, Ban, Flag, LogOut, type LucideIcon, Trash2, Undo2 } from '@/ui/icons';
import { colors } from '@/ui/theme';
import type { RowProps } from '@/ui/uiKit';
import { renewDetail } from './conversationChanges';
import type { InfoPartProps } from './InfoHead';
import type { Changes } from './useChanges';

interface Ending {
  icon: LucideIcon;
  title: string;
  subtitle?: string;
  danger?: boolean;
  /** The change that keeps the row busy. */
  control?: string;
  onPress(): void;
}

function endingRow(changes: Changes, { icon: Icon, control, onPress, ...row }: Ending): RowProps {
  const look = { ...row, icon: <Icon size={18} color={row.danger ? colors.danger : colors.text} /> };
  if (!control || !changes.isBusy(control)) return { ...look, onPress };
  return { ...look, right: <ActivityIndicator size="small" color={colors.textMuted} /> };
}

/** Taking messages away, from oneself or from both sides. */
export function HistorySection({ facts, changes }: InfoPartProps) {
  const { id, detail } = facts;
  const { kind, title } = detail;
  const clear = (mode: 'me' | 'both', done: string) =>
    changes.make({
      control: `clear ${mode}`,
      send: () => useThreads.getState().clearConversation(id, mode),
      show: () => toast.success(done),
    });
  const ask = (question: string, message: string, label: string, onPress: () => void) =>
    actionSheet.show({
      title: question,
      message,
      options: [{ label, icon: <Trash2 size={20} color={colors.danger} />, destructive: true, onPress }],
    });
  return (
    <RowSection
      title="Sohbet geçmişi"
      rows={[
        endingRow(changes, {
          icon: Trash2,
          title: 'Sohbeti temizle',
          subtitle: 'Mesajlar yalnızca senden kaldırılır',
          danger: true,
          control: 'clear me',
          onPress: () =>
            ask(
              'Sohbet temizlensin mi?',
              'Bu sohbetteki tüm mesajlar yalnızca senin görünümünden kaldırılır. Diğerleri görmeye devam eder. Geri alınamaz.',
              'Sohbeti temizle',
              () => clear('me', 'Sohbet temizlendi'),
            ),
        }),
        canClearForBoth(kind) &&
          endingRow(changes, {
            icon: Trash2,
            title: 'Her iki taraf için sil',
            subtitle: `Mesajların ${title} için de silinir`,
            danger: true,
            control: 'clear both',
            onPress: () =>
              ask(
                'Her iki taraf için silinsin mi?',
                `Yazdığın bütün mesajlar ${title} için de silinir ve sohbet geçmişin temizlenir. Geri alınamaz.`,
                'Her iki taraf için sil',
                () => clear('both', 'Mesajların her iki taraf için silindi'),
              ),
          }),
      ]}
    />
  );
}

/** Parting with the conversation or with the person in it. */
export function LeavingSection({ facts, changes }: InfoPartProps) {
  const { id, detail, group, direct, support, platform, peer } = facts;
  const navigation = useNavigation();

  const archive = () =>
    changes.make({
      control: 'archive',
      send: () => getApi().setSupportArchived(id, !detail.archived),
      show: () => renewDetail(id),
    });
  const leave = () =>
    changes.make({
      control: 'leave',
      failure: 'Ayrılamadı',
      send: () => getApi().leave(id),
      async show() {
        await refreshConversations();
        // Asked for again only when the user has been let in again: now it would be refused.
        void queryClient.invalidateQueries({ queryKey: chatKeys.conversation(id), refetchType: 'none' });
        if (navigation.isFocused()) router.dismissTo('/mesajlar');
      },
    });
  const askToLeave = () =>
    actionSheet.show({
      title: 'Gruptan ayrılmak istiyor musunuz?',
      options: [
        {
          label: 'Ayrıl',
          icon: <LogOut size={20} color={colors.danger} />,
          destructive: true,
          onPress: leave,
        },
      ],
    });
  const isBlocked = detail.blocked === 'me';
  const turnBlock = (userId: number, name: string) =>
    changes.make({
      control: 'block',
      send: () => (isBlocked ? getApi().unblock(userId) : getApi().block(userId)),
      async show() {
        toast.info(isBlocked ? 'Engel kaldırıldı' : `${name} engellendi`);
        void queryClient.invalidateQueries({ queryKey: chatKeys.allPersons });
        await renewDetail(id);
      },
    });

  const rows: (Ending | false | undefined)[] = [
    support &&
      platform && {
        icon: detail.archived ? ArchiveRestore : Archive,
        title: detail.archived ? 'Arşivden çıkar' : 'Arşivle',
        control: 'archive',
        onPress: archive,
      },
    group && { icon: LogOut, title: 'Gruptan ayrıl', danger: true, control: 'leave', onPress: askToLeave },
    direct &&
      peer && {
        icon: isBlocked ? Undo2 : Ban,
        title: isBlocked ? 'Engeli kaldır' : 'Engelle',
        danger: !isBlocked,
        control: 'block',
        onPress: () => turnBlock(peer.id, peer.name),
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
  return <RowSection rows={rows.map((row) => row && endingRow(changes, row))} />;
}
