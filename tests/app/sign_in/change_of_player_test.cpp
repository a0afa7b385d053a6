#include "app/sign_in/front_door.h"
#include "base/storage.h"
#include "content/catalogues.h"
#include "features/ladder/season_reward_popup.h"
#include "features/quests/quest_manager.h"
#include "features/social/friend_request_tracker.h"
#include "features/wardrobe/picker/new_avatar_tracker.h"
#include "menu/shell/bars/topbar_controller.h"
#include "net/social/friends_channel.h"
#include "net/wardrobe/loadout_store.h"
#include "net/wardrobe/ownership.h"
#include "net/wardrobe/wardrobe_channel.h"

namespace {

struct ThreePlayers : FrontDoor {
  void Leave() {
    menu::TopbarController::LogOut();
    Reach(Page::Login);
  }
  void Enter(const std::string& name) {
    Do("click loginEmail; key LeftControl+A");  // it names who was here last
    SignInAs(app::StandIn::EmailOf(name));
    ReachMenu();
    Run(0.5);
  }
  net::LoadoutStore& loadout() { return network().loadout; }
};

// One who isn't in the throne room, so that only the device knows what he wears.
std::pair<std::string, std::string> SkinOfSomebodyElse() {
  for (const content::PawnSO* champion : content::Get().pawns.Champions())
    if (!std::ranges::count(net::LoadoutStore::DefaultChampions, champion->pawnId.Text()))
      for (const content::SkinSO& skin : champion->skinAssets)
        if (&skin != champion->DefaultSkin()) return {champion->pawnId.String(), skin.skinId.String()};
  return {};
}

}  // namespace

TEST_CASE_FIXTURE(ThreePlayers, "three players in one run find nothing of each other, and all of their own again") {
  standIn.AccountOf("Bob");
  GoToLogin();
  SignInAs(app::StandIn::EmailOf("Ann"));
  ReachMenu();
  auto [champion, skin] = SkinOfSomebodyElse();
  REQUIRE_FALSE(skin.empty());
  for (const std::string& id : {std::string("roiFantome"), skin}) standIn.Command("grant Ann item " + id);
  network().ownership.RefreshOwnership();
  Run(0.5);
  loadout().SetKingSkin("roiFantome");
  loadout().SetChampionSkin(champion, skin);
  standIn.Command(R"(push Ann {"type":"rankingResult","seasonRewards":[{"seasonId":"s","rank":1}]})");
  standIn.AddPlayer("Zoe").network.friends.SendFriendRequest(Auth::UserId());
  standIn.Command(R"(push Ann {"type":"questsResult","quests":[{"questKey":"q","progress":1,"target":1}]})");
  Run(0.5);
  REQUIRE(features::SeasonRewardPopup::Instance().Current());
  REQUIRE(features::FriendRequestTracker::Instance().PendingCount() == 1);
  REQUIRE(features::QuestManager::Instance().HasClaimable());

  Leave();  // over the reward
  auto isClean = [&] {
    CHECK_FALSE(features::SeasonRewardPopup::Instance().Current());
    CHECK(features::FriendRequestTracker::Instance().PendingCount() == 0);
    CHECK_FALSE(features::QuestManager::Instance().HasClaimable());
    CHECK(loadout().GetPersistedKingSkinId() != "roiFantome");
    CHECK(loadout().GetChampionSkin(champion).empty());
    CHECK_FALSE(network().ownership.IsSkinOwned("roiFantome"));
    std::string seen = base::StoredSettings().Text(std::string(features::NewAvatarTracker::KeyPrefix) + Auth::UserId());
    CHECK(seen.find("roiFantome") == std::string::npos);
  };
  Do("click loginToGuestLink");
  AcceptTerms();
  ReachMenu();
  Run(0.5);
  isClean();
  Leave();
  Enter("Bob");
  isClean();
  loadout().SetRidoz("classic");
  Run(0.3);
  CHECK_FALSE(logged.Has("does not own"));

  Leave();
  Enter("Ann");
  CHECK(loadout().GetPersistedKingSkinId() == "roiFantome");
  CHECK(loadout().GetChampionSkin(champion) == skin);
  CHECK(network().wardrobe.CachedCosmetics().kingSkinId == "roiFantome");
}
