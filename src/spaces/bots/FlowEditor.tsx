import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { getApi } from '@/api/apiFactory';
import type { BotFlow, BotFlowInput, BotRoom, BotStatus, BotStep } from '@/api/records/spaces';
import { queryClient } from '@/api/serverCache';
import { KeyboardRoom } from '@/platform/keyboard';
import { PanelScroll } from '@/platform/keyboardScroll';
import { useBackFromHere } from '@/services/backNavigation';
import { toast } from '@/services/toastStore';
import { useChange, useSoleChange } from '@/services/useChange';
import { actionSheet } from '@/ui/actionSheets';
import { Play } from '@/ui/icons';
import { colors, layout } from '@/ui/theme';
import { Button, FootBar, Header, haptic, PlainButton } from '@/ui/uiKit';
import { useLeaveGuard } from '@/ui/useLeaveGuard';
import { DotField } from '../core/DotField';
import { BG, LINE } from '../core/spaceKit';
import { useRoomList, useSpaceHome } from '../core/spaceQueries';
import { isSame, SK } from '../core/spaceRules';
import { Assistant } from './Assistant';
import { Block, StepBlock, TONES } from './Block';
import { NEW_BOT, NO_STEPS, SUPPORTER, startsWhen, triggerTitle } from './flowRules';
import { type Edit, StepSheet } from './StepSheet';
import { saveBot } from './saveBot';
import { TestSheet } from './TestSheet';

/** The menu has to be gone before a sheet opens. */
const SHEET_DELAY_MS = 260;

interface FlowEditorProps {
  spaceId: number;
  /** Without one, the bot is new. */
  botId: number | null;
  bot?: BotFlow;
}

export function FlowEditor({ spaceId, botId, bot }: FlowEditorProps) {
  const [opened] = useState(() => ({
    name: bot?.name ?? NEW_BOT,
    prompt: bot?.prompt ?? '',
    trigger: bot?.trigger ?? ({ type: 'join' } as const),
    steps: bot?.steps ?? [],
  }));
  const [name, setName] = useState(opened.name);
  const [prompt, setPrompt] = useState(opened.prompt);
  const [trigger, setTrigger] = useState<BotFlow['trigger']>(opened.trigger);
  const [steps, setSteps] = useState<BotStep[]>(opened.steps);
  const [status, setStatus] = useState<BotStatus>(bot?.status ?? 'draft');
  const [lines, setLines] = useState<string[] | null>(null);
  const sheet = useStepSheet();
  const letGo = useLeaveGuard(!isSame({ name, prompt, trigger, steps }, opened));
  const goBack = useBackFromHere();

  const rooms: BotRoom[] = (useRoomList(spaceId).data?.rooms ?? []).filter(({ format }) => format !== 'gallery');
  const supporter = useSpaceHome(spaceId).data?.roles?.supporter || SUPPORTER;
  const flow = (as: BotStatus): BotFlowInput => ({ name, prompt, status: as, trigger, steps });

  const test = useChange({
    send: () => getApi().spaces.testBot(spaceId, flow('draft')),
    onScreen: (answer) => setLines(answer.lines),
    failure: 'Denenemedi',
  });
  const save = useSoleChange(`bot ${botId}`, {
    send: () => saveBot(spaceId, botId, flow('active')),
    done() {
      void queryClient.invalidateQueries({ queryKey: SK.bots(spaceId) });
    },
    onScreen({ bot: saved }) {
      haptic.success();
      setStatus(saved.status);
      toast.success(`${saved.name} çalışıyor`, startsWhen(trigger));
      letGo();
      goBack();
    },
    failed: haptic.error,
    failure: 'Kaydedilemedi',
  });
  const withSteps = (run: () => void) => () => {
    if (steps.length) run();
    else toast.info(NO_STEPS.title, NO_STEPS.text);
  };

  const putStep = (step: BotStep) => {
    const { i } = sheet.edit;
    setSteps((old) => (typeof i === 'number' ? old.with(i, step) : [...old, step]));
    sheet.close();
  };
  const addBlock = () => {
    const later = (step: BotStep) => () => setTimeout(() => sheet.open({ i: 'new', step }), SHEET_DELAY_MS);
    const ifSilent = { label: 'Eğer hiç yazmadıysa özel mesaj', onPress: later({ type: 'if_silent', text: '' }) };
    actionSheet.show({
      title: 'Blok ekle',
      options: [
        { label: 'Mesaj gönder', onPress: later({ type: 'message', room_id: rooms[0]?.id ?? 0, text: '' }) },
        {
          label: `Rol ver · ${supporter}`,
          onPress: () => setSteps((old) => [...old, { type: 'role', role: 'supporter' }]),
        },
        { label: 'Bekle', onPress: later({ type: 'wait', days: 3 }) },
        ...(steps.some((step) => step.type === 'wait') ? [ifSilent] : []),
        { label: 'Özel mesaj', onPress: later({ type: 'dm', text: '' }) },
      ],
    });
  };
  const editTrigger = () => sheet.open({ i: 'trigger', step: null });

  return (
    <KeyboardRoom style={styles.screen}>
      <DotField color="#ffffff" opacity={0.05} step={20} />
      <Header action={<Badge status={status} />}>
        <PlainButton onPress={editTrigger} aria-label={`Bot adı ${name}, değiştir`}>
          <Text maxFontSizeMultiplier={1.5} style={styles.caption}>
            Bot atölyesi
          </Text>
          <Text numberOfLines={1} style={styles.name}>
            {name}
          </Text>
        </PlainButton>
      </Header>
      <PanelScroll style={layout.fill} contentContainerStyle={styles.body}>
        <Assistant
          spaceId={spaceId}
          prompt={prompt}
          onPrompt={setPrompt}
          onDraft={(draft) => {
            setName((old) => (old === NEW_BOT && draft.name) || old);
            setTrigger(draft.trigger);
            setSteps(draft.steps);
            sheet.closeStep();
          }}
        />
        <View>
          <Block tone={TONES.when} chip="NE ZAMAN" onPress={editTrigger}>
            {triggerTitle(trigger)}
          </Block>
          {steps.map((step, i) => (
            <View key={i}>
              <View style={styles.connector} />
              <StepBlock step={step} rooms={rooms} supporter={supporter} onPress={() => sheet.open({ i, step })} />
            </View>
          ))}
          <View style={styles.connector} />
          <PlainButton onPress={addBlock} style={styles.add} fade={0.75}>
            <Text style={styles.addText}>+ Blok ekle</Text>
          </PlainButton>
        </View>
      </PanelScroll>
      <FootBar room={12} style={styles.foot}>
        <Button
          title="Dene"
          variant="secondary"
          icon={<Play size={17} color={colors.text} />}
          loading={test.busy}
          onPress={withSteps(test.run)}
        />
        <Button title="Botu çalıştır" loading={save.busy} onPress={withSteps(save.run)} style={styles.run} />
      </FootBar>
      <StepSheet
        key={sheet.openings}
        edit={sheet.edit}
        visible={sheet.visible}
        rooms={rooms}
        name={name}
        trigger={trigger}
        onClose={sheet.close}
        onSave={putStep}
        onTrigger={(changed) => {
          setName(changed.name);
          setTrigger(changed.trigger);
          sheet.close();
        }}
        onDelete={() => {
          setSteps((old) => old.filter((_, i) => i !== sheet.edit.i));
          sheet.close();
        }}
      />
      <TestSheet lines={lines} onClose={() => setLines(null)} />
    </KeyboardRoom>
  );
}

