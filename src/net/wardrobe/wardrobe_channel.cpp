/*
 * Keeps what the player wears in layers: what is shown, what the server has confirmed, and the
 * changes still waiting in _looks and _voices. A change is shown at once, stamped with the
 * server's time and queued; the server's answer moves it to the confirmed layer, while a refusal
 * rebuilds the shown layer from the confirmed one. A profile renews the confirmed layer, and each
 * waiting part is then kept or dropped by comparing times. Separately, lobby messages are stored
 * by user and copied into the current lobby before listeners hear of them.
 */
#include "net/wardrobe/wardrobe_channel.h"

#include "content/services.h"
#include "net/connection/dispatcher.h"
#include "net/connection/server_clock.h"
#include "net/lobby/current_lobby.h"

namespace net {
namespace {

// The order must match the FIELDS list of Identity, because KeyOf uses a position in this array as
// an index into the described fields. A new identity part has to be added at the same place in
// both.
constexpr Text Identity::*identityItems[] = {&Identity::avatarId, &Identity::borderId, &Identity::nameStyleId,
                                             &Identity::plateId};

// Only parts that are present overwrite, so an absent part means unchanged and can't be used to
// take something off. Worn {avatar a, border b} with changed {border c} gives {avatar a, border
// c}.
Identity With(Identity worn, const Identity& changed) {
  for (auto item : identityItems)
    if (changed.*item) worn.*item = changed.*item;
  return worn;
}

// What can be chosen by itself. The loadout's parts are named as they are stored.
std::string KeyOf(Text Identity::*item) {
  // For nameStyleId the position is 2, which picks the third described field. A member outside
  // identityItems would give 4, past the end of the fields.
  auto place = std::ranges::find(identityItems, item) - std::begin(identityItems);
  return std::string(Identity::DescribedFields()[static_cast<std::size_t>(place)].name);
}
// The prefix keeps the times of voices apart from those of the other parts, since a profile brings
// them all in one ChosenAt map.
std::string KeyOf(const std::string& pawnId) { return "voices_" + pawnId; }

// A part without a time elsewhere is never replaced; one with a time there but none here always
// is. If both have one, only a strictly later time wins: 1000 here against 1001 there is replaced,
// 1000 against 1000 stays.
bool IsReplaced(const ChosenAt& here, const std::string& key, const ChosenAt& elsewhere) {
  auto mine = here.find(key), other = elsewhere.find(key);
  return other != elsewhere.end() && (mine == here.end() || mine->second < other->second);
}

// A champion without voices has no entry at all, rather than an empty one, so saving no slots
// removes what was there.
void Put(VoiceLoadout& voices, const std::string& pawnId, const VoicesBySlot& slots) {
  if (slots.empty()) voices.erase(pawnId);
  else voices[pawnId] = slots;
}

// King skin, ridoz and boat are taken as told, so a missing value clears them. The four identity
// parts keep their old value when the message leaves them out or sends them empty.
void Dress(LobbyState& lobby, const LobbyCosmeticsUpdated& member) {
  auto player = std::ranges::find(lobby.players, OrEmpty(member.userId), &LobbyPlayerInfo::userId);
  if (player == lobby.players.end()) return;
  player->kingSkinId = OrEmpty(member.kingSkinId);
  player->ridozId = OrEmpty(member.ridozId);
  player->boatId = OrEmpty(member.boatId);
  auto keepUnlessTold = [](std::string& id, const Text& told) { id = UnlessEmpty(told).value_or(id); };
  keepUnlessTold(player->avatarId, member.avatarId);
  keepUnlessTold(player->borderId, member.borderId);
  keepUnlessTold(player->nameStyleId, member.nameStyleId);
  keepUnlessTold(player->plateId, member.plateId);
}

}  // namespace

// Any two looks count as the same, so one waiting look stands for all unsaved changes. Whoever
// sends a look must therefore start from Unsaved() and add to it, or earlier unanswered choices
// would be lost. Voices are the same only for the same pawn, so those of several champions can
// wait side by side.
WardrobeChannel::WardrobeChannel(const Sender& sender, Dispatcher& dispatcher, ScreenHooks& screens,
                                 LoadoutStore& loadout, CurrentLobby& lobby)
    : _sender(sender),
      _screens(screens),
      _loadout(loadout),
      _lobby(lobby),
      _looks(sender, {.send = [this](const Look& look) { SendLook(look); },
                      .isSame = [](auto&, auto&) { return true; },
                      .storedAs = "quenvale.unsaved_look",
                      .sendAgain = [](auto&) { /* once the profile has told what was put on elsewhere */ },
                      .ignored = [this](const Look& look) { TakeBackLook(look); }}),
      _voices(sender, {.send =
                           [&server = sender.server](const Voices& voices) {
                             server.SendMessage("saveVoiceLoadout", {{"pawnId", voices.pawnId},
                                                                     {"voiceSlots", voices.slots},
                                                                     {"chosenAt", voices.chosenAt}});
                           },
                       .isSame = [](auto& one, auto& other) { return one.pawnId == other.pawnId; },
                       .storedAs = "quenvale.unsaved_voices",
                       .sendAgain = [](auto&) { /* with the profile, too */ },
                       .ignored = [this](const Voices&) { TakeBackVoices(); }}) {
  // The insert leaves keys that are already there. If a boat goes from A to B to C before an
  // answer comes, loadout ends with C while before still holds A, which is what a refusal has to
  // bring back.
  _loadout.OnChanged.Connect([this](const LoadoutStore::Choices& choices, const LoadoutStore::Choices& before) {
    Look look = Unsaved();
    look.before.insert(before.begin(), before.end());  // of several changes, what the first one replaced
    for (const auto& [key, id] : choices) {
      look.loadout[key] = id;
      look.chosenAt[key] = ServerClock::NowUtc();
    }
    _looks.Send(std::move(look));
  });
  dispatcher.On<CosmeticsSaved>([this](const CosmeticsSaved&) {
    std::optional<Look> saved = _looks.TakeAnswer();
    // An answer that no waiting look belongs to must not alter the confirmed state.
    if (!saved) return;
    _savedIdentity = With(_savedIdentity, saved->identity);
    _cosmetics = _loadout.Current();
  });
  dispatcher.On<VoiceLoadoutSaved>([this](const VoiceLoadoutSaved& saved) {
    // An empty but present slot map passes this test and removes the champion's entry through Put;
    // only a missing one is ignored.
    if (saved.voicePawnId.empty() || !saved.voiceSlots) return;
    _voices.TakeAnswer([&saved](const Voices& voices) { return voices.pawnId == saved.voicePawnId; });
    // What the server reports is stored, not what was sent. ShowVoices then lays the voices still
    // waiting over it.
    Put(_savedVoices, saved.voicePawnId, *saved.voiceSlots);
    ShowVoices();
  });
  dispatcher.On<LobbyCosmeticsUpdated>([this](const LobbyCosmeticsUpdated& member) { RememberLobbyMember(member); });
}

// The order matters: the server's state is applied first, then the unsaved choices that are still
// the latest go on top. The identity events are left to the caller.
void WardrobeChannel::TakeProfile(const ProfileResult& profile) {
  _savedIdentity = {profile.avatarId, profile.borderId, profile.nameStyleId, profile.plateId};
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
  // An empty emote list alone doesn't tell whether the player emptied his wheel or never chose
  // one. A time stored for the emotes shows that he did choose.
  bool isWheelChosen = !profile.selectedEmoteIds.empty() || profile.chosenAt.contains(LoadoutStore::emotes);
  if (!isWheelChosen) _cosmetics.selectedEmoteIds.reset();  // one that he has emptied stays empty
  if (profile.hasProfile) _loadout.ApplyServerCosmetics(_cosmetics);
  if (!_looks.Own().empty()) PutOnAgain(Unsaved(), profile.chosenAt);
  // Unsaved() is read anew here, because PutOnAgain may have dropped parts that were replaced on
  // another device.
  _identity = With(_savedIdentity, Unsaved().identity);

  // A profile without voices leaves the confirmed ones as they are.
  if (profile.voiceLoadout) {
    _savedVoices = *profile.voiceLoadout;
    std::erase_if(_savedVoices, [](const auto& champion) { return champion.second.empty(); });
  }
  // Voices waiting for pawn p are compared by the time under "voices_p", so a later choice for one
  // champion doesn't affect those for another.
  _voices.SendUnsent([](const Voices&) { return true; },
                     [&](const Voices& one) { return IsReplaced(one.chosenAt, KeyOf(one.pawnId), profile.chosenAt); });
  if (profile.voiceLoadout) ShowVoices();
}

// Before the server has read a change, or its answer has come, the player may have chosen anew on another device. What
// he has put on last stays on.
void WardrobeChannel::PutOnAgain(Look unsaved, const ChosenAt& elsewhere) {
  // Each part is judged by itself: a border chosen later elsewhere is dropped here, while an
  // avatar from the same look can stay on.
  for (auto item : identityItems)
    if (IsReplaced(unsaved.chosenAt, KeyOf(item), elsewhere)) (unsaved.identity.*item).reset();
  std::erase_if(unsaved.loadout, [&](auto& one) { return IsReplaced(unsaved.chosenAt, one.first, elsewhere); });
  _loadout.PutOn(unsaved.loadout);
  // When every part has been replaced there is nothing left to tell the server, so the waiting
  // look is discarded instead of sent empty.
  if (unsaved.loadout.empty() && base::Same(unsaved.identity, Identity())) _looks.ForgetAll();
  else _looks.Send(std::move(unsaved));
}

// Everything is cleared before the first event, so listeners that read back find the empty state.
// The queues of unsaved changes aren't touched here.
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

void WardrobeChannel::SaveAvatar(const std::string& avatarId) { Save(&Identity::avatarId, avatarId, OnAvatarChanged); }
void WardrobeChannel::SaveBorder(const std::string& borderId) { Save(&Identity::borderId, borderId, OnBorderChanged); }
void WardrobeChannel::SaveNameStyle(const std::string& nameStyleId) {
  Save(&Identity::nameStyleId, nameStyleId, OnNameStyleChanged);
}
void WardrobeChannel::SavePlate(const std::string& plateId) { Save(&Identity::plateId, plateId, OnPlateChanged); }

// An empty id is ignored, so an identity part can be exchanged but not removed this way. The
// change is shown and announced before it is sent. The new item joins the waiting look: with an
// unanswered border, saving an avatar sends both, and only the avatar gets a new time.
void WardrobeChannel::Save(Text Identity::*item, const std::string& id, const base::Event<>& changed) {
  if (id.empty()) return;
  _identity.*item = id;
  changed.Raise();
  Look look = Unsaved();
  look.identity.*item = id;
  // The server's clock is used because this time is later compared with times from the player's
  // other devices.
  look.chosenAt[KeyOf(item)] = ServerClock::NowUtc();
  _looks.Send(std::move(look));
}

// Gives a copy, which callers change freely and hand back through Send; an empty look if nothing
// waits.
WardrobeChannel::Look WardrobeChannel::Unsaved() const {
  const Look* unsaved = _looks.Find([](const Look&) { return true; });
  return unsaved ? *unsaved : Look();
}

// The identity holds only the changed parts, whereas the loadout fields are filled from the store
// with the look's choices passed in. The times go along so that a later profile can be compared
// with them.
void WardrobeChannel::SendLook(const Look& look) {
  Cosmetics loadout = _loadout.Current(look.loadout);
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
                                               {"selectedChampionSlotSkins", loadout.selectedChampionSlotSkins},
                                               {"chosenAt", look.chosenAt}});
}

