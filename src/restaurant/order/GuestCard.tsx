/*
 * Draws what is known of a guest: name and visits, birthday, the team's note, favourite dishes and
 * the last order. It keeps no state and sends nothing, so taps end in the callbacks its parent
 * gives. GuestCard decides which sections appear and asks canAdd about each favourite. Favorite
 * then draws one dish, with or without a button to add it.
 */
import { StyleSheet, Text, View } from 'react-native';
import { firstSign } from '@/api/formatters';
import type { GuestFavorite, TableGuest } from '@/api/records/restaurant';
import { Cake, History, Pencil, Plus, X } from '@/ui/icons';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { IconButton, PlainButton } from '@/ui/uiKit';
import { birthdayText, visitText } from './guestText';

/**
 * Shared by the cake, its text and, at 0.16 opacity, the row behind them, so all three keep one
 * hue.
 */
const PINK = '#f472b6';

interface GuestCardProps {
  g: TableGuest;
  /**
   * Colours the avatar's letter and the add buttons; weaker tints of it fill the card and its
   * border.
   */
  accent: string;
  /** Whether the menu has the favourite. */
  canAdd(favorite: GuestFavorite): boolean;
  /**
   * Gets the whole favourite, its usual list included, and is offered only where canAdd said yes
   * during rendering.
   */
  onAddUsual(favorite: GuestFavorite): void;
  onNote(): void;
  onDetach(): void;
}

/** What the staff should know about the guest at this table. */
export function GuestCard({ g, accent, canAdd, onAddUsual, onNote, onDetach }: GuestCardProps) {
  // The birthday is compared with null, so a value of 0 still shows its row. A name that yields no
  // first sign gets a question mark. The note's label drops one closing full stop because it adds
  // its own: "Fındık alerjisi var." becomes "Ekip notu: Fındık alerjisi var. Düzenle". No
  // favourites are said in words, while an empty last order just leaves its row out. Names serve
  // as keys of the favourites, so they have to differ within one guest.
  return (
    <View style={[styles.card, { backgroundColor: alpha(accent, 0.1), borderColor: alpha(accent, 0.35) }]}>
      <View style={styles.head}>
        <View style={[styles.avatar, { backgroundColor: alpha(accent, 0.25) }]}>
          <Text allowFontScaling={false} style={[type.heading, { color: accent }]}>
            {firstSign(g.name.trim()) || '?'}
          </Text>
        </View>
        <View style={layout.fill}>
          <Text style={type.heading}>{g.name}</Text>
          <Text style={type.caption}>{visitText(g)}</Text>
        </View>
        <IconButton label="Müşteriyi masadan ayır" size={44} onPress={onDetach}>
          <X size={20} color={colors.textMuted} />
        </IconButton>
      </View>

      {g.birthday_in !== null && (
        <View style={styles.birthday}>
          <Cake size={16} color={PINK} />
          <Text style={styles.birthdayText}>{birthdayText(g.birthday_in)}</Text>
        </View>
      )}

      <PlainButton
        onPress={onNote}
        aria-label={g.note ? `Ekip notu: ${g.note.replace(/\.$/, '')}. Düzenle` : 'Ekip notu ekle'}
        style={styles.noteRow}
        fade={0.6}
      >
        <Pencil size={16} color={g.note ? colors.warningText : colors.textMuted} />
        <Text style={[layout.fill, g.note ? styles.note : styles.noNote]}>
          {g.note ?? 'Ekip notu ekle (alerji, sevdiği masa…)'}
        </Text>
      </PlainButton>

      {g.favorites.length === 0 ? (
        <Text style={type.small}>Henüz kayıtlı siparişi yok.</Text>
      ) : (
        <View style={styles.favorites}>
          <Text style={type.label}>HER ZAMANKİ</Text>
          {g.favorites.map((favorite) => (
            <Favorite
              key={favorite.name}
              favorite={favorite}
              accent={accent}
              onAdd={canAdd(favorite) ? () => onAddUsual(favorite) : null}
            />
          ))}
        </View>
      )}

      {g.last_order.length > 0 && (
        <View style={styles.last}>
          <History size={15} color={colors.textSubtle} />
          <Text numberOfLines={2} style={[type.small, layout.fill]}>
            Geçen sefer: {g.last_order.join(', ')}
          </Text>
        </View>
      )}
    </View>
  );
}

interface FavoriteProps {
  favorite: GuestFavorite;
  accent: string;
  /**
   * Null leaves out the button, but the dish stays listed.
   */
  onAdd: (() => void) | null;
}

/**
 * The button shows only a plus, so its label has to say what is added: a name "Pide" with the
 * usual choices "Büyük" and "Acılı" reads "Pide, Büyük, Acılı sepete ekle". With an empty usual
 * list the label is the name alone, and the second line of text is gone.
 */
function Favorite({ favorite: { name, times, usual }, accent, onAdd }: FavoriteProps) {
  return (
    <View style={styles.favorite}>
      <View style={layout.fill}>
        <Text style={type.bodyStrong}>
          {name} <Text style={type.caption}>· {times} kez</Text>
        </Text>
        {usual.length > 0 && <Text style={[type.small, { color: accent }]}>{usual.join(' · ')}</Text>}
      </View>
      {onAdd && (
        <IconButton
          label={`${[name, ...usual].join(', ')} sepete ekle`}
          size={44}
          tint={alpha(accent, 0.25)}
          onPress={onAdd}
        >
          <Plus size={20} color={accent} />
        </IconButton>
      )}
    </View>
  );
}

/**
 * The avatar's radius is half of its side of 42, which makes it a circle. Its size is fixed, which
 * is why the letter inside does not scale with the font setting.
 */
const styles = StyleSheet.create({
  card: { gap: space.md, padding: space.lg, borderRadius: radius.lg, borderWidth: 1 },
  head: { ...layout.row, gap: space.md },
  avatar: { ...layout.centred, width: 42, height: 42, borderRadius: 21 },
  birthday: {
    ...layout.row,
    alignSelf: 'flex-start',
    gap: 6,
    paddingHorizontal: 10,
    paddingVertical: 5,
    borderRadius: radius.md,
    backgroundColor: alpha(PINK, 0.16),
  },
  birthdayText: { ...type.small, flexShrink: 1, color: PINK, fontWeight: '600' },
  noteRow: { ...layout.row, minHeight: 44, gap: space.sm },
  note: { ...type.bodyStrong, fontWeight: '700', color: colors.warningText },
  noNote: { ...type.small },
  favorites: { gap: space.sm },
  favorite: { ...layout.row, minHeight: 44, gap: space.sm },
  last: { ...layout.row, gap: space.sm },
});
