/*
 * Spawns the card from its prefab and fills it from one ThroneVisit: the plate, the rating, the
 * collection and the friend button, after which the chips fade in. Show is the way in, and Init
 * keeps the user id that AddFriend sends later. Leave goes back through the menu's navigator.
 */
#include "features/throne_room/throne_visit_card.h"

#include "base/log.h"
#include "base/text.h"
#include "engine/assets/template.h"
#include "engine/ui/layout.h"
#include "menu/shell/navigation/menu_navigator.h"
#include "net/network_manager.h"
#include "net/social/friends_channel.h"
#include "ui/identity/plate_composite.h"
#include "ui/identity/plate_view.h"
#include "ui/loc/culture_in_use.h"
#include "ui/loc/loc.h"
#include "ui/motion/canvas_group_fader.h"
#include "ui/sound/ui_sfx.h"

namespace features {

using ui::Loc;

// Null when the prefab cannot be spawned, so callers have to check the result.
ThroneVisitCard* ThroneVisitCard::Show(const ThroneVisit& visit) {
  auto* card = engine::Spawn<ThroneVisitCard>(PrefabPath);
  if (card) card->Init(visit);
  else base::LogError("[ThroneRoom] Vue introuvable : UI/ThroneVisitCard (./play --lint en dit plus).");
  return card;
}

void ThroneVisitCard::Init(const ThroneVisit& visit) {
  _userId = visit.userId;
  BuildPlate(visit);
  // A rating below 1 counts as none and shows a dash.
  std::string rating = visit.elo < 1 ? "-" : ui::CultureInUse().Number(visit.elo);
  SetText(eloText, Loc::TOr("throne.visit.elo", "<color=#ffe7a3>{0}</color> ELO", rating));
  SetText(collectionText, Loc::TOr("throne.visit.collection", "Collection <color=#ffe7a3>{0} / {1}</color>",
                                   visit.championsOwned, visit.championsTotal));
  SetText(addFriendText, "+ " + Loc::TOr("profile.add_friend", "AJOUTER EN AMI"));
  // Without a user id there is nobody to send a request to.
  SetActive(addFriendButton, !_userId.empty());
  engine::RebuildLayout(chips);
  Start(ChipsIn());
}

void ThroneVisitCard::BuildPlate(const ThroneVisit& visit) {
  if (!plateRoot) return;
  std::string level = Loc::TOr("code.profilepart.level_short", "NIV.") + " " + std::to_string(visit.level);
  ui::PlayerLook look{visit.username, visit.avatarId, visit.borderId, visit.nameStyleId, visit.plateId, level};
  Ref<ui::PlateComposite> block = ui::PlateComposite::Build(plateRoot, look, false, true);
  if (!block) return;
  // Plate and overhang together fill the root's width. At a scale of 0.5 the block moves 14.5 to
  // the right, which leaves the border its room on the left.
  float scale = plateRoot->transform().Size().x / (ui::PlateView::BlockSize.x + FrameOverhang);
  block->transform().SetPivot({0, 1});
  block->transform().SetAnchors({0, 1}, {0, 1});
  SetScale(block, scale);
  SetPosition(block, {FrameOverhang * scale, 0});
  block->Replay(0.1f);
}

Sequence ThroneVisitCard::ChipsIn() {
  // Hidden before the first wait, or the chips would show for 0.55 seconds and then vanish.
  SetAlpha(chipsGroup, 0);
  co_await engine::RealSeconds(ChipsDelay);
  co_await ui::RealTween(ChipsFade, [this](float part) { SetAlpha(chipsGroup, part); });
}

void ThroneVisitCard::AddFriend() {
  if (_userId.empty()) return;
  net::NetworkManager::Instance().friends.SendFriendRequest(_userId);
  // One request per card: the button stays dead once it is sent.
  SetInteractable(addFriendButton, false);
  ui::UiSfx::Replace(&ui::Sounds::equip);
}

void ThroneVisitCard::Leave() {
  if (menu::MenuNavigator* navigator = menu::MenuNavigator::Instance()) navigator->GoBack();
}

}  // namespace features
