#pragma once
// What several parts of the menu ask about the player, and how they leave for a match.

#include "match/orchestration/hand_offs.h"
#include "menu/common.h"

namespace menu {

void LoadGameAs(match::GameMode mode, std::string_view scene = "Game");  // with the music that belongs to it
void LoadPuzzleList(std::string_view listId, std::string_view scene = "Game");
void PlayMenuMusic();

bool IsOnline();
bool PlaysAlone();  // without a server, and nobody looks for one
void TellOffline();
std::string SignedInName(std::string otherwise);
Ref<Sprite> KingSplash(std::string_view skinId);

}  // namespace menu
