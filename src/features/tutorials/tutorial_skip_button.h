#pragma once
// The way out of a tutorial, in the upper left corner. A first press asks, a second one soon after skips.

#include <functional>

#include "features/common.h"

namespace features {

struct TutorialSkipButtonView : Component {
  Ref<Button> button;
  Ref<Text> label, sub;
  Ref<Object> glow;
  FIELDS(TutorialSkipButtonView, button, label, sub, (glow, MayMiss))
};

class TutorialSkipButton : public Component {
 public:
  static constexpr float ConfirmWindow = 4;  // real seconds
  static constexpr std::string_view PrefabPath = "UI/TutorialSkipButton";

  struct Words {
    std::string label, sub;
  };
  static Words OfTutorial(bool isArmed);
  static Words OfTour(bool isArmed);

  static TutorialSkipButton* Create(std::function<void()> onSkip, Words (*words)(bool isArmed) = &OfTutorial);
  bool Armed() const { return engine::Time().realTime < _armedUntil; }
  void Remove() { Destroy(object()); }

  void Frame() override;

 private:
  void Build();
  void OnClick();
  void Refresh();

  std::function<void()> _onSkip;
  Words (*_words)(bool isArmed) = &OfTutorial;
  Ref<TutorialSkipButtonView> _view;
  double _armedUntil = -1;
};

}  // namespace features
