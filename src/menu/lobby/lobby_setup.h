#pragma once

namespace menu {

void RegisterLobby();

}  // namespace menu
