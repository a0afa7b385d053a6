/*
 * Chooses a skin's art for an evolution level and fills in art that was not authored. The getters
 * share one fallback, from gold over silver to bronze. UseDrawnArt writes paths made from the
 * skin's id into empty fields, after which that fallback has less to do, since a filled field
 * counts as set.
 */
#include "content/pawns/pawn_skin.h"

namespace content {
namespace {

// Gold without art of its own takes silver's, and bronze's if that is unset too. Bronze is
// returned unchecked, so the result can be empty. It refers to one of the arguments and lives no
// longer than that.
template <class T, class IsSet>
const T& OfLevel(core::EvolutionLevel level, const T& bronze, const T& silver, const T& gold, IsSet isSet) {
  if (level == core::EvolutionLevel::Gold && isSet(gold)) return gold;
  if (level == core::EvolutionLevel::Gold || level == core::EvolutionLevel::Silver)
    return isSet(silver) ? silver : bronze;
  return bronze;
}

}  // namespace

FIELDS_OF(PawnSkin, skinId, displayName, directionalPrefabsBronze, portraitBronze, directionalPrefabsSilver,
          portraitSilver, directionalPrefabsGold, portraitGold, cardSprite, splashArt, frontSplash,
          collectionBackground, selectSounds, moveSound, deathSound, duelWinSound, invulnSurviveSoundsBronze,
          invulnSurviveSoundsSilver, invulnSurviveSoundsGold)

TemplateId DirectionalPrefabs::Get(core::FacingDirection direction) const {
  switch (direction) {
    case core::FacingDirection::North: return north;
    case core::FacingDirection::East: return east;
    case core::FacingDirection::West: return west;
    // South, and any value without a case of its own.
    default: return south;
  }
}

const DirectionalPrefabs& PawnSkin::GetDirectionalPrefabs(core::EvolutionLevel level) const {
  return OfLevel(level, directionalPrefabsBronze, directionalPrefabsSilver, directionalPrefabsGold,
                 [](const DirectionalPrefabs& look) { return look.HasAny(); });
}

SpriteId PawnSkin::GetPortrait(core::EvolutionLevel level) const {
  return OfLevel(level, portraitBronze, portraitSilver, portraitGold, [](SpriteId sprite) { return !sprite.Empty(); });
}

const std::vector<SoundEntry>& PawnSkin::GetInvulnSurviveSounds(core::EvolutionLevel level) const {
  return OfLevel(level, invulnSurviveSoundsBronze, invulnSurviveSoundsSilver, invulnSurviveSoundsGold,
                 [](const std::vector<SoundEntry>& sounds) { return !sounds.empty(); });
}

// Needs `skinId` to be set, as each path contains it: "wakz" gives "portraits/wakz_bronze" and
// "pawns/wakz_bronze_north". Whether such art exists is not checked here.
void PawnSkin::UseDrawnArt() {
  auto use = [this](auto& unset, const std::string& folder, const std::string& ending = "") {
    if (unset.Empty()) unset = {folder + skinId.String() + ending};
  };
  auto useLevel = [&](DirectionalPrefabs& look, SpriteId& portrait, const std::string& level) {
    use(portrait, "portraits/", "_" + level);
    // One authored direction is enough to leave the whole set alone, so authored and drawn prefabs
    // don't mix within a level. The portrait is filled before this, whatever the prefabs are.
    if (look.HasAny()) return;
    use(look.north, "pawns/", "_" + level + "_north");
    use(look.south, "pawns/", "_" + level + "_south");
    use(look.east, "pawns/", "_" + level + "_east");
    use(look.west, "pawns/", "_" + level + "_west");
  };
  useLevel(directionalPrefabsBronze, portraitBronze, "bronze");
  useLevel(directionalPrefabsSilver, portraitSilver, "silver");
  useLevel(directionalPrefabsGold, portraitGold, "gold");
  use(cardSprite, "cards/");
  use(splashArt, "splash/");
  // The same path as for `splashArt`, so with neither authored both show one picture.
  use(frontSplash, "splash/");
}

}  // namespace content
