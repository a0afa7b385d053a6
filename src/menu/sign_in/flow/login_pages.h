#pragma once
// Which page of the sign-in panel is seen, how it slides in, and the way back.

#include "menu/sign_in/flow/login_flow.h"

namespace menu {

// clang-format off
enum class Page {
  Welcome, Choice, Login, Register, Code, Forgot, Reset, Pseudo, Loading, Upgrade, Crowned, CrownWait, GuestPick,
  Trouble
};
// clang-format on
ENUM(Page, Welcome, Choice, Login, Register, Code, Forgot, Reset, Pseudo, Loading, Upgrade, Crowned, CrownWait,
     GuestPick, Trouble)

enum class Direction { Backward = -1, Forward = 1 };

class LoginPages : public LoginFlowPart {
 public:
  void Show(Page page, Direction dir = Direction::Forward, bool remember = true, bool clearHistory = false);
  void ShowFirst(Page page, Direction dir = Direction::Forward) { Show(page, dir, true, true); }  // no way back
  void ShowLoading(const std::string& message);
  void Back();
  bool IsOn(Page page) const { return _current == page; }

  void Link(Ref<engine::Button> button, Page to);
  void SetAction(Page page, Ref<engine::Button> button, std::function<void()> action);  // Enter starts it, too
  base::Event<Page> entered;  // before the page is switched on

  void Frame() override;

 private:
  void Wire() override;
  Ref<engine::Group> GroupOf(Page page) const;
  engine::Sequence Transition(Ref<engine::Group> from, Ref<engine::Group> to, float dir);
  void FocusFirstField(engine::Object& page) const;
  void FollowKeys();

  std::optional<Page> _current;
  std::vector<Page> _history;
  std::map<Page, std::function<void()>> _actions;
  engine::SequenceHandle _transition;
};

}  // namespace menu
