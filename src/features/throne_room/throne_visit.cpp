/*
 * Turns a player's profile into a ThroneVisit and shows the host's card from it. Of copies what
 * the room and card need, so neither goes back to the profile, and ChampionAt and SkinAt answer
 * for slots the profile leaves out. The card is spawned by Show and filled by Init, whose Write
 * builds plate and texts; after that it follows the friends list to decide whether to offer a
 * request.
 */
#include "features/throne_room/throne_visit.h"

#include "base/log.h"
#include "base/text.h"
#include "core/rules/cosmetic_defaults.h"
#include "engine/assets/template.h"
#include "engine/ui/layout.h"
#include "features/profile/profile_champions.h"
#include "features/social/friend_request_tracker.h"
#include "menu/shell/navigation/menu_navigator.h"
#include "menu/shell/scene/game_scene.h"
#include "net/connection/connection.h"
#include "net/network_manager.h"
#include "net/social/friends_channel.h"
#include "net/wardrobe/loadout_store.h"
#include "net/wardrobe/ownership.h"
#include "net/wire/profile_records.h"
#include "ui/identity/plate_composite.h"
#include "ui/identity/plate_view.h"
#include "ui/loc/culture_in_use.h"
#include "ui/loc/keep_translated.h"
#include "ui/loc/loc.h"
#include "ui/motion/canvas_group_fader.h"
#include "ui/sound/ui_sfx.h"

