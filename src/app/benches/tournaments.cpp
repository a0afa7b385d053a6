// Tournaments on a stand-in, in which the player has come as far as is asked for.
#include "app/benches/pages.h"

#include "app/stand_in/other_player.h"
#include "app/stand_in/stand_in.h"
#include "engine/objects/scenes.h"
#include "features/tournaments/tournament_panel.h"
#include "menu/shell/scene/main_menu_controller.h"
#include "net/lobby/tournament_channel.h"

namespace app {
namespace {

// Waits for the main menu, brings a tournament to the state asked for, then fetches the
// tournaments and opens the panel. Everything after Prepare relies on the _id it stored.
struct TournamentUsher : engine::Component {
  // "PLAN STATE", such as "double running".
  engine::Sequence Show(StandIn* standIn, std::string of) {
    co_await engine::Until([] { return menu::MainMenuController::Instance(); });
    co_await engine::NextFrame();
    _standIn = standIn;
    std::vector<std::string_view> words = base::Split(of, " ");
    // A plan alone means "open": "double" is the same as "double open".
    std::string state(words.size() > 1 ? words[1] : "open");
    // Without any words nothing is prepared, and the list is shown instead of a single tournament.
    if (!of.empty()) Prepare(std::string(words[0]), state);
    // Fetched after Prepare and settled before the panel opens, so that the new tournament is
    // among those it can show.
    net::NetworkManager::Instance().tournaments.GetTournaments();
    standIn->Settle();
    if (of.empty()) features::TournamentPanel::Instance().Show();
    else features::TournamentPanel::Instance().ShowTournament(_id);
    standIn->Settle();
  }

 private:
  // Runs a tournament forward and returns as soon as the wanted state is reached. "running", for
  // instance, enters two bots and Ann, starts, and advances once.
  void Prepare(const std::string& plan, const std::string& state) {
    // The command answers with the id of the new tournament, which Do puts into each later
    // command.
    _id = _standIn->Command("tournament " + plan);
    // Swallows messages to Ann whose windows would cover the panel. The one for the finish is let
    // through for "reward", which is there to show it.
    for (std::string covering : {"tournamentStarted", "levelUp"})
      _standIn->Command("fault Ann " + covering + " Swallow");
    if (state != "reward") _standIn->Command("fault Ann tournamentFinished Swallow");
    Do("enter", "bot 2");
    if (state == "private") Do("password", "sesame");
    if (state == "cancelled") Do("cancel");
    if (state == "open" || state == "private" || state == "cancelled") return;
    if (state == "watch" || state == "cast") return LetBobPlay(state == "cast");
    Do("enter", "Ann");
    if (state == "registered") return;
    Do("start");
    if (state == "running") Do("advance", "1 Ann");
    if (state == "finished" || state == "reward") Do("advance", "20 Ann");
  }

  // Bob plays in Ann's place, so that she can watch, or cast if asked to. She is named caster
  // before the start and is not entered as a player.
  void LetBobPlay(bool annCasts) {
    OtherPlayer& bob = _standIn->AddPlayer("Bob");
    bob.playsByItself = true;
    if (annCasts) Do("caster", "Ann");
    Do("enter", "Bob");
    Do("start");
    // Reports Bob ready in the lobbies U1-1 to U1-4 in turn.
    for (int index = 1; index <= 4; ++index)
      bob.network.tournaments.TournamentLobby(_id, base::Format("U1-{0}", index), "ready");
    _standIn->Settle();
  }

  // Puts the id between the command and its arguments: Do("advance", "1 Ann") sends
  // "tournament-advance", the id, then "1 Ann".
  void Do(const std::string& command, const std::string& more = {}) {
    _standIn->Command("tournament-" + command + " " + _id + " " + more);
  }

  StandIn* _standIn = nullptr;
  std::string _id;
};

}  // namespace

void ShowTournaments(engine::World& world, const std::string& of) {
  StandIn& standIn = StandIn::SignedIn(world);
  engine::Object& object = world.Create("Usher");
  object.SurviveScenes();
  TournamentUsher& usher = object.Add<TournamentUsher>();
  usher.Start(usher.Show(&standIn, of));
  engine::LoadScene("MainMenu");
}

}  // namespace app
