#pragma once
// What the player wears: the identity around the name, the loadout for matches and the champions' voices. Changes count
// at once and reach the server as soon as it is there; he gets his old look back, and is told, if the server refuses.
// Also what the members of lobbies wear.

#include "base/event.h"
#include "net/connection/until_answered.h"
#include "net/wardrobe/loadout_store.h"
#include "net/wire/account_records.h"
#include "net/wire/lobby_records.h"

namespace net {

struct CurrentLobby;

struct Identity {
  Text avatarId;
  Text borderId;
  Text nameStyleId;
  Text plateId;
  FIELDS(Identity, avatarId, borderId, nameStyleId, plateId)
};

class WardrobeChannel {
 public:
  WardrobeChannel(const Sender& sender, Dispatcher& dispatcher, ScreenHooks& screens, LoadoutStore& loadout,
                  CurrentLobby& lobby);

  void SaveAvatar(const std::string& avatarId);
  void SaveBorder(const std::string& borderId);
  void SaveNameStyle(const std::string& nameStyleId);
  void SavePlate(const std::string& plateId);

  const Identity& CachedIdentity() const { return _identity; }
  const Cosmetics& CachedCosmetics() const { return _cosmetics; }  // on the server; see LoadoutStore for today's

  VoicesBySlot GetVoiceSlots(const std::string& pawnId) const;
  Text GetVoiceFor(const std::string& pawnId, const std::string& slotKey) const;
  const net::VoiceLoadout& VoiceLoadout() const { return _voiceLoadout; }
  void SaveVoiceSlots(const std::string& pawnId, const VoicesBySlot& slots);

  Text LobbyBorderOf(const std::string& userId) const { return IdentityOf(userId).borderId; }
  Text LobbyNameStyleOf(const std::string& userId) const { return IdentityOf(userId).nameStyleId; }
  Text LobbyPlateOf(const std::string& userId) const { return IdentityOf(userId).plateId; }

  // For the handler of a profile, which raises the events in an order of its own. What the player has put on since
  // stays on, and goes out.
  void TakeProfile(const ProfileResult& profile);
  using Owns = std::function<bool(Text Identity::*item, const std::string& id)>;
  void SanitizeIdentity(const Owns& owns);  // of what isn't saved yet
  void Forget();  // the player has left

  base::Event<> OnAvatarChanged, OnBorderChanged, OnNameStyleChanged, OnPlateChanged, OnVoicesChanged;
  base::Event<const std::string& /*userId*/, const Text& /*borderId*/> OnLobbyBorderUpdated;
  base::Event<const std::string& /*userId*/, const Text& /*nameStyleId*/> OnLobbyNameStyleUpdated;
  base::Event<const LobbyCosmeticsUpdated&> OnLobbyCosmeticsUpdated;

 private:
  struct Look {
    std::string userId;
    Identity identity;  // what has changed of it
    LoadoutStore::Choices loadout, before;  // and what he wore there
    ChosenAt chosenAt;
    FIELDS(Look, userId, identity, loadout, before, chosenAt)
  };
  struct Voices {
    std::string userId, pawnId;
    VoicesBySlot slots;
    ChosenAt chosenAt;
    FIELDS(Voices, userId, pawnId, slots, chosenAt)
  };

  void Save(Text Identity::*item, const std::string& id, const base::Event<>& changed);
  Look Unsaved() const;
  void PutOnAgain(Look unsaved, const ChosenAt& elsewhere);
  void SendLook(const Look& look);
  void RaiseIdentity();
  void ShowVoices();
  void TakeBackLook(const Look& refused);
  void TakeBackVoices();
  void TellRefusal();
  void RememberLobbyMember(const LobbyCosmeticsUpdated& member);
  const Identity& IdentityOf(const std::string& userId) const;

  const Sender& _sender;
  ScreenHooks& _screens;
  LoadoutStore& _loadout;
  CurrentLobby& _lobby;
  // As shown, and as the server has it.
  Identity _identity, _savedIdentity;
  net::VoiceLoadout _voiceLoadout, _savedVoices;
  Cosmetics _cosmetics;
  std::map<std::string, Identity> _lobbyMembers;  // everyone heard of
  UntilAnswered<Look> _looks;  // one at most
  UntilAnswered<Voices> _voices;
};

}  // namespace net
