/*
 * Turns an authored pawn into the rules' pawn or template, takes a template's values back, and
 * answers which texts and pictures a pawn shows. The picture lookups first choose a skin through
 * GetSkin, which falls back to the default one, and then ask that skin for the evolution level. A
 * pawn without skins gives null or an empty id instead of failing, so callers have to expect both.
 */
#include "content/pawns/pawn_so.h"

#include "content/loc_keys.h"
#include "content/services.h"

namespace content {
namespace {

// The range constructor converts the spells one by one to the rules' type and keeps their authored
// order.
core::SpellList RulesOf(const std::vector<SpellSO>& spells) {
  return std::vector<core::Spell>(spells.begin(), spells.end());
}

}  // namespace

FIELDS_OF(PawnSO, pawnId, displayName, pawnClass, description, lore, gender, showInCollection, isKing, mobility,
          duelScore, energyDropOverride, shieldPerTurn, respawnCost, evolutionCostSilver, evolutionCostGold,
          canResurrect, isAllyTargetable, tintColor, throneFallSound, throneLandSound, spells, skinAssets)

core::Pawn PawnSO::ToPawnModel(base::Name ownerId, core::Position position, base::Name skinId) const {
  core::Pawn pawn;
  // Owner and pawn id make the Id, as in "player1_shark", so two pawns of one kind with the same
  // owner come out with the same Id.
  pawn.Id = ownerId.String() + "_" + pawnId.String();
  pawn.Name = displayName;
  pawn.PlayerId = ownerId;
  pawn.Class = pawnClass;
  pawn.IsKing = isKing;
  // A given skin id is taken over without a check that this pawn has such a skin; GetSkin falls
  // back when it is looked up. With neither an id nor any skins, SkinId keeps its default.
  if (skinId) pawn.SkinId = skinId;
  else if (const SkinSO* skin = DefaultSkin()) pawn.SkinId = skin->skinId;
  pawn.Position = position;
  pawn.Mobility = mobility;
  pawn.DuelScore = duelScore;
  // The pawn enters with one turn's shield already up.
  pawn.ShieldPerTurn = pawn.Shield = shieldPerTurn;
  pawn.EnergyDropOverride = energyDropOverride;
  pawn.IsAllyTargetable = isAllyTargetable;
  pawn.CanResurrect = canResurrect;
  pawn.RespawnCost = respawnCost;
  pawn.EvolutionCostSilver = evolutionCostSilver;
  pawn.EvolutionCostGold = evolutionCostGold;
  pawn.Spells = RulesOf(spells);
  return pawn;
}

core::PawnTemplate PawnSO::ToTemplate() const {
  return {.Id = pawnId,
          .Name = displayName,
          .Class = pawnClass,
          .Mobility = mobility,
          .DuelScore = duelScore,
          .RespawnCost = respawnCost,
          .EvolutionCostSilver = evolutionCostSilver,
          .EvolutionCostGold = evolutionCostGold,
          .Spells = RulesOf(spells)};
}

// What ToTemplate does not write, such as isKing, shieldPerTurn and the skins, keeps its authored
// value here.
void PawnSO::FromTemplate(const core::PawnTemplate& from) {
  displayName = from.Name.Text();
  pawnClass = from.Class;
  mobility = from.Mobility;
  duelScore = from.DuelScore;
  respawnCost = from.RespawnCost;
  evolutionCostSilver = from.EvolutionCostSilver;
  evolutionCostGold = from.EvolutionCostGold;
}

std::string PawnSO::LocalizedName() const { return Localized(LocKeys::PawnName(pawnId.Text()), displayName); }
std::string PawnSO::LocalizedDescription() const {
  return Localized(LocKeys::PawnDescription(pawnId.Text()), description);
}
std::string PawnSO::LocalizedLore() const { return Localized(LocKeys::PawnLore(pawnId.Text()), lore); }
std::string PawnSO::GetLocalizedSkinName(const SkinSO* skin) const {
  // A null skin gives an empty name, so the result of GetSkin can be passed in unchecked.
  return skin ? Localized(LocKeys::SkinName(pawnId.Text(), skin->skinId.Text()), skin->displayName) : "";
}

// The pointer leads into skinAssets and is good only until that list changes.
const SkinSO* PawnSO::GetSkin(base::Name skinId) const {
  // Testing skinId as well keeps an unset id from matching a skin whose own id is unset; it gets
  // the default skin.
  for (const SkinSO& skin : skinAssets)
    if (skinId && skin.skinId == skinId) return &skin;
  return DefaultSkin();
}

const DirectionalPrefabs* PawnSO::GetDirectionalPrefabs(core::EvolutionLevel level, base::Name skinId) const {
  const SkinSO* skin = GetSkin(skinId);
  return skin ? &skin->GetDirectionalPrefabs(level) : nullptr;
}

TemplateId PawnSO::GetDirectionalPrefab(core::EvolutionLevel level, core::FacingDirection direction,
                                        base::Name skinId) const {
  const DirectionalPrefabs* look = GetDirectionalPrefabs(level, skinId);
  return look ? look->Get(direction) : TemplateId();
}

// For callers without a direction or a skin: the default skin, facing south.
TemplateId PawnSO::GetPrefab(core::EvolutionLevel level) const {
  return GetDirectionalPrefab(level, core::FacingDirection::South);
}

SpriteId PawnSO::GetPortrait(core::EvolutionLevel level, base::Name skinId) const {
  const SkinSO* skin = GetSkin(skinId);
  return skin ? skin->GetPortrait(level) : SpriteId();
}

SpriteId PawnSO::GetCardSprite(base::Name skinId) const {
  const SkinSO* skin = GetSkin(skinId);
  return skin ? skin->cardSprite : SpriteId();
}

}  // namespace content
