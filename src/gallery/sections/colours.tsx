/*
 * Draws the theme's text styles, colours, gradients, corner radii and spacings straight from the
 * theme objects. Since each group walks through all entries of its object, a token that is added
 * or removed there shows up here without a change.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, Text, View } from 'react-native';
import { colors, gradients, radius, space, type } from '@/ui/theme';
import { Specimen } from '../parts';

export const title = 'Renk ve yazı';

export default function ColoursSection() {
  // The sample text mixes digits with Turkish letters, whose dots and tails show whether a font or
  // line height cuts them off. Gradients run from the top left corner to the bottom right, and
  // each spacing is a square with that side.
  return (
    <>
      <Specimen name="type">
        {Object.entries(type).map(([name, style]) => (
          <Text key={name} style={style}>
            {name} 1234 Işıltılı öğle üzümü
          </Text>
        ))}
      </Specimen>
      <Specimen name="colors" row>
        {Object.entries(colors).map(([name, color]) => (
          <View key={name} style={styles.colour}>
            <View style={[styles.patch, { backgroundColor: color }]} />
            <Text style={type.caption}>{name}</Text>
          </View>
        ))}
      </Specimen>
      <Specimen name="gradients" row>
        {Object.entries(gradients).map(([name, stops]) => (
          <LinearGradient key={name} colors={stops} start={{ x: 0, y: 0 }} end={{ x: 1, y: 1 }} style={styles.patch} />
        ))}
      </Specimen>
      <Specimen name="radius" row>
        {Object.entries(radius).map(([name, borderRadius]) => (
          <View key={name} style={[styles.patch, styles.grey, { borderRadius }]} />
        ))}
      </Specimen>
      <Specimen name="space" row>
        {Object.entries(space).map(([name, size]) => (
          <View key={name} style={[styles.grey, { width: size, height: size }]} />
        ))}
      </Specimen>
    </>
  );
}

/**
 * `patch` has a radius of 8 of its own, so the radius samples put theirs last in the style list to
 * win.
 */
const styles = StyleSheet.create({
  colour: { width: 84, gap: 4 },
  patch: { width: 84, height: 40, borderRadius: 8, borderWidth: 1, borderColor: colors.border },
  grey: { backgroundColor: colors.surface3 },
});
