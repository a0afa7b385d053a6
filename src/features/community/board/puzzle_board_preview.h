#pragma once
// A puzzle as a miniature of its board under a drifting sky, fitted into a rectangle of any window:
//
//   <rect id="boardPreview" puzzleBoardPreview="yes" size="560 300"/>

#include <optional>

#include "features/common.h"

namespace content {
class PawnDatabase;
struct PuzzleSO;
}  // namespace content
namespace core {
struct PuzzleData;
}

namespace features {

struct PuzzleBoardPreviewSO;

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
