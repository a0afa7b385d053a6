#include "net/wardrobe/wardrobe_channel.h"

#include "net/connection/dispatcher.h"

namespace net {

WardrobeChannel::WardrobeChannel(Connection& server, Dispatcher& dispatcher, LoadoutStore& loadout)
    : _server(server), _loadout(loadout) {
  _loadout.OnChanged.Connect([this] { SaveCosmetics(_loadout.Current()); });
  dispatcher.Raise<CosmeticsSaved>(OnCosmeticsSaved);
  dispatcher.On<VoiceLoadoutSaved>([this](const VoiceLoadoutSaved& saved) {
    if (saved.voicePawnId.empty() || !saved.voiceSlots) return;
    SetVoices(saved.voicePawnId, *saved.voiceSlots);
    OnVoicesChanged.Raise();
  });
  dispatcher.On<LobbyCosmeticsUpdated>([this](const LobbyCosmeticsUpdated& member) { RememberLobbyMember(member); });
}

// --- the player's own ---------------------------------------------------------------------------------

void WardrobeChannel::SaveAvatar(const std::string& avatarId) {
  Save(&Identity::avatarId, avatarId, OnAvatarChanged);
}
void WardrobeChannel::SaveBorder(const std::string& borderId) {
  Save(&Identity::borderId, borderId, OnBorderChanged);
}
void WardrobeChannel::SaveNameStyle(const std::string& nameStyleId) {
  Save(&Identity::nameStyleId, nameStyleId, OnNameStyleChanged);
}
void WardrobeChannel::SavePlate(const std::string& plateId) {
  Save(&Identity::plateId, plateId, OnPlateChanged);
}

void WardrobeChannel::Save(Text Identity::*item, const std::string& id, const base::Event<>& changed) {
  if (id.empty()) return;
  _identity.*item = id;
  changed.Raise();
  Identity only;
  only.*item = id;
  SaveCosmetics(_loadout.Current(), only);  // the loadout goes along, so that the server keeps what is worn by now
}

void WardrobeChannel::SaveCosmetics(const Cosmetics& loadout, const Identity& identity) {
  _server.SendMessage("saveCosmetics", {{"avatarId", identity.avatarId},
                                        {"borderId", identity.borderId},
                                        {"nameStyleId", identity.nameStyleId},
                                        {"plateId", identity.plateId},
                                        {"kingSkinId", loadout.kingSkinId},
                                        {"ridozId", loadout.ridozId},
                                        {"boatId", loadout.boatId},
                                        {"selectedEmoteIds", OrEmpty(loadout.selectedEmoteIds)},
                                        {"startEmoteId", OrEmpty(loadout.startEmoteId)},
                                        {"deathEmoteId", _loadout.GetAutoEmoteId(AutoEmoteTrigger::Death)},
                                        {"duelEmoteId", _loadout.GetAutoEmoteId(AutoEmoteTrigger::Duel)},
                                        {"killEmoteId", _loadout.GetAutoEmoteId(AutoEmoteTrigger::Kill)},
                                        {"selectedChampions", OrEmpty(loadout.selectedChampions)},
                                        {"selectedChampionSkins", OrEmpty(loadout.selectedChampionSkins)},
                                        {"selectedChampionSlotSkins", OrEmpty(loadout.selectedChampionSlotSkins)}});
}

void WardrobeChannel::TakeProfile(const ProfileResult& profile) {
  _identity = {profile.avatarId, profile.borderId, profile.nameStyleId, profile.plateId};
  if (profile.voiceLoadout) ApplyVoiceLoadout(*profile.voiceLoadout);
  _cosmetics = {.kingSkinId = profile.kingSkinId,
                .ridozId = profile.ridozId,
                .boatId = profile.boatId,
                .selectedEmoteIds = profile.selectedEmoteIds,
                .startEmoteId = profile.startEmoteId,
                .deathEmoteId = profile.deathEmoteId,
                .duelEmoteId = profile.duelEmoteId,
                .killEmoteId = profile.killEmoteId,
                .selectedChampions = profile.selectedChampions,
                .selectedChampionSkins = profile.selectedChampionSkins,
                .selectedChampionSlotSkins = profile.selectedChampionSlotSkins};
}

void WardrobeChannel::Forget() {
  _identity = {};
  _cosmetics = {};
  _voiceLoadout.clear();
  _lobbyMembers.clear();
  for (const base::Event<>* changed :
       {&OnAvatarChanged, &OnBorderChanged, &OnNameStyleChanged, &OnPlateChanged, &OnVoicesChanged})
    changed->Raise();
}

// --- voices -------------------------------------------------------------------------------------------

VoicesBySlot WardrobeChannel::GetVoiceSlots(const std::string& pawnId) const {
  auto found = _voiceLoadout.find(pawnId);
  return found == _voiceLoadout.end() ? VoicesBySlot() : found->second;
}

Text WardrobeChannel::GetVoiceFor(const std::string& pawnId, const std::string& slotKey) const {
  VoicesBySlot slots = GetVoiceSlots(pawnId);
  auto found = slots.find(slotKey);
  return found == slots.end() ? std::nullopt : Text(found->second);
}

void WardrobeChannel::SaveVoiceSlots(const std::string& pawnId, const VoicesBySlot& slots) {
  if (pawnId.empty()) return;
  VoicesBySlot chosen = slots;
  std::erase_if(chosen, [](const auto& slot) { return slot.first.empty() || slot.second.empty(); });
  SetVoices(pawnId, chosen);
  OnVoicesChanged.Raise();
  _server.SendMessage("saveVoiceLoadout", {{"pawnId", pawnId}, {"voiceSlots", chosen}});
}

void WardrobeChannel::SetVoices(const std::string& pawnId, VoicesBySlot slots) {
  if (slots.empty())
    _voiceLoadout.erase(pawnId);
  else
    _voiceLoadout[pawnId] = std::move(slots);
}

void WardrobeChannel::ApplyVoiceLoadout(const net::VoiceLoadout& loadout) {
  _voiceLoadout = loadout;
  std::erase_if(_voiceLoadout, [](const auto& champion) { return champion.second.empty(); });
  OnVoicesChanged.Raise();
}

// --- members of lobbies -------------------------------------------------------------------------------

void WardrobeChannel::RememberLobbyMember(const LobbyCosmeticsUpdated& member) {
  if (const std::string& userId = OrEmpty(member.userId); !userId.empty()) {
    _lobbyMembers[userId] = {member.avatarId, member.borderId, member.nameStyleId, member.plateId};
    OnLobbyBorderUpdated.Raise(userId, member.borderId);
    OnLobbyNameStyleUpdated.Raise(userId, member.nameStyleId);
  }
  OnLobbyCosmeticsUpdated.Raise(member);
}

const Identity& WardrobeChannel::IdentityOf(const std::string& userId) const {
  static const Identity unknown;
  auto found = _lobbyMembers.find(userId);
  return found == _lobbyMembers.end() ? unknown : found->second;
}

}  // namespace net
