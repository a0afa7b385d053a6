#include "menu/menu_setup.h"

namespace menu {

void RegisterMenu() {}

}  // namespace menu
