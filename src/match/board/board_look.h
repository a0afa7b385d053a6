#pragma once
// What a board is made of, as its template says.

#include "engine/assets/template.h"
#include "engine/graphics/sprite.h"
#include "engine/text/font.h"
#include "match/common.h"

namespace match {

class MapManager;

struct BoardLook {
  // The ground. Without a map cells are squares of this size.
  Ref<MapManager> mapManager;
  float cellSize = 1;
  Vec3 gridOffset;
  Ref<Object> groundTilemap;  // holds them
  Ref<engine::Sprite> groundTile;

  // Figures and what belongs to them.
  Ref<engine::Template> pawnPrefab;  // for a champion without a figure
  Ref<engine::Template> pawnIndicatorPrefab, auraSilverPrefab, auraGoldPrefab, etatInGamePrefab, zombieAuraVFXPrefab;
  std::vector<float> indicatorInnerScales;  // of more rings inside the first one
  Vec3 zombieAuraOffset;
  std::int32_t zombieAuraSortingOffset = -1;
  Color outlineColor{1, 0.92156863f, 0.015686275f};
  float outlineScale = 1.1f;

  // Sides as the viewer sees them: their own is always the first.
  Color player1Color{0, 0, 1}, player2Color{1, 0, 0}, player3Color{0.6f, 0.2f, 0.8f}, player4Color{1, 0.5f, 0};
  Color player1IndicatorColor{0.2f, 0.4f, 1}, player2IndicatorColor{1, 0.2f, 0.2f};
  Color player3IndicatorColor{0.6f, 0.2f, 0.8f}, player4IndicatorColor{1, 0.5f, 0};

  // Names and badges.
  bool showPawnNames = true;
  Ref<engine::Font> pawnNameFont;
  float pawnNameFontSize = 6.5f;
  Color pawnNameColor;
  float pawnNameBaseY = 4.6f, pawnNameRaisedY = 5.9f;
  std::int32_t pawnNameSortingOffset = 200;
  Ref<engine::Sprite> overflowCircleSprite, hourglassSprite, circleBadgeSprite;
  float effectBadgeScale = 0.8f, effectBadgeTextScale = 0.35f, effectBadgeFontSize = 5;

  // What lies on tiles.
  Ref<engine::Template> energyPickupPrefab, coordOverlayBlackPrefab, coordOverlayWhitePrefab;
  Ref<engine::Sprite> evolveIcon, resurrectIcon;
};

}  // namespace match
