#pragma once
// Keeps windows and panels clear of notches and round corners. Templates carry these; they act by themselves.

#include "base/vector.h"
#include "engine/graphics/sprite.h"
#include "engine/objects/component.h"

namespace ui {

// What reads laid out sizes waits for this after `engine::ScreenChanged()`: phones fit their windows a frame later.
engine::Sequence ScreenFitted();

// Scales a window to the free part of its parent, and centres it there.
class MobileWindowFit : public engine::Component {
 public:
  static constexpr bool needsRectangle = true;
  float maxScale = 1.6f;
  engine::Edges minInset{130, 58, 130, 0};  // in the parent's units
  float margin = 16;                        // beyond every inset
  FIELDS(MobileWindowFit, maxScale, minInset, margin)

  float Scale() const { return _scale; }

  void Enabled() override { Fit(); }
  void Frame() override;

 private:
  void Fit();
  engine::Edges Insets(base::Vec2 parent) const;

  base::Vec2 _lastParent, _lastSize;
  base::Rect _lastSafe;
  float _scale = 1;
};

// Another reference size for the canvas beside it, on phones. Canvases that count in pixels stay as they are.
struct MobileCanvasScale : engine::Component {
  base::Vec2 mobileReferenceResolution{1920, 1080};
  FIELDS(MobileCanvasScale, mobileReferenceResolution)

  void Created() override;
};

// Covers the safe area of a parent that is as large as the screen. All extras are pixels.
class SafeAreaHandler : public engine::Component {
 public:
  static constexpr bool needsRectangle = true;
  bool mirrorHorizontal = true;  // both sides keep as far in as the worse one
  bool mirrorVertical = false;
  float extraLeft = 0, extraRight = 0, extraTop = 0, extraBottom = 0;
  float mobileExtraLeft = 0, mobileExtraRight = 0, mobileExtraTop = 0, mobileExtraBottom = 0;  // on phones
  FIELDS(SafeAreaHandler, mirrorHorizontal, mirrorVertical, extraLeft, extraRight, extraTop, extraBottom,
         mobileExtraLeft, mobileExtraRight, mobileExtraTop, mobileExtraBottom)

  void Created() override { Apply(); }
  void Frame() override;

 private:
  void Apply();
  engine::Edges Insets() const;

  base::Rect _lastSafeArea;
  base::Vec2 _lastScreen;
};

// Finds out who changes a rectangle's size: each change is a line in the log, with the calls that led there.
class RectSizeWatcher : public engine::Component {
 public:
  static constexpr bool needsRectangle = true;

  void Created() override;
  void Enabled() override;
  void Late() override;
  void Resized() override;

 private:
  void Log(std::string_view what) const;
  base::Vec2 _last;
};

// Covers its parent, but draws what is inside larger: by a fixed scale, or the more the wider the parent is.
class UiScaledContent : public engine::Component {
 public:
  static constexpr bool needsRectangle = true;
  float scale = 1.3f;
  float designWidth = 0;  // of a parent in which the scale is 1; 0: the fixed scale
  float minScale = 1, maxScale = 1.4f;
  FIELDS(UiScaledContent, scale, designWidth, minScale, maxScale)

  void Apply(bool force);
  void Enabled() override { Apply(true); }
  void Late() override { Apply(false); }

 private:
  base::Vec2 _lastParent{-1, -1};
  float _lastScale = -1;
};

}  // namespace ui
