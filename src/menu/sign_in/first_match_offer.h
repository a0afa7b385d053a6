#pragma once
// Whoever asks for a match without ever having played is offered the first steps before it.

#include "menu/common.h"
#include "ui/escape/escape_router.h"

namespace menu {

struct FirstMatchOffer : ui::ClosableView {
  static constexpr std::string_view TemplatePath = "UI/FirstMatchOffer";
  Ref<Button> stepsButton, matchButton;
  FIELDS_AFTER(ui::ClosableView, FirstMatchOffer, stepsButton, matchButton)

  static bool IsDue();
  static bool TryShow(std::function<void()> playMatch);  // false where it isn't due
};

}  // namespace menu
