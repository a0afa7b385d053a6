// What the processes of these tests are. Run as tests among others they do nothing.
#include <sstream>

#include "account/cognito_auth_service.h"
#include "app/processes/own_process.h"
#include "app/quenvale.h"
#include "base/files.h"
#include "base/json.h"
#include "base/storage.h"
#include "base/text.h"
#include "core/rules/action_validator.h"
#include "engine/app/preloader.h"
#include "engine/app/program.h"
#include "engine/app/scripted_hand.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/screen.h"
#include "engine/graphics/window.h"
#include "engine/text/text.h"
#include "features/tutorials/onboarding/menu_tutorial_controller.h"
#include "match/board/board_grid.h"
#include "match/board/board_renderer.h"
#include "match/companions/intro_bench.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/online/spectating.h"
#include "match/orchestration/planning/turn_planning.h"
#include "menu/draft/draft_panel.h"
#include "menu/shell/menu_slots.h"
#include "net/lobby/lobby_channel.h"
#include "net/network_manager.h"
#include "server/host/host.h"

namespace {

// The two ports of the server, handed from its process to the players' through ports.json in the
// server's folder. Both are 0 until a server has written that file.
struct Ports {
  int game = 0, pool = 0;
  FIELDS(Ports, game, pool)
};

// A missing file is read as an empty object, so both ports stay 0. A server's first start passes
// these zeros on and writes down what its host reports; a restart reads the same numbers again and
// so comes back where the players' settings already point.
Ports PortsIn(const std::filesystem::path& folder) {
  Ports ports;
  base::ParseJson(base::ReadFile(folder / "ports.json").value_or("{}"), ports);
  return ports;
}

class PlayersProgram {
 public:
  // The player's folder must lie directly in the server's, as ports.json is looked for one level
  // up. The server has to have written it by then, or the addresses below are built with port 0.
  explicit PlayersProgram(const std::filesystem::path& folder) {
    Ports ports = PortsIn(folder.parent_path());
    // Set before the settings are fetched, so that the addresses land in this player's own folder
    // and two players don't share them.
    base::SetDataFolder(folder);
    base::Storage& settings = base::StoredSettings();
    settings.SetText("Server.GameUrl", "ws://127.0.0.1:" + std::to_string(ports.game) + "/");
    settings.SetText("Server.PoolUrl", "http://127.0.0.1:" + std::to_string(ports.pool) + "/");
    settings.SetInt("Developer.LocalNetwork", 1);
    settings.Flush();
    engine::Options options{.scene = "SceneConnection", .language = "fr"};
    options.dataFolder = folder;
    options.online = engine::Options::Online::Network;
    engine::Preloader::isOff = true;
    match::IntroBench::IsSkipped = true;
    app::Quenvale().registerAll();
    menu::MenuSlots::Remove(std::string(features::MenuTutorialController::TemplatePath));
    _program = engine::Program::Start(app::Quenvale(), options, engine::Program::Kind::Hidden);
    // Frames run without drawing, which nobody would see. Photograph turns it on for a single
    // frame.
    _program->world().frame().Skip(engine::Step::Draw, true);
  }

  void Frame(double seconds) { _program->Frame(seconds); }

  // The first word picks the answer and the rest is its argument: "shows ADVERSAIRE TROUVÉ"
  // becomes "shows" and "ADVERSAIRE TROUVÉ". A word that is not known here is taken for a question
  // about the match.
  std::string Answer(const std::string& question) {
    std::string word = question.substr(0, question.find(' '));
    // The min matters for questions of one word: "scene" has 5 characters, and substr(6) would
    // throw, while substr(5) gives an empty rest.
    std::string rest = question.substr(std::min(question.size(), word.size() + 1));
    if (word == "do") return Do(rest);
    if (word == "done") return StateOfHand();
    if (word == "shows") return Shows(rest) ? "yes" : "no";
    if (word == "photograph") return Photograph(rest);
    if (word == "scene") return engine::ActiveScene();
    if (word == "name") return account::CognitoAuthService::Username();
    if (word == "online") return net::NetworkManager::Instance().IsConnected() ? "yes" : "no";
    if (word == "drafts") {
      auto* draft = _program->world().Find<menu::DraftPanel>();
      return draft && draft->IsPlayable() ? "yes" : "no";
    }
    if (word == "lobby") {
      const auto& lobby = net::NetworkManager::Instance().lobby.CurrentLobbyState();
      return std::to_string(net::OrEmpty(lobby).players.size());
    }
    return OfMatch(word, rest);
  }

 private:
  // Only starts the script and returns at once; the hand works through it in the frames that
  // follow, and whoever asked finds out with "done" when it has finished.
  std::string Do(const std::string& script) {
    engine::Object& object = _program->world().Create("Hand");
    // A script may click its way into another scene, and the hand has to be there still to carry
    // on.
    object.SurviveScenes();
    _hand = &object.Add<engine::ScriptedHand>();
    _hand->Do(script);
    return "busy";
  }

