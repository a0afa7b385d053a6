#pragma once

namespace menu {

// Makes templates know the components of this folder.
void RegisterMenu();

}  // namespace menu
