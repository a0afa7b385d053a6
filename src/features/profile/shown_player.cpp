/*
 * Picks the cosmetic ids for the shown profile: for one's own, what ownership says is equipped
 * now; for another's, what the profile carries, with border and name style first resolved by
 * ownership.
 */
#include "features/profile/shown_player.h"

#include "account/cognito_auth_service.h"
#include "net/network_manager.h"
#include "net/wardrobe/ownership.h"

namespace features {

using net::NetworkManager;

// Compares ids alone, so it answers before the profile has arrived, which IsOwn cannot.
bool ShownPlayer::IsSelfTarget() const { return userId == account::CognitoAuthService::UserId(); }

std::string ShownPlayer::AvatarId() const {
  if (IsOwn()) return NetworkManager::Instance().ownership.EquippedAvatarId();
  return profile ? profile->avatarId : "";
}

std::string ShownPlayer::BorderId() const {
  NetworkManager& network = NetworkManager::Instance();
  if (!profile) return "";
  return IsOwn() ? network.ownership.EquippedBorderId() : network.ownership.ResolveBorderId(profile->borderId);
}

std::string ShownPlayer::NameStyleId() const {
  NetworkManager& network = NetworkManager::Instance();
  if (!profile) return "";
  const net::Ownership& owned = network.ownership;
  return IsOwn() ? owned.EquippedNameStyleId() : owned.ResolveNameStyleId(profile->nameStyleId);
}

}  // namespace features