namespace features {

using ui::Loc;

ThroneVisit ThroneVisit::Of(const net::PlayerProfileInfo& profile) {
  net::NetworkManager& network = net::NetworkManager::Instance();
  ThroneVisit visit{.username = profile.username,
                    .kingSkinId = profile.kingSkinId,
                    .ridozId = profile.ridozId,
                    .boatId = profile.boatId,
                    .champions = profile.throneChampions.value_or(std::vector<std::string>()),
                    .skins = profile.throneSkins.value_or(std::vector<std::string>()),
                    .pawns = {profile.unlockedPawns.begin(), profile.unlockedPawns.end()},
                    .items = {profile.unlockedItems.begin(), profile.unlockedItems.end()},
                    .userId = profile.userId,
                    .avatarId = profile.avatarId,
                    .borderId = network.ownership.ResolveBorderId(profile.borderId),
                    .nameStyleId = network.ownership.ResolveNameStyleId(profile.nameStyleId),
                    .plateId = network.ownership.ResolvePlateId(profile.plateId),
                    .level = profile.level,
                    .elo = profile.eloRating};
  // Both numbers come from ProfileChampions and are shown together as owned / total on the card.
  visit.championsOwned = ProfileChampions::CountChampions(profile.unlockedPawns);
  visit.championsTotal = static_cast<int>(ProfileChampions::PlayableChampionIds().size());
  return visit;
}

std::string ThroneVisit::ChampionAt(int slot) const {
  // A slot that is missing or holds an empty string was never set and gets the default champion,
  // while the EmptyThroneSlot mark means nobody and gives "". With champions {"a", ""}, slot 0
  // gives "a" and slots 1 and 2 their defaults.
  bool isSet = slot >= 0 && slot < std::ssize(champions) && !champions[slot].empty();
  if (!isSet) return net::LoadoutStore::DefaultChampionAt(slot);
  return champions[slot] == net::LoadoutStore::EmptyThroneSlot ? "" : champions[slot];
}

// Unlike ChampionAt there is no default: a slot beyond the list gives "".
std::string ThroneVisit::SkinAt(int slot) const { return slot >= 0 && slot < std::ssize(skins) ? skins[slot] : ""; }

bool ThroneVisit::OwnsSkin(const std::string& skinId) const {
  // Default skins count as owned without being listed among the items.
  return core::CosmeticDefaults::IsDefaultSkin(skinId) || items.contains(skinId);
}

ThroneVisitCard* ThroneVisitCard::Show(const ThroneVisit& visit) {
  auto* card = engine::Spawn<ThroneVisitCard>(PrefabPath);
  if (card) card->Init(visit);
  else base::LogError("[ThroneRoom] Vue introuvable : UI/ThroneVisitCard (./play --lint en dit plus).");
  return card;
}

void ThroneVisitCard::Init(const ThroneVisit& visit) {
  _userId = visit.userId;
  // The lambda holds its own copy of visit, because the caller's reference may be gone when Write
  // runs again.
  ui::KeepTranslated(*this, [this, visit] { Write(visit); });
  if (_plate) _plate->Replay(0.1f);
  FriendRequestTracker& friends = FriendRequestTracker::Instance();
  // The button shows for a known user who is not yet a friend. The argument of the event is not
  // used, so the call with 0 below just applies the present state.
  auto offer = [this, &friends](int) { SetActive(addFriendButton, !_userId.empty() && !friends.IsFriend(_userId)); };
  WhileAlive(friends.Changed, offer);
  offer(0);
  Start(ChipsIn());
}

void ThroneVisitCard::Write(const ThroneVisit& visit) {
  BuildPlate(visit);
  // A rating below 1 is shown as "-", not as a number.
  std::string rating = visit.elo < 1 ? "-" : ui::CultureInUse().Number(visit.elo);
  SetText(eloText, Loc::TOr("throne.visit.elo", "<color=#ffe7a3>{0}</color> ELO", rating));
  SetText(collectionText, Loc::TOr("throne.visit.collection", "Collection <color=#ffe7a3>{0} / {1}</color>",
                                   visit.championsOwned, visit.championsTotal));
  SetText(addFriendText, "+ " + Loc::TOr("profile.add_friend", "AJOUTER EN AMI"));
  // The new texts may differ in width, so the chips are laid out again.
  engine::RebuildLayout(chips);
}

void ThroneVisitCard::BuildPlate(const ThroneVisit& visit) {
  if (!plateRoot) return;
  // Write may run more than once, and each run builds a new plate in place of the old one.
  Destroy(_plate);
  std::string level = Loc::TOr("code.profilepart.level_short", "NIV.") + " " + std::to_string(visit.level);
  ui::PlayerLook look{visit.username, visit.avatarId, visit.borderId, visit.nameStyleId, visit.plateId, level};
  Ref<ui::PlateComposite> block = _plate = ui::PlateComposite::Build(plateRoot, look, false, true);
  if (!block) return;
  // Fits the block and its overhang into the width of plateRoot: if the two add up to 600 and the
  // root is 300 wide, the scale is 0.5.
  float scale = plateRoot->transform().Size().x / (ui::PlateView::BlockSize.x + FrameOverhang);
  block->transform().SetPivot({0, 1});
  block->transform().SetAnchors({0, 1}, {0, 1});
  SetScale(block, scale);
  // The block hangs from the top left corner and moves right by the scaled overhang, which leaves
  // room for the frame on that side.
  SetPosition(block, {FrameOverhang * scale, 0});
}

Sequence ThroneVisitCard::ChipsIn() {
  // Hidden before the first wait, so the chips do not show during the delay.
  SetAlpha(chipsGroup, 0);
  co_await engine::RealSeconds(ChipsDelay);
  co_await ui::RealTween(ChipsFade, [this](float part) { SetAlpha(chipsGroup, part); });
}

void ThroneVisitCard::AddFriend() {
  if (_userId.empty()) return;
  if (!menu::IsOnline()) return menu::TellOffline();
  net::NetworkManager& network = net::NetworkManager::Instance();
  network.friends.SendFriendRequest(_userId);
  // Disabled at once so that a second press does not send the request again; a lost connection
  // enables it again.
  SetInteractable(addFriendButton, false);
  WhileAlive(
      network.connection.OnDisconnected, [this] { SetInteractable(addFriendButton, true); }, "request");
  ui::UiSfx::Replace(&ui::Sounds::equip);
}

void ThroneVisitCard::Leave() {
  // Leaves by the navigator's way back; the card itself is destroyed when the room exits.
  if (menu::MenuNavigator* navigator = menu::MenuNavigator::Instance()) navigator->GoBack();
}

}  // namespace features
