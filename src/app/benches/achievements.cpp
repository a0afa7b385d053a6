// Achievements of players who have come far, on a stand-in server.

#include "app/benches/pages.h"

#include "app/stand_in/other_player.h"
#include "app/stand_in/stand_in.h"
#include "features/achievements/achievement_parts.h"
#include "features/achievements/showcase/player_showcase.h"
#include "features/achievements/toast/achievement_toast.h"
#include "features/profile/profile_page.h"
#include "net/social/profile_channel.h"

namespace app {
namespace {

using namespace features;

// Adjacent literals join into one string, so each piece but the last has to end with a space, or
// two deeds would run together. Some deeds carry a count after "=", others are names alone.
constexpr std::string_view deeds =
    "WELCOME FIRST_GAME LEVEL=31 KTK_PUZZLES=12 KTK_STARS=33 TD_HELL RANKED_WIN=64 RANKED_GAMES=118 STREAK=15 ELO=274 "
    "GOLD_EVOLVE=61 SEASON_GAMES_50 DUELS=340 ORBS=3120 REVIVE=7 JEEL_KILLS=93 JEEL_WINS=12 JEEL_FREEZE_KING "
    "HUZ_KILLS=3 "
    "GOB_BOOM_5 SECRET_BLITZ";

struct AchievementVisitor : Component {
  Sequence Visit(StandIn* standIn, std::string state) {
    co_await engine::Until([] { return menu::MenuNavigator::Instance(); });
    co_await engine::NextFrame();
    OtherPlayer& bob = standIn->AddPlayer("Bob");
    standIn->AccountOf("Cleo");
    net::NetworkManager& own = net::NetworkManager::Instance();
    // Taken away before the deeds are granted, so that the other views are not covered by their
    // toasts.
    if (state != "toast") engine::Destroy(world().Find<AchievementToast>());
    for (std::string player : {"Ann", "Bob"}) standIn->Command("achieve " + player + " " + std::string(deeds));
    own.profiles.SetAchievementDisplay("STREAK_15", {"DUELS", "JEEL_KILLS", "GOB_BOOM_5"});
    bob.network.profiles.SetAchievementDisplay("GOB_BOOM_5", {"TD_HELL", "GOLD_EVOLVE"});
    standIn->Settle();

    if (state == "showcase") ShowBothSizes(own.UserId());
    else if (state == "friend") ProfilePage::Open(bob.UserId(), ProfilePage::Achievements);
    else if (state == "overview") ProfilePage::OpenSelf();
    else if (state != "toast") ProfilePage::Open(own.UserId(), ProfilePage::Achievements);
    standIn->Settle();
  }

  void ShowBothSizes(const std::string& userId) {
    Object& canvas = AddAchievementCanvas(object(), "Showcases", 100);
    // The full showcase comes first, at x = -400 and bound with true; the compact one stands at
    // 400 and is bound with false.
    for (bool compact : {false, true}) {
      match::ShowcasePresenter* showcase = PlayerShowcase::Create(canvas, compact);
      engine::SetPosition(showcase, {compact ? 400.f : -400.f, 0});
      showcase->Bind(userId, !compact);
    }
  }
};

}  // namespace

void ShowAchievements(engine::World& world, const std::string& state) {
  StandIn& standIn = StandIn::SignedIn(world);
  Object& object = world.Create("Visitor");
  // The visit starts before the menu's scene is loaded, so its object must outlive the change of
  // scene for the waiting sequence to go on.
  object.SurviveScenes();
  AchievementVisitor& visitor = object.Add<AchievementVisitor>();
  visitor.Start(visitor.Visit(&standIn, state));
  engine::LoadScene("MainMenu");
}

}  // namespace app
