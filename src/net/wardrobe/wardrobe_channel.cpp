#include "net/wardrobe/wardrobe_channel.h"

#include "content/services.h"
#include "net/connection/dispatcher.h"

namespace net {
namespace {

constexpr Text Identity::*identityItems[] = {&Identity::avatarId, &Identity::borderId, &Identity::nameStyleId,
                                             &Identity::plateId};

Identity With(Identity worn, const Identity& changed) {
  for (auto item : identityItems)
    if (changed.*item) worn.*item = changed.*item;
  return worn;
}

void Put(VoiceLoadout& voices, const std::string& pawnId, const VoicesBySlot& slots) {
  if (slots.empty())
    voices.erase(pawnId);
  else
    voices[pawnId] = slots;
}

}  // namespace

WardrobeChannel::WardrobeChannel(const Sender& sender, Dispatcher& dispatcher, ScreenHooks& screens,
                                 LoadoutStore& loadout)
    : _sender(sender),
      _screens(screens),
      _loadout(loadout),
      _looks(sender, {.send = [this](const Look& look) { SendLook(look); },
                      .isSame = [](auto&, auto&) { return true; },
                      .storedAs = "quenvale.unsaved_look",
                      .ignored = [this](const Look&) { TakeBackLook(); }}),
      _voices(sender,
              {.send =
                   [&server = sender.server](const Voices& voices) {
                     server.SendMessage("saveVoiceLoadout", {{"pawnId", voices.pawnId}, {"voiceSlots", voices.slots}});
                   },
               .isSame = [](auto& one, auto& other) { return one.pawnId == other.pawnId; },
               .storedAs = "quenvale.unsaved_voices",
               .ignored = [this](const Voices&) { TakeBackVoices(); }}) {
  _loadout.OnChanged.Connect([this] { SaveLook(UnsavedIdentity()); });
  dispatcher.On<CosmeticsSaved>([this](const CosmeticsSaved&) {
    std::optional<Look> saved = _looks.TakeAnswer();
    if (!saved) return;
    _savedIdentity = With(_savedIdentity, saved->identity);
    _cosmetics = _loadout.Current();
  });
  dispatcher.On<VoiceLoadoutSaved>([this](const VoiceLoadoutSaved& saved) {
    if (saved.voicePawnId.empty() || !saved.voiceSlots) return;
    _voices.TakeAnswer([&saved](const Voices& voices) { return voices.pawnId == saved.voicePawnId; });
    Put(_savedVoices, saved.voicePawnId, *saved.voiceSlots);
    ShowVoices();
  });
  dispatcher.On<LobbyCosmeticsUpdated>([this](const LobbyCosmeticsUpdated& member) { RememberLobbyMember(member); });
}

void WardrobeChannel::TakeProfile(const ProfileResult& profile) {
  _savedIdentity = {profile.avatarId, profile.borderId, profile.nameStyleId, profile.plateId};
  _identity = With(_savedIdentity, UnsavedIdentity());
  if (profile.voiceLoadout) {
    _savedVoices = *profile.voiceLoadout;
    std::erase_if(_savedVoices, [](const auto& champion) { return champion.second.empty(); });
    ShowVoices();
  }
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

void WardrobeChannel::PutOnLoadout() {
  if (_looks.Own().empty()) _loadout.ApplyServerCosmetics(_cosmetics);
}

void WardrobeChannel::Forget() {
  _identity = _savedIdentity = {};
  _cosmetics = {};
  _voiceLoadout.clear();
  _savedVoices.clear();
  _lobbyMembers.clear();
  RaiseIdentity();
  OnVoicesChanged.Raise();
}

// --- identity and loadout -----------------------------------------------------------------------------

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
  Identity unsaved = UnsavedIdentity();
  unsaved.*item = id;
  SaveLook(unsaved);
}

Identity WardrobeChannel::UnsavedIdentity() const {
  const Look* unsaved = _looks.Find([](const Look&) { return true; });
  return unsaved ? unsaved->identity : Identity();
}

void WardrobeChannel::SaveLook(const Identity& identity) {
  _looks.Send({.identity = identity});
}

// The loadout goes along, so that the server keeps what is worn by now.
void WardrobeChannel::SendLook(const Look& look) {
  Cosmetics loadout = _loadout.Current();
  _sender.server.SendMessage("saveCosmetics", {{"avatarId", look.identity.avatarId},
                                               {"borderId", look.identity.borderId},
                                               {"nameStyleId", look.identity.nameStyleId},
                                               {"plateId", look.identity.plateId},
                                               {"kingSkinId", loadout.kingSkinId},
                                               {"ridozId", loadout.ridozId},
                                               {"boatId", loadout.boatId},
                                               {"selectedEmoteIds", loadout.selectedEmoteIds},
                                               {"startEmoteId", loadout.startEmoteId},
                                               {"deathEmoteId", loadout.deathEmoteId},
                                               {"duelEmoteId", loadout.duelEmoteId},
                                               {"killEmoteId", loadout.killEmoteId},
                                               {"selectedChampions", loadout.selectedChampions},
                                               {"selectedChampionSkins", loadout.selectedChampionSkins},
                                               {"selectedChampionSlotSkins", loadout.selectedChampionSlotSkins}});
}

// The server refuses a look for a single thing that the player doesn't own. He may have put it on while nobody knew.
void WardrobeChannel::SanitizeIdentity(const Owns& owns) {
  Identity unsaved = UnsavedIdentity();
  bool isSound = true;
  for (auto item : identityItems) {
    if (!(unsaved.*item) || owns(item, *(unsaved.*item))) continue;
    (unsaved.*item).reset();
    isSound = false;
  }
  if (isSound) return;
  _identity = With(_savedIdentity, unsaved);
  SaveLook(unsaved);
  RaiseIdentity();
}

void WardrobeChannel::RaiseIdentity() {
  for (const base::Event<>* changed : {&OnAvatarChanged, &OnBorderChanged, &OnNameStyleChanged, &OnPlateChanged})
    changed->Raise();
}

void WardrobeChannel::TakeBackLook() {
  _identity = _savedIdentity;
  _loadout.ApplyServerCosmetics(_cosmetics);
  RaiseIdentity();
  TellRefusal();
}

void WardrobeChannel::TellRefusal() {
  _screens.ShowError(content::Localized("toast.title.action_refused", "Action refusée"),
                     content::Localized("wardrobe.refused",
                                        "Le serveur a refusé ta nouvelle tenue. Tu portes à nouveau "
                                        "l'ancienne."));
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
  _voices.Send({.pawnId = pawnId, .slots = chosen});
  Put(_voiceLoadout, pawnId, chosen);
  OnVoicesChanged.Raise();
}

void WardrobeChannel::ShowVoices() {
  _voiceLoadout = _savedVoices;
  for (const Voices& unsaved : _voices.Own()) Put(_voiceLoadout, unsaved.pawnId, unsaved.slots);
  OnVoicesChanged.Raise();
}

void WardrobeChannel::TakeBackVoices() {
  ShowVoices();
  TellRefusal();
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
