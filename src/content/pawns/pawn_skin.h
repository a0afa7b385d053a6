#pragma once
// One look of a champion: its figures, pictures and voice at every evolution level. A level without its own takes
// those of the level below.

#include <string>
#include <vector>

#include "base/vector.h"
#include "content/sound_entry.h"
#include "core/model/effects.h"

namespace content {

struct DirectionalPrefabs {
  TemplateId north, south, east, west;
  base::Vec3 offset;
  FIELDS(DirectionalPrefabs, north, south, east, west, offset)

  TemplateId Get(core::FacingDirection direction) const;
  bool HasAny() const { return north || south || east || west; }
};

struct PawnSkin {
  base::Name skinId = "classic";
  std::string displayName = "Classic";
  DirectionalPrefabs directionalPrefabsBronze;
  SpriteId portraitBronze;
  DirectionalPrefabs directionalPrefabsSilver;
  SpriteId portraitSilver;
  DirectionalPrefabs directionalPrefabsGold;
  SpriteId portraitGold;
  SpriteId cardSprite;
  SpriteId splashArt;
  SpriteId frontSplash;
  SpriteId collectionBackground;
  std::vector<SoundEntry> selectSounds;
  SoundEntry moveSound;
  SoundEntry deathSound;
  SoundEntry duelWinSound;
  std::vector<SoundEntry> invulnSurviveSoundsBronze;  // when invulnerability saved the champion
  std::vector<SoundEntry> invulnSurviveSoundsSilver;
  std::vector<SoundEntry> invulnSurviveSoundsGold;

  static std::span<const base::Field> DescribedFields();

  const DirectionalPrefabs& GetDirectionalPrefabs(core::EvolutionLevel level) const;
  SpriteId GetPortrait(core::EvolutionLevel level) const;
  const std::vector<SoundEntry>& GetInvulnSurviveSounds(core::EvolutionLevel level) const;

  // The drawing tool names all pictures of a skin after its id; what is unset takes those.
  void UseDrawnArt();
};

}  // namespace content
