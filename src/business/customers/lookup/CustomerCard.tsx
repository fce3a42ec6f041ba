/*
 * Shows what a loyalty member has: the points with their worth, the stamp cards, and a short table
 * of visits, birthday and consent. Everything is drawn from the one customer object passed in;
 * nothing is fetched or kept here. The number that was asked for comes along separately and fills
 * in where the customer record has none of its own.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { formatMoney, formatNumber } from '@/api/formatters';
import type { LoyaltyCustomer, StampCard } from '@/api/records/restaurant';
import { FitText } from '@/platform/fitText';
import { useAccent } from '@/ui/accent';
import { BadgeCheck, Cake, Coins, Stamp, TriangleAlert } from '@/ui/icons';
import { alpha, colors, layout, radius, space, type } from '@/ui/theme';
import { Card, SplitRow, ToneChip, toneColor } from '../../core/biz';
import { ShareBar } from '../../core/kit/bizCharts';
import { redeemText } from './memberTexts';

interface CustomerCardProps {
  customer: LoyaltyCustomer;
  /** The number that was asked for, as the server shows it. */
  masked: string;
}

/**
 * The section of stamp cards is left out when the member has none, and each row but the first gets
 * a dividing line. An empty last visit or birthday appears as a dash, so the table keeps its rows
 * for every member.
 */
export function CustomerCard({ customer, masked }: CustomerCardProps) {
  const { cards, visits, lastVisit, birthday, birthdayOffer, consentMarketing } = customer;
  return (
    <>
      <MemberCard customer={customer} masked={masked} />
      {cards.length > 0 && (
        <Card title="Damga kartları">
          <View>
            {cards.map((card, index) => (
              <StampRow key={card.id} card={card} ruled={index > 0} />
            ))}
          </View>
        </Card>
      )}
      <Card title="Müşteri">
        <View>
          <InfoRow label="Ziyaret">{formatNumber(visits)}</InfoRow>
          <InfoRow ruled label="Son ziyaret">
            {lastVisit || '–'}
          </InfoRow>
          <InfoRow
            ruled
            label="Doğum günü"
            lead={
              birthdayOffer && (
                <ToneChip label={birthdayOffer.label} tone="rose" icon={<Cake size={13} color={toneColor('rose')} />} />
              )
            }
          >
            {birthday || '–'}
          </InfoRow>
          <InfoRow ruled label="Kampanya iletisi izni">
            {consentMarketing ? 'Var' : 'Yok'}
          </InfoRow>
        </View>
      </Card>
    </>
  );
}

/**
 * The masked number of the customer record goes first, and the one that was asked for is used when
 * that is empty. The worth is points times pointValue: 250 points at 0.1 each are shown as an
 * amount of 25. The chip for usable points and the sentence from redeemText both go by canRedeem,
 * so they agree.
 */
function MemberCard({ customer, masked }: CustomerCardProps) {
  const accent = useAccent();
  const { name, verified, points, pointValue, canRedeem, expiringSoon } = customer;
  const balance = `${formatNumber(points)} puan`;
  return (
    <Card>
      <SplitRow
        right={
          verified ? (
            <ToneChip label="Doğrulanmış" tone="good" icon={<BadgeCheck size={13} color={toneColor('good')} />} />
          ) : (
            <ToneChip label="Doğrulanmamış" tone="muted" />
          )
        }
      >
        <Text style={type.title}>{name || 'İsimsiz üye'}</Text>
        <Text style={styles.number}>{customer.masked || masked}</Text>
      </SplitRow>
      <SplitRow
        ruled
        style={styles.points}
        lead={
          <View style={[styles.coins, { backgroundColor: alpha(accent, 0.16) }]}>
            <Coins size={22} color={accent} />
          </View>
        }
        right={canRedeem && <ToneChip label="Kullanılabilir" tone="good" />}
      >
        <FitText style={styles.balance}>{balance}</FitText>
        <Text style={type.small}>{`Değeri ${formatMoney(points * pointValue)}`}</Text>
      </SplitRow>
      <Text style={type.caption}>{redeemText(customer)}</Text>
      {expiringSoon > 0 && (
        <View style={styles.warning}>
          <TriangleAlert size={18} color={colors.warning} />
          <Text style={styles.warningText}>{`${formatNumber(expiringSoon)} puanın süresi yakında doluyor`}</Text>
        </View>
      )}
    </Card>
  );
}

