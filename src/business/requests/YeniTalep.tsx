/*
 * Frames the form for a new request with a title and shows it only to users whose access includes
 * mrCreate; it keeps no state itself.
 */
import { View } from 'react-native';
import { layout } from '@/ui/theme';
import { Header } from '@/ui/uiKit';
import { ModuleGate } from '../core/biz';
import { RequestForm } from './form/RequestForm';

/** Where a branch asks the depot for goods. */
export default function YeniTalep() {
  return (
    <View style={layout.screen}>
      <Header title="Yeni malzeme talebi" />
      <ModuleGate allowed={(access) => access.mrCreate}>
        <RequestForm />
      </ModuleGate>
    </View>
  );
}
