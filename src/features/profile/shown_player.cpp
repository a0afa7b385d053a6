#include "features/profile/shown_player.h"

#include "account/cognito_auth_service.h"
#include "net/network_manager.h"
#include "net/wardrobe/ownership.h"
#include "net/wardrobe/wardrobe_channel.h"

namespace features {

using net::NetworkManager;

bool ShownPlayer::IsSelfTarget() const { return userId == account::CognitoAuthService::UserId(); }

std::string ShownPlayer::AvatarId() const {
  NetworkManager& network = NetworkManager::Instance();
  if (!IsOwn()) return profile ? profile->avatarId : "";
  return network.wardrobe.CachedIdentity().avatarId.value_or(profile->avatarId);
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
