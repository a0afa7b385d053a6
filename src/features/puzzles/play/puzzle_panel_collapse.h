#pragma once
// On phones the tab of the puzzle's panel folds it down to its objective. The choice holds for all puzzles.

#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "engine/ui/picture.h"
#include "features/common.h"

namespace features {

class PuzzlePanelCollapse : public Component {
 public:
  Ref<Button> titleTab;
  Ref<Text> tabLabel;
  Ref<Object> mascot;
  Ref<Picture> chevron;
  bool mobileCollapsible = true;
  float mobileCollapsedHeight = 196, mobileButtonHeight = 72, mobileTabScale = 1.3f;
  FIELDS(PuzzlePanelCollapse, titleTab, tabLabel, mascot, chevron, mobileCollapsible, mobileCollapsedHeight,
         mobileButtonHeight, mobileTabScale)

  static inline bool IsWanted = true;

  void SetupMobileOnce(std::initializer_list<Ref<Button>> playButtons);
  void Apply(bool isPuzzleOn);  // neither an end nor a sprint is ever folded
  bool MobileCollapsedNow() const { return _canFold && IsWanted; }
  base::Event<> toggled;

 private:
  void ToggleMobileCollapse();
  void PlaceMobileChevron();

  bool _mobileReady = false, _canFold = false;
};

}  // namespace features
