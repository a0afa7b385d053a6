/*
 * Runs the menu's four registrations one after another, from sign-in to draft.
 */
#include "menu/menu_setup.h"

namespace menu {

void RegisterMenu() {
  RegisterSignIn();
  RegisterShell();
  RegisterLobby();
  RegisterDraft();
}

}  // namespace menu
