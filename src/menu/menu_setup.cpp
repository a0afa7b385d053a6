#include "menu/menu_setup.h"

#include "menu/shell/shell_setup.h"
#include "menu/sign_in/sign_in_setup.h"

namespace menu {

void RegisterMenu() {
  RegisterSignIn();
  RegisterShell();
}

}  // namespace menu
