/*
 * Lists the members of a conversation and lets the viewer act on them through a menu for each
 * person. The section holds the two changes, giving a role and removing someone, and passes them
 * to the menu as callbacks, so the menu only decides what to offer. The input of each change also
 * tells which member's row shows a spinner and takes no taps. A role change shows the conversation
 * from its answer, while a removal fetches it anew.
 */
import { router } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import { openReport } from '@/account/core/reportTarget';
import { getApi } from '@/api/apiFactory';
import { inOneLine } from '@/api/formatters';
import type { Member } from '@/api/records/chat';
import { RowSection } from '@/chat/inbox/RowSection';
import { removal } from '@/services/repeated';
import { toast } from '@/services/toastStore';
import { useAccent } from '@/ui/accent';
import { type ActionSheetOption, actionSheet } from '@/ui/actionSheets';
import { Avatar } from '@/ui/avatars';
import { BadgeRow } from '@/ui/badges/badgeGlyphs';
import { Flag, ShieldCheck, ShieldOff, Trash2, User, UserPlus } from '@/ui/icons';
import { alpha, layout, radius } from '@/ui/theme';
import { Wheel } from '@/ui/Wheel';
import { renewDetail, showDetail, useConversationChange } from './conversationChanges';
import type { InfoPartProps } from './InfoHead';
import { type InfoFacts, memberMenu, memberTag } from './infoFacts';

/** The members, with the menus to add and remove them. */
export function MembersSection({ facts }: InfoPartProps) {
  const { id, detail, group, me } = facts;
  // The input holds the member beside the new role, so that done can name the person and the list
  // can find the busy row.
  const role = useConversationChange(id, {
    repeatable: true,
    send: ({ member, given }: { member: Member; given: 'admin' | 'member' }) =>
      getApi().setMemberRole(id, member.id, given),
    done(changed, { member, given }) {
      showDetail(id, changed);
      // The new role decides the message: a new admin's toast also lists what the role allows,
      // while a return to plain member needs just one line.
      if (given === 'member') toast.success(`${member.name} artık üye`);
      else {
        toast.success(
          `${member.name} grup yöneticisi`,
          'Sabitleyebilir, @herkes kullanabilir, ayarları değiştirebilir.',
        );
      }
    },
  });
  // The request options come from removal, wrapped around the call. Its input is the member
  // itself, unlike the role change, whose input is an object containing the member.
  const leaving = useConversationChange(id, {
    ...removal((member: Member) => getApi().removeMember(id, member.id)),
    // The answer is not used here, so the list without the removed person comes from a fresh
    // fetch.
    done: () => renewDetail(id),
    failure: 'Çıkarılamadı',
  });
  const accent = useAccent();
  // Undefined without a session; no member then counts as the viewer.
  const myId = me?.user.id;
  return (
    <RowSection
      title={`${detail.members.length} üye`}
      rows={[
        detail.is_owner &&
          group && {
            icon: <UserPlus size={18} color={accent} />,
            title: 'Üye ekle',
            titleStyle: { color: accent },
            onPress: () => router.push({ pathname: '/yeni-grup', params: { add: String(id) } }),
          },
        ...detail.members.map((member) => {
          const { name, avatar, branch, mirelo } = member;
          const isMe = member.id === myId;
          // Without an input each comparison is with undefined, which matches no id. If member 7
          // is being given a role while member 9 is being removed, both rows show a spinner and
          // the others stay usable.
          const busy = member.id === role.input?.member.id || member.id === leaving.input?.id;
          return {
            icon: <Avatar uri={avatar} name={name} seed={member.id} kind={mirelo ? 'support' : 'person'} size={36} />,
            title: isMe ? `${name} (siz)` : name,
            subtitle: inOneLine(member.role, branch),
            right: busy ? (
              <Wheel size="small" color={accent} />
            ) : (
              <Standing member={member} group={group} accent={accent} />
            ),
            onPress:
              isMe || busy
                ? undefined
                : () =>
                    showMemberMenu(facts, member, {
                      onRole: (given) => role.run({ member, given }),
                      onRemove: () => leaving.run(member),
                    }),
          };
        }),
      ]}
    />
  );
}

/**
 * The right side of a member's row: at most two badges, and a framed tag if memberTag gives one
 * for this member and kind of conversation.
 */
function Standing({ member, group, accent }: { member: Member; group: boolean; accent: string }) {
  const tag = memberTag(member, group);
  return (
    <View style={styles.standing}>
      <BadgeRow badges={member.badges} size={14} max={2} />
      {tag && (
        <View style={[styles.tag, { borderColor: alpha(accent, 0.5) }]}>
          <Text style={[styles.tagText, { color: accent }]}>{tag}</Text>
        </View>
      )}
    </View>
  );
}

/**
 * The menu reports a choice through these and leaves sending to the section, whose hooks track the
 * progress.
 */
interface MemberActions {
  onRole(given: 'admin' | 'member'): void;
  onRemove(): void;
}

/**
 * Opens the menu of one member. Viewing the profile is offered for each member it is opened for;
 * the other entries depend on what memberMenu allows the viewer.
 */
function showMemberMenu(facts: InfoFacts, member: Member, { onRole, onRemove }: MemberActions): void {
  const { id } = facts;
  const { id: userId, name, avatar } = member;
  // Here role is the one to be given, not the present one. The value 'member' therefore means that
  // the person is an admin now, and the entry offers to take that away.
  const { role, remove, report } = memberMenu(facts, member);

  // Entries that are not allowed stay in the array as false or null until the filter below, which
  // keeps the order of the menu readable in one place.
  const options: (ActionSheetOption | false | null)[] = [
    {
      label: 'Profili gör',
      icon: User,
      onPress: () => router.push({ pathname: '/kisi/[id]', params: { id: String(userId) } }),
    },
    role && {
      label: role === 'member' ? 'Yöneticilikten al' : 'Grup yöneticisi yap',
      icon: role === 'member' ? ShieldOff : ShieldCheck,
      onPress: () => onRole(role),
    },
    remove && { label: 'Gruptan çıkar', icon: Trash2, destructive: true, onPress: onRemove },
    report && {
      label: 'Bildir',
      icon: Flag,
      destructive: true,
      // The conversation id goes along with the user, so the report also tells where the two met.
      onPress: () => openReport({ type: 'user', userId, name, avatar, conversationId: id }),
    },
  ];
  // Removes both placeholder values, as the sheet expects real options only.
  actionSheet.show({ title: name, options: options.filter((option) => option !== false && option !== null) });
}

const styles = StyleSheet.create({
  standing: { ...layout.row, gap: 8 },
  tag: { paddingHorizontal: 8, paddingVertical: 2, borderRadius: radius.pill, borderWidth: 1 },
  tagText: { fontSize: 11.5, fontWeight: '600' },
});
