import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { usePersonal } from '@/api/accountHooks';
import { useSession } from '@/api/sessionStore';
import { KeyboardRoom } from '@/platform/keyboard';
import { useAccent } from '@/ui/accent';
import { AtSign, Search } from '@/ui/icons';
import { colors, layout } from '@/ui/theme';
import { Chip, Header, SearchBox } from '@/ui/uiKit';
import { useDebounced } from '@/ui/useDebounced';
import { NewGroupRow } from './NewGroupRow';
import { PeopleSearch } from './PeopleSearch';
import { wantedPerson } from './peopleRules';
import { TeamList } from './TeamList';

const SEARCH_DELAY_MS = 350;

/** Starts a conversation with a colleague, or with somebody found by username. */
export default function YeniSohbet() {
  const personal = usePersonal();
  const mayGroup = useSession(({ me }) => me?.permissions.personal_groups === true);
  const accent = useAccent();
  const [mode, setMode] = useState<'team' | 'handle'>('team');
  const [text, setText] = useState('');
  const wanted = wantedPerson(useDebounced(text, SEARCH_DELAY_MS));
  const byHandle = personal || mode === 'handle';
  const Icon = byHandle ? AtSign : Search;

  return (
    <View style={layout.screen}>
      <KeyboardRoom>
        <Header title={personal ? 'Kişi bul' : 'Yeni sohbet'} />
        <SearchBox
          icon={<Icon size={18} color={colors.textSubtle} />}
          placeholder={placeholder(personal, byHandle)}
          text={text}
          onChange={setText}
          autoFocus
        />
        {personal ? (
          mayGroup && <NewGroupRow accent={accent} subtitle="Sohbet ettiğin kişilerle" />
        ) : (
          <View role="tablist" style={styles.chips}>
            <Chip label="Ekibim" active={!byHandle} onPress={() => setMode('team')} />
            <Chip label="@kullanıcı adıyla bul" active={byHandle} onPress={() => setMode('handle')} />
          </View>
        )}
        {byHandle ? (
          <PeopleSearch wanted={wanted} personal={personal} accent={accent} />
        ) : (
          <TeamList typed={text} accent={accent} />
        )}
      </KeyboardRoom>
    </View>
  );
}

function placeholder(personal: boolean, byHandle: boolean): string {
  if (!byHandle) return 'Ekibinizde ara';
  return personal ? '@kullanıcıadı ya da ad (en az 3 harf)' : 'kullanıcı adı (en az 3 harf)';
}

const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, paddingHorizontal: 16, paddingVertical: 12 },
});
