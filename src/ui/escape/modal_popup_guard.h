#pragma once
// Keeps pointers and Escape from everything that lies below an open popup of the main menu: <rect modalPopup="yes">.

#include <functional>

#include "ui/widgets/lasting.h"

namespace ui {

// Counts only if it is there when the scene has loaded.
struct ModalPopup : engine::Component {
  std::function<bool()> isOpen;  // none: while it is active and has not faded out
};

class ModalPopupGuard : public ui::Lasting<ModalPopupGuard> {
 public:
  static constexpr std::string_view ObjectName = "ModalPopupGuard";
  static constexpr std::string_view BlockerName = "__ModalPopupBlocker", MenuSceneName = "MainMenu";

  static void Bootstrap() { Instance(); }  // after the first scene
  static bool IsOpen(engine::Ref<ModalPopup> popup);

  void Created() override;
  void Late() override;

 private:
  void Resolve();
  engine::Object* TopLevelOf(engine::Object& popup);
  void BlockBelow(const engine::Object& lowest);

  std::vector<engine::Ref<ModalPopup>> _watched;
  engine::Ref<engine::Object> _canvas, _blocker;
};

}  // namespace ui
