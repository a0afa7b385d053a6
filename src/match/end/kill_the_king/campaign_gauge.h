#pragma once
// The campaign's stars on their way to the next milestone, and the chest that waits there.

#include "engine/text/text.h"
#include "match/end/kill_the_king/end_effects.h"
#include "match/end/match_end_screen_so.h"

namespace match {

class CampaignGauge : public Component {
 public:
  Ref<engine::Text> countText, totalText, captionText, prevMarkText, nextMarkText;
  Ref<engine::Graphic> gaugeFill, chestRays;
  float gaugeLeftX = 770, gaugeWidth = 440, gaugeY = 925;  // on the screen, for the sparks
  Ref<Object> chest, reachedChip, pendingChip;
  Ref<engine::Picture> chestImage;
  Ref<engine::Text> reachedChipText, pendingChipText;
  FIELDS(CampaignGauge, countText, totalText, captionText, prevMarkText, nextMarkText, gaugeFill, chestRays, gaugeLeftX,
         gaugeWidth, gaugeY, chest, reachedChip, pendingChip, chestImage, reachedChipText, pendingChipText)

  static float GaugePct(const KtkEnd& puzzle, int count);

  void Show(const KtkEnd& puzzle, EndEffects& effects, float slotsAt, Color light);
  void Write(const KtkEnd& puzzle);  // its texts alone: stars may be on their way
  bool IsChestPending() const { return _puzzle.pendingCount > 0 && !_puzzle.Reaches(); }
  Vec2 PlaceOf(int count) const;
  bool CountStar();  // whether it reached the milestone
  void Animate(float now);

  void Created() override;

 private:
  void ShowCounts();
  void ShowChest();
  void ShowTexts();
  const std::string& Caption() const;
  void OpenChest();
  void PoseChest(float rise, float scale, float degrees);

  KtkEnd _puzzle;
  Ref<EndEffects> _effects;
  Color _light;
  int _count = 0;
  float _slotsAt = 0, _chestHitT = -1;
  Vec2 _home, _chestHome;
};

}  // namespace match