  // Needs a Do before it. An answer other than "busy" comes once per script, because it also
  // removes the hand.
  std::string StateOfHand() {
    if (!_hand->IsDone()) return "busy";
    // Copied before the object is destroyed, since the fault belongs to the hand.
    std::string fault = _hand->Fault();
    Destroy(_hand->object());
    return fault.empty() ? "done" : fault;
  }

  // A part of a text is enough, but it has to stand within one text object and match in case and
  // accents.
  bool Shows(std::string_view part) {
    return std::ranges::any_of(_program->world().All<engine::Text>(),
                               [part](engine::Text* text) { return text->text.find(part) != part.npos; });
  }

  std::string Photograph(const std::string& file) {
    _program->world().frame().Skip(engine::Step::Draw, false);
    // A frame of zero seconds draws the picture without moving the game on.
    _program->Frame(0);
    engine::WritePng(_program->window().Screenshot(), file);
    _program->world().frame().Skip(engine::Step::Draw, true);
    return file;
  }

  // "watches" and "tile" come before the check for a running match, so a player without one still
  // answers "nobody" to the first. The others say "no match" until there are both a state and an
  // action server.
  std::string OfMatch(const std::string& word, const std::string& rest) {
    match::GameManager& game = match::GameManager::Instance();
    if (word == "watches")
      return game.IsLiveSpectator() ? std::to_string(game.spectating().SpectatorLiveTurnNumber()) : "nobody";
    if (word == "tile") return PlaceOf(game, rest);
    if (!game.CurrentState() || !game.actionServer) return "no match";
    if (word == "turn") return std::to_string(game.CurrentState()->TurnNumber);
    if (word == "plans") return std::to_string(game.PendingActions().size());
    if (word == "ready") return game.TurnSubmitted ? "yes" : "no";
    if (word == "submit") return game.planning().SubmitTurn() ? "done" : "refused";
    if (word == "move") return Move(game) ? "done" : "nobody can move";
    return "unknown";
  }

  // The first champion who can goes to the first tile that he may enter.
  static bool Move(match::GameManager& game) {
    const core::GameState& state = *game.CurrentState();
    for (const core::Pawn* pawn : game.GetLocalPawns())
      for (core::Position step : {core::Position{0, 1}, {1, 0}, {-1, 0}, {0, -1}}) {
        // A pawn at (3, 4) tries (3, 5), (4, 4), (2, 4) and (3, 3), in this order, before the next
        // pawn has its turn.
        core::GameAction move{.PawnId = pawn->Id,
                              .TargetPosition = {pawn->Position.X + step.X, pawn->Position.Y + step.Y}};
        // A new plan for each try, so a refused step leaves nothing behind. What is already
        // pending is not in it either.
        core::Plan plan;
        if (!core::ActionValidator().TryQueue(state, game.localPlayerId, plan, move)) continue;
        // Not waited for, so tests ask for "plans" until the move is counted.
        game.planning().AddActionAsync(move);
        return true;
      }
    return false;
  }

  // Of a tile, as the hand's scripts want it.
  std::string PlaceOf(match::GameManager& game, const std::string& tile) const {
    core::Position position;
    std::istringstream(tile) >> position.X >> position.Y;
    base::Vec2 place = game.board->grid().GridToWorld(position).Flat();
    base::Vec2 pixel = engine::Camera::Main(_program->world())->WorldToScreen(place);
    // The scripts count y from the opposite edge: at a screen height of 1080, a y of 300 becomes
    // 780.
    return base::Format("{0},{1}", base::Round(pixel.x), base::Round(engine::CurrentScreen().size.y - pixel.y));
  }

  std::unique_ptr<engine::Program> _program;
  engine::Ref<engine::ScriptedHand> _hand;
};

}  // namespace

TEST_CASE("own process: server" * doctest::skip()) {
  std::filesystem::path folder = OwnLife::Folder();
  if (folder.empty()) return;
  // Made before the server and its host, so that its fake clock is in place when they are built.
  OwnLife life;
  Ports ports = PortsIn(folder);
  // The store lies in the folder, which outlives the process, so a server started after a kill
  // finds what the last one saved.
  server::Server server({.store = folder / "server.db", .isDev = true, .passwordRounds = 1});
  server::Host host(server, {.game = {.port = ports.game}, .pool = {.port = ports.pool}});
  ports = {host.GamePort(), host.PoolPort()};
  // Written after the host exists, because the ports are asked of it; players started from now on
  // read them.
  base::WriteFile(folder / "ports.json", base::WriteJson(ports));
  life.Live([&](double) { host.Work(std::chrono::milliseconds(1)); },
            [&](const std::string& command) {
              std::string answer = server.Command(command);
              // An answer goes back as one line, so one of several lines is joined with spaces.
              std::ranges::replace(answer, '\n', ' ');
              return answer;
            });
}

TEST_CASE("own process: player" * doctest::skip()) {
  std::filesystem::path folder = OwnLife::Folder();
  if (folder.empty()) return;
  OwnLife life;
  PlayersProgram program(folder);
  life.Live([&](double seconds) { program.Frame(seconds); },
            [&](const std::string& question) { return program.Answer(question); });
}
