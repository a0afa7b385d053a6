// Status effects, duel scores, mobility.
#include "content/catalogues.h"
#include "core/model/pawn.h"
#include "ui/loc/loc.h"
#include "ui/tooltip/rich_tooltip_builder.h"

namespace ui {
namespace {

using Builder = RichTooltipBuilder;
using Content = RichTooltipContent;
using Effect = core::StatusEffectType;

// For rows and totals that are neither a gain nor a loss.
constexpr base::Color white;

std::string Plus(int value) { return "+" + std::to_string(value); }
std::string Minus(int value) { return "-" + std::to_string(value); }

// The frame that duel and mobility share, with a smaller icon and title than the defaults of
// RichTooltipContent. The caller adds the rows and the big value.
Content Stat(engine::Ref<engine::Sprite> icon, std::string title, std::string note) {
  Content content;
  content.Icon = icon;
  content.IconSize = 36;
  content.Title = std::move(title);
  content.TitleSize = 16;
  content.Note = std::move(note);
  return content;
}

Content::Row Base(std::string_view championName, int value) {
  return {Loc::TOr("tip.base", "Base de {0}", championName), std::to_string(value), white};
}
Content::Row Swag() { return {Builder::W("tip.swag", "Mode Swag"), "×2", Builder::Good()}; }

// Effects of one kind from one spell count as one.
struct DuelGroup {
  Effect type;
  base::Name spellId;
  int sum = 0;
};
// Two bonuses of 1 from one spell become a single group of 2, while a bonus and a malus from that
// spell stay apart. Groups keep the order in which their first effect appears on the pawn.
std::vector<DuelGroup> DuelGroupsOf(const core::Pawn& pawn) {
  std::vector<DuelGroup> groups;
  for (const core::StatusEffect& effect : pawn.StatusEffects) {
    if (effect.Type != Effect::DuelBonus && effect.Type != Effect::DuelMalus) continue;
    auto isSame = [&](const DuelGroup& group) {
      return group.type == effect.Type && group.spellId == effect.SourceSpellId;
    };
    auto group = std::ranges::find_if(groups, isSame);
    // Inserting may move the vector's storage, so the iterator is taken anew from insert before
    // the sum is changed.
    if (group == groups.end()) group = groups.insert(group, {effect.Type, effect.SourceSpellId});
    group->sum += effect.Value;
  }
  return groups;
}

// Doubling counts as good even when the net change is below zero.
base::Color ColorOfChange(int net, bool isDoubled) {
  return isDoubled || net > 0 ? Builder::Good() : net < 0 ? Builder::Bad() : white;
}

// A pawn may be blocked for several reasons, and the first in this order is shown. Immobile is
// returned without a test, so ask only when movement is known to be blocked.
Effect BlockOf(const core::Pawn& pawn) {
  for (Effect type : {Effect::Freeze, Effect::Paralysis, Effect::Stun})
    if (pawn.HasEffect(type)) return type;
  return Effect::Immobile;
}

}  // namespace

Content Builder::State(Effect type, int remainingTurns, std::string description) {
  const content::EffectIconEntry* entry = Entry(type);
  Content content;
  content.IconSize = 36;
  if (entry) {
    content.Icon = engine::Load<engine::Sprite>(entry->icon.Text());
    content.IconTint = entry->tintColor;
  }
  content.Title = base::Upper(NameOf(type));
  content.TitleGlow = NameColor(entry);
  content.Description = std::move(description);
  // Zero turns leaves the subtitle empty; below zero stands for a permanent state.
  if (remainingTurns > 0) content.Subtitle = LocFormat::Plural(remainingTurns, "tip.remaining");
  if (remainingTurns < 0) content.Subtitle = W("tip.state.permanent", "Permanent");
  return content;
}

Content Builder::Duel(const core::Pawn& pawn, std::string_view championName,
                      const std::function<std::string(base::Name)>& spellName) {
  Content content =
      Stat(Cfg() ? Cfg()->duelIcon : nullptr, W("tip.duel.title", "DUEL"),
           W("tip.duel.desc", "Sur une même case, la plus haute valeur gagne. À égalité, les deux unités meurent."));
  // DuelScore already holds one point for each level above the first. At level 3 with a score of
  // 5, the rows read 3 for the base and "+2" for the level.
  int level = static_cast<int>(pawn.Level), ofLevel = level - 1;
  content.Rows.push_back(Base(championName, pawn.DuelScore - ofLevel));
  if (ofLevel > 0) content.Rows.push_back({Loc::TOr("tip.level", "Niveau {0}", level), Plus(ofLevel), white});

  int net = 0;
  for (const DuelGroup& group : DuelGroupsOf(pawn)) {
    if (group.sum == 0) continue;
    bool isBonus = group.type == Effect::DuelBonus;
    // A malus holds a positive sum, so it is subtracted here and gets its sign from Minus.
    net += isBonus ? group.sum : -group.sum;
    std::string spell = spellName && group.spellId ? spellName(group.spellId) : "";
    content.Rows.push_back({NameOf(group.type) + (spell.empty() ? "" : " (" + spell + ")"),
                            isBonus ? Plus(group.sum) : Minus(group.sum), isBonus ? Good() : Bad()});
  }

  // Doubling comes after the effects: a score of 5 with a net of +1 makes 6, then 12.
  int total = pawn.DuelScore + net;
  bool isDoubled = pawn.HasDoubledDuelScore();
  if (isDoubled) {
    content.Rows.push_back(Swag());
    total *= 2;
  }
  content.BigValue = std::to_string(total);
  content.BigValueColor = ColorOfChange(net, isDoubled);
  // Comes last because it replaces both the number and the colour worked out above; the rows that
  // led to them stay.
  if (pawn.HasEffect(Effect::WinAllDuels)) {
    content.Rows.push_back({NameOf(Effect::WinAllDuels), "∞", Good()});
    content.BigValue = "∞";
    content.BigValueColor = Good();
  }
  return content;
}

Content Builder::Mobility(const core::Pawn& pawn, std::string_view championName) {
  Content content = Stat(Cfg() ? Cfg()->mobilityIcon : nullptr, W("tip.mob.title", "MOBILITÉ"),
                         W("tip.mob.desc", "Nombre de cases parcourues en un déplacement."));
  content.Rows.push_back(Base(championName, pawn.Mobility));
  bool isDoubled = pawn.HasDoubledMobility(), isBlocked = pawn.IsMovementBlocked();
  if (isDoubled) content.Rows.push_back(Swag());

  // Without an entry for the effect, a plain word names the row.
  std::string faster = Entry(Effect::MobilityBuff) ? NameOf(Effect::MobilityBuff) : "Bonus";
  std::string slower = Entry(Effect::MobilityDebuff) ? NameOf(Effect::MobilityDebuff) : "Malus";
  int bonus = pawn.MobilityBonus, buff = pawn.GetEffectValue(Effect::MobilityBuff),
      debuff = pawn.GetEffectValue(Effect::MobilityDebuff);
  int net = bonus;
  if (bonus > 0) content.Rows.push_back({faster, Plus(bonus), Good()});
  // MobilityBonus carries its own sign, so a bonus of -1 is printed as it is; Minus would give
  // "--1". Buff and debuff are amounts without a sign.
  if (bonus < 0) content.Rows.push_back({slower, std::to_string(bonus), Bad()});
  if (buff > 0) {
    content.Rows.push_back({faster, Plus(buff), Good()});
    net += buff;
  }
  if (debuff > 0) {
    content.Rows.push_back({slower, Minus(debuff), Bad()});
    net -= debuff;
  }
  if (isBlocked) content.Rows.push_back({NameOf(BlockOf(pawn)), "0", Bad()});

  // The pawn itself gives the total, and net only chooses the colour. Here a block or a net loss
  // is tested before doubling, unlike in Duel, so a doubled pawn that is blocked still shows the
  // bad colour.
  content.BigValue = std::to_string(pawn.EffectiveMobility());
  content.BigValueColor = isBlocked || net < 0 ? Bad() : ColorOfChange(net, isDoubled);
  return content;
}

}  // namespace ui
