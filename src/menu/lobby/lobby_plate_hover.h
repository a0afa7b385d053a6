#pragma once
// Over a player's plate: shows his title and trophies while the mouse is there, or from one tap to the next.

#include "match/intro/going_to_game_panel.h"
#include "menu/common.h"

namespace menu {

// "UI/LobbyShowcaseCard"
struct LobbyShowcaseCardView : Component, engine::HoverHandler {
  Ref<Group> group;
  Ref<Object> showcaseHost;
  FIELDS(LobbyShowcaseCardView, group, showcaseHost)

  bool isUnderMouse = false;
  void PointerEnter(engine::PointerEvent& event) override { isUnderMouse = !event.IsTouch(); }
  void PointerExit(engine::PointerEvent&) override { isUnderMouse = false; }
};

class LobbyPlateHover : public Component, public engine::HoverHandler, public engine::ClickHandler {
 public:
  static constexpr float FadeTime = 0.15f;

  Ref<LobbyShowcaseCardView> card;
  FIELDS(LobbyPlateHover, card)

  void Bind(const std::string& userId);
  bool HasContent() const;

  void PointerEnter(engine::PointerEvent& event) override { _hover = !event.IsTouch(); }
  void PointerExit(engine::PointerEvent&) override { _hover = false; }
  void PointerClick(engine::PointerEvent& event) override { _pinned ^= event.IsTouch(); }
  void Frame() override;
  void Disabled() override;

 private:
  void Apply(float alpha);

  Ref<match::ShowcasePresenter> _showcase;
  std::string _userId;
  bool _hover = false, _pinned = false;
  float _alpha = 0;
};

// The compact one, at the middle of the host or standing on it. None while nobody makes showcases.
match::ShowcasePresenter* CreateShowcase(Part host, Vec2 pivot);

}  // namespace menu
