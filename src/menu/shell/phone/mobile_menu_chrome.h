#pragma once
// Lays the main menu out for a phone while it runs: larger bars and controls, inside the safe area, and the buildings'
// names always in sight. It finds what it moves by paths below the canvas, and does without what is missing.

#include <memory>

#include "menu/shell/phone/phone_canvas.h"
#include "ui/phone/mobile_zooms.h"

namespace menu {

class MobileMenuChrome : public Component, public ui::MenuBarGrowth {
 public:
  static constexpr int stepOrder = 40;  // behind all that place themselves

  static void Install(Part canvasRoot);  // nothing on desktops
  static inline Ref<MobileMenuChrome> Instance;
  static inline Ref<Object> News;  // the widget says where it is: it is enlarged, and names keep clear of it

  MobileMenuChrome();
  ~MobileMenuChrome() override;

  void Created() override;
  void Started() override;
  void Late() override;
  void Destroyed() override;

 private:
  void FitBars();
  void ScrollMapToStart();

  struct Parts;
  std::unique_ptr<Parts> _parts;
  bool _arePagesFitted = false, _mapScrollDone = false;
};

}  // namespace menu
