/*
 * Turns a pawn's status effects into the groups, badge texts and tooltips that players read.
 * BuildDisplayEffects copies the effects and adds implied ones, Group gathers them by type, and
 * the text functions work on one such group. Nothing is kept between calls.
 */
#include "match/board/parts/status_effect_grouper.h"

#include <algorithm>

#include "base/text.h"
#include "core/model/spell.h"
#include "ui/loc/loc.h"

namespace match {

using content::GroupedEffect, ui::Loc;
using enum StatusEffectType;

namespace {

constexpr int endless = -1;

// leastPlus is the smallest value that gets a plus: 0 becomes "0" with leastPlus 1, but "+0" with
// 0.
std::string Signed(int value, int leastPlus) { return (value >= leastPlus ? "+" : "") + std::to_string(value); }

bool Has(std::string_view text, std::string_view part) { return text.find(part) != text.npos; }

std::string DurationText(int turns) {
  return turns < 1 ? "" : Loc::T("code.statuseffectgrouper.pendant_0_tours", turns);
}

// Any negative count means endless; 0 is still told as a number of turns.
std::string TurnsLeftText(int turns) {
  return turns < 0 ? "∞" : Loc::T("code.statuseffectgrouper.0_tours_restants", turns);
}

}  // namespace

StatusEffectGrouper::Effects StatusEffectGrouper::BuildDisplayEffects(const Pawn& pawn) {
  Effects effects(pawn.StatusEffects.begin(), pawn.StatusEffects.end());
  auto addImplied = [&](StatusEffectType type, int value, int turns = 0) {  // 0: auras give it anew each turn
    // Asks the pawn and not the copied list, so a type it already has isn't counted twice.
    if (!pawn.HasEffect(type)) effects.push_back({.Type = type, .Value = value, .RemainingTurns = turns});
  };
  if (pawn.Shield > 0) addImplied(Shield, pawn.Shield);
  // The sign goes into the type and the value stays positive: a bonus of -2 becomes a
  // MobilityDebuff of 2.
  if (int bonus = pawn.MobilityBonus) addImplied(bonus < 0 ? MobilityDebuff : MobilityBuff, std::abs(bonus));
  for (const core::Spell& spell : pawn.AvailableSpells())
    if (spell.IsPassive && spell.EnergyStealPerEnemy > 0) {
      addImplied(EnergySteal, spell.EnergyStealPerEnemy, endless);
      // The first such passive is enough; values of several aren't added up.
      break;
    }
  return effects;
}

StatusEffectGrouper::Groups StatusEffectGrouper::Group(const Effects& effects) {
  Groups groups;
  for (const StatusEffect& effect : effects) {
    auto group = std::ranges::find(groups, effect.Type, &GroupedEffect::Type);
    // Inserting at the end keeps the groups in the order in which their types first appear.
    if (group == groups.end()) group = groups.insert(group, {.Type = effect.Type});
    group->TotalValue += effect.Value;
    ++group->StackCount;
    group->Stacks.push_back(effect);
  }
  return groups;
}

bool StatusEffectGrouper::ShouldShowValue(StatusEffectType type, const content::EffectIconDatabase* icons) {
  if (icons) return icons->ShouldShowValue(type);
  return type == Shield || type == DuelBonus || type == DuelMalus || type == MobilityBuff || type == MobilityDebuff;
}

std::string StatusEffectGrouper::BadgeText(const GroupedEffect& group, const content::EffectIconEntry& icon) {
  // A total of 0 falls through to the count, so stacks of +1 and -1 show "x2".
  if (group.TotalValue != 0 && icon.showValue)
    return Signed(icon.invertValueSign ? -group.TotalValue : group.TotalValue, 1);
  return group.StackCount > 1 ? "x" + std::to_string(group.StackCount) : std::string();
}

// --- tooltips ---------------------------------------------------------------------------------------------------

std::string StatusEffectGrouper::FormatDescription(std::string_view description, int value, int remainingTurns) {
  // Returns before "{value}" is looked at, and endless effects, with -1 turns, read as 0 here.
  if (Has(description, "{0}")) return base::Replace(description, "{0}", std::to_string(std::max(0, remainingTurns)));
  std::string text = base::Replace(description, "{value}", std::to_string(value));
  return Has(text, "{duration}") ? base::Replace(text, "{duration}", DurationText(remainingTurns)) : text;
}

std::string StatusEffectGrouper::BuildGroupedTooltipDescription(const GroupedEffect& group,
                                                                std::string_view description) {
  if (group.StackCount < 2) {
    int turns = group.DisplayRemainingTurns();
    std::string text = FormatDescription(description, group.TotalValue, turns);
    // The turns are added below the text only if there are some and the description hasn't a place
    // for them already.
    if (turns < 1 || Has(description, "{duration}") || Has(description, "{0}")) return text;
    return Loc::T("code.statuseffectgrouper.0_n_1_tours_restants", text, turns);
  }
  // Passing endless makes "{duration}" empty, because each stack tells its own turns in the lines
  // below.
  std::string text = description.empty() ? "" : FormatDescription(description, group.TotalValue, endless) + "\n\n";
  for (int i = 0; i < group.StackCount; ++i) {
    const StatusEffect& stack = group.Stacks[static_cast<std::size_t>(i)];
    if (i > 0) text += "\n";
    // Without icons the fixed list of types decides; the other types are numbered from 1.
    text += ShouldShowValue(group.Type) ? Signed(stack.Value, 0) : Loc::T("effects.stack", i + 1);
    text += " (" + TurnsLeftText(stack.RemainingTurns) + ")";
  }
  return text;
}

}  // namespace match
