#include "app/running_game.h"

#include <filesystem>

#include "app/quenvale.h"
#include "base/random.h"
#include "base/worker.h"
#include "engine/app/preloader.h"
#include "engine/app/scripted_hand.h"
#include "engine/graphics/atlas.h"
#include "engine/graphics/window.h"
#include "engine/text/text.h"
#include "features/tutorials/onboarding/menu_tutorial_controller.h"
#include "match/companions/intro_bench.h"
#include "menu/shell/menu_slots.h"

using namespace engine;

namespace {

// Templates are read for one kind of device.
void ForgetAssets() {
  app::Quenvale().registerAll();
  SetAssetRoots(std::vector(AssetRoots()));
  ProvideAtlases();
}

}  // namespace

RunningGame::RunningGame() : RunningGame(Start()) {}

RunningGame::RunningGame(const Start& start) : _folder(std::filesystem::temp_directory_path() / "quenvale_XXXXXX") {
  // mkdtemp writes the folder's real name over the X's, so it needs the string's own buffer.
  REQUIRE(mkdtemp(_folder.data()));
  // The same seed for each game makes its random draws repeatable.
  base::SharedRandom() = base::Random(1);
  Launch(start);
}

RunningGame::~RunningGame() {
  // The program has to be gone before the folder that it keeps its data in is deleted.
  Kill();
  std::filesystem::remove_all(_folder);
}

void RunningGame::Launch(const Start& start) {
  if (start.isPhone != IsPhone()) ForgetAssets();
  Preloader::isOff = true;  // little is drawn, and it would take most of the time
  bool signsIn = !start.player.empty();
  // With a player to sign in, the program starts on an empty scene, so that the wanted one loads
  // after the sign-in.
  Options options{.scene = signsIn ? "Empty" : start.scene, .isPhone = start.isPhone, .language = start.language};
  options.dataFolder = _folder;
  match::IntroBench::IsSkipped = !start.playsOpenings;
  app::Quenvale().registerAll();
  const std::string onboarding(features::MenuTutorialController::TemplatePath);
  // The slots outlast a single game, so the onboarding that an earlier test added must be taken
  // out again.
  start.showsAround ? menu::MenuSlots::Add(menu::MenuSlot::Overlay, onboarding) : menu::MenuSlots::Remove(onboarding);
  _program = Program::Start(app::Quenvale(), options, Program::Kind::Hidden);
  REQUIRE(_program);
  world().frame().Skip(Step::Draw, true);
  if (signsIn) {
    standIn.SignIn(start.player);
    start.scene.empty() ? world().scenes().Load(0) : world().scenes().Load(start.scene);
    world().scenes().CarryOut();
  }
  Frame();
}

void RunningGame::Kill() { _program.reset(); }

void RunningGame::Frame() {
  clock.Advance(step);
  // Between Kill and the next Launch the server still gets its turns.
  _program ? _program->Frame(step) : standIn.Poll();
}

void RunningGame::Run(double seconds) {
  // Runs whole frames until the time is reached, so 0.3 s at a step of 0.25 makes two frames, or
  // 0.5 s.
  for (double passed = 0; passed < seconds; passed += step) Frame();
}

void RunningGame::RunUntil(const std::function<bool()>& holds, double secondsAtMost, std::source_location where) {
  for (double passed = 0; passed < secondsAtMost; passed += step) {
    if (holds()) return;
    base::WaitForJobs(step);  // while somebody thinks, the game runs no faster than the real time
    Frame();
  }
  constexpr std::size_t lastLines = 3000;
  const std::string& log = logged.Text();
  // Names the caller's line, not this one. The min keeps the start of the cut from going below
  // zero when the log is shorter than 3000 characters.
  FAIL(std::string(where.file_name()) << ":" << where.line() << " waits in vain; the log ends with\n"
                                      << log.substr(log.size() - std::min(log.size(), lastLines)));
}

void RunningGame::Do(const std::string& script) {
  Object& object = world().Create("Hand");
  // A script may lead into another scene and must go on there.
  object.SurviveScenes();
  ScriptedHand& hand = object.Add<ScriptedHand>();
  hand.Do(script);
  while (!hand.IsDone()) Frame();
  // The fault is copied because the hand dies with its object, and the object goes first because a
  // failing REQUIRE throws and would leave it in the world.
  std::string fault = hand.Fault();
  Destroy(object);
  REQUIRE_MESSAGE(fault.empty(), fault);
}

bool RunningGame::Shows(std::string_view part) {
  return std::ranges::any_of(world().All<Text>(), [part](Text* text) { return text->text.find(part) != part.npos; });
}

void RunningGame::Photograph(const std::string& file) {
  // Drawing is switched on for one frame, so that the window has a current picture to save.
  world().frame().Skip(Step::Draw, false);
  Frame();
  WritePng(_program->window().Screenshot(), file);
  world().frame().Skip(Step::Draw, true);
}
