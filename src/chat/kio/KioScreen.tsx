import { View } from 'react-native';
import { errorMessage } from '@/api/errors';
import { ModuleGate } from '@/business/core/biz';
import { useBizAccess } from '@/business/core/bizHooks';
import { KeyboardRoom } from '@/platform/keyboard';
import { toast } from '@/services/toastStore';
import { useChange } from '@/services/useChange';
import { actionSheet } from '@/ui/actionSheets';
import { Trash2, X } from '@/ui/icons';
import { colors, layout } from '@/ui/theme';
import { Header, IconButton } from '@/ui/uiKit';
import { KioTalk } from './KioTalk';
import { clearKio, useKioKey, useKioMessages } from './kioChat';

export default function KioScreen() {
  const { kio } = useBizAccess();
  return (
    <View style={layout.screen}>
      <KeyboardRoom>
        <Header title="Kio" subtitle="Yapay zekâ asistanı" right={kio && <ClearButton />} />
        <ModuleGate allowed={(access) => access.kio}>
          <KioTalk />
        </ModuleGate>
      </KeyboardRoom>
    </View>
  );
}

/** Hidden while the chat is empty. */
function ClearButton() {
  const key = useKioKey();
  const { data } = useKioMessages(key, false);
  const clear = useChange({
    send: () => clearKio(key),
    done: () => toast.success('Sohbet temizlendi'),
    failed(error) {
      toast.error(errorMessage(error));
      return false;
    },
  });
  if (!data?.messages.length) return null;
  const ask = () =>
    actionSheet.show({
      title: 'Sohbet temizlensin mi?',
      message: "Kio'yla tüm yazışmanız ve kaldığı yer silinir. Web panelindeki Kio sohbeti de temizlenir.",
      options: [
        { label: 'Temizle', icon: Trash2, destructive: true, onPress: () => clear.run() },
        { label: 'Vazgeç', icon: X, onPress: () => {} },
      ],
    });
  return (
    <IconButton label="Sohbeti temizle" onPress={ask}>
      <Trash2 size={20} color={colors.textMuted} />
    </IconButton>
  );
}
