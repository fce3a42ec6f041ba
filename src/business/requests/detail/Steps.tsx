/*
 * Draws the progress of a request as a vertical track. requestSteps turns the record into steps
 * and, for some requests, an end. The steps are mapped to Row elements that carry a dot, a rail to
 * the next row and a caption, and an end adds one more row with its own colour and icon. Captions
 * travel as functions, so that Row can hand them to useNow and draw the text it returns.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { formatRelative, inOneLine } from '@/api/formatters';
import type { MaterialRequest } from '@/api/records/operations';
import { useNow } from '@/services/useNow';
import { useAccent } from '@/ui/accent';
import { Ban, Check, X } from '@/ui/icons';
import { alpha, colors, layout, space, textOn, type } from '@/ui/theme';
import { type RequestStep, requestSteps } from '../requestSteps';

const whoAndWhen = ({ by, at }: Pick<RequestStep, 'by' | 'at'>): string => inOneLine(by, formatRelative(at));

/**
 * The state is asked before the time, so a skipped or awaited step shows its fixed word even if it
 * has a time. A reached step without a time gives an empty string, for which Row draws no caption.
 */
function captionOf(step: RequestStep): string {
  if (step.state === 'skipped') return 'Atlandı';
  if (step.state === 'ahead') return 'Bekleniyor';
  return step.at ? whoAndWhen(step) : '';
}

/** How far the request has come. */
export function Steps({ request }: { request: MaterialRequest }) {
  const accent = useAccent();
  const { steps, end } = requestSteps(request);
  // Only a rejection is shown in the danger colour; an end of another kind is muted and gets the
  // Ban icon below.
  const endColor = end?.status === 'rejected' ? colors.danger : colors.textMuted;
  return (
    <View>
      {steps.map((step, place) => {
        // The label also serves as the React key, so two steps of one request must not share a
        // label.
        const { label, state } = step;
        const filled = state === 'passed' || state === 'current';
        const last = place === steps.length - 1;
        // Without an end, passed, current, ahead gives accent, border, null: the line is coloured
        // up to the current dot and stops at the last one. With an end, the last step also needs a
        // rail, to reach the extra row, and the whole line takes the accent.
        const rail = last && !end ? null : end || (state !== 'current' && state !== 'ahead') ? accent : colors.border;
        return (
          <Row
            key={label}
            rail={rail}
            dot={
              <View
                style={[
                  styles.dot,
                  filled && { backgroundColor: accent, borderColor: accent },
                  state === 'current' && { boxShadow: `0px 0px 0px 4px ${alpha(accent, 0.3)}` },
                ]}
              >
                {state === 'passed' && <Check size={12} color={textOn(accent)} strokeWidth={3} />}
              </View>
            }
            label={label}
            labelColor={state === 'ahead' ? colors.textSubtle : colors.text}
            caption={() => captionOf(step)}
          />
        );
      })}
      {end && (
        <Row
          rail={null}
          dot={
            <View style={[styles.dot, { backgroundColor: endColor, borderColor: endColor }]}>
              {end.status === 'rejected' ? (
                <X size={12} color={colors.white} strokeWidth={3} />
              ) : (
                <Ban size={12} color={colors.bg} strokeWidth={3} />
              )}
            </View>
          }
          label={end.label}
          labelColor={endColor}
          caption={() => whoAndWhen(end)}
        />
      )}
    </View>
  );
}

interface StepRowProps {
  dot: ReactNode;
  /** Colour of the line to the next row. */
  rail: string | null;
  label: string;
  labelColor: string;
  caption(): string;
}

/**
 * A component of its own because useNow is a hook and may not be called inside the map over the
 * steps. The text column sets the height of the row, and the rail fills what the dot leaves of it;
 * the padding of styles.apart therefore also lengthens the rail.
 */
const Row = ({ dot, rail, label, labelColor, caption }: StepRowProps) => {
  const below = useNow(caption);
  return (
    <View style={styles.row}>
      <View style={styles.track}>
        {dot}
        {rail && <View style={[styles.rail, { backgroundColor: rail }]} />}
      </View>
      <View style={[layout.fill, rail ? styles.apart : null]}>
        <Text style={[type.bodyStrong, { color: labelColor }]}>{label}</Text>
        {below ? <Text style={type.caption}>{below}</Text> : null}
      </View>
    </View>
  );
};

/**
 * The halo of the current dot just fits the track: 20 wide plus 4 on both sides makes 28.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.md },
  track: { width: 28, alignItems: 'center' },
  dot: {
    ...layout.centred,
    width: 20,
    height: 20,
    marginVertical: 1,
    borderRadius: 10,
    borderWidth: 2,
    borderColor: colors.borderStrong,
  },
  rail: { flex: 1, width: 2, marginVertical: 5 },
  apart: { paddingBottom: space.lg },
});
