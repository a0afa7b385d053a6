#pragma once
// A puzzle as a miniature of its board under a drifting sky, fitted into a rectangle of any window:
//
//   <rect id="boardPreview" puzzleBoardPreview="yes" size="560 300"/>

#include <optional>

#include "engine/assets/template.h"
#include "engine/text/font.h"
#include "features/common.h"

namespace content {
class PawnDatabase;
struct PuzzleSO;
}  // namespace content
namespace core {
struct PuzzleData;
}

namespace features {

// The look of all miniatures: assets/PuzzleBoardPreview.json. Lengths are those of the board in the world.
struct PuzzleBoardPreviewSO : engine::Asset {
  static constexpr std::string_view ResourcePath = "PuzzleBoardPreview";

  base::Name theme;
  Ref<engine::Texture> sky;
  Color skyColor{0, 0, 0, 0};  // shines through it
  float skyZoom = 0.6f;        // how much of its height is seen
  float skyDrift = 0.004f;     // widths a second
  Ref<Sprite> ringSolid, ringDashed, coreSolid, coreDashed;
  Color playerColor{0.12f, 0.66f, 1, 1}, enemyColor{1, 0.18f, 0.33f, 1};
  float ringWorldSize = 8.75f, ringWorldLift = 0.5f;

  // Badges and auras are made to lie inside a figure, and take its scale.
  Ref<engine::Template> etatPrefab, auraSilverPrefab, auraGoldPrefab;
  Vec2 etatLocalOffset{0, -1.5f};
  Ref<Sprite> overflowCircleSprite, hourglassSprite, circleBadgeSprite;
  Ref<engine::Font> badgeFont;
  float badgeScale = 1.5f, badgeTextScale = 0.75f, badgeFontSize = 10;
  std::vector<Ref<Sprite>> auraFrames;
  float auraFps = 12;

  Ref<Sprite> levelStar;  // none where the auras bring their own
  float starWorldSize = 1.1f, starWorldLift = 0.02f;
  bool showDeadUnits = true;
  Color deadTint{0.55f, 0.58f, 0.7f, 0.55f};
  float margin = 0.03f;          // of the rectangle's shorter side
  float maxPixelsPerUnit = 180;  // 0: no bound

  FIELDS(PuzzleBoardPreviewSO, theme, sky, skyColor, skyZoom, skyDrift, ringSolid, ringDashed, coreSolid, coreDashed,
         playerColor, enemyColor, ringWorldSize, ringWorldLift, etatPrefab, etatLocalOffset, overflowCircleSprite,
         hourglassSprite, circleBadgeSprite, badgeFont, badgeScale, badgeTextScale, badgeFontSize, auraSilverPrefab,
         auraGoldPrefab, auraFrames, auraFps, levelStar, starWorldSize, starWorldLift, showDeadUnits, deadTint, margin,
         maxPixelsPerUnit)

  static Ref<PuzzleBoardPreviewSO> Instance() { return engine::Load<PuzzleBoardPreviewSO>(ResourcePath); }
};

class PuzzleBoardPreview : public Component {
 public:
  static constexpr bool needsRectangle = true;
  Ref<engine::RawPicture> sky;  // both are made where the template has none
  Ref<Object> boardRoot;
  FIELDS(PuzzleBoardPreview, (sky, MayMiss), (boardRoot, MayMiss))

  // What cannot be drawn leaves only the sky.
  void Show(const content::PuzzleSO& puzzle);
  void Show(const core::PuzzleData& puzzle, const content::PawnDatabase* pawns = nullptr);
  void Clear();

  void Frame() override;
  void Resized() override;

 private:
  void Init();
  void Layout();
  void AnimateAuras(float seconds);
  void DriftSky(float seconds);

  Ref<PuzzleBoardPreviewSO> _cfg;
  Ref<Object> _pieces;
  std::optional<Rect> _worldBounds;  // none while it is empty
  std::vector<Ref<Picture>> _animated;
  Vec2 _builtSize;
  float _auraClock = 0, _skyOffset = 0;
  bool _isReady = false;
};

}  // namespace features
