#include "app/running_game.h"
#include "match/board/parts/orb_controller.h"
#include "match/companions/mascots/ridoz_manager.h"
#include "match/intro/game_intro_controller.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/planning/turn_planning.h"
#include "match/versus/intro_versus.h"
#include "net/match/match_channel.h"
#include "net/match/spectator_channel.h"

using namespace match;

// Bob and Cleo, whom everybody may watch.
static std::pair<app::OtherPlayer&, app::OtherPlayer&> StartDuelOfOthers(RunningGame& game) {
  // Both must have joined before the stands are opened, and Settle lets the server work that off
  // before anybody asks to watch.
  game.step = 0.1;
  app::OtherPlayer &bob = game.standIn.AddPlayer("Bob"), &cleo = game.standIn.AddPlayer("Cleo");
  bob.network.match.JoinGame();
  cleo.network.match.JoinGame();
  game.standIn.Command("stands open");
  game.standIn.Settle();
  return {bob, cleo};
}

TEST_CASE("an online duel opens, its clock starts only then, and the players greet each other") {
  RunningGame game({.scene = "Game", .playsOpenings = true});
  game.step = 0.1;
  app::OtherPlayer& bob = game.standIn.AddPlayer("Bob");
  std::string heard;
  base::Connection listening = bob.network.match.OnOpponentEmote.Connect([&](const net::Text& id, const std::string&) {
    // Ids that begin with two underscores are left out, so that `heard` holds just the emotes
    // picked by clicks.
    if (!id->starts_with("__")) heard += *id;
  });
  bob.network.match.JoinGame();
  game.network().match.JoinGame();
  game.RunUntil([&] { return GameManager::Instance().IsOnlineDuel() && IntroVersus::Running(); });
  CHECK(game.Shows("Bob"));
  game.Run(5);
  // Five seconds in, the opening still plays and the server must not have been told to start the
  // clock.
  CHECK_FALSE(game.logged.Has("gameReady"));
  game.RunUntil([&] { return !game.world().Find<GameIntroController>()->IsPlaying(); }, 6);  // nobody likes to wait
  CHECK(game.logged.Has(R"("type":"gameReady")"));
  CHECK(game.Shows("PHASE DE PRÉPARATION"));
  std::vector<OrbController*> orbs = game.world().All<OrbController>();
  CHECK_FALSE(orbs.empty());
  for (OrbController* orb : orbs) CHECK(orb->TextColor().a == 1);  // each says what it is worth

  game.Run(5);  // for the mascots' own greetings
  // Scripts find their target by name, so the own mascot gets one that nothing else bears.
  game.world().Find<RidozManager>()->MascotOf(true)->object().Rename("OwnMascot");
  game.Do("click OwnMascot; wait 0.5; click iconImage; wait 0.3");
  CHECK(heard == "0");
  bob.network.match.SendEmote("0");
  game.Run(0.5);
  CHECK(game.world().Find<RidozManager>()->MascotOf(false)->IsPlayingEmote());

  game.standIn.Command("end Ann win");
  game.Run(10);
  GameManager::Instance().ReturnToMainMenu();
  game.Run(2);
  // A solo match after an online one: Bob's emote must not move the computer's mascot, and Ann's
  // must not reach Bob, so `heard` stays "0" and doesn't become "00".
  GameManager::Instance().Begin(GameMode::Solo);  // where the computer isn't Bob
  game.Run(16);
  bob.network.match.SendEmote("0");
  game.world().Find<RidozManager>()->MascotOf(true)->object().Rename("OwnMascot");
  game.Do("click OwnMascot; wait 0.5; click iconImage; wait 0.3");
  CHECK(game.world().Find<RidozManager>()->MascotOf(true)->IsPlayingEmote());
  CHECK_FALSE(game.world().Find<RidozManager>()->MascotOf(false)->IsPlayingEmote());
  CHECK(heard == "0");
}

TEST_CASE("who watches sees which player is ready, also after having come later or seen the last turn longer") {
  RunningGame game({.scene = "MainMenu"});
  auto [bob, cleo] = StartDuelOfOthers(game);
  // Cleo is ready before the spectator arrives, so the mark has to come from the state that he is
  // given on joining.
  cleo.Submit();
  game.network().spectating.SpectateGame(cleo.UserId());
  auto isCleoReady = [&] {
    // The mark doesn't exist until the board is loaded, hence the test for null.
    const engine::Object* mark = game.world().FindObject("redReady");
    return mark && mark->IsActive();
  };
  game.RunUntil(isCleoReady, 5);
  bob.Submit();
  game.RunUntil([] { return GameManager::Instance().IsResolving; });
  // Cleo has already planned the next turn while the spectator still sees the last one resolved.
  // Her mark must wait for the end of that, and then appear within a second.
  cleo.Submit();
  game.Run(0.5);
  CHECK_FALSE(isCleoReady());
  game.RunUntil([] { return !GameManager::Instance().IsResolving; });
  game.RunUntil(isCleoReady, 1);
}

TEST_CASE("who comes to watch in the first turn sees it played after the opening") {
  RunningGame game({.scene = "MainMenu", .playsOpenings = true});
  auto [bob, cleo] = StartDuelOfOthers(game);
  game.network().spectating.SpectateGame(cleo.UserId());
  game.standIn.Settle();
  // doctest runs the whole case anew for each subcase. This one is empty, so the turn is submitted
  // right after the request to watch.
  SUBCASE("one that ends before the board stands") {}
  SUBCASE("one that ends during the opening") { game.RunUntil(&IntroVersus::Running); }
  bob.Submit();
  cleo.Submit();
  game.RunUntil([] { return GameManager::Instance().IsResolving; });
  CHECK_FALSE(game.world().Find<GameIntroController>()->IsPlaying());
}

TEST_CASE("who comes back into a tower defence goes on without a second opening") {
  RunningGame game({.playsOpenings = true});
  game.step = 0.1;
  game.standIn.Command("versus Ann bot");
  auto isOpen = [&] {
    auto* opening = game.world().Find<GameIntroController>();
    return opening && !opening->IsPlaying() && GameManager::Instance().actionServer;
  };
  game.RunUntil(isOpen);
  // The connection breaks at the turn's result, so the client has to come back and catch up to
  // reach turn 1.
  game.standIn.Command("fault Ann tdMultiTurnResult Reset");
  GameManager::Instance().planning().SubmitTurn();
  game.RunUntil([] { return GameManager::Instance().CurrentState()->TurnNumber == 1; });
  // Long enough for a second opening to have begun, which isOpen would then notice.
  game.Run(1.5);
  CHECK(isOpen());
}
