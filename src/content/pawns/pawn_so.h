#pragma once
// A champion, a king or a summoned creature as it is authored, and the rules' pawn made from it.

#include <string>
#include <string_view>
#include <vector>

#include "content/pawns/skin_so.h"
#include "content/spells/spell_so.h"
#include "core/model/pawn.h"

namespace content {

enum class GrammaticalGender { Masculine, Feminine };
ENUM(GrammaticalGender, Masculine, Feminine)

struct PawnSO {
  base::Name pawnId;
  std::string displayName;
  core::PawnClass pawnClass = core::PawnClass::Assassin;
  std::string description;
  std::string lore;
  GrammaticalGender gender = GrammaticalGender::Masculine;
  bool showInCollection = true;
  bool isKing = false;
  int mobility = 0;
  int duelScore = 0;
  int energyDropOverride = -1;  // -1: by level
  int shieldPerTurn = 0;
  int respawnCost = 3;
  int evolutionCostSilver = 5;
  int evolutionCostGold = 10;
  bool canResurrect = false;
  bool isAllyTargetable = true;
  base::Color tintColor;
  SoundEntry throneFallSound;
  SoundEntry throneLandSound;
  std::vector<SpellSO> spells;
  std::vector<SkinSO> skinAssets;  // the first is the default one

  static std::span<const base::Field> DescribedFields();

  core::Pawn ToPawnModel(base::Name ownerId, core::Position position, base::Name skinId = {}) const;
  core::PawnTemplate ToTemplate() const;
  void FromTemplate(const core::PawnTemplate& from);  // all but the id and the spells

  std::string LocalizedName() const;
  std::string LocalizedDescription() const;
  std::string LocalizedLore() const;
  std::string GetLocalizedSkinName(const SkinSO* skin) const;
  bool IsFeminine() const { return gender == GrammaticalGender::Feminine; }

  // The default skin stands in for an unknown one. A pawn without skins shows nothing.
  const SkinSO* DefaultSkin() const { return skinAssets.empty() ? nullptr : &skinAssets.front(); }
  const SkinSO* GetSkin(base::Name skinId) const;
  const DirectionalPrefabs* GetDirectionalPrefabs(core::EvolutionLevel level, base::Name skinId = {}) const;
  TemplateId GetDirectionalPrefab(core::EvolutionLevel level, core::FacingDirection direction,
                                  base::Name skinId = {}) const;
  TemplateId GetPrefab(core::EvolutionLevel level) const;
  SpriteId GetPortrait(core::EvolutionLevel level, base::Name skinId = {}) const;
  SpriteId GetCardSprite(base::Name skinId = {}) const;
};

}  // namespace content
