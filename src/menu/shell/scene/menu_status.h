#pragma once
// What the menu is busy with, and the line that says so for some seconds, or until the lobby's page is left.

#include "menu/common.h"
#include "net/wire/lobby_records.h"

namespace menu {

enum class MenuState { Default, Search, InvitePending, InLobby, Matchmaking, Draft };

class MenuStatus : public Component {
 public:
  Ref<Text> statusText;  // reads no tags
  Ref<Object> strip;     // behind it, while it says something
  FIELDS(MenuStatus, statusText, strip)

  std::optional<net::LobbyState> lobby;          // as last reported
  static inline base::Event<MenuState> entered;  // also the same one again

  static bool IsDrafting();  // whether a draft or its versus screen has taken the menu's place

  MenuState State() const { return _state; }
  void SetState(MenuState state);
  using Words = std::function<std::string()>;  // in the player's language of any moment
  void Say(Words line);
  void Warn(std::string_view title, std::string line);  // in a toast, too

 private:
  MenuState _state = MenuState::Default;
  engine::SequenceHandle _hiding;
};

}  // namespace menu
