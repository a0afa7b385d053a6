#include "menu/menu_setup.h"

#include "menu/draft/draft_setup.h"
#include "menu/lobby/lobby_setup.h"
#include "menu/shell/shell_setup.h"
#include "menu/sign_in/sign_in_setup.h"

namespace menu {

void RegisterMenu() {
  RegisterSignIn();
  RegisterShell();
  RegisterLobby();
  RegisterDraft();
}

}  // namespace menu
