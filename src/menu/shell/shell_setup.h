#pragma once

namespace menu {

void RegisterShell();

}  // namespace menu
