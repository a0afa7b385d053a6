#include "app/menu/in_menu.h"
#include "features/shop/chests/chest_opening_popup.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/hand_offs.h"
#include "menu/shell/scene/draft_intro.h"
#include "net/lobby/draft_channel.h"
#include "net/match/match_channel.h"
#include "net/match/spectator_channel.h"
#include "net/wardrobe/ownership.h"
#include "ui/settings/settings_panel.h"

using match::GameManager, match::HandOffs, menu::MenuState;

namespace {

struct NotedDraft : menu::DraftScreen {
  std::string seat;
  std::function<void()> quit;
  void SetReadOnly(bool, std::int64_t, std::function<void()> onQuit) override { quit = onQuit; }
  void Init(const Draft&, const std::string& localPlayerId, const std::string&, const std::string&,
            const std::string&) override {
    seat = localPlayerId;
  }
  void ApplyDraftState(const Draft&) override {}
  bool IsPlayable() const override { return true; }
  void DebugStartRandomDraft() override { seat = "by chance"; }
};

struct Drafting : InMenu {
  NotedDraft* screen;
  core::GameState state;

  Drafting() {
    step = 0.25;
    engine::Object& root = *controller().handOff->draftSceneRoot;
    root.ClearChildren();
    screen = &root.AddChild("Draft").Add<NotedDraft>();
    state.GameId = "g";
    state.Phase = core::GamePhase::Draft;
    state.Draft = core::DraftState{};
    state.Players.push_back({.Id = "b"});
    state.Players.push_back({.Id = network().UserId()});
  }
  void Begin() { network().match.OnGameStart.Raise("g", {}, state); }
  void Watch() { network().spectating.OnSpectateStart.Raise("g", {"b", "c"}, state, {}); }
  void Complete() { network().draft.OnDraftComplete.Raise(state); }
};

}  // namespace

TEST_CASE("without a server the player plays the computer, leaves by the settings, and signs in again") {
  InMenu game({.player = ""});
  game.Do("click ModeDuel");
  CHECK(game.Shows("Sans serveur"));
  for (int time = 0; time < 2; ++time) {
    game.Do("click Play");
    game.Reach("Game");
    REQUIRE(GameManager::Instance().CurrentState());
    game.Do("key Escape; click leaveButton");
    CHECK(game.Shows("La partie s'arrête là"));
    game.Do("wait 0.6; click leaveButton");
    game.Reach("MainMenu");
  }
  game.Do("click Exit; wait 0.2; click logoutButton");
  game.Reach("SceneConnection");
}

TEST_CASE("an online match is joined, the first as well as the second, and given up with two clicks") {
  InMenu game;
  app::OtherPlayer& bob = game.standIn.AddPlayer("Bob");
  for (int life = 0; life < 2; ++life) {
    game.controller().OnMatchmakingClicked();
    game.Run(0.3);
    CHECK(game.Status() == "En attente d'un adversaire…");
    bob.network.match.JoinGame();
    game.Reach("Game");
    game.RunUntil([] { return GameManager::Instance().IsOnlineDuel(); });
    game.Do("key Escape; click leaveButton");
    CHECK(game.Shows("Ton roi tombe"));
    CHECK(bob.isPlaying);
    game.Do("wait 0.6; click leaveButton; wait 1");
    CHECK(!bob.isPlaying);
    GameManager::Instance().ReturnToMainMenu();
    game.Reach("MainMenu");
  }
}

TEST_CASE("a draft comes after the players' presentation, and its match five seconds after its end") {
  Drafting game;
  game.Begin();
  game.Run(9.5);
  CHECK(game.Sent(R"("draftReady")") == 0);
  game.Run(1.5);
  CHECK(game.Sent(R"("draftReady")") == 1);
  CHECK(game.screen->seat == game.network().UserId());
  CHECK(game.screen->object().Get<engine::Group>()->alpha == 1);
  game.Do("key D+R+A");
  CHECK(game.screen->seat == "by chance");

  game.Complete();
  game.Run(4.5);
  SUBCASE("as planned") {
    game.world().scenes().loaded.Connect([](auto&, auto) { CHECK(GameManager::Instance().IsCurrentGame("g")); });
    game.RunUntil([] { return engine::ActiveScene() == "Game"; }, 1);
  }
  SUBCASE("unless somebody leaves meanwhile") {
    game.network().draft.OnDraftForfeit.Raise({});
    game.Run(1);
    CHECK(engine::ActiveScene() == "MainMenu");
    CHECK(game.Shows("L'adversaire a quitté pendant le draft."));
    CHECK(game.IsActive("statusText"));
    CHECK(!game.IsActive("draftSceneRoot"));
  }
}

