import { applyOta, laterOta, useOta } from '@/services/appUpdates';
import { RefreshCw, Sparkles } from '@/ui/icons';
import { colors } from '@/ui/theme';
import { Button, haptic } from '@/ui/uiKit';
import { Caption, Notes, Prompt } from './updatePromptParts';

/** Offers an over-the-air update that is already on the phone. */
export function OtaSheet() {
  const info = useOta((ota) => ota.info);
  if (!info) return null;
  const { mandatory, rollback, message } = info;
  const update = () => {
    haptic.success();
    void applyOta();
  };
  return (
    <Prompt
      icon={Sparkles}
      title={rollback ? 'Düzeltme hazır' : 'Güncellemeniz var'}
      line={
        mandatory
          ? 'Bu güncelleme gerekli. Birkaç saniye sürer, verileriniz korunur.'
          : 'İndirildi ve hazır. Birkaç saniye sürer, verileriniz ve oturumunuz korunur.'
      }
      onClose={mandatory ? null : laterOta}
      actions={
        <>
          <Button
            title="Şimdi güncelle"
            variant="brand"
            icon={<RefreshCw size={18} color={colors.white} />}
            onPress={update}
          />
          {!mandatory && <Button title="Sonra" variant="ghost" onPress={laterOta} />}
          <Caption
            text={
              mandatory
                ? 'Uygulama yeniden açılır ve kaldığınız yerden devam edersiniz.'
                : '“Sonra” derseniz uygulama bir sonraki açılışta kendiliğinden güncellenir.'
            }
          />
        </>
      }
    >
      <Notes text={message} />
    </Prompt>
  );
}
