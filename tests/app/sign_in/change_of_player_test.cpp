/*
 * Lets several players follow one another on one device and looks for traces that one leaves to
 * the next. The first test plants known traces for Ann, checks that a guest and Bob find none, and
 * that Ann gets hers back. The second knows no traces beforehand: it records the texts, pictures
 * and stored settings that a newcomer meets on a new device, and again after Ann's evening, and
 * compares both. That comparison needs the same time, the same random numbers and the same route
 * in both runs.
 */
#include <cmath>
#include <regex>

#include "app/sign_in/front_door.h"
#include "base/clock.h"
#include "base/files.h"
#include "base/json.h"
#include "base/random.h"
#include "base/storage.h"
#include "content/catalogues.h"
#include "engine/text/text.h"
#include "engine/ui/picture.h"
#include "features/ladder/season_reward_popup.h"
#include "features/news/news_client.h"
#include "features/quests/quest_manager.h"
#include "features/social/friend_request_tracker.h"
#include "features/wardrobe/picker/new_avatar_tracker.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/progress/puzzle_progress.h"
#include "match/orchestration/progress/td_progress.h"
#include "menu/shell/bars/topbar_controller.h"
#include "menu/shell/destinations.h"
#include "menu/shell/navigation/menu_navigator.h"
#include "net/account/device_settings.h"
#include "net/lobby/matchmaking_prefs.h"
#include "net/lobby/tournament_channel.h"
#include "net/social/friends_channel.h"
#include "net/wardrobe/loadout_store.h"
#include "net/wardrobe/ownership.h"
#include "net/wardrobe/wardrobe_channel.h"
#include "ui/escape/escape_router.h"
#include "ui/notice/on_screen.h"

namespace {

// Changes players through the log-out and the sign-in form within one running program, so what
// lives in memory is put to the test as well as what is stored.
struct ThreePlayers : FrontDoor {
  void Leave() {
    menu::TopbarController::LogOut();
    Reach(Page::Login);
  }
  // The remembered address is selected first, so that typing replaces it instead of adding to it.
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
  // Takes the first champion outside the default ones that has a skin besides its default. Skins
  // are compared by address, so the loop needs a reference; a copy would differ from the default
  // skin too.
  for (const content::PawnSO* champion : content::Get().pawns.Champions())
    if (!std::ranges::count(net::LoadoutStore::DefaultChampions, champion->pawnId.Text()))
      for (const content::SkinSO& skin : champion->skinAssets)
        if (&skin != champion->DefaultSkin()) return {champion->pawnId.String(), skin.skinId.String()};
  // Two empty strings mean that the catalogue has no such champion; the test stops on that.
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
  // The grants are made at the server. The game has to learn of them before it can wear them.
  network().ownership.RefreshOwnership();
  Run(0.5);
  loadout().SetKingSkin("roiFantome");
  loadout().SetChampionSkin(champion, skin);
  standIn.Command(R"(push Ann {"type":"rankingResult","seasonRewards":[{"seasonId":"s","rank":1}]})");
  standIn.AddPlayer("Zoe").network.friends.SendFriendRequest(Auth::UserId());
  standIn.Command(R"(push Ann {"type":"questsResult","quests":[{"questKey":"q","progress":1,"target":1}]})");
  Run(0.5);
  // These three must be there before Ann leaves, or their absence afterwards would prove nothing.
  REQUIRE(features::SeasonRewardPopup::Instance().Current());
  REQUIRE(features::FriendRequestTracker::Instance().PendingCount() == 1);
  REQUIRE(features::QuestManager::Instance().HasClaimable());

  Leave();  // over the reward
  // Used for the guest and for Bob. The user id is read at each call, so the stored list of seen
  // avatars is that of whoever is signed in then.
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
  // Bob's choice of ridoz must be judged by his own possessions, not by a list left from the
  // players before him.
  CHECK_FALSE(logged.Has("does not own"));

  Leave();
  Enter("Ann");
  // The king's skin is also in the wardrobe from the server, checked last. The champion's skin is
  // one that the device alone remembers, so it has to survive two other players there.
  CHECK(loadout().GetPersistedKingSkinId() == "roiFantome");
  CHECK(loadout().GetChampionSkin(champion) == skin);
  CHECK(network().wardrobe.CachedCosmetics().kingSkinId == "roiFantome");
}

namespace {

// Somebody who looks at everything that the menu leads to, late on a day on which Ann has played a lot.
struct Newcomer : ThreePlayers {
  using Sights = std::map<std::string, std::set<std::string>>;  // by place