/** Keeps what the panel shows until it has closed, and tells its openings apart. */
function useStepSheet() {
  const [state, setState] = useState<{ edit: Edit; visible: boolean; openings: number }>({
    edit: { i: 'trigger', step: null },
    visible: false,
    openings: 0,
  });
  return {
    ...state,
    open: (edit: Edit) => setState(({ openings }) => ({ edit, visible: true, openings: openings + 1 })),
    close: () => setState((old) => ({ ...old, visible: false })),
    /** For when the blocks are replaced: the one in the panel is gone. */
    closeStep: () => setState((old) => (typeof old.edit.i === 'number' ? { ...old, visible: false } : old)),
  };
}

function Badge({ status }: { status: BotStatus }) {
  const active = status === 'active';
  return (
    <Text maxFontSizeMultiplier={1.5} style={[styles.badge, active ? styles.running : styles.draft]}>
      {active ? 'Çalışıyor' : 'Taslak'}
    </Text>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: BG },
  caption: { fontSize: 11.5, lineHeight: 16, color: colors.textSubtle },
  name: { fontSize: 17, lineHeight: 23, fontWeight: '700', color: colors.text },
  badge: {
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderRadius: 9,
    overflow: 'hidden',
    fontSize: 12,
    lineHeight: 17,
    fontWeight: '600',
  },
  running: { backgroundColor: 'rgba(74,222,128,0.16)', color: '#86efac' },
  draft: { backgroundColor: 'rgba(251,191,36,0.16)', color: '#fcd34d' },
  body: { gap: 18, paddingHorizontal: 16, paddingTop: 8, paddingBottom: 24 },
  connector: { width: 2, height: 16, marginLeft: 24, backgroundColor: '#3f3f46' },
  add: {
    ...layout.centred,
    minHeight: 48,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: colors.borderStrong,
    borderRadius: 15,
  },
  addText: { fontSize: 14, fontWeight: '600', color: colors.textMuted },
  foot: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: 9,
    paddingHorizontal: 16,
    paddingTop: 12,
    borderTopWidth: 1,
    borderTopColor: LINE,
    backgroundColor: BG,
  },
  run: { flexGrow: 1 },
});
