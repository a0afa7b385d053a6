#pragma once
// Keeps pointers and Escape from everything that lies below an open popup of the main menu: <rect modalPopup="yes">.

#include <functional>

#include "engine/objects/object.h"

namespace ui {

// Counts only if it is there when the scene has loaded.
struct ModalPopup : engine::Component {
  std::function<bool()> isOpen;  // none: while it is active and has not faded out
};

class ModalPopupGuard : public engine::Component {
 public:
  static constexpr std::string_view BlockerName = "__ModalPopupBlocker", MenuSceneName = "MainMenu";

  static void Bootstrap();  // after the first scene
  static ModalPopupGuard* Instance() { return _instance.Get(); }
  static bool IsOpen(engine::Ref<ModalPopup> popup);

  void Created() override;
  void Late() override;

 private:
  void Resolve();
  engine::Object* TopLevelOf(engine::Object& popup);
  void BlockBelow(const engine::Object& lowest);

  static inline engine::Ref<ModalPopupGuard> _instance;
  std::vector<engine::Ref<ModalPopup>> _watched;
  engine::Ref<engine::Object> _canvas, _blocker;
};

}  // namespace ui
