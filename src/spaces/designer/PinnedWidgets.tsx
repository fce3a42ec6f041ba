import type { ComponentType } from 'react';
import { Pressable, StyleSheet, Switch, Text, View } from 'react-native';
import type { RoomView, RoomWidget } from '@/api/records/spaces';
import { toast } from '@/services/toastStore';
import { ArrowDown, ArrowUp, CalendarClock, ChartColumn, Link, ListOrdered, ScrollText } from '@/ui/icons';
import { browserThumb } from '@/ui/kit/SwitchMark';
import { layout } from '@/ui/theme';
import { PlainButton } from '@/ui/uiKit';
import type { RoomTheme } from '../core/roomTheme';
import { H2 } from '../core/spaceKit';
import { eventWhen } from '../core/spaceRules';
import { movedWidget, newestPoll, WIDGETS_MAX, type WidgetType, withWidget } from './designRules';
import type { EditedWidget } from './WidgetSheets';

const TYPES: readonly { type: WidgetType; name: string; Icon: ComponentType<{ size: number; color: string }> }[] = [
  { type: 'countdown', name: 'Geri sayım', Icon: CalendarClock },
  { type: 'leaderboard', name: 'Sıralama tablosu', Icon: ListOrdered },
  { type: 'poll', name: 'Anket', Icon: ChartColumn },
  { type: 'rules', name: 'Kurallar kartı', Icon: ScrollText },
  { type: 'links', name: 'Bağlantılar', Icon: Link },
];

const isEdited = (type: WidgetType): type is EditedWidget =>
  type === 'countdown' || type === 'leaderboard' || type === 'links';

function detailOf(widget: RoomWidget): string {
  if (widget.type === 'countdown') return ` · ${eventWhen(widget.at, null)}`;
  if (widget.type === 'leaderboard') return ` · ${widget.rows.length} satır`;
  if (widget.type === 'links') return ` · ${widget.links.length} bağlantı`;
  return '';
}

interface PinnedWidgetsProps {
  view: RoomView;
  widgets: RoomWidget[];
  t: RoomTheme;
  onChange: (widgets: RoomWidget[]) => void;
  /** Opens the panel in which such a widget is made. */
  onEdit: (type: EditedWidget) => void;
}

/** What is pinned at the top of the room, and in which order. */
export function PinnedWidgets({ view, widgets, t, onChange, onEdit }: PinnedWidgetsProps) {
  function pin(type: WidgetType) {
    if (widgets.length >= WIDGETS_MAX) {
      toast.info('En çok 4 parça', 'Önce birini kapatın.');
      return;
    }
    if (isEdited(type)) {
      onEdit(type);
      return;
    }
    if (type === 'rules') {
      onChange(withWidget(widgets, { type, title: 'Kurallar kartı' }));
      return;
    }
    const poll = newestPoll(view);
    if (poll === null) toast.info('Anket yok', 'Önce odada /anket ile bir anket açın; sonra burada üste sabitleyin.');
    else onChange(withWidget(widgets, { type, title: 'Anket', message_id: poll }));
  }

  return (
    <View style={styles.part}>
      <H2 right={<Text style={[styles.hint, { color: t.muted }]}>oklarla sırala</Text>}>Üstte sabit parçalar</H2>
      {TYPES.map(({ type, name, Icon }) => {
        const at = widgets.findIndex((one) => one.type === type);
        const pinned = widgets[at];
        return (
          <View key={type} style={[styles.row, { backgroundColor: t.card }]}>
            <Icon size={18} color={t.light} />
            <Pressable
              disabled={!isEdited(type)}
              onPress={() => (pinned && isEdited(type) ? onEdit(type) : pin(type))}
              role={isEdited(type) ? 'button' : undefined}
              hitSlop={6}
              style={layout.fill}
            >
              <Text maxFontSizeMultiplier={1.5} style={[styles.text, { color: t.text }]}>
                {name}
                <Text style={{ color: t.muted }}>{pinned ? detailOf(pinned) : ''}</Text>
              </Text>
            </Pressable>
            {pinned ? (
              <>
                <Arrow
                  label={`${name} yukarı`}
                  Icon={ArrowUp}
                  t={t}
                  isEnd={at === 0}
                  onPress={() => onChange(movedWidget(widgets, type, -1))}
                />
                <Arrow
                  label={`${name} aşağı`}
                  Icon={ArrowDown}
                  t={t}
                  isEnd={at === widgets.length - 1}
                  onPress={() => onChange(movedWidget(widgets, type, 1))}
                />
              </>
            ) : null}
            <Switch
              aria-label={name}
              value={Boolean(pinned)}
              onValueChange={(on) => (on ? pin(type) : onChange(widgets.filter((one) => one.type !== type)))}
              trackColor={{ true: t.main, false: '#3f3f46' }}
              thumbColor="#ffffff"
              {...browserThumb}
            />
          </View>
        );
      })}
    </View>
  );
}

interface ArrowProps {
  label: string;
  Icon: ComponentType<{ size: number; color: string }>;
  t: RoomTheme;
  /** It cannot move further. */
  isEnd: boolean;
  onPress: () => void;
}

const Arrow = ({ label, Icon, t, isEnd, onPress }: ArrowProps) => (
  <PlainButton
    onPress={onPress}
    disabled={isEnd}
    aria-label={label}
    hitSlop={{ top: 10, bottom: 10, left: 4, right: 4 }}
    style={[styles.arrow, isEnd && styles.dim]}
  >
    <Icon size={17} color={t.pale} />
  </PlainButton>
);

const styles = StyleSheet.create({
  part: { gap: 8 },
  hint: { fontSize: 12 },
  row: { ...layout.row, minHeight: 52, gap: 10, paddingHorizontal: 12, paddingVertical: 8, borderRadius: 14 },
  text: { fontSize: 14, lineHeight: 19 },
  arrow: { ...layout.centred, width: 28, height: 28 },
  dim: { opacity: 0.3 },
});
