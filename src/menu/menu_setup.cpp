#include "menu/menu_setup.h"

#include "menu/draft/found_match_screen.h"
#include "menu/shell/shell_setup.h"
#include "menu/sign_in/sign_in_setup.h"

namespace menu {

void RegisterMenu() {
  RegisterSignIn();
  RegisterShell();
  RegisterFoundMatch();
}

}  // namespace menu
