/*
 * Shows who a player is and offers what can be done about them: rename, report, befriend or visit.
 * Wire comes first: it stores the shared player pointer and subscribes to changes of friendship,
 * avatar, border and name style. FillIdentity then writes the whole block once a profile is there.
 * Later events redo only their own part through OfferFriendship, ShowAvatar or FillName. Late
 * keeps the rename button at the end of the name.
 */
#include "features/profile/overview/profile_identity.h"

#include "base/date.h"
#include "base/maths.h"
#include "features/profile/profile_champions.h"
#include "features/profile/profile_style.h"
#include "features/social/friend_request_tracker.h"
#include "features/social/moderation/report_target.h"
#include "features/social/moderation/username_change_window.h"
#include "features/throne_room/throne_room_controller.h"
#include "features/wardrobe/picker/new_avatar_tracker.h"
#include "menu/shell/destinations.h"
#include "menu/shell/scene/game_scene.h"
#include "net/account/player_profile.h"
#include "net/network_manager.h"
#include "net/social/friends_channel.h"
#include "net/wardrobe/wardrobe_channel.h"
#include "ui/identity/styled_name.h"
#include "ui/loc/culture_in_use.h"
#include "ui/loc/loc.h"

namespace features {

using net::NetworkManager, ui::Loc;

void ProfileIdentity::Wire(const ShownPlayer& player) {
  // Only the address is kept, so the player must outlive this component. Handlers read it when
  // they run and see its state at that time.
  _player = &player;
  WhenClicked(avatarEditButton, *this, [] { menu::Destinations::TryOpen(menu::Destination::AvatarPicker); });
  if (avatarEditButton) NewAvatarTracker::AttachPip(avatarEditButton, 22, {2, 2}, true, false);
  WhenClicked(renameButton, *this, &UsernameChangeWindow::Open);
  WhenClicked(addFriendButton, *this, &ProfileIdentity::AddFriend);
  WhenClicked(throneRoomButton, *this, &ProfileIdentity::VisitThroneRoom);

  WhileAlive(FriendRequestTracker::Instance().Changed, [this](int) { OfferFriendship(); });
  NetworkManager& network = NetworkManager::Instance();
  // These may fire before a profile has arrived, which is why ShowAvatar and FillName check for
  // one.
  WhileAlive(network.wardrobe.OnAvatarChanged, &ProfileIdentity::ShowAvatar);
  WhileAlive(network.wardrobe.OnBorderChanged, &ProfileIdentity::ShowAvatar);
  WhileAlive(network.wardrobe.OnNameStyleChanged, &ProfileIdentity::FillName);
}

void ProfileIdentity::FillIdentity() {
  // Read without a check: the profile must be set before this is called.
  const net::PlayerProfileInfo& profile = *_player->profile;
  ShowAvatar();
  SetActive(avatarEditButton, profile.isSelf);
  // AddFriend switches the button off after a request, so it has to be freed for the next player
  // shown.
  SetInteractable(addFriendButton, true);
  OfferFriendship();
  SetActive(throneRoomButton, CanVisitThroneRoom());
  SetActive(onlineRoot, !profile.isSelf && profile.online);
  FillName();
  FillLevel(profile);
  SetText(factsText, FactsOf(profile));
}

void ProfileIdentity::FillLevel(const net::PlayerProfileInfo& profile) {
  // No XP left to gain marks the highest level. It also keeps the division below from a zero
  // divisor: 150 of 600 fills the ring to 0.25, the highest level fills it whole.
  bool isHighest = profile.xpForNextLevel <= 0;
  SetText(levelBadgeText, std::to_string(profile.level));
  SetFill(xpRing,
          isHighest ? 1 : base::Clamp01(static_cast<float>(profile.xp) / static_cast<float>(profile.xpForNextLevel)));
  SetText(xpText, isHighest ? Loc::TOr("profile.level_max", "Niveau maximum")
                            : base::Format("{0} · {1} / {2} XP", Loc::TOr("profile.level", "NIVEAU {0}", profile.level),
                                           ProfileStyle::Num(profile.xp), ProfileStyle::Num(profile.xpForNextLevel)));
}

// A fact without data is left out rather than shown as zero. Play time is cut to whole units: 5400
// seconds give 1 h, 1500 give 25 min, and less than a minute gives nothing.
std::string ProfileIdentity::FactsOf(const net::PlayerProfileInfo& profile) {
  constexpr std::int64_t minute = 60, hour = 60 * minute;
  std::vector<std::string> facts;
  if (auto created = base::ParseDate(profile.createdAt))
    facts.push_back(Loc::TOr("profile.fact.member_since", "membre depuis {0}",
                             ui::CultureInUse().Text(base::UtcDate(*created), "MMMM yyyy")));
  if (profile.playSeconds >= hour)
    facts.push_back(Loc::TOr("profile.fact.hours_played", "{0} h de jeu", profile.playSeconds / hour));
  else if (profile.playSeconds >= minute)
    facts.push_back(Loc::TOr("profile.fact.minutes_played", "{0} min de jeu", profile.playSeconds / minute));
  // With no playable champions the line would read "0 / 0", so it is dropped.
  if (std::size_t playable = ProfileChampions::PlayableChampionIds().size())
    facts.push_back(Loc::TOr("profile.fact.champions_owned", "{0} / {1} champions",
                             ProfileChampions::CountChampions(profile.unlockedPawns), playable));
  if (int skins = ProfileChampions::CountSkins(profile.unlockedItems))
    facts.push_back(ui::LocFormat::Plural(skins, "profile.fact.skins_owned"));
  return base::Join(facts, " · ");
}

// --- what the player wears ---

void ProfileIdentity::ShowAvatar() {
  if (_player->profile && avatarImage) avatarImage->Show(_player->AvatarId(), _player->BorderId());
}

void ProfileIdentity::FillName() {
  if (!_player->profile || !usernameText) return;
  SetText(usernameText, _player->profile->username);
  ui::StyledName::Apply(usernameText, _player->NameStyleId(), true);
  SetupNameActions();
}

// --- what can be done ---

void ProfileIdentity::SetupNameActions() {
  // Either the report button or the rename button stands behind the name, and the name's right
  // margin makes room for it.
  constexpr Vec2 leftMiddle{0, 0.5f};
  const net::PlayerProfileInfo& profile = *_player->profile;
  // Only one's own name can be changed, and not by a guest.
  SetActive(renameButton, profile.isSelf && !(NetworkManager::Instance().profile.Cached().IsGuest));

  ReportTarget target = profile.isSelf ? ReportTarget() : ReportTarget::Player(profile.userId, profile.username);
  // The lambda holds its own copy of the target, as it outlives this call.
  auto* report = ReportHoverButton::Attach(usernameText, [target] { return target; }, leftMiddle, leftMiddle, {});
  bool isReportable = report && report->ButtonRect() && target.IsReportable();
  usernameText->isPointerTarget = isReportable;
  Part behindName = isReportable ? Part(report->ButtonRect()) : renameButton;
  // Room is needed only if the button behind the name exists, so the next line can read its size
  // without a check. A width of 40 gives a margin of 40 + 18 = 58.
  bool needsRoom = isReportable || (renameButton && renameButton->object().IsActiveSelf());
  usernameText->margins.right = needsRoom ? behindName->transform().Size().x + MobileReportGap : 0;
  // A button attached for an earlier player may still be following the text, so it is told to stop
  // where this one can't be reported.
  if (isReportable) report->FollowTextEnd(usernameText, MobileReportGap);
  else if (report) report->StopFollow();
}

// The name's width is known only once the page is laid out, and changes with its style.
void ProfileIdentity::Late() {
  if (!IsActive(renameButton) || !usernameText) return;
  Rect label = usernameText->transform().Rect();
  const std::string& name = usernameText->text;
  // The caret after the last character gives the end of the text; subtracting the label's left
  // edge makes it relative to the label.
  float end = name.empty() ? 0 : usernameText->Layout().CaretAt(name.npos).x - label.x;
  // In a label 200 wide, a text ending at 120 puts the button at 136. One running on to 230 is
  // held at 216, so the button can't drift away.
  SetPosition(renameButton, {base::Clamp(end + RenameGap, 0.0f, label.width + RenameGap), 0});
}

void ProfileIdentity::OfferFriendship() {
  // IsOthers is asked first, so the profile's id is read only for another player.
  SetActive(addFriendButton,
            _player->IsOthers() && !FriendRequestTracker::Instance().IsFriend(_player->profile->userId));
}

void ProfileIdentity::AddFriend() {
  if (!_player->IsOthers()) return;
  if (!menu::IsOnline()) return menu::TellOffline();
  NetworkManager::Instance().friends.SendFriendRequest(_player->profile->userId);
  // Switched off at once so that a second click can't send the request again; FillIdentity frees
  // it.
  SetInteractable(addFriendButton, false);
}

// Also needs a throne room in the current scene, so the answer can change while the page is open.
bool ProfileIdentity::CanVisitThroneRoom() const {
  return _player->IsOthers() && _player->profile->throneChampions && ThroneRoomController::FindInScene();
}

void ProfileIdentity::VisitThroneRoom() {
  // Asked again on the click, since the controller found when the button was shown may be gone.
  if (CanVisitThroneRoom()) ThroneRoomController::FindInScene()->VisitThroneRoom(ThroneVisit::Of(*_player->profile));
}

}  // namespace features
