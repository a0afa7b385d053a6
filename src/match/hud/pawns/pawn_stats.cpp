/*
 * Works out a pawn's mobility and duel score as a value, a colour and a written sum, then puts
 * them on two labels with tooltips. MobilityOf and DuelScoreOf only read the pawn and need no
 * label; PawnStats::Show hands their results to Write. The rich tooltip builders capture a copy of
 * the pawn, so they tell its state at the last Show and not the present one.
 */
#include "match/hud/pawns/pawn_stats.h"

#include "base/text.h"
#include "content/catalogues.h"
#include "match/hud/pawns/champions.h"
#include "ui/loc/loc.h"
#include "ui/tooltip/history_tooltip_trigger.h"
#include "ui/tooltip/rich_tooltip_builder.h"

namespace match {
namespace {

using base::Format, ui::HistoryTooltipTrigger, ui::Loc, ui::LocKeys, ui::RichTooltipBuilder;
using enum StatusEffectType;

constexpr std::string_view doubledLine = "\nSwag Machine: x2";

// A boost outranks the modifier: a doubled value with a modifier of -1 is still drawn as a buff.
Color ColorOf(bool isBoosted, int modifier) {
  if (isBoosted || modifier > 0) return StatColorBuff;
  return modifier < 0 ? StatColorDebuff : StatColorDefault;
}

// With several effects at once the first match names the block, Freeze before Paralysis. Whatever
// else blocks the pawn is called Immobile.
std::string BlockingEffectName(const Pawn& pawn) {
  if (pawn.HasEffect(Freeze)) return Loc::TOr(LocKeys::EffectName("Freeze"), "Gel");
  if (pawn.HasEffect(Paralysis)) return Loc::TOr(LocKeys::EffectName("Paralysis"), "Paralysie");
  return Loc::TOr(LocKeys::EffectName("Immobile"), "Immobile");
}

std::string SpellName(Name spellId) {
  const content::SpellSO* spell = content::Get().pawns.GetSpellSOById(spellId);
  return spell ? spell->LocalizedName() : std::string();
}

void Write(Ref<engine::Text> label, const Stat& stat, std::string title, HistoryTooltipTrigger::Builder rich) {
  if (!label) return;
  SetText(label, stat.value);
  SetColor(label, stat.color);
  label->object().GetOrAdd<HistoryTooltipTrigger>().SetupRich(std::move(title), stat.sum, std::move(rich));
}

}  // namespace

Stat MobilityOf(const Pawn& pawn) {
  std::string value = std::to_string(pawn.EffectiveMobility()), sum = Format("Base: {0}", pawn.Mobility);
  // A blocked pawn returns here, so its bonuses and debuffs are left out of the sum.
  if (pawn.IsMovementBlocked())
    return {value, StatColorDebuff, sum + Loc::T("code.kingrevivepanel.n_0_bloque_n_0", BlockingEffectName(pawn))};

  int bonus = pawn.MobilityBonus, buff = pawn.GetEffectValue(MobilityBuff);
  int debuff = pawn.GetEffectValue(MobilityDebuff);
  bool isDoubled = pawn.HasDoubledMobility();
  Color color = ColorOf(isDoubled, bonus + buff - debuff);
  // The value comes from EffectiveMobility and the lines below only explain it. With base 3, bonus
  // -1 and buff 2 they read Base: 3, Aura: -1, Buff: +2, and the modifier of +1 gives the buff
  // colour.
  if (bonus == 0 && buff <= 0 && debuff <= 0 && !isDoubled) return {value, color, std::to_string(pawn.Mobility)};

  if (isDoubled) sum += doubledLine;
  if (bonus != 0) sum += Format(bonus < 0 ? "\nAura: {0}" : "\nBuff: +{0}", bonus);
  if (buff > 0) sum += Format("\nBuff: +{0}", buff);
  if (debuff > 0) sum += "\n" + Loc::T("hud.mobility.malus", debuff);
  return {value, color, sum + "\n= " + value};
}

Stat DuelScoreOf(const Pawn& pawn) {
  int level = static_cast<int>(pawn.Level);
  int bonus = pawn.GetEffectValue(DuelBonus), malus = pawn.GetEffectValue(DuelMalus);
  bool isDoubled = pawn.HasDoubledDuelScore(), winsAll = pawn.HasEffect(WinAllDuels);
  // Doubling comes after bonus and malus: a score of 4 with bonus 2 and malus 1 makes 5, doubled
  // 10.
  int total = (pawn.DuelScore + bonus - malus) * (isDoubled ? 2 : 1);
  std::string value = winsAll ? std::string(InfiniteDuelScore) : std::to_string(total);
  Color color = ColorOf(winsAll || isDoubled, bonus - malus);
  if (level <= 1 && bonus == 0 && malus == 0 && !isDoubled && !winsAll) return {value, color, value};

  // DuelScore already holds one point for each level above the first, so they are taken out of the
  // base and listed apart. A score of 5 at level 3 reads Base: 3, then +2 for the level.
  std::string sum = Format("Base: {0}", pawn.DuelScore - level + 1);
  if (level > 1) sum += Format("\nNiv. {0}: +{1}", level, level - 1);
  if (bonus > 0) sum += Format("\nBonus: +{0}", bonus);
  if (malus > 0) sum += Format("\nMalus: -{0}", malus);
  if (isDoubled) sum += doubledLine;
  if (winsAll) sum += "\n" + RichTooltipBuilder::NameOf(WinAllDuels) + ": " + value;
  return {value, color, sum + "\n= " + value};
}

void PawnStats::Show(const Pawn& pawn, bool hasRichTooltips) const {
  HistoryTooltipTrigger::Builder mobility, duel;
  if (hasRichTooltips) {
    mobility = [pawn] { return RichTooltipBuilder::Mobility(pawn, ChampionName(pawn)); };
    duel = [pawn] { return RichTooltipBuilder::Duel(pawn, ChampionName(pawn), &SpellName); };
  }
  Write(moveScoreText, MobilityOf(pawn), Loc::T("code.kingrevivepanel.mobilite"), std::move(mobility));
  Stat score = DuelScoreOf(pawn);
  if (hasRichTooltips) score.sum = std::to_string(pawn.DuelScore);  // the rich one does the sum
  Write(duelScoreText, score, Loc::T("hud.duel_score"), std::move(duel));
}

}  // namespace match
