import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { List, RotateCw } from '@/ui/icons';
import { colors, space } from '@/ui/theme';
import { Button } from '@/ui/uiKit';
import type { Report } from './ReportHead';
import { stepError } from './reportState';

/** The way on from the current step. */
export const ReportFoot = ({ report }: { report: Report }) =>
  report.state.step === 'sending' ? null : (
    <View style={styles.foot}>
      <Buttons {...report} />
    </View>
  );

function Buttons({ state, dispatch, problem, legacy, isLoading, submit }: Report) {
  const { step, picker, images, messageIds, error } = state;
  const close = () => dispatch({ type: 'close' });
  if (problem) return <Button title="Kapat" variant="secondary" onPress={close} />;
  if (picker) {
    const count = messageIds.length;
    return (
      <Button title={count ? `Tamam (${count} seçili)` : 'Tamam'} onPress={() => dispatch({ type: 'closePicker' })} />
    );
  }
  if (step === 'done') {
    return (
      <>
        <Button title="Tamam" onPress={close} />
        {!legacy && (
          <Button
            title="Bildirimlerim"
            variant="ghost"
            icon={<List size={18} color={colors.text} />}
            onPress={() => router.replace('/bildirimlerim')}
          />
        )}
      </>
    );
  }
  if (step === 'summary') {
    const isRepeated = error !== null && error.kind !== 'validation';
    return (
      <Button
        title={isRepeated ? 'Yeniden dene' : 'Gönder'}
        variant="danger"
        icon={isRepeated && <RotateCw size={18} color={colors.white} />}
        disabled={error?.kind === 'gone'}
        onPress={() => void submit()}
      />
    );
  }
  const isBare = step === 'evidence' && !images.length && !messageIds.length;
  return (
    <Button
      title={isBare ? 'Kanıt eklemeden devam et' : 'Devam'}
      loading={isLoading && step === 'category'}
      disabled={isLoading || stepError(state) !== null}
      onPress={() => dispatch({ type: 'next' })}
    />
  );
}

const styles = StyleSheet.create({ foot: { gap: space.sm, paddingHorizontal: space.lg, paddingTop: space.sm } });
