/*
 * Turns a history entry into the summary that its row draws: the touched pawns, each with a status
 * icon and a ring colour, and one stamp. For a spell, the effect texts are matched against the
 * status effects and a few fixed words to pick icons, sides and stamp. For a passive, each aura
 * target's mobility change or description decides instead. Both are worked out afresh from the
 * entry and the look passed in, and nothing is kept between calls.
 */
#include "match/hud/resolution/history_outcome.h"

#include "content/catalogues.h"
#include "content/device/art.h"
#include "ui/loc/loc.h"

namespace match {
namespace {

using base::EqualAnyCase, ui::Loc;

// By its type's name, or by the one that the player reads.
std::optional<StatusEffectType> ParseEffect(std::string_view text) {
  // Localized names come first and must match exactly; the type names below are compared without
  // regard to case.
  for (const content::EffectIconEntry& entry : content::Get().effects.entries)
    if (entry.LocalizedName() == text) return entry.type;
  // Counts up from 0 until a value has no name, so a value beyond a gap in the enum would not be
  // found.
  for (int value = 0;; ++value) {
    std::string_view name = base::NameOf(base::typeOf<StatusEffectType>, value);
    if (name.empty()) return std::nullopt;
    if (EqualAnyCase(name, text)) return static_cast<StatusEffectType>(value);
  }
}

bool IsSupportEffect(StatusEffectType type) {
  using enum StatusEffectType;
  return type == Shield || type == DuelBonus || type == MobilityBuff || type == Invisibility ||
         type == Invulnerability || type == DoubleHarvest || type == WinAllDuels;
}

// The bare word heal counts as support whether or not it names a status.
bool IsSupportEffectName(std::string_view type) {
  std::optional<StatusEffectType> status = ParseEffect(type);
  return EqualAnyCase(type, "heal") || (status && IsSupportEffect(*status));
}

bool IsDeath(std::string_view type) { return EqualAnyCase(type, "mort") || EqualAnyCase(type, "death"); }

// The icon of a parsed status wins if it loads. Otherwise the text falls through to the fixed
// words, and whatever matches none of them gets the damage icon.
Ref<engine::Sprite> GetEffectIcon(std::string_view type, const HistoryLook& look) {
  if (type.empty()) return nullptr;
  if (std::optional<StatusEffectType> status = ParseEffect(type))
    if (Ref<engine::Sprite> icon = content::Load(content::Get().effects.GetIcon(*status))) return icon;
  if (IsDeath(type)) return look.effectDeathIcon;
  if (EqualAnyCase(type, "heal")) return look.effectHealIcon;
  if (EqualAnyCase(type, "moved")) return look.effectMovedIcon;
  if (EqualAnyCase(type, "silence")) return look.effectSilenceIcon;
  if (EqualAnyCase(type, "stun")) return look.effectStunIcon;
  return look.effectDamageIcon;
}

// The gravest of them.
HistoryStamp StampOfEffects(std::span<const SpellEffect> effects, const HistoryLook& look) {
  auto has = [effects](std::string_view type) {
    return std::ranges::any_of(effects, [type](const SpellEffect& one) { return EqualAnyCase(one.EffectType, type); });
  };
  // The order of these tests is the ranking: a spell that both damages and moves gets the damage
  // stamp. The list must not be empty, since the last line reads its front.
  if (std::ranges::any_of(effects, IsDeath, &SpellEffect::EffectType)) return KillStamp(look);
  if (has("damage")) return {look.stampKillColor, {}, Loc::TOr("hud.history.stamp.hit", "Touché")};
  if (has("heal")) return {look.stampSupportColor, {}, Loc::TOr("hud.history.stamp.healed", "Bouclier")};
  if (has("moved")) return {look.stampControlColor, {}, Loc::TOr("hud.history.stamp.moved", "Déplacé")};
  // Texts that name no status are passed over; the first that does gives the stamp, in its raw
  // form if the catalogue has no name for it.
  for (const SpellEffect& effect : effects) {
    std::optional<StatusEffectType> status = ParseEffect(effect.EffectType);
    if (!status) continue;
    const content::EffectIconEntry* entry = content::Get().effects.GetEntry(*status);
    std::string name = entry ? entry->LocalizedName() : "";
    Color color = IsSupportEffect(*status) ? look.stampSupportColor : look.stampControlColor;
    return {color, {}, name.empty() ? effect.EffectType : name};
  }
  return {look.stampNeutralColor, {}, effects.front().EffectType};
}

HistoryStamp MobilityStamp(int change, const HistoryLook& look) {
  // The minus comes from to_string, so only the plus is added: 2 gives +2 and -1 gives -1.
  std::string amount = (change > 0 ? "+" : "") + std::to_string(change);
  return {change > 0 ? look.stampSupportColor : look.stampControlColor,
          {},
          Loc::TOr("hud.history.stamp.mobility", "{0} mobilité", amount)};
}

// The lines have their words in the player's language.
bool TellsOfKill(const std::string& description) {
  return base::Lower(description).find("kill") != std::string::npos || description == Loc::T("history.aura.kill");
}

}  // namespace

HistoryStamp KillStamp(const HistoryLook& look) {
  return {look.stampKillColor, look.effectDeathIcon, Loc::TOr("hud.history.stamp.dead", "Mort")};
}

// Who gains by it, and who is of the same player, is of the same side.
static Color RingOf(Name pawnId, bool isHelped, const HistoryDisplayEntry& entry, const HistoryLook& look) {
  // A heal on another player's pawn thus gets the colour of the entry's own team.
  bool isOwn = isHelped || core::OwnerOf(pawnId) == core::OwnerOf(entry.PawnId);
  return isOwn ? look.TeamColorOf(entry.TeamColor) : look.OtherTeamColor(entry.TeamColor);
}

HistoryOutcome HistoryOutcome::OfSpell(const HistoryDisplayEntry& entry, const HistoryLook& look) {
  HistoryOutcome outcome;
  // Leaves the stamp unset, and keeps the reads of front() here and in StampOfEffects off an empty
  // list.
  if (entry.Effects.empty()) return outcome;
  // Makes one target for each pawn of each effect, so a pawn under two effects is listed twice.
  // Icons are read by the index of the ids, so there must be one for each id.
  for (const SpellEffect& effect : entry.Effects)
    for (std::size_t i = 0; i < effect.AffectedPawnIds.size(); ++i)
      outcome.targets.push_back(
          {effect.AffectedPawnIcons[i], GetEffectIcon(effect.EffectType, look),
           RingOf(effect.AffectedPawnIds[i], IsSupportEffectName(effect.EffectType), entry, look)});
  outcome.effectIcon = GetEffectIcon(entry.Effects.front().EffectType, look);
  outcome.stamp = StampOfEffects(entry.Effects, look);
  return outcome;
}

HistoryOutcome HistoryOutcome::OfPassive(const HistoryDisplayEntry& entry, const HistoryLook& look) {
  HistoryOutcome outcome;
  bool kills = false;
  int change = 0;
  std::string description;
  for (const AuraTarget& target : entry.AffectedPawns) {
    // A target without an icon is left out altogether, so its kill or mobility change does not
    // reach the stamp either.
    if (!target.Icon) continue;
    Ref<engine::Sprite> status;
    // A target whose mobility changes is not asked for its description. The last change is the one
    // stamped: +1 and then -2 gives -2.
    if (target.MobilityChange != 0) {
      change = target.MobilityChange;
      status = GetEffectIcon(change < 0 ? "MobilityDebuff" : "MobilityBuff", look);
    } else if (TellsOfKill(target.EffectDescription)) {
      kills = true;
      status = look.effectDeathIcon;
    } else if (!target.EffectDescription.empty()) {
      description = target.EffectDescription;
      status = GetEffectIcon(description, look);
    }
    outcome.targets.push_back({target.Icon, status, RingOf(target.PawnId, target.MobilityChange > 0, entry, look)});
  }
  // A single kill outranks a mobility change, which in turn outranks a description.
  if (kills) outcome.stamp = KillStamp(look);
  else if (change != 0) outcome.stamp = MobilityStamp(change, look);
  else if (!description.empty()) outcome.stamp = {look.stampControlColor, {}, description};
  return outcome;
}

}  // namespace match