/**
 * Shows the progress on one card, for example 3/10 with the bar drawn from the same two numbers.
 * Rewards already earned are counted apart from that progress and appear as a chip. The last row
 * is left out when there is neither a reward text nor an earned reward.
 */
function StampRow({ card, ruled }: { card: StampCard; ruled: boolean }) {
  const accent = useAccent();
  const { name, have, req, reward, rewards } = card;
  // The conditions inside compare explicitly instead of testing the bare values. React Native
  // draws an empty string or a 0 left over from && as text, and text outside a Text element is an
  // error.
  return (
    <View style={[styles.stamps, ruled && styles.ruled]}>
      <View style={styles.stampHead}>
        <Stamp size={18} color={accent} />
        <Text numberOfLines={2} style={styles.stampName}>
          {name}
        </Text>
        <Text style={type.number}>{`${formatNumber(have)}/${formatNumber(req)}`}</Text>
      </View>
      <ShareBar value={have} max={req} color={accent} height={8} />
      {(reward !== '' || rewards > 0) && (
        <View style={styles.reward}>
          {reward !== '' && <Text style={type.small}>{`Ödül: ${reward}`}</Text>}
          {rewards > 0 && (
            <View style={styles.ready}>
              <ToneChip label={`${formatNumber(rewards)} ödül hazır`} tone="good" />
            </View>
          )}
        </View>
      )}
    </View>
  );
}

/**
 * The children are limited to a string because they are placed inside a Text element. Anything
 * else that belongs beside the value, such as a chip, goes in as lead.
 */
interface InfoRowProps {
  label: string;
  lead?: ReactNode;
  ruled?: boolean;
  children: string;
}

/**
 * The label stands on the left, and lead and value share the right side, where they may wrap: a
 * long birthday offer moves the date to a second line instead of pushing it off the screen.
 */
const InfoRow = ({ label, lead, ruled, children }: InfoRowProps) => (
  <SplitRow
    ruled={ruled}
    right={
      <View style={styles.value}>
        {lead}
        <Text style={type.bodyStrong}>{children}</Text>
      </View>
    }
  >
    <Text style={styles.label}>{label}</Text>
  </SplitRow>
);

/**
 * The automatic left margin of "ready" keeps the chip for earned rewards at the right edge, also
 * when no reward text stands before it. The tabular digits of "number" all take the same width.
 */
const styles = StyleSheet.create({
  number: { ...type.small, fontVariant: ['tabular-nums'] },
  points: { paddingTop: space.md },
  coins: { ...layout.centred, width: 44, height: 44, borderRadius: radius.md },
  balance: { ...type.number, fontSize: 24, lineHeight: 30, fontWeight: '800' },
  warning: {
    ...layout.row,
    gap: space.sm,
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: colors.warningSoft,
  },
  warningText: { ...type.small, flex: 1, color: colors.warningText },
  stamps: { gap: space.sm, paddingVertical: space.md },
  ruled: { borderTopWidth: StyleSheet.hairlineWidth, borderColor: colors.borderStrong },
  stampHead: { ...layout.row, gap: space.sm },
  stampName: { ...type.bodyStrong, flex: 1 },
  reward: { ...layout.row, flexWrap: 'wrap', gap: space.sm },
  ready: { marginLeft: 'auto' },
  label: { ...type.body, color: colors.textMuted },
  value: { ...layout.row, maxWidth: '100%', flexWrap: 'wrap', justifyContent: 'flex-end', gap: space.sm },
});
