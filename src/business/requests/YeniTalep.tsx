import { StyleSheet, View } from 'react-native';
import { ModuleGate } from '@/business/core/biz';
import { colors } from '@/ui/theme';
import { Header } from '@/ui/uiKit';
import { RequestForm } from './form/RequestForm';

/** Where a branch asks the depot for goods. */
export default function YeniTalep() {
  return (
    <View style={styles.screen}>
      <Header title="Yeni malzeme talebi" />
      <ModuleGate allowed={(access) => access.mrCreate}>
        <RequestForm />
      </ModuleGate>
    </View>
  );
}

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: colors.bg } });
