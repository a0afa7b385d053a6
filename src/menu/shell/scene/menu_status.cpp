/*
 * Keeps the menu's state and the line that explains it. SetState clears or sets the line first and
 * then raises the event, so a listener can still put its own words there.
 */
#include "menu/shell/scene/menu_status.h"

#include "engine/objects/world.h"
#include "engine/text/rich_text.h"
#include "ui/loc/keep_translated.h"
#include "ui/loc/loc.h"
#include "ui/notice/error_toast.h"

namespace menu {

bool MenuStatus::IsDrafting() {
  auto* status = engine::World::Current().Find<MenuStatus>(engine::Inactive::Include);
  return status && status->_state == MenuState::Draft;
}

void MenuStatus::SetState(MenuState state) {
  // Entering InLobby again keeps the line, for example, while Default clears it even when it was
  // already the state.
  bool hasMovedOn = std::exchange(_state, state) != state;  // from whatever the line still tells of
  if (hasMovedOn || state == MenuState::Default) Say({});
  if (state == MenuState::Matchmaking) Say([] { return ui::Loc::T("code.mainmenucontroller.recherche"); });
  entered.Raise(state);
}

void MenuStatus::Say(Words line) {
  SetActive(strip, line != nullptr);
  // Keeps the function rather than its text, so the words can be made again in another language.
  ui::KeepTranslated(*this, [this, line = std::move(line)] { SetText(statusText, line ? line() : ""); });
  constexpr double shownSeconds = 8;
  // Each new line restarts the eight seconds, so an older timer can't hide it early.
  _hiding.Restart(*this, engine::After(shownSeconds, [this] { SetActive(strip, false); }));
}

void MenuStatus::Warn(std::string_view title, std::string line) {
  Say([line] { return line; });
  // Only the toast gets the escaped text, as the status text reads no tags and would show the
  // escapes.
  ui::ErrorToast::ShowMessage(title, engine::EscapeRich(line));
}

}  // namespace menu
