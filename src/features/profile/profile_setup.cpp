/*
 * Connects the profile to the rest of the program: it registers the components and the screen
 * asset, then hands out the ways in for friends, the menu and replays. Those go through
 * ProfilePage, which is made only when a profile is first opened.
 */
#include "features/features_setup.h"
#include "features/profile/champions/profile_champion_cards.h"
#include "features/profile/champions/profile_champion_detail.h"
#include "features/profile/profile_page.h"
#include "features/profile/profile_phone_layout.h"
#include "features/profile/profile_screen_so.h"
#include "match/orchestration/history/replay_controller.h"
#include "menu/shell/destinations.h"

namespace features {
namespace {

// Windows opened from here always pass true for passThrough, unlike the default of
// ProfilePage::OpenFrom.
struct FromFriends : ProfileEntrance {
  bool IsAvailable() const override { return ProfilePage::IsAvailable(); }
  bool Open(const std::string& userId) override { return ProfilePage::Open(userId); }
  Ref<menu::ExternalSurface> OpenFrom(const std::string& userId, WayBack wayBack) override {
    return ProfilePage::OpenFrom(userId, std::move(wayBack), ProfilePage::Overview, true);
  }
};

}  // namespace

void RegisterProfile() {
  using engine::Register;
  Register<ProfilePageView, ProfilePhoneLayout, HoverReveal, ProfileFormStrip>();
  Register<ProfileKing, ProfileOverview, ProfileIdentity, ProfileRatingGraph>();
  Register<ProfileChampionCards, ProfileCardsFit, ProfileChampionRowView, ProfileCardFlip, ProfileChallengeRowView>();
  Register<ProfileChampionDetail, ProfileCounterCellView>();
  Register<ProfileHistory, ProfileMatchRowView, ProfileMatchDetail, ProfileDetailPawnView, ProfileMomentum>();
  engine::RegisterRecords<ProfileScreenSO>("profile screen", "");

  // Static because Current keeps its address after this function has returned.
  static FromFriends fromFriends;
  ProfileEntrance::Current = &fromFriends;
  menu::Destinations::Fill(menu::Destination::Profile, {.open = &ProfilePage::OpenSelf});
  // Asks anew on each call, so the menu may come into being after this registration.
  match::ReplayController::isMenuReady = [] { return menu::MenuNavigator::Instance() != nullptr; };
  // A function pointer carries no default arguments, so the caller has to name the tab.
  match::ReplayController::openProfile = &ProfilePage::Open;
}

}  // namespace features