// The server refuses a look for a single thing that the player doesn't own. He may have put it on while nobody knew.
void WardrobeChannel::SanitizeIdentity(const Owns& owns) {
  Look unsaved = Unsaved();
  bool isSound = true;
  for (auto item : identityItems) {
    Text& id = unsaved.identity.*item;
    // Only parts waiting to be saved are tested; what the server has already confirmed is not
    // questioned.
    if (!id || owns(item, *id)) continue;
    id.reset();
    isSound = false;
  }
  if (isSound) return;
  // A dropped part falls back to the confirmed one: with avatar a saved and b waiting but not
  // owned, a is shown again. The rest of the look is sent once more without it.
  _identity = With(_savedIdentity, unsaved.identity);
  _looks.Send(unsaved);
  RaiseIdentity();
}

void WardrobeChannel::RaiseIdentity() {
  for (const base::Event<>* changed : {&OnAvatarChanged, &OnBorderChanged, &OnNameStyleChanged, &OnPlateChanged})
    changed->Raise();
}

void WardrobeChannel::TakeBackLook(const Look& refused) {
  // The whole identity returns to the confirmed one, since a refusal doesn't say which part was at
  // fault. In the loadout the former choices go on first and the server's cosmetics after them, so
  // that the server has the last word where it knows a part.
  _identity = _savedIdentity;
  _loadout.PutOn(refused.before);  // the server doesn't know all of it, nor where he wore nothing
  _loadout.ApplyServerCosmetics(_cosmetics);
  RaiseIdentity();
  // A part may have been accepted, and he may own less than this device thought.
  for (const char* action : {"getProfile", "getInventory"}) _sender.server.SendMessage(action);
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

// No value if either the champion or the slot has no voice line.
Text WardrobeChannel::GetVoiceFor(const std::string& pawnId, const std::string& slotKey) const {
  VoicesBySlot slots = GetVoiceSlots(pawnId);
  auto found = slots.find(slotKey);
  return found == slots.end() ? std::nullopt : Text(found->second);
}

void WardrobeChannel::SaveVoiceSlots(const std::string& pawnId, const VoicesBySlot& slots) {
  if (pawnId.empty()) return;
  VoicesBySlot chosen = slots;
  // Slots without a key or a line are removed first. If none remain, the empty set is still sent,
  // which is how the server learns that the voices were taken off.
  std::erase_if(chosen, [](const auto& slot) { return slot.first.empty() || slot.second.empty(); });
  _voices.Send({.pawnId = pawnId, .slots = chosen, .chosenAt = {{KeyOf(pawnId), ServerClock::NowUtc()}}});
  Put(_voiceLoadout, pawnId, chosen);
  OnVoicesChanged.Raise();
}

// Rebuilding from the confirmed voices makes one method serve for answers, refusals and profiles.
// A waiting choice with no slots hides the champion's confirmed voices until it is answered.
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
  // The entry is replaced as a whole, so a part missing from the message is forgotten here, though
  // Dress keeps it in the lobby. It is stored before the events, so listeners can already look it
  // up.
  if (const std::string& userId = OrEmpty(member.userId); !userId.empty()) {
    _lobbyMembers[userId] = {member.avatarId, member.borderId, member.nameStyleId, member.plateId};
    OnLobbyBorderUpdated.Raise(userId, member.borderId);
    OnLobbyNameStyleUpdated.Raise(userId, member.nameStyleId);
  }
  // The lobby is dressed before the last event, so its listeners see the new looks there. This
  // also happens for a message without a user id.
  if (_lobby.state) Dress(*_lobby.state, member);
  OnLobbyCosmeticsUpdated.Raise(member);
}

const Identity& WardrobeChannel::IdentityOf(const std::string& userId) const {
  // Static, so that the returned reference stays valid for users nobody has heard of. A reference
  // to a known user holds until Forget clears the map.
  static const Identity unknown;
  auto found = _lobbyMembers.find(userId);
  return found == _lobbyMembers.end() ? unknown : found->second;
}

}  // namespace net
