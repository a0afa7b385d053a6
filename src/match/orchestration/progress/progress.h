#pragma once
// Whose progress in puzzles and courses is kept here, and what the server says of it.

#include <map>
#include <string>

#include "base/storage.h"
#include "match/common.h"

namespace net {
class NetworkManager;
}

namespace match {

net::NetworkManager* ConnectedServer();  // none while offline
std::string ProgressOwner();             // the account that plays; empty when signed out
void ListenToProgress(Component& listener);

}  // namespace match
