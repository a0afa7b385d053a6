#pragma once
// Stores that an earlier version of the server has written.

#include "server/store.h"

namespace server {

// Brings the store up to date first, so that the rest of the server knows one format only. Throws for a store that a
// later version has written.
Store OpenStore(const std::string& path);

}  // namespace server
