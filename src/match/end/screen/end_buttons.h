#pragma once
// The three buttons of the end screen. They are named after what they do at the end of a duel.

#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "engine/ui/picture.h"
#include "match/end/end_request.h"

namespace match {

class EndButton : public Component {
 public:
  Ref<engine::Button> press;
  Ref<engine::Text> label;
  Ref<engine::Picture> icon;
  Ref<Object> chevrons;
  Ref<engine::Sprite> retryIcon, listIcon, lockIcon;
  FIELDS(EndButton, press, label, icon, chevrons, retryIcon, listIcon, lockIcon)

  using Look = KtkEnd::Btn;
  void Show(const std::optional<Look>& look);  // none hides it
  void Shift(float x);                         // from where it was authored

  void Created() override;

 private:
  std::function<void()> _onClick;
  std::optional<Vec2> _home;
};

class EndButtons : public Component {
 public:
  Ref<EndButton> reportButton, lobbyButton, replayButton;
  float buttonPairShift = 184;  // centres the first two
  FIELDS(EndButtons, reportButton, lobbyButton, replayButton, buttonPairShift)

  void ShowForDuel(const EndRequest& request, const std::string& lobbyLabel);
  void ShowForLevel(const EndRequest& request);
  Ref<EndButton> ShowForPuzzle(const KtkEnd& puzzle);  // gives the one that leads to the list
  void SetAlpha(float alpha);                          // what is not seen cannot be clicked

 private:
  using Look = std::optional<EndButton::Look>;
  void Show(const Look& left, const Look& main, const Look& right, bool isPair);
};

}  // namespace match
