/*
 * Keeps the settings and the state of a building that answers the pointer. Its state is Idle,
 * Hover or Selected, with a palette for each, and other classes follow it through its three
 * events. The panel code reads its choice group, name and construction flag to fill a panel. One
 * static target, shared by the buildings, decides which of them may react.
 */
#pragma once
// A building of the map: it glows, sounds, and has its panel shown. It stands on a picture that is clear while idle.

#include <memory>

#include "menu/common.h"

namespace menu {

enum class PanelSide { Top, Bottom, Right, Left };
ENUM(PanelSide, Top, Bottom, Right, Left)

class BuildingHoverGlow : public Component, public engine::HoverHandler, public engine::ClickHandler {
 public:
  enum class GlowState { Idle, Hover, Selected };
  struct GlowPalette {
    Color color1, color2;
    float intensity = 1.5f;
    bool useGradient = true;
    float imageAlpha = 1;
    FIELDS(GlowPalette, color1, color2, intensity, useGradient, imageAlpha)
  };

  std::string displayName = "Palais Royal";
  bool isUnderConstruction = false;
  std::string choiceGroupId;  // of the choices that it offers; none: a click acts at once
  Ref<Object> panelAnchorTop, panelAnchorBottom, panelAnchorRight, panelAnchorLeft;
  Ref<Text> signText;  // its name on the ground
  // Zero alpha and zero intensity: an idle building adds nothing to see over the map.
  GlowPalette idle{{0, 0, 0, 0}, {0, 0, 0, 0}, 0, false, 0};
  GlowPalette hover{{0.3f, 0.8f, 1, 1}, {0.1f, 0.5f, 1, 1}, 1.5f, true, 1};
  GlowPalette selected{{1, 0.75f, 0.2f, 1}, {1, 0.4f, 0, 1}, 2, true, 1};
  float glowWidth = 0.05f, glowFalloff = 2, gradientAngle = 45, gradientScrollSpeed = 0.5f, gradientContrast = 1.5f;
  float pulseSpeed = 2, pulseAmplitude = 0.25f, lerpSpeed = 10;
  GlowState initialState = GlowState::Idle;
  bool toggleSelectedOnClick = false;
  FIELDS(BuildingHoverGlow, displayName, isUnderConstruction, choiceGroupId, panelAnchorTop, panelAnchorBottom,
         panelAnchorRight, panelAnchorLeft, (signText, MayMiss), idle, hover, selected, glowWidth, glowFalloff,
         gradientAngle, gradientScrollSpeed, gradientContrast, pulseSpeed, pulseAmplitude, lerpSpeed, initialState,
         toggleSelectedOnClick)

  base::Event<> onHoverEnter, onHoverExit, onClick;
  static inline Ref<BuildingHoverGlow> ExclusiveTarget;  // all others ignore the pointer

  // MapActionButton asks this once, when it is created, so the group has to be set by then; a
  // later change doesn't alter how its click is bound.
  bool HasChoiceMenu() const { return !choiceGroupId.empty(); }
  const std::string& LocalizedDisplayName();
  Object* GetPanelAnchor(PanelSide side) const;
  // An empty target mutes nobody. With a target set, that building alone stays awake.
  bool Muted() const { return ExclusiveTarget && ExclusiveTarget != this; }

  GlowState State() const { return _state; }
  void SetState(GlowState state) { _state = state; }
  // Switching off leads to Idle even if the pointer is still over the building; the state before
  // the selection isn't kept.
  void SetSelected(bool on) { _state = on ? GlowState::Selected : GlowState::Idle; }
  void SetStateImmediate(GlowState state);

  void Created() override;
  void Frame() override;
  void Disabled() override;
  void PointerEnter(engine::PointerEvent&) override;
  void PointerExit(engine::PointerEvent& event) override;
  void PointerClick(engine::PointerEvent&) override;

 private:
  // Unlike in the palette, useGradient is a number here, so a look can lie part of the way between
  // flat and gradient.
  struct Look {
    Color color1, color2;
    float intensity = 0, useGradient = 0, imageAlpha = 0;
    bool operator==(const Look&) const = default;
  };
  Look Target() const;
  void Apply(const Look& look);
  void Rename();
  bool NeedsPanel() const;
  void LightSign(bool on) const;

  Ref<Picture> _image;
  std::unique_ptr<engine::Material> _materialInstance;
  GlowState _state = GlowState::Idle;
  Look _look;
  std::string _localizedName;
};
ENUM(BuildingHoverGlow::GlowState, Idle, Hover, Selected)

}  // namespace menu
