/*
 * Each check accepts a default of its own kind, and otherwise searches the one unlockedItems list
 * that all kinds share. The kind of an unlocked id is not checked, so callers must ask the
 * function that fits the slot.
 */
#include "server/players/ownership.h"

#include <algorithm>

#include "core/rules/cosmetic_defaults.h"

namespace server {
namespace {

using core::CosmeticDefaults;

bool HasUnlocked(const User& user, std::string_view id) {
  return std::ranges::find(user.unlockedItems, id) != user.unlockedItems.end();
}

}  // namespace

bool OwnsSkin(const User& user, std::string_view id) {
  return CosmeticDefaults::IsDefaultSkin(id) || HasUnlocked(user, id);
}
bool OwnsRidoz(const User& user, std::string_view id) {
  return CosmeticDefaults::IsDefaultRidoz(id) || HasUnlocked(user, id);
}
bool OwnsBoat(const User& user, std::string_view id) {
  return CosmeticDefaults::IsDefaultBoat(id) || HasUnlocked(user, id);
}
bool OwnsEmote(const User& user, std::string_view id) {
  return CosmeticDefaults::IsDefaultEmote(id) || HasUnlocked(user, id);
}

}  // namespace server
