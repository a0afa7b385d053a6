// Matches against a stand-in server in this process, whose other players never keep anybody waiting.
#include "app/benches/pages.h"

#include "app/stand_in/other_player.h"
#include "app/stand_in/stand_in.h"
#include "engine/objects/world.h"
#include "match/companions/intro_bench.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/hand_offs.h"

namespace app {
namespace {

// Sets up the match from the server's side once the game scene is there to hear of it.
struct MatchMaker : engine::Component {
  engine::Sequence Begin(std::string of) {
    co_await engine::NextFrame();  // until the orchestrator listens
    co_await engine::NextFrame();
    StandIn& standIn = StandIn::SignedIn(world());
    OtherPlayer& bob = standIn.AddPlayer("Bob");
    if (of == "versus") {
      standIn.Command("versus Ann Bob bot bot");
      // Bob answers by himself in the matches that Ann plays, so she never waits for him.
      bob.playsByItself = true;
    } else if (of == "watch" || of == "cast") {
      standIn.Command("duel Bob bot");
      standIn.Command(of == "cast" ? "watch Ann Bob caster" : "watch Ann Bob");
      // Here Ann only looks on, so Bob's turns are spread out to leave time to watch them.
      co_await PlayAtLeisure(bob);
    } else {
      bob.playsByItself = true;
      standIn.Command("duel Ann Bob");
    }
  }

  // The wait comes first, which also gives the match time to begin. Whether he is playing is asked
  // again after it, as the match may have ended in those 15 seconds.
  static engine::Sequence PlayAtLeisure(OtherPlayer& player) {
    do {
      co_await engine::RealSeconds(15);
      if (player.isPlaying) player.PlayTurn();
    } while (player.isPlaying);
  }
};

}  // namespace

void ShowOnlineMatch(engine::World& world, const std::string& of) {
  StandIn::SignedIn(world);
  match::GameManager::Instance().Choose(of == "local-versus" ? match::GameMode::TDMultiplayer
                                                             : match::GameMode::Online);
  match::IntroBench::IsSkipped = true;
  world.scenes().Load("Game");
  // This one is played without the server, so nobody has to arrange a match.
  if (of == "local-versus") return;
  engine::Object& object = world.Create("MatchMaker");
  object.SurviveScenes();
  MatchMaker& maker = object.Add<MatchMaker>();
  maker.Start(maker.Begin(of));
}

}  // namespace app
