/*
 * Draws the top of a conversation's page: avatar, title, a line about the conversation and, if
 * present, the business text. The title area has two forms, chosen by the draft state: plain text,
 * or an input with a save button. The pencil opens the input with the present title; saving runs
 * the rename, whose answer closes the input and goes to showDetail.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import { handleLine } from '@/api/displayNames';
import { inOneLine } from '@/api/formatters';
import { conversationTitle } from '@/chat/engine/conversations/conversationRules';
import { Avatar, avatarKindFor } from '@/ui/avatars';
import { VerifiedSeal } from '@/ui/badges/badgeGlyphs';
import { Pencil } from '@/ui/icons';
import { colors, layout, type } from '@/ui/theme';
import { Button, Field, IconButton } from '@/ui/uiKit';
import { showDetail, useConversationChange } from './conversationChanges';
import { CONVERSATION_KIND_LABELS, type InfoFacts } from './infoFacts';

/**
 * Enforced while typing. Spaces at the ends count towards it, since they are trimmed only on
 * sending.
 */
const NAME_LENGTH = 80;

/**
 * The props shared by this head, the tiles, the members and the settings. They all get the same
 * facts from the page, so they judge rights and states alike within one render.
 */
export interface InfoPartProps {
  facts: InfoFacts;
}

/** Picture and name; the owner of a group can change the name. */
export function InfoHead({ facts }: InfoPartProps) {
  const { id, detail, group } = facts;
  const { kind, title, avatar, peer_id, verified, handle, subtitle, business } = detail;
  // Null means that nothing is being edited. An emptied input is the draft '', which is falsy, so
  // the check below compares with null to keep the input open.
  const [draft, setDraft] = useState<string | null>(null);
  const username = handleLine(title, handle);
  const about = subtitle || CONVERSATION_KIND_LABELS[kind];
  // Some subtitles begin with the username themselves.
  const line = inOneLine(username && !about.startsWith(username) && username, about);

  const rename = useConversationChange(id, {
    repeatable: true,
    // A draft of " Aile " is sent as "Aile"; the input itself keeps the spaces.
    send: (name: string) => getApi().rename(id, name.trim()),
    done(renamed) {
      // The draft is dropped only after success, so a name that could not be saved stays in the
      // input for another try.
      setDraft(null);
      showDetail(id, renamed);
    },
    failure: 'Ad değiştirilemedi',
  });

  return (
    <View style={styles.head}>
      <Avatar uri={avatar} name={title} kind={avatarKindFor(kind)} seed={peer_id ?? id} size={96} />
      {draft === null ? (
        <View style={styles.titleLine}>
          <Text role="heading" style={styles.title}>
            {conversationTitle(detail)}
          </Text>
          {verified && <VerifiedSeal size={20} />}
          {detail.is_owner && group && (
            <IconButton label="Grubun adını değiştir" size={36} onPress={() => setDraft(title)}>
              <Pencil size={17} color={colors.textMuted} />
            </IconButton>
          )}
        </View>
      ) : (
        <View style={styles.form}>
          <View style={layout.fill}>
            <Field value={draft} onChangeText={setDraft} maxLength={NAME_LENGTH} autoFocus aria-label="Grup adı" />
          </View>
          <Button title="Kaydet" size="md" loading={rename.busy} onPress={() => rename.run(draft)} />
        </View>
      )}
      {line ? <Text style={styles.line}>{line}</Text> : null}
      {business ? <Text style={styles.business}>{business}</Text> : null}
    </View>
  );
}

/**
 * The title may shrink, which leaves room for the seal and the pencil beside a long name. The form
 * stretches because the head centres its children, and the input would otherwise not get the full
 * width.
 */
const styles = StyleSheet.create({
  head: { alignItems: 'center', gap: 4, paddingHorizontal: 20, paddingTop: 4 },
  titleLine: { ...layout.row, justifyContent: 'center', gap: 6, marginTop: 10 },
  title: { ...type.title, fontSize: 23, lineHeight: 30, flexShrink: 1, textAlign: 'center' },
  form: { ...layout.row, alignSelf: 'stretch', gap: 10, marginTop: 12, marginBottom: 4 },
  line: { ...type.small, textAlign: 'center' },
  business: { ...type.small, color: colors.textSubtle, textAlign: 'center' },
});
