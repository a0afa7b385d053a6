/*
 * Describes the art of rewards as data: chests with their sprites, tint and tier, beside the
 * templates, fonts and icons of the screens. ArtFor picks the entry of a chest, and ChestName
 * takes that entry to make the text for it.
 */
#pragma once
// What rewards look like: assets/RewardScreen.json.

#include "content/device/layouts.h"
#include "engine/graphics/sprite.h"
#include "engine/text/font.h"

namespace ui {

enum class ChestTier { Commun, Rare, Epique, Pack };
// Has to name the same values as the enum above.
ENUM(ChestTier, Commun, Rare, Epique, Pack)

struct ChestArt {
  std::string chestId;  // empty: for all that have none of their own
  std::string displayName;
  engine::Ref<engine::Sprite> sprite, openSprite;
  base::Color tint;
  ChestTier tier = ChestTier::Commun;
  FIELDS(ChestArt, chestId, displayName, sprite, openSprite, tint, tier)

  engine::Ref<engine::Sprite> Closed() const { return sprite; }
  // A chest without an open picture goes on showing the closed one.
  engine::Ref<engine::Sprite> Opened() const { return openSprite ? openSprite : sprite; }
};

// The art may be null, which is what ArtFor gives when no entry fits.
std::string ChestName(std::string_view chestId, const ChestArt* art);

struct RewardScreenSO : content::ScreenAsset<RewardScreenSO> {
  static constexpr std::string_view ResourcePath = "RewardScreen";

  engine::Ref<engine::Template> panelPrefab, seasonPanelPrefab;
  engine::Ref<engine::Font> titleFont, bodyFont;
  engine::Ref<engine::Sprite> crownSprite, goldIcon, diamondIcon, xpIcon;
  std::vector<ChestArt> chests;
  FIELDS(RewardScreenSO, panelPrefab, seasonPanelPrefab, titleFont, bodyFont, crownSprite, goldIcon, diamondIcon,
         xpIcon, chests)

  const ChestArt* ArtFor(std::string_view chestId) const;
};

}  // namespace ui
