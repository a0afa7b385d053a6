#pragma once
// The two sides that an opening presents: the local player, and the first opponent who is still in the match.

#include "match/common.h"
#include "match/versus/player_info.h"

namespace match::intro {

Name PlayerIdOf(bool isLocal);
std::string NameOf(bool isLocal);
Name ResolveKingSkinId(bool isLocal);
PlayerInfo VersusInfo(bool isLocal);

}  // namespace match::intro
