#pragma once
// What the player wears: the identity around the name, the loadout for matches and the champions' voices. Changes count
// at once and are then saved on the server. Also what the members of lobbies wear.

#include "base/event.h"
#include "net/connection/connection.h"
#include "net/wardrobe/loadout_store.h"
#include "net/wire/account_records.h"
#include "net/wire/lobby_records.h"

namespace net {

struct Identity {
  Text avatarId;
  Text borderId;
  Text nameStyleId;
  Text plateId;
};

class WardrobeChannel {
 public:
  WardrobeChannel(Connection& server, Dispatcher& dispatcher, LoadoutStore& loadout);

  void SaveAvatar(const std::string& avatarId);
  void SaveBorder(const std::string& borderId);
  void SaveNameStyle(const std::string& nameStyleId);
  void SavePlate(const std::string& plateId);
  void SaveCosmetics(const Cosmetics& loadout, const Identity& identity = {});  // absent parts of the identity stay

  const Identity& CachedIdentity() const { return _identity; }
  const Cosmetics& CachedCosmetics() const { return _cosmetics; }  // of the last profile; see LoadoutStore for today's

  VoicesBySlot GetVoiceSlots(const std::string& pawnId) const;
  Text GetVoiceFor(const std::string& pawnId, const std::string& slotKey) const;
  const net::VoiceLoadout& VoiceLoadout() const { return _voiceLoadout; }
  void SaveVoiceSlots(const std::string& pawnId, const VoicesBySlot& slots);

  Text LobbyBorderOf(const std::string& userId) const { return IdentityOf(userId).borderId; }
  Text LobbyNameStyleOf(const std::string& userId) const { return IdentityOf(userId).nameStyleId; }
  Text LobbyPlateOf(const std::string& userId) const { return IdentityOf(userId).plateId; }

  // For the handlers of a profile and of an inventory, which raise the events in an order of their own.
  void TakeProfile(const ProfileResult& profile);
  void Forget();  // the player has left

  base::Event<> OnAvatarChanged, OnBorderChanged, OnNameStyleChanged, OnPlateChanged, OnVoicesChanged;
  base::Event<> OnCosmeticsSaved;
  base::Event<const std::string& /*userId*/, const Text& /*borderId*/> OnLobbyBorderUpdated;
  base::Event<const std::string& /*userId*/, const Text& /*nameStyleId*/> OnLobbyNameStyleUpdated;
  base::Event<const LobbyCosmeticsUpdated&> OnLobbyCosmeticsUpdated;

 private:
  void Save(Text Identity::*item, const std::string& id, const base::Event<>& changed);
  void ApplyVoiceLoadout(const net::VoiceLoadout& loadout);
  void SetVoices(const std::string& pawnId, VoicesBySlot slots);
  void RememberLobbyMember(const LobbyCosmeticsUpdated& member);
  const Identity& IdentityOf(const std::string& userId) const;

  Connection& _server;
  LoadoutStore& _loadout;
  Identity _identity;
  Cosmetics _cosmetics;
  net::VoiceLoadout _voiceLoadout;
  std::map<std::string, Identity> _lobbyMembers;  // everyone heard of
};

}  // namespace net
