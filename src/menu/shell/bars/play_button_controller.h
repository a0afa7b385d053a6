#pragma once
// The looks of the large PLAY button, <play-button/>. What a click does is its owner's business.

#include <optional>

#include "engine/skeleton/skeleton_graphic.h"
#include "menu/common.h"

namespace menu {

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

}  // namespace menu
