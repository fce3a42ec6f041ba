import { registerRootComponent } from 'expo';
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { List } from '../../src/platform/list';

// The reference for scrolling: the same texts in the same kind of list, without anything else. With "?paged" older texts
// are loaded in pages, as in a conversation.
declare const window: { texts: string[]; location: { search: string } };

const PAGE = 50;
const ANSWER_MS = 20;
const isPaged = window.location.search === '?paged';

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: '#08080a' },
  row: { color: '#fafafa', fontSize: 15.5, lineHeight: 21, paddingHorizontal: 16, paddingVertical: 10 },
});

function PlainList() {
  const [count, setCount] = useState(isPaged ? PAGE : window.texts.length);
  return (
    <View style={styles.screen}>
      <List
        data={window.texts.slice(-count)}
        keyExtractor={(text) => text}
        renderItem={({ item }) => <Text style={styles.row}>{item}</Text>}
        drawDistance={400}
        initialScrollAtEnd
        maintainVisibleContentPosition
        onStartReached={() => setTimeout(() => setCount((now) => now + PAGE), ANSWER_MS)}
        onStartReachedThreshold={0.6}
      />
    </View>
  );
}

registerRootComponent(PlainList);
