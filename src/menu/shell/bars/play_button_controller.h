#pragma once
// The large PLAY button, on the map and in the lobby.

#include <optional>

#include "engine/skeleton/skeleton_graphic.h"
#include "menu/common.h"
#include "ui/style/rgb.h"

namespace menu {

// The looks of the large PLAY button, <play-button/>. What a click does is its owner's business.
class PlayButtonController : public Component, public engine::HoverHandler {
 public:
  enum class State { Inactive, Active, Hovered, Selected };  // the last one: searching

  Ref<engine::SkeletonGraphic> skeletonGraphic;
  Ref<Text> playText;
  Ref<Button> button;
  std::string animInactive = "INACTIVE", animActive = "ACTIVE", animActiveToHovered = "ACTIVE_TO_HOVERED";
  std::string animHovered = "HOVERED", animHoveredToSelected = "HOVERED_TO_SELECTED", animSelected = "SELECTED";
  Color inactiveColor{0.5f, 0.5f, 0.5f, 1}, activeColor{0.3f, 0.6f, 1, 1}, selectedColor;
  FIELDS(PlayButtonController, skeletonGraphic, playText, button, animInactive, animActive, animActiveToHovered,
         animHovered, animHoveredToSelected, animSelected, inactiveColor, activeColor, selectedColor)

  State CurrentState() const { return _state; }
  void SetInactive();
  void SetActive();                               // not during a search
  void StartSearchVisual(double startTime = -1);  // in real time; below 0: now
  void CancelSearch();
  const std::optional<std::string>& LabelOverride() const { return _labelOverride; }
  void SetLabelOverride(std::optional<std::string> label);  // in the place of "PLAY"

  void Enabled() override;
  void Disabled() override;
  void Frame() override;
  void PointerEnter(engine::PointerEvent&) override;
  void PointerExit(engine::PointerEvent&) override;

 private:
  void Become(State state, const std::string& animation);
  void ShowLabel(Color color);

  State _state = State::Inactive;
  double _searchStartTime = 0;
  int _shownSeconds = 0;
  bool _isPointerOver = false;
  std::optional<std::string> _labelOverride;
};

// The map's PLAY button, and beside it the choice between people and the computer.
class MenuPlayCluster : public Component {
 public:
  static constexpr std::string_view PrefKey = "quenvale.menu_play_mode";
  struct ModeChoice {
    Ref<Button> button;
    Ref<Graphic> fill, icon;
    Ref<Text> label;
    FIELDS(ModeChoice, button, fill, label, icon)
  };

  Ref<PlayButtonController> playButton;
  Ref<Button> playClick;
  ModeChoice duel, bot;
  Color onFill = ui::Rgb(0xF2C86A), offFill = ui::Rgb(0xF2C86A, 0);
  Color onText = ui::Rgb(0x2A1804), offText = ui::Rgb(0xF4D98C);
  FIELDS(MenuPlayCluster, playButton, playClick, duel, bot, onFill, offFill, onText, offText)

  void Created() override;
  void Enabled() override;
  void Frame() override;

 private:
  void Pick(bool isBot);
  void Paint();
  void Play();

  bool PlaysBot() const { return _bot || _isAlone; }

  bool _bot = false, _isAlone = false;
};

}  // namespace menu
