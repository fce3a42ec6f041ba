/*
 * Makes a folder or edits one: its name, the kinds it includes and single conversations. Each
 * field follows the stored folder until the user changes it; from then on the user's own value
 * counts. A press on the button checks the fields and hands them to the save, which creates or
 * updates depending on whether there is an id. Saving and deleting both end the same way: the
 * cached folder list is changed first, then the screen closes.
 */
import { type Dispatch, type SetStateAction, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { errorMessage, getApi } from '@/api/apiFactory';
import { trCompare } from '@/api/formatters';
import type { ChatFolder, ConversationSummary, FolderInput } from '@/api/records/chat';
import { putAnswer, queryClient } from '@/api/serverCache';
import { Toggle } from '@/chat/composer/formControls';
import { PRO_DEFAULTS, useProConfig } from '@/chat/engine/config/proChatSettings';
import { FOLDERS_KEY, INCLUDE_OPTIONS } from '@/chat/engine/conversations/chatFolders';
import { useConversations } from '@/chat/engine/conversations/conversationList';
import { KeyboardRoom } from '@/platform/keyboard';
import { List } from '@/platform/list';
import { useBackFromHere } from '@/services/backNavigation';
import { removal, repeated } from '@/services/repeated';
import { sendOnce } from '@/services/sendOnce';
import { toast } from '@/services/toastStore';
import { useChange } from '@/services/useChange';
import { useAccent } from '@/ui/accent';
import { actionSheet } from '@/ui/actionSheets';
import { Trash2 } from '@/ui/icons';
import { searchedList } from '@/ui/searchedList';
import { colors, layout, type } from '@/ui/theme';
import { Button, ErrorBanner, Field, FootBar, Header, haptic, IconButton, ListSkeleton, Section } from '@/ui/uiKit';
import { ConversationChoice } from './ConversationChoice';

const NAME_LENGTH = 30;

interface FolderFormProps {
  /** Null for a new folder. */
  id: number | null;
  /** The folder as it stands; absent for a new one, and for one that is gone. */
  folder?: ChatFolder;
}

export function FolderForm({ id, folder }: FolderFormProps) {
  const leave = useBackFromHere();
  const accent = useAccent();
  const conversations = useConversations();
  // The defaults stand in while there is no configuration.
  const limit = (useProConfig() ?? PRO_DEFAULTS).folder_chats_max;
  const [name, setName] = useEdited(folder?.name ?? '');
  const [include, setInclude] = useEdited(folder?.include ?? []);
  const [chosen, setChosen] = useEdited(folder?.conversation_ids ?? []);
  const [error, setError] = useState<string | null>(null);

  // Copied first, because sort works in place and this list belongs to the query's data.
  const rows = [...(conversations.data?.list ?? [])].sort((a, b) => trCompare(a.title, b.title));
  const isChosen = new Set(chosen);

  const choose = (conversationId: number) => {
    haptic.select();
    // The limit stops adding only. With a limit of 3 and three chosen, a fourth tick brings the
    // notice, while unticking one still works and leaves two.
    if (!isChosen.has(conversationId) && chosen.length >= limit) {
      toast.info('Sınır', `Bir klasörde en fazla ${limit} sohbet olabilir.`);
      return;
    }
    setChosen(toggled(chosen, conversationId));
  };

  const save = useChange({
    order: id === null ? undefined : `folder ${id}`,
    // An update carries the whole input, so sending it again leaves the same folder. A repeated
    // create could make a second one, so it takes the path that looks for the first.
    send: (input: FolderInput) =>
      id === null ? createFolderOnce(input) : repeated(() => getApi().updateFolder(id, input)),
    done(saved) {
      // Replaces the folder where it stands, so the order of the list is kept; one that is not in
      // the list yet goes to the end.
      changeFolders((folders) =>
        folders.some((one) => one.id === saved.id)
          ? folders.map((one) => (one.id === saved.id ? saved : one))
          : [...folders, saved],
      );
      haptic.success();
      toast.success(id === null ? 'Klasör oluşturuldu' : 'Klasör güncellendi', saved.name);
      leave();
    },
    failed: () => haptic.error(),
    failure: setError,
  });
  const submit = () => {
    // A name of spaces alone becomes empty here and is turned down. The checks stop at the first
    // problem, so one message shows at a time.
    const trimmed = name.trim();
    if (!trimmed) return setError('Klasöre bir ad verin.');
    // Either is enough: a folder may consist of kinds alone or of conversations alone.
    if (!include.length && !chosen.length) return setError('En az bir tür ya da sohbet seçin.');
    // An earlier error must not stand there while the new attempt is running.
    setError(null);
    save.run({ name: trimmed, include, conversation_ids: chosen });
  };
  // The id is passed to run, so that done gets it back and knows which folder to take out of the
  // list.
  const remove = useChange({
    ...removal((folderId: number) => getApi().deleteFolder(folderId)),
    done(_, folderId) {
      // Without the folder the form would be empty while the screen closes.
      setName(name);
      setInclude(include);
      setChosen(chosen);
      // Has to come after the three setters. Once the folder is out of the list, the prop may be
      // absent, and fields without a value of their own would fall back to '' and [].
      changeFolders((folders) => folders.filter((one) => one.id !== folderId));
      leave();
    },
    failure: 'Silinemedi',
  });

  return (
    <View style={layout.screen}>
      <KeyboardRoom>
        <Header
          title={id === null ? 'Yeni klasör' : 'Klasörü düzenle'}
          right={
            id !== null && (
              <IconButton label="Klasörü sil" onPress={() => askToDelete(() => remove.run(id))}>
                <Trash2 size={20} color={colors.danger} />
              </IconButton>
            )
          }
        />
        <View style={layout.fill}>
          <List
            data={rows}
            keyExtractor={keyOf}
            renderItem={({ item, index }) => (
              <ConversationChoice
                c={item}
                chosen={isChosen.has(item.id)}
                onPress={choose}
                accent={accent}
                first={index === 0}
                last={index === rows.length - 1}
              />
            )}
            {...searchedList}
            contentContainerStyle={styles.content}
            ListHeaderComponent={
              <>
                <View style={styles.name}>
                  <Field
                    value={name}
                    onChangeText={(next) => {
                      setName(next);
                      // The error may be about the name, so typing takes it away.
                      setError(null);
                    }}
                    maxLength={NAME_LENGTH}
                    placeholder="Klasör adı (ör. Tedarik, Merkez ekibi)"
                    aria-label="Klasör adı"
                  />
                </View>
                <Section title="Türler">
                  <View style={styles.kinds}>
                    {INCLUDE_OPTIONS.map(({ key, label, hint }) => (
                      <Toggle
                        key={key}
                        label={label}
                        hint={hint}
                        value={include.includes(key)}
                        onChange={() => setInclude(toggled(include, key))}
                      />
                    ))}
                  </View>
                </Section>
                <Text role="heading" style={styles.title}>{`SOHBETLER · ${chosen.length}/${limit}`}</Text>
              </>
            }
            ListEmptyComponent={
              conversations.error ? (
                <ErrorBanner text={errorMessage(conversations.error)} onRetry={() => void conversations.refetch()} />
              ) : conversations.data ? null : (
                <ListSkeleton rows={5} avatar={38} />
              )
            }
          />
        </View>
        <FootBar room={12} style={styles.footer}>
          {error && (
            <Text role="alert" accessibilityLiveRegion="assertive" style={styles.error}>
              {error}
            </Text>
          )}
          <Button title={id === null ? 'Klasörü oluştur' : 'Kaydet'} loading={save.busy} onPress={submit} />
        </FootBar>
      </KeyboardRoom>
    </View>
  );
}

const keyOf = ({ id }: ConversationSummary): string => String(id);

/** The value as the server has it, until the user changes it. */
function useEdited<T>(stored: T): [T, Dispatch<SetStateAction<T | undefined>>] {
  // Undefined means untouched. An empty text or list is a change like any other: when the user
  // clears the stored name, '' is shown and the stored name does not come back.
  const [own, setOwn] = useState<T>();
  return [own === undefined ? stored : own, setOwn];
}

/**
 * Gives a new list and leaves the old one as it was, so React sees a change of state. From [1, 2],
 * item 2 gives [1] and item 3 gives [1, 2, 3].
 */
const toggled = <T,>(list: readonly T[], item: T): T[] =>
  list.includes(item) ? list.filter((one) => one !== item) : [...list, item];

/** Makes a folder, also when the answer to the first attempt got lost. */
const createFolderOnce = (input: FolderInput): Promise<ChatFolder> =>
  sendOnce<ReadonlySet<number>, ChatFolder>({
    key: JSON.stringify(['folder', input]),
    // The ids known before sending tell a new folder from an older one of the same name. If 4 was
    // known and the server now lists 4 and 9 under that name, 9 is the one just made.
    before: () => new Set(queryClient.getQueryData<ChatFolder[]>(FOLDERS_KEY)?.map(({ id }) => id)),
    send: () => getApi().createFolder(input),
    find: async (known) =>
      (await getApi().folders()).find((one) => one.name === input.name && !known.has(one.id)) ?? null,
  });

/**
 * Without a cached list the change is not run, so a single saved folder is never taken for the
 * whole list.
 */
const changeFolders = (change: (folders: ChatFolder[]) => ChatFolder[]): void =>
  putAnswer<ChatFolder[]>(FOLDERS_KEY, (folders) => folders && change(folders));

/**
 * Deleting hangs on the option alone: closing the sheet without pressing it leaves the folder as
 * it is.
 */
const askToDelete = (onDelete: () => void) =>
  actionSheet.show({
    title: 'Klasör silinsin mi?',
    message: 'Sohbetler silinmez; yalnızca klasör kalkar.',
    options: [
      {
        label: 'Klasörü sil',
        icon: Trash2,
        destructive: true,
        onPress: onDelete,
      },
    ],
  });

const styles = StyleSheet.create({
  content: { paddingBottom: 20 },
  name: { paddingHorizontal: 16, paddingTop: 4 },
  kinds: { paddingHorizontal: 16, paddingVertical: 4 },
  title: { ...type.label, marginHorizontal: 20, marginTop: 20, marginBottom: 8 },
  footer: {
    gap: 10,
    paddingHorizontal: 16,
    paddingTop: 12,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.border,
    backgroundColor: colors.bg,
  },
  error: { ...type.small, color: colors.dangerText },
});
