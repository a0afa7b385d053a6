#pragma once

namespace menu {

void RegisterMenu();  // all of it: templates know its components from then on

void RegisterDraft();
void RegisterLobby();
void RegisterShell();
void RegisterSignIn();

}  // namespace menu
