#pragma once
// A window that is authored once and shown as a full page of the main menu where there is one:
//
//   if (!MenuPageLayout::TryMount(view, title)) SetActive(view, false);

#include "menu/common.h"

namespace menu {

// Where its object lies in the page form.
struct RectOverride : Component {
  Vec2 anchorMin, anchorMax{1, 1}, offsetMin, offsetMax;
  FIELDS(RectOverride, anchorMin, anchorMax, offsetMin, offsetMax)
};

class MenuPageLayout : public Component {
 public:
  static constexpr bool needsRectangle = true;
  Ref<Object> window;  // the frame that is fitted between the bars
  float marginLeft = 48, marginTop = 92, marginRight = 48, marginBottom = 126;  // at least
  float contentScale = 1;
  float minWindowWidth = 0;  // in the frame's own units; it is scaled down to keep that
  std::vector<Ref<Object>> windowOnly, pageOnly;
  std::vector<Ref<Graphic>> windowOnlyGraphics;
  std::vector<Ref<RectOverride>> pageOverrides;
  FIELDS(MenuPageLayout, (window, MayMiss), marginLeft, marginTop, marginRight, marginBottom, contentScale,
         minWindowWidth, (windowOnly, MayMiss), (windowOnlyGraphics, MayMiss), (pageOnly, MayMiss),
         (pageOverrides, MayMiss))

  // True: it is a page now, hidden until it is opened. False: nothing was changed.
  static bool TryMount(Part view, std::string_view pageName);
  static Object* FindInScene(std::string_view name);  // a child of one of its roots

  bool IsPage() const { return _isPage; }
  void ApplyPageMode();
  void FitWindow();

  void Resized() override;

 private:
  engine::Edges Margins() const;

  bool _isPage = false;
};

}  // namespace menu
