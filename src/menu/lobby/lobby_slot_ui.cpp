/*
 * Draws one place of the lobby. Each look starts with Arrange, which switches the parts on or off
 * and resets colours, and then names the player either plainly (ShowPlain) or on his plate
 * (ShowPlate), each hiding what the other shows. Portrait, ridoz and boat come last. Slots are
 * redrawn over and over, so the plate, the showcase and the skeletons are kept and touched only
 * when their content changes.
 */
#include "menu/lobby/lobby_slot_ui.h"

#include "base/maths.h"
#include "base/text.h"
#include "content/catalogues.h"
#include "content/device/art.h"
#include "menu/lobby/identities.h"
#include "menu/lobby/surroundings.h"
#include "menu/shell/destinations.h"
#include "menu/shell/scene/game_scene.h"
#include "net/account/player_profile.h"
#include "net/network_manager.h"
#include "net/wardrobe/loadout_store.h"
#include "ui/loc/loc.h"
#include "ui/rig/animated_splash.h"
#include "ui/rig/boat_ambient_special.h"

namespace menu {
namespace {

using net::LobbyPlayerInfo, net::NetworkManager, ui::Loc;

// Draws each channel 60% of the way to middle grey and makes the colour opaque: 1 becomes 0.7 and
// 0.3 becomes 0.42, so the default red of other players turns into a dull (0.7, 0.42, 0.42).
Color Greyed(Color color) {
  auto grey = [](float channel) { return base::Lerp(channel, 0.5f, 0.6f); };
  return {grey(color.r), grey(color.g), grey(color.b), 1};
}

// What the device knows is newer than what the server has told.
LobbyPlayerInfo AsWornHere(LobbyPlayerInfo player) {
  ui::PlayerLook equipped = EquippedLook();
  // Only the avatar gives way to what the server told; border, name style, plate and companions
  // are replaced even when it sent some.
  if (player.avatarId.empty()) player.avatarId = equipped.avatarId;
  player.borderId = equipped.borderId;
  player.nameStyleId = equipped.nameStyleId;
  player.plateId = equipped.plateId;
  const NetworkManager& network = NetworkManager::Instance();
  player.kingSkinId = network.loadout.GetPersistedKingSkinId();
  player.ridozId = network.loadout.GetPersistedRidozId();
  player.boatId = network.loadout.GetPersistedBoatId();
  return player;
}

}  // namespace

void LobbySlotUI::Created() {
  constexpr float legibleRating = 1.5f;  // on so small a plate
  if (identityBlock) identityBlock->subScale = legibleRating;

  using enum content::CosmeticType;
  for (auto change : {std::pair{buttonChangeRoi, KingSkin}, {buttonChangeRidoz, Ridoz}, {buttonChangeBoat, Boat}})
    WhenClicked(change.first, *this, [cosmetic = change.second] {
      // Looked up at the click, not when the slot is made, so the wardrobe may be hooked in later.
      // Without it, all three buttons lead to the same selection page.
      if (LobbySurroundings::openWardrobe) LobbySurroundings::openWardrobe(cosmetic);
      else Destinations::Open(Destination::RidozSelection);
    });
}

// --- the looks ---

void LobbySlotUI::SetOccupied(const LobbyPlayerInfo& told, bool mayBeRemoved) {
  // The player at this device never counts as absent, whatever the record says; SetLocalPlayer
  // relies on that, as it doesn't fill in the presence.
  bool isLocal = told.userId == OwnUserId(), isAbsent = !told.present && !isLocal;
  LobbyPlayerInfo player = isLocal ? AsWornHere(told) : told;
  Arrange({.changes = isLocal, .remove = mayBeRemoved, .companions = true, .ready = player.isReady},
          isLocal    ? localPlayerColor
          : isAbsent ? Greyed(otherPlayerColor)
                     : otherPlayerColor);
  if (isAbsent) {
    // ShowPlain has to come first: it hides the showcase and the rank, which the next two calls
    // bring back for an absent player.
    ShowPlain(Loc::T("code.lobbypagecontroller.0_de_retour", player.username), player.avatarId, player.borderId);
    ShowShowcase(player.userId);
    ShowRank(player.eloRating);
  } else {
    ShowPlate(player.userId, {player.username, player.avatarId, player.borderId, player.nameStyleId, player.plateId},
              player.eloRating);
  }
  LoadCosmetics(player);
}

void LobbySlotUI::SetLocalPlayer() {
  // Only id, name and rating are needed here: since the id is his own, SetOccupied adds the looks
  // from the device.
  LobbyPlayerInfo player{.userId = OwnUserId(), .username = SignedInName(Loc::T("code.lobbypagecontroller.joueur"))};
  player.eloRating = NetworkManager::Instance().profile.Cached().EloRating;
  SetOccupied(player, false);
}

void LobbySlotUI::SetPracticeBot() {
  // The default parts: a player without companions, buttons or ready mark.
  Arrange({}, otherPlayerColor);
  ShowPlain(Loc::TOr("lobby.practiceBot", "Bot"), "", "");
  LoadKingPortrait(practiceBotKingSkinId);
}

void LobbySlotUI::SetPendingInvite(const PendingLobbyInvites::Entry& entry, const std::string& hostKingSkinId) {
  Arrange({}, emptyColor);
  ShowPlain(entry.username, entry.avatarId, "");
  // The invited player's own king isn't in the entry, so the host's stands in for it, or the one
  // worn on this device if the host's is not given.
  LoadKingPortrait(hostKingSkinId.empty() ? AsWornHere({}).kingSkinId : hostKingSkinId);
  if (!pendingInvite) return;
  // Must follow Arrange, which has just reset the portrait's colour and hidden the invitation's
  // view.
  SetColor(imageRoi, pendingInvite->ghostKingTint);
  SetActive(pendingInvite, true);
  SetText(pendingInvite->statusText, Loc::TOr("social.lobby.pending", "Invitation envoyée"));
  SetText(pendingInvite->cancelLabel, Loc::TOr("social.cancel", "ANNULER"));
  // The id is copied into the handler, because the entry is only borrowed for this call and the
  // click comes later.
  WhenClicked(
      pendingInvite->cancelButton, *this, [id = entry.userId] { PendingLobbyInvites::Cancel(id); }, "cancel");
}

void LobbySlotUI::SetEmpty(bool mayInvite) {
  Arrange({.player = false, .invite = mayInvite}, emptyColor);
  ShowPlain("", "", "");
}

// The plate hides the rank's own place, so the record stands on it, too.
void LobbySlotUI::SetRecord(int wins, int losses) {
  std::string record = base::Format("{0}-{1}", wins, losses);
  SetText(rankNumber, record);
  if (identityBlock) SetText(identityBlock->subText, record);
  // The block now shows something the key doesn't describe. Without this, the next ShowPlate with
  // the same look would skip drawing and leave the record where the rating belongs.
  _plateKey.clear();
}

// Sets every part it governs, on or off, so nothing of the previous look stays behind. The
// invitation is always hidden here; SetPendingInvite shows it again afterwards.
void LobbySlotUI::Arrange(const Parts& parts, Color color) {
  SetActive(topPart, parts.player);
  SetActive(imageRoi, parts.player);
  for (Ref<Button> change : {buttonChangeRoi, buttonChangeRidoz, buttonChangeBoat}) SetActive(change, parts.changes);
  SetActive(buttonRemove, parts.remove);
  SetActive(boatParent, parts.companions);
  SetActive(ridozParent, parts.companions);
  SetActive(readyIndicator, parts.ready);
  SetActive(invitePlayerButton, parts.invite);
  SetActive(pendingInvite, false);
  SetColor(imageRoi, {});
  SetColor(topPartImage, color);
  SetColor(backgroundFrame, color);
}

// --- who it is ---

void LobbySlotUI::ShowPlain(std::string_view name, const std::string& avatarId, const std::string& borderId) {
  SetActive(plateHost, false);
  // Lets go of the player bound before, and of his pin.
  if (plateHover) plateHover->Bind("");
  SetActive(userName, true);
  SetText(userName, name);
  // An empty avatar id hides the badge without trying to load anything; so does an avatar that
  // ShowAvatar can't show.
  SetActive(avatarBadge, !avatarId.empty() && ShowAvatar(avatarBadge, avatarId, borderId));
  SetActive(showcaseHost, false);
  ShowRank(std::nullopt);
}

void LobbySlotUI::ShowRank(std::optional<int> rating) {
  SetActive(rankNumber, rating.has_value());
  SetActive(iconRank, rating.has_value());
  if (rating) SetText(rankNumber, std::to_string(*rating));
}

void LobbySlotUI::ShowShowcase(const std::string& userId) {
  SetActive(showcaseHost, true);
  // Made once and then bound to each new player. The pivot at the bottom middle makes it stand on
  // the host.
  if (!_showcase) _showcase = CreateShowcase(showcaseHost, {0.5f, 0});
  if (_showcase) _showcase->Bind(userId, false);
}

void LobbySlotUI::ShowPlate(const std::string& userId, ui::PlayerLook look, int rating) {
  for (Part carried : {Part(userName), Part(avatarBadge), Part(showcaseHost)}) SetActive(carried, false);
  ShowRank(std::nullopt);
  SetActive(plateHost, true);
  look = Resolved(std::move(look));
  look.sub = Loc::T("intro.versus.elo", rating);
  // Holds all that the block draws, so an equal key means an equal picture and Show is skipped.
  // The rating is in it through the sub line: going from 1200 to 1210 draws the plate again.
  std::string key = base::Format("{0}|{1}|{2}|{3}|{4}|{5}", look.plateId, look.avatarId, look.borderId, look.username,
                                 look.nameStyleId, look.sub);
  if (identityBlock && std::exchange(_plateKey, key) != key) identityBlock->Show(look);
  // Outside the key's test, since two players may share a look but not an id.
  if (plateHover) plateHover->Bind(userId);
}

// --- what he brings along ---

void LobbySlotUI::LoadCosmetics(const LobbyPlayerInfo& player) {
  LoadKingPortrait(player.kingSkinId);
  const content::RidozSO* ridoz = content::Get().ridoz.GetById(player.ridozId);
  // A skeleton comes back only if the item was found, so it can be read here, and only if its
  // asset is new, so the special animations aren't attached again at each redraw.
  if (engine::SkeletonGraphic* skeleton = LoadSkeleton(ridozParent, ridoz))
    ui::BoatAmbientSpecial::AttachRidoz(skeleton, ridoz->lobbyAnimation, AmbientMin, AmbientMax);
  const content::BoatSO* boat = content::Get().boats.GetById(player.boatId);
  if (engine::SkeletonGraphic* skeleton = LoadSkeleton(boatParent, boat))
    ui::BoatAmbientSpecial::Attach(skeleton, boat->lobbyAnimation, AmbientMin, AmbientMax);
}

void LobbySlotUI::LoadKingPortrait(const std::string& skinId) {
  const content::PawnSO* king = content::Get().pawns.kingPawn;
  const content::SkinSO* skin = king ? king->GetSkin(skinId) : nullptr;
  // With an unknown skin the picture that stood there before remains.
  if (!skin) return;
  SetSprite(imageRoi, content::Load(skin->splashArt ? skin->splashArt : skin->portraitBronze));
  ui::AnimatedSplash::Refresh(imageRoi, AmbientMin, AmbientMax);
}

// None also for one that stands there already: it goes on undisturbed.
engine::SkeletonGraphic* LobbySlotUI::LoadSkeleton(Ref<Object> holder, const content::ScenicItem* item) {
  // Searches hidden children as well, since the holder may be switched off. The skeleton must
  // already stand under it; none is made here.
  auto* skeleton = holder && item ? holder->InChildren<engine::SkeletonGraphic>(engine::Inactive::Include) : nullptr;
  Ref<engine::SkeletonAsset> asset = skeleton ? content::Load(item->skeletonDataAsset) : nullptr;
  if (!asset || asset == skeleton->skeleton) return nullptr;
  SetSkeletonData(skeleton, asset, item->lobbyAnimation);
  // The scale is remembered the first time a skeleton gets a new asset, and later ones multiply
  // that. Multiplying the current scale would add up: two items at 1.2 would end at 1.44 instead
  // of 1.2.
  base::Vec3 authored =
      _menuBaseScale.try_emplace(skeleton->TrackedId(), skeleton->transform().LocalScale()).first->second;
  // A scale of zero or less counts as not set and leaves the authored size.
  skeleton->transform().SetLocalScale(authored * (item->lobbyScale > 0 ? item->lobbyScale : 1));
  return skeleton;
}

}  // namespace menu
