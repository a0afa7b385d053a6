#pragma once
// Finished duels, to be watched again. Clients play them with their own rules, so a replay is good as long as the rules
// still come to the same end.

#include <string>

#include "net/wire/message.h"
#include "server/match/duel.h"

namespace server {

class Store;

void KeepReplay(Store& store, const Duel& duel);  // but for endless ones
net::Letter ReplayMessage(Store& store, const std::string& gameId);  // or why there is none

}  // namespace server
