#pragma once
// What several parts of the menu ask about the player, and how they leave for a match.

#include "menu/common.h"

namespace menu {

void LoadPuzzleList(std::string_view listId, std::string_view scene = "Game");
void PlayMenuMusic();

bool IsOnline();
bool PlaysAlone();  // without a server, and nobody looks for one
void TellOffline();
std::string SignedInName(std::string otherwise);
Ref<Sprite> KingSplash(std::string_view skinId);

}  // namespace menu
