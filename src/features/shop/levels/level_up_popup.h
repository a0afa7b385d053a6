#pragma once
// A plain notice of a new level, for when the level-up window has no template. Scenes carry it; that of a match only
// keeps what it hears for the next one.

#include "features/shop/levels/level_up_panel.h"

namespace features {

class LevelUpPopup : public Component {
 public:
  Ref<Object> panel;  // a child: a switched-off component would hear nothing
  Ref<Text> titleText, rewardsText;
  Ref<Button> closeButton;
  float autoHideSeconds = 0;  // 0: until it is closed
  std::string matchSceneName = "Game";
  FIELDS(LevelUpPopup, panel, titleText, rewardsText, closeButton, autoHideSeconds, matchSceneName)

  void Hide() { ShowNext(); }

  void Enabled() override;

 private:
  bool IsInMatch() const { return object().Scene() == matchSceneName; }
  void ShowNext();
  Sequence HideLater();

  engine::SequenceHandle _autoHide;
  std::deque<LevelUp> _queue;
};

}  // namespace features
