#pragma once
// The focused skin's splash art before its light. It follows a finger, and slides in when the champion changes.

#include "content/pawns/skin_so.h"
#include "features/common.h"

namespace features {

class CollectionSplash : public Component {
 public:
  static constexpr float SlideDistance = 240, SlideDuration = 0.34f, DragLimit = 420, DragFade = 700;

  Ref<Group> splashArtPanel;
  Ref<Picture> splashArtImage;
  std::vector<Ref<Graphic>> backLightSplash;
  FIELDS(CollectionSplash, splashArtPanel, splashArtImage, backLightSplash)

  void Show(const content::SkinSO& skin);
  void SlideIn(int step);  // from the right for the next champion
  void Drag(float dx);     // all the way since the drag began
  void SpringBack();

  void Disabled() override { Place(0, 1); }

 private:
  void SlideHome(float fromX, float fromAlpha);
  void Place(float x, float alpha);

  Vec2 _staged;
  float _x = 0, _alpha = 1;
  engine::SequenceHandle _slide;
};

}  // namespace features
