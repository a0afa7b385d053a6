/*
 * Loads and saves the list of seen ids under a key made of prefix and user. The user counts as
 * absent until his inventory is loaded, so `IsOutdated()` turns true when it arrives as well as
 * when he changes.
 */
#include "features/owned/seen_by_user.h"

#include "base/storage.h"
#include "net/network_manager.h"
#include "net/wardrobe/ownership.h"

namespace features {
namespace {

std::string_view UserWithInventory() {
  net::NetworkManager& network = net::NetworkManager::Instance();
  return network.ownership.InventoryLoaded() ? std::string_view(network.UserId()) : "";
}

}  // namespace

bool SeenByUser::IsOutdated() const { return _userId != UserWithInventory(); }

void SeenByUser::Load() {
  _userId = UserWithInventory();
  // Without a user the key would be the bare prefix, so nothing is read.
  std::vector<std::string> stored = HasUser() ? base::StoredSettings().Ids(Key()) : std::vector<std::string>();
  _ids = {stored.begin(), stored.end()};
}

void SeenByUser::Save() const {
  base::StoredSettings().SetIds(Key(), _ids);
  base::StoredSettings().Flush();
}

bool SeenByUser::IsFirstVisit() const { return HasUser() && !base::StoredSettings().Has(Key()); }

}  // namespace features
