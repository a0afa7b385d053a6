/*
 * Builds the scene "Game" for a test and lets the test drive it by time, server messages and
 * mouse. The constructor only registers how the scene is built; a solo start loads it directly,
 * while the online starts send a message and wait for the intro to appear. Begin does that waiting
 * and notes the moment from which RunTo counts. Say feeds messages in, and Sent counts what has
 * come out. The mouse methods run frames of their own, so they too move the clock on.
 */
#include "match/intro/opening.h"

#include "content/catalogues.h"
#include "engine/graphics/box_collider.h"
#include "engine/graphics/camera.h"
#include "engine/ui/devices.h"
#include "match/board/table.h"
#include "match/input/player_input_controller.h"
#include "match/intro/game_intro_controller.h"
#include "match/orchestration/online/online_match.h"
#include "match/orchestration/solo/game_bootstrapper.h"
#include "net/match/match_channel.h"
#include "net/wire/match_records.h"

using namespace engine;

namespace {

// Runs a test's own function when the component starts, where the bootstrapper would otherwise
// begin a match. The function must not be empty, since calling an empty one throws; the scene adds
// this component only when there is one.
struct Starter : Component {
  std::function<void()> start;
  void Started() override { start(); }
};

// The state the server holds: "you" and "me", each with a king and one shark on the first spawn
// position of their slot. The local player "me" has slot 1.
core::GameState Duel() {
  const content::MapData& map = *content::Get().FindMap("Map_1v1");
  const content::PawnDatabase& pawns = content::Get().pawns;
  core::GameState state;
  state.GameId = "g";
  state.Phase = core::GamePhase::Preparation;
  state.Map = map.ToMapDefinition();
  state.Players = {{.Id = "you", .Name = "You"}, {.Id = "me", .Name = "Me", .TeamId = 1, .SlotIndex = 1}};
  for (const core::Player& player : state.Players) {
    state.Pawns.push_back(pawns.CreateKing(player.Id, map.GetKingSpawnPosition(player.SlotIndex)));
    state.Pawns.push_back(*pawns.CreatePawn("shark", player.Id, map.GetPawnSpawnPositions(player.SlotIndex)[0]));
  }
  return state;
}

// To the component's own pace, at which its acts can be told apart.
void SlowDown(match::GameIntroController& intro) {
  using Intro = match::GameIntroController;
  // A fresh component carries the default times from the code. They replace those from the loaded
  // asset, and the seconds named in the tests rest on them.
  const Intro usual;
  for (auto seconds : std::initializer_list<float Intro::*>{
           &Intro::nameStartDelay, &Intro::localBoatOffsetFromNames, &Intro::boatArrivalDuration,
           &Intro::boatFadeInDuration, &Intro::boatArriveAnimationDelay, &Intro::pawnSpawnDelayAfterJump,
           &Intro::pawnSpawnStagger, &Intro::fadeInDelay, &Intro::pawnFadeInDuration, &Intro::sortingLerpDelay,
           &Intro::pawnSpawnSortingLerpDuration, &Intro::ridozBetweenDelay, &Intro::ridozEmoteDelay,
           &Intro::minDelayBeforeHud, &Intro::hudFadeInDuration})
    intro.*seconds = usual.*seconds;
}

}  // namespace

Opening::Opening() {
  SetUpMatchAssets();
  Input().ReleaseAll();
  Input().Add({.kind = DeviceEvent::Move, .position = {1270, 710}});
  state = Duel();
  // The function runs when the scene is loaded, not here, so it sees _start as StartSolo has left
  // it. Until then hud is empty.
  world.scenes().Add("Game", [this](World& built) {
    for (auto path : {"match/board", "match/camera", "companions/companions"}) REQUIRE(Spawn(path));
    built.Create("Input").Add<match::PlayerInputController>();
    hud = built.Create("Hud").Add<Group>();
    auto& intro = *Spawn<match::GameIntroController>("intro/intro");
    intro.gameHUDCanvasGroup = hud;
    SlowDown(intro);
    if (_start) built.Create("Starter").Add<Starter>().start = _start;
    else built.Create("Bootstrapper").Add<match::GameBootstrapper>();
  });
  game = &match::GameManager::Instance();
  Run(step);  // it listens
}

Opening::~Opening() {
  loadout.SetEmoteWheel({});
  loadout.SetStartEmote("");
  using enum net::AutoEmoteTrigger;
  // Duel is the trigger here: the local using enum hides the function of the same name above.
  for (auto trigger : {Death, Duel, Kill}) loadout.SetAutoEmoteId(trigger, "");
}

