#pragma once
// The parts of the versus band, and where each is at any moment of it.

#include "match/versus/versus_block.h"

namespace match {

class IntroVersusView : public Component {
 public:
  static constexpr bool needsRectangle = true;
  static constexpr float BandX = 812, SlideIn = 1700;  // where the bands rest, and how far they travel

  Ref<Object> shakeRoot, bandLeft, bandRight, trailLeft, trailRight, rays, wave, wave2, medal, letterV, letterS;
  Ref<engine::Group> dim, flash, white, bandLeftGroup, bandRightGroup, trailLeftGroup, trailRightGroup, raysGroup;
  Ref<engine::Group> waveGroup, wave2Group, medalGroup, letterVGroup, letterSGroup;
  Ref<engine::Group> letterVColor, letterSColor, letterVGold, letterSGold;
  VersusBlock blue, red;
  Ref<Object> sparksRoot;
  Ref<engine::Picture> sparkTemplate;
  static std::span<const base::Field> DescribedFields();

  void BuildSparks();
  void Draw(float progress) const;  // 0 to 1

 private:
  struct Spark {
    Ref<engine::Picture> picture;
    Vec2 target;
  };
  void DrawBands(float p) const;
  void DrawPlayers(float p) const;
  void DrawLetters(float p) const;
  void DrawImpact(float p) const;
  void DrawSparks(float p) const;

  std::vector<Spark> _sparks;
};

}  // namespace match
