import {
  CalendarClock,
  ChartColumn,
  ChefHat,
  ClipboardList,
  ConciergeBell,
  HandPlatter,
  Megaphone,
  NotebookPen,
  Package,
  Receipt,
  Sparkles,
  TrendingUp,
  UserSearch,
  UtensilsCrossed,
} from '@/ui/icons';
import type { ModuleGlyph } from './bizModules';

/** The icons for the glyph names in `bizModules`. */
export const moduleGlyphs = {
  trend: TrendingUp,
  sparkles: Sparkles,
  bell: ConciergeBell,
  chef: ChefHat,
  cutlery: UtensilsCrossed,
  columns: ChartColumn,
  receipt: Receipt,
  package: Package,
  clipboard: ClipboardList,
  platter: HandPlatter,
  calendar: CalendarClock,
  notebook: NotebookPen,
  megaphone: Megaphone,
  person: UserSearch,
} satisfies Record<ModuleGlyph, unknown>;
