#pragma once
// Pages that fill their parent at another zoom. They act wherever they are placed, phone or not.

#include "engine/graphics/sprite.h"
#include "engine/objects/component.h"

namespace ui {

// How much taller the bars of the main menu are than authored, in units of its canvas. None on desktops.
struct MenuBarGrowth {
  static inline float ExtraTop = 0, ExtraBottom = 0;
};

// Fills what the notches, and if asked the menu's bars, leave of the parent.
class MobileSafeZoom : public engine::Component {
 public:
  static constexpr bool needsRectangle = true;
  float zoom = 1.2f;
  engine::Edges margin{.top = 16};  // beyond each inset
  engine::Edges minInset{.left = 130, .bottom = 58, .right = 130};
  bool belowMenuTopbar = false;
  bool besideMenuBottomBar = true;  // counts only below the top bar
  float minWidth = 0;               // in its own units: the zoom gives way to keep that
  FIELDS(MobileSafeZoom, zoom, margin, minInset, belowMenuTopbar, besideMenuBottomBar, minWidth)

  void Apply();

  void Enabled() override { Apply(); }
  void Resized() override { Apply(); }
  void Frame() override;

 private:
  engine::Edges Insets(base::Vec2 parent) const;

  base::Vec2 _lastParent;
  base::Rect _lastSafe;
};

// Shrinks what was made for a taller or wider parent: a phone of 16:9 lacks a fifth of a long one's width. It never
// grows.
class MobileFitHeight : public engine::Component {
 public:
  static constexpr bool needsRectangle = true;
  float designHeight = 930, designWidth = 0;
  engine::Edges margin;  // that stays free, in the parent's units
  FIELDS(MobileFitHeight, designHeight, designWidth, margin)

  void Apply();

  void Late() override { Apply(); }

 private:
  base::Vec2 _last;
};

}  // namespace ui