  // Prepares the server alike for both runs, whether or not Ann then plays. What she owns there is
  // thus no difference between them; what differs can come from the device.
  Newcomer() {
    base::StoredSettings().SetText("Quenvale.HiddenChampions", "");  // else the device first hears it with Ann
    standIn.AccountOf("Ann");
    standIn.AddPlayer("Bob").network.tournaments.GetTournaments();  // they are announced when somebody asks
    for (const char* deed : {"grant Ann gold 9000", "grant Ann xp 5000", "grant Ann champion joel", "friends Ann Bob",
                             "grant Ann item roiFantome", "past Ann 12 Bob bot", "sprint Ann 14", "puzzles Ann 2"})
      CHECK(standIn.Command(deed) == "ok");
  }

  // Leaves as many marks on the device as possible: places visited, news seen, a preference,
  // solved puzzles, a finished level and some settings written directly. Ann must be signed in, so
  // that they are hers.
  void PlayAllEvening() {
    Sights ignored;
    LookEverywhere(ignored, "");
    Do("click vs bot");
    features::NewsClient::MarkAllSeen();
    net::MatchmakingPrefs::SetAllowBot(false);
    // The first puzzle of a list is enough to leave progress; empty lists are skipped.
    for (const content::PuzzleListSO& list : content::Get().puzzleLists.lists)
      if (!list.puzzles.empty()) match::PuzzleProgress().SavePuzzleCompleted(list.puzzles[0]->puzzleId.String());
    match::TDProgress().SaveTDLevelCompleted("td-1", match::TDDifficulty::Normal);
    for (const char* key : {"SprintBestScore", "Quenvale.ResolutionSpeedIndex", "quenvale.knows_goal.duel"})
      base::StoredSettings().SetInt(key, 2);
  }

  // First he only wants to play the computer, then as a guest.
  Sights Arrive() {
    // Moves the clock to twenty hours after its start, however much time Ann has used, so both
    // arrivals fall on the same moment.
    clock.Advance(evening - Now());
    Sights sights;
    world().scenes().Load("MainMenu");
    LookEverywhere(sights, "alone: ");
    Do("click Se connecter");
    RunUntil([&] { return world().Find<LoginFlowPanel>(); });
    Run(1.5);
    // A new device opens on the welcome page, one with a past may open on the login page. Both
    // ways lead to the same guest, so the difference is not counted.
    if (flow().pages.IsOn(Page::Welcome)) AskToBeGuest();
    else Do("click loginToGuestLink");
    AcceptTerms();
    LookEverywhere(sights, "as a guest: ");
    // The settings are compared like a place of their own, which finds traces that no page shows.
    for (const auto& [key, value] : Stored()) sights["stored settings"].insert(Steady(key + ": " + value));
    return sights;
  }

  // Walks through the map, the pages and the destinations, and files what is seen under who and
  // where. It begins and ends each look in the menu, so one place cannot colour the next.
  void LookEverywhere(Sights& sights, const std::string& who) {
    ReachMenu();
    Do("move 1,1");  // away from the buildings
    auto look = [&](std::string_view place) {
      // Goes on to the next multiple of five seconds: at 12.3 the rest is 2.3, so 2.7 are added
      // and it is 15. On a multiple it adds the full five.
      clock.Advance(5 - std::fmod(Now(), 5));  // all that counts down says the same
      Run(0.8);
      sights[who + std::string(place)] = Seen();
      GoHome();
    };
    look("map");
    // Pages that are not open are inactive, so they must be included to be found.
    for (menu::AuthoredPage* page : world().All<menu::AuthoredPage>(engine::Inactive::Include)) {
      // Seeded anew before each opening, because the number of random draws made until then may
      // differ between the runs.
      base::SharedRandom() = base::Random(1);  // who walks about in the throne room
      menu::MenuNavigator::Instance()->OpenPage(page->page);
      look(page->page);
    }
    // Goes by the enum's own values, so a new destination is visited without a change here. The
    // result of TryOpen is not used: if one does not open, the screen is recorded as it is.
    for (const base::EnumValue& destination : base::typeOf<menu::Destination>.values()) {
      base::SharedRandom() = base::Random(1);
      menu::Destinations::TryOpen(static_cast<menu::Destination>(destination.value));
      look(destination.name);
    }
  }

