#pragma once
// What players are told of their own accounts.

#include <vector>

#include "net/wire/server_message.h"
#include "server/data.h"
#include "server/players/user.h"

namespace server {

net::ServerMessage CurrencyMessage(const User& user);
net::ServerMessage InventoryMessage(const User& user);  // with the common items' keys beside it
net::ServerMessage ChestListMessage(const User& user);
net::ServerMessage XpMessage(const User& user, int xp, const std::string& source, const Economy& economy);
net::ServerMessage LevelUpMessage(const User& user, const std::vector<net::LevelRewardInfo>& levels);

}  // namespace server
