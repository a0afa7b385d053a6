// Who watches: the stands of a tournament game, the crowd of a puzzle, the meadow and its choir.
#include "app/benches/pages.h"

#include "app/stand_in/other_player.h"
#include "app/stand_in/stand_in.h"
#include "match/companions/intro_bench.h"
#include "match/crowds/meadow/prairie_animal_choir.h"
#include "match/orchestration/crowd.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/hand_offs.h"
#include "net/lobby/tournament_channel.h"
#include "net/match/spectator_channel.h"

namespace app {
namespace {

using engine::Seconds, engine::Sequence, match::Crowd;

// Holds the three sequences of this bench; ShowCrowds starts one of them, depending on the text.
struct CrowdsUsher : engine::Component {
  Sequence WatchTournament(bool takesSeat) {
    co_await Seconds(0.1f);  // until the orchestrator listens
    StandIn& standIn = StandIn::SignedIn(world());
    OtherPlayer& bob = standIn.AddPlayer("Bob");
    std::string id = standIn.Command("tournament double");
    // Order counts: Bob enters before the start, and the advance comes last. With an id of "T" the
    // commands are "tournament-enter T Bob", "tournament-start T" and "tournament-advance T 2
    // Bob".
    for (std::string step : {"enter " + id + " Bob", "start " + id, "advance " + id + " 2 Bob"})
      standIn.Command("tournament-" + step);
    bob.network.tournaments.TournamentLobby(id, "U3-1", "ready");
    // Bob is played automatically up to the preparation phase and no further. The second wait then
    // holds until the turn number has passed 0, so that the spectators join a game under way.
    bob.playsByItself = true;
    co_await engine::Until([&bob] { return bob.isPlaying && bob.state->Phase == core::GamePhase::Preparation; });
    bob.playsByItself = false;
    co_await engine::Until([&bob] { return bob.state->TurnNumber > 0; });

    OtherPlayer& cleo = standIn.AddPlayer("Cleo");
    standIn.Command("watch Cleo Bob caster");
    standIn.Command("watch Ann Bob");
    // Gives both spectators time to get in before seats are asked for.
    co_await Seconds(0.5f);
    cleo.network.spectating.SendSpectatorSeat(26);
    if (takesSeat) net::NetworkManager::Instance().spectating.SendSpectatorSeat(5);
    // Has no end: Cleo sends an emote at once and then every four seconds, until the usher itself
    // is gone.
    for (;; co_await Seconds(4)) cleo.network.spectating.SendSpectatorEmote("0");
  }

  Sequence React(bool isWon) {
    co_await Seconds(1);
    if (isWon) TellCrowds(*this, &Crowd::Cheer, 0.6f);
    else TellCrowds(*this, &Crowd::Mourn, 2, 4);
  }

  // The outcome is taken by value, since the sequence uses it a second after the caller's text may
  // be gone.
  Sequence Sing(std::string outcome) {
    co_await Seconds(1);
    if (auto* choir = world().Find<match::PrairieAnimalChoir>()) choir->PlayChoirAlone(std::move(outcome));
  }
};

}  // namespace

void ShowCrowds(engine::World& world, const std::string& of) {
  engine::Object& object = world.Create("CrowdsUsher");
  object.SurviveScenes();
  CrowdsUsher& usher = object.Add<CrowdsUsher>();
  if (of == "won" || of == "lost") {
    // The puzzle bench sets the stage, with its medals for a win or its failure for a loss, and
    // React then moves the crowd to match.
    ShowPuzzlePlay(world, of == "won" ? "medals" : "failed");
    usher.Start(usher.React(of == "won"));
  } else if (of == "meadow" || of.starts_with("choir")) {
    ShowHud(world, "planning");
    // Passes on what follows the space: "choir fail" gives "fail". Without a space, find returns
    // npos, which plus 1 wraps to 0, so the whole word "choir" is passed.
    usher.Start(of == "meadow" ? usher.React(true) : usher.Sing(of.substr(of.find(' ') + 1)));
  } else {
    StandIn::SignedIn(world);
    // The mode is chosen and the intro skipped before the scene loads, so that the game finds both
    // settings when it starts.
    match::GameManager::Instance().Choose(match::GameMode::Online);
    match::IntroBench::IsSkipped = true;
    world.scenes().Load("Game");
    usher.Start(usher.WatchTournament(of == "seated"));
  }
}

}  // namespace app