 private:
  static constexpr double evening = 1'906'545'600 + 20 * 3600;
  static double Now() { return static_cast<double>(base::UtcMilliseconds()) / 1000; }

  // Without what is another each time.
  static std::string Steady(const std::string& sight) {
    // Guest482 and an id of 32 hexadecimal digits both become *, so that new names and ids do not
    // count as differences.
    static const std::regex ids("[0-9a-f]{32}|Guest[0-9]+");
    return std::regex_replace(sight, ids, "*");
  }

  // A set, so neither the order of drawing nor repeated sights matter. An entry joins the object's
  // path with its text or sprite, which tells the same words in two places apart.
  std::set<std::string> Seen() {
    std::set<std::string> seen;
    for (engine::Graphic* graphic : world().All<engine::Graphic>()) {
      // Skips what is switched off or as good as transparent, by its own colour or by the opacity
      // of its object.
      if (!graphic->isVisible || graphic->color.a < 0.01f || ui::Opacity(graphic->object()) < 0.01f) continue;
      auto* text = engine::As<engine::Text>(graphic);
      auto* picture = engine::As<engine::Picture>(graphic);
      // Text comes first, then a picture that has a sprite; anything else gives an empty string
      // and is left out.
      std::string what = text ? text->text : picture && picture->sprite ? std::string(picture->sprite->Path()) : "";
      // Sparks come and go by the moment, so they would differ without any trace of a player.
      bool glints = what == "rewards/spark";
      if (!what.empty() && !glints) seen.insert(Steady(graphic->object().Path() + ": " + what));
    }
    return seen;
  }

  // All but those of the device and of players who are away.
  static std::map<std::string, std::string> Stored() {
    // The file is read below, not the settings in memory, so pending changes have to be written
    // first.
    base::StoredSettings().Flush();
    std::map<std::string, std::string> stored;
    auto file = base::Json::Parse(base::ReadFile(base::DataFolder() + "/preferences.json").value_or(""));
    REQUIRE(file);
    // Settings of the device are meant to outlast a player, and loadouts are stored for those who
    // are away. Both are matched by the beginning of the key.
    for (const auto& [key, value] : file->Members())
      if (!key.starts_with("quenvale.loadout_of.") &&
          std::ranges::none_of(net::deviceSettings, [&](std::string_view one) { return key.starts_with(one); }))
        stored[key] = value.Write();
    return stored;
  }

  void GoHome() {
    // Windows are closed before pages, then the navigator goes back until it has nowhere left to
    // go.
    ui::EscapeRouter::CloseWindows();
    while (menu::MenuNavigator::Instance()->TryGoBack()) Run(0.3);
    Run(0.3);
  }
};

}  // namespace

TEST_CASE("a newcomer finds what he would on a new device, whoever has played on this one") {
  Newcomer::Sights expected;
  {
    // In a scope of its own, so that this game has ended before the second one starts.
    Newcomer onNewDevice;
    onNewDevice.GoToLogin();
    base::StoredSettings().GiveTo("", net::deviceSettings);  // else what he does alone would be the guest's, too
    expected = onNewDevice.Arrive();
  }
  Newcomer game;
  game.GoToLogin();
  game.SignInAs(app::StandIn::EmailOf("Ann"));
  game.PlayAllEvening();
  game.Leave();
  std::string faults;
  // Compared both ways: what is too much may be a trace of Ann, and what is lacking may be
  // something the device believes to be done already.
  for (const auto& [place, sights] : game.Arrive()) {
    for (const std::string& sight : sights)
      if (!expected[place].contains(sight)) faults += place + " has " + sight + "\n";
    for (const std::string& sight : expected[place])
      if (!sights.contains(sight)) faults += place + " lacks " + sight + "\n";
  }
  // The differences are gathered in one string, so a failure names them together instead of
  // stopping at the first.
  CHECK(faults == "");
}
