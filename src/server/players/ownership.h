#pragma once
// What a player may wear and play with: unlocked, or everybody's.

#include <string_view>

#include "server/players/user.h"

namespace server {

bool OwnsSkin(const User& user, std::string_view id);  // of kings and champions
bool OwnsRidoz(const User& user, std::string_view id);
bool OwnsBoat(const User& user, std::string_view id);
bool OwnsEmote(const User& user, std::string_view id);

}  // namespace server
