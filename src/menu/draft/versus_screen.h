#pragma once
// The two players face each other before their draft. All that it shows follows from one clock, in real time.

#include "menu/draft/versus_screen_view.h"

namespace menu {

class VersusScreen : public match::VersusPresenter {
 public:
  static constexpr int SortingOrder = 40;
  static constexpr float ShortestDuration = 4;

  static VersusScreen* Create();  // inactive, on a canvas of its own; none without its template
  static VersusScreen& AttachForPreview(VersusScreenView& view);

  engine::Group* Group() override { return &GroupOf(object()); }
  Sequence Play(PlayerData blue, PlayerData red, float duration, std::string mode) override;
  void PreviewAt(const PlayerData& blue, const PlayerData& red, float t, float duration);  // silent
  void Hide();

  void Enabled() override;
  void Frame() override;

 private:
  void Adopt(VersusScreenView& view);
  void Fill(const PlayerData& blue, const PlayerData& red, float duration, const std::string& mode);
  void Run(float from, bool isAudible);
  Sequence SettleMascots();
  float Clock() const;

  void PlayCues(float t);
  void Tick(float t);
  void DrawWhirl();
  void DrawImpact(float t);
  void DrawCountdown(float t);

  Ref<VersusScreenView> _v;
  std::vector<VersusHalf> _halves;  // blue, red
  Vec2 _shakeHome;
  double _start = 0;
  float _duration = 10, _lastCueT = -1;
  int _shownSeconds = -1;
  bool _running = false, _audible = false;
};

}  // namespace menu
