import { ComingScreen as OpenComingScreen } from '@/ui/ComingScreen';
import type { BizAccess } from './bizAccessRules';
import { ModuleGate } from './gate';

/** A placeholder for a business screen, behind its access check. */
export function ComingScreen({ title, back, access }: { title: string; back?: boolean; access: keyof BizAccess }) {
  return (
    <OpenComingScreen
      title={title}
      back={back}
      gate={(note) => <ModuleGate allowed={(flags) => flags[access]}>{note}</ModuleGate>}
    />
  );
}
