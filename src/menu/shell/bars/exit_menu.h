/*
 * Declares a menu of which one at most is tracked at a time. Callers use Toggle, which needs the
 * button to place it by and the two actions; Escape and the blocker close it without running
 * either.
 */
#pragma once
// The small menu under the top bar's exit button: sign out, or quit.

#include <functional>

#include "menu/common.h"
#include "ui/escape/escape_router.h"

namespace menu {

class ExitMenu : public Component, public ui::Closable {
 public:
  static constexpr std::string_view PrefabPath = "UI/ExitMenu";
  using Action = std::function<void()>;

  Ref<Object> panel, notch;
  Ref<Button> blocker, logoutButton, quitButton;
  Ref<Text> logoutTitle, logoutHint, quitTitle, quitHint;
  float gap = 14;
  FIELDS(ExitMenu, panel, notch, blocker, logoutButton, logoutTitle, logoutHint, quitButton, quitTitle, quitHint, gap)

  static void Toggle(Part anchor, Action onLogout, Action onQuit);
  static bool IsOpen() { return static_cast<bool>(_open); }
  void Close() { Destroy(object()); }
  void Choose(Action action);

  void CloseOnEscape() override { Close(); }

 private:
  void Open(Object& anchor, Action onLogout, Action onQuit);
  void Place(Object& anchor);

  // Close doesn't reset this. Toggle and IsOpen count on the reference testing false once its
  // object is destroyed.
  static inline Ref<ExitMenu> _open;
};

}  // namespace menu