// Steps until the intro exists, for at most 100 frames or 5 seconds, and shows the server's log if
// it never comes. Two more frames pass before second 0 is noted.
void Opening::Begin() {
  for (int frames = 0; !world.Find<match::GameIntroController>(); ++frames) {
    REQUIRE_MESSAGE(frames < 100, server.logged.Text());
    Run(step);
  }
  Run(2 * step);
  _began = world.clock().time;
}

void Opening::StartSolo(const std::function<void()>& startInstead) {
  // Stored before the load, because the scene's builder reads it to choose between Starter and
  // bootstrapper.
  _start = startInstead;
  world.scenes().Load("Game");
  Begin();
}

// Returns bare keys without braces or a closing comma; Say adds the braces, and callers who append
// more begin with a comma. The state is written as it is at this moment.
std::string Opening::Sides() const {
  return R"("playerIds":["you","me"],"player1Username":"You","player2Username":"Me","state":)" + base::WriteJson(state);
}

void Opening::StartOnline() {
  Say("gameStart", Sides());
  Begin();
}

void Opening::Resume(int turn) {
  state.TurnNumber = turn;
  // The order is that of a real exchange: the request, the server's answer, then the game resumed
  // with the same state.
  server.network->match.ResumeGame();
  Say("gameResume", Sides() + R"(,"found":true)");
  game->online().ResumeOnlineGame({{.gameId = "g", .state = state}});
  Begin();
}

void Opening::Watch(int turn, const std::string& clock) {
  state.TurnNumber = turn;
  // The clock follows a comma, so it has to be a complete key with its value; an empty one would
  // break the JSON.
  Say("spectateStart", Sides() + R"(,"slot0PlayerId":"you",)" + clock);
  Begin();
}

void Opening::Run(float seconds) {
  // Rounds to whole frames: 0.7 seconds are 14 frames, and 0.02 seconds are none.
  for (long frames = std::lround(seconds / step); frames > 0; --frames) world.RunFrame(step);
}

// Measured from the clock each time, so roundings do not add up. From second 17, RunTo(18.5) runs
// 30 frames; a time already past runs none.
void Opening::RunTo(float seconds) { Run(static_cast<float>(_began + seconds - world.clock().time)); }

void Opening::Say(const std::string& type, const std::string& keys) {
  server.Hear("{\"type\":\"" + type + "\",\"gameId\":\"g\"," + keys + "}");
}

void Opening::HearEmote(const std::string& id, const std::string& sender) {
  Say("opponentEmote", "\"emoteId\":\"" + id + "\",\"senderPlayerId\":\"" + sender + "\"");
}

int Opening::Sent(std::string_view part) {
  // Adds the new output to what was kept, so that each count covers the whole scene. A text with
  // two matches splits into three pieces, hence the 1 taken off.
  _sent += server.Sent();
  return static_cast<int>(base::Split(_sent, part).size()) - 1;
}

void Opening::Point(Vec2 pixel) {
  Input().Add({.kind = DeviceEvent::Move, .position = pixel});
  Run(step);
}

void Opening::Press(Vec2 pixel) {
  // The move gets a frame of its own before the button goes down.
  Point(pixel);
  Input().Add({.kind = DeviceEvent::Down, .position = pixel});
  Run(step);
}

void Opening::Release(Vec2 pixel) {
  // No move is sent first, so a drag needs a Point to its goal before this.
  Input().Add({.kind = DeviceEvent::Up, .position = pixel});
  Run(step);
}

void Opening::Click(Vec2 pixel) {
  Press(pixel);
  Release(pixel);
}

Vec2 Opening::PixelOf(Part thing) {
  const auto* box = thing->Get<BoxCollider>();
  return Camera::Main(world)->WorldToScreen(box ? box->WorldBounds().Center()
                                                : thing->transform().Position().Flat() + Vec2{0, 0.5f});
}

std::string Opening::Playing(Part figure) {
  // Inactive figures count too, but there has to be one: the result of the search is used
  // unchecked.
  return std::string(figure->InChildren<SkeletonGraphic>(Inactive::Include)->Animation());
}

std::string Opening::Bubble(Part mascot) {
  std::string shown;
  for (const Slot& slot :
       mascot->Find("parentEmoteTransform")->InChildren<SkeletonGraphic>(Inactive::Include)->Pose()->Slots())
    if (slot.attachment) shown += slot.attachment->name;
  return shown;
}