TEST_CASE("nothing covers a draft, whose clock runs: windows close, and a closed chest waits") {
  Drafting game;
  game.standIn.Command("grant Ann chest rare");
  game.standIn.Settle();
  game.Run(0.5);
  game.hub().OpenObservatoire();
  ui::SettingsPanel::OfScene()->Open();
  REQUIRE((features::ChestOpeningPopup::IsShowing() && game.IsActive("SettingsPanel")));
  game.Begin();
  game.Run(0.5);
  CHECK_FALSE((features::ChestOpeningPopup::IsShowing() || game.IsActive("SettingsPanel")));
  game.Do("key Escape; wait 0.1");
  CHECK(game.IsActive("SettingsPanel"));  // the page below stays
  game.Do("key Escape; wait 0.1");
  game.network().draft.OnDraftForfeit.Raise({});
  game.Run(0.5);
  CHECK(features::ChestOpeningPopup::IsShowing());
}

TEST_CASE("nor does a purchase whose answer is late") {
  Drafting game;
  game.standIn.Command("fault Ann purchaseResult Hold 1 3000");
  std::string bought = "jiraya";
  SUBCASE("in the shop") { game.Do("click ButtonShop; wait 0.5; click Card_jiraya; wait 0.6; click Buy; wait 0.2"); }
  SUBCASE("in the collection") {
    bought = "jeel";
    game.Do("click ButtonCollection; wait 0.5; click ChampionNavNext; wait 0.5");
    game.Do("click BuyWithGoldButton; wait 0.2; click ConfirmPurchase; wait 0.2");
  }
  game.Begin();
  game.Run(0.5);
  CHECK_FALSE(game.IsActive("ShopPurchase"));
  game.Run(4);
  CHECK(game.Shows("Acheté"));
  CHECK(game.network().ownership.IsPawnOwned(bought));
  CHECK_FALSE((game.Shows("DÉBLOQUÉ") || game.Shows("C'EST À TOI")));
}

TEST_CASE("a resumed draft says that it is ready only if its clock has not started") {
  Drafting game;
  for (std::int64_t deadline : {1, 0}) {
    game.state.Draft.Edit().PhaseDeadlineUtc = deadline;
    HandOffs::Get().PendingDraft = {"g", game.state, true};
    engine::LoadScene("MainMenu");
    game.Run(1);
    CHECK(game.controller().State() == MenuState::Draft);
    CHECK(game.Sent(R"("draftReady")") == (deadline == 0));
  }
}

TEST_CASE("a watched draft shows at once from the first seat, and nothing loads after the spectator has left") {
  Drafting game;
  game.Watch();
  CHECK(game.screen->seat == "b");
  std::string seat;
  CHECK(game.controller().handOff->TryGetDraftSpectate("g", seat));
  CHECK(!game.controller().handOff->TryGetDraftSpectate("other", seat));
  game.Complete();
  game.screen->quit();
  game.Run(6);
  CHECK(engine::ActiveScene() == "MainMenu");
  CHECK(game.controller().State() == MenuState::Default);
  CHECK(game.Sent(R"("draftReady")") == 0);
}

TEST_CASE("of two drafts the one that has come further is shown") {
  using Draft = core::DraftState;
  struct {
    Draft snapshot, cached;
    bool isCachedShown;
  } const cases[] = {
      {{.CurrentPhase = 5}, {.CurrentPhase = 1, .IsComplete = true}, true},
      {{.CurrentPhase = 2}, {.CurrentPhase = 1, .PhaseDeadlineUtc = 9}, false},
      {{.PhaseDeadlineUtc = 9}, {.PhaseDeadlineUtc = 8}, false},
      {{.PhaseDeadlineUtc = 9}, {.PhaseDeadlineUtc = 9}, true},
  };
  for (const auto& one : cases) {
    base::Shared<Draft> snapshot = one.snapshot, cached = one.cached;
    CHECK((menu::DraftIntro::Freshest(snapshot, cached).get() == cached.get()) == one.isCachedShown);
  }
}

TEST_CASE("chords fire once for each press of D, and end matches only while they are planned") {
  InMenu game;
  game.Do("key D+F+G; key D+F+T+B");
  CHECK(game.logged.Has("fin forcée ignorée"));
  CHECK(!game.logged.Has("bot immédiat"));
  engine::Input().Add({.kind = engine::DeviceEvent::KeyDown, .key = engine::Key::D});
  game.Do("key R+A; key T+B");
  CHECK(game.logged.Has("aucun draft en cours"));
  CHECK(!game.logged.Has("bot immédiat"));
}
