/*
 * Carries out what the arguments ask for and turns the outcome into an exit code. PlayAs picks the
 * mode; pictures and the linting of a screen share UnseenGame, which drives a Program frame by
 * frame with a fake clock, a fixed step and a seeded random source. A game in a window leaves its
 * loop to Program::Run instead. Faults in the arguments travel as UsageFault up to Play.
 */
#include <cstdio>

#include "base/clock.h"
#include "base/log.h"
#include "base/random.h"
#include "base/text.h"
#include "engine/app/lint_rules.h"
#include "engine/app/looking.h"
#include "engine/app/preloader.h"
#include "engine/app/program.h"
#include "engine/app/scripted_hand.h"
#include "engine/assets/authored_place.h"
#include "engine/graphics/texture_memory.h"
#include "engine/graphics/window.h"

namespace engine {
namespace {

constexpr double step = 1.0 / 60;
constexpr std::int64_t momentOfPictures = 1'906'545'600'000;  // noon of a day in June, the same in all pictures

ScriptedHand& AddHand(World& world) {
  Object& object = world.Create("Hand");
  object.SurviveScenes();
  return object.Add<ScriptedHand>();
}

// Nothing is fetched for frames that nobody sees, and the one that is kept waits for all.
struct OnlyLastFrame {
  // The switch is global, so it is turned back when this goes out of scope, even if a script
  // throws.
  OnlyLastFrame() { Preloader::isOff = true; }
  ~OnlyLastFrame() { Preloader::isOff = false; }
  TextureMemory::Keeping exactly;
};

// The game without a display: its time runs as fast as it can, and is the same every time.
class UnseenGame {
 public:
  // The language and the random seed are settled before Program::Start, because the first scene is
  // already built in there and may use both.
  UnseenGame(const Game& game, Options options, Program::Kind kind = Program::Kind::Hidden)
      : _options(std::move(options)) {
    if (_options.language.empty()) _options.language = game.language;
    base::SharedRandom() = base::Random(1);
    _program = Program::Start(game, _options, kind);
  }

  Program* Get() { return _program.get(); }  // none without a window

  // Get() must have given a program before this is called. Drawing is skipped throughout, and the
  // caller has to turn it on again for a frame it wants to see.
  std::string PlayOut() {  // what the actions and the wait after them say; gives the fault that ended them
    _program->world().frame().Skip(Step::Draw, true);
    ScriptedHand& hand = AddHand(_program->world());
    hand.Do(_options.actions);
    while (!hand.IsDone()) Pass();
    // Starts at one step because the caller adds a last pass for the picture: half a second is
    // about 29 passes here and the thirtieth in TakePicture.
    for (double passed = step; passed < _options.seconds; passed += step) Pass();
    return hand.Fault();
  }

  void Pass() {
    _clock.Advance(step);
    _program->Frame(step);
  }

 private:
  // Declared before the program, so the clock is there when the program starts and goes away after
  // it.
  base::FakeClock _clock{momentOfPictures};
  Options _options;
  std::unique_ptr<Program> _program;
};

// A script that fails still leaves a picture of the moment it stopped at, but the exit code is
// then 1. WritePng stands first in the condition for that reason: the other way round a fault
// would keep the file from being written.
int TakePicture(const Game& game, const Options& options) {
  UnseenGame unseen(game, options);
  if (!unseen.Get()) return 1;
  OnlyLastFrame pictures;
  std::string fault = unseen.PlayOut();
  unseen.Get()->world().frame().Skip(Step::Draw, false);
  unseen.Pass();
  if (!fault.empty()) base::LogError(fault);  // the picture tells more
  return WritePng(unseen.Get()->window().Screenshot(), options.shot) && fault.empty() ? 0 : 1;
}

// The count goes to stderr, so stdout holds nothing but the faults and can be piped on.
int Tell(std::size_t faults) {
  std::string count = faults == 0 ? "No faults" : faults == 1 ? "1 fault" : base::Format("{0} faults", faults);
  std::fprintf(stderr, "%s\n", count.c_str());
  return faults ? 1 : 0;
}

// Unlike in TakePicture, a script that fails ends the run: the screen it should have led to was
// not reached, and its faults would be those of another one.
int LintScreen(const Game& game, const Options& options) {
  // Set before the start, so that it already holds while the first scene is built.
  AuthoredPlace::isNoted = true;
  UnseenGame unseen(game, options, Program::Kind::Undrawn);
  if (!unseen.Get()) return 2;
  Preloader::isOff = true;
  if (std::string fault = unseen.PlayOut(); !fault.empty()) throw UsageFault(fault);
  std::vector<std::string> faults = game.findFaultsOnScreen(unseen.Get()->world());
  for (const std::string& fault : faults) std::puts(fault.c_str());
  return Tell(faults.size());
}

// Works without a Program or a window. An unknown subject is refused before anything is
// registered, as it would otherwise match no linter and pass for "No faults".
int Lint(const Game& game, const Options& options) {
  std::string_view subject = options.lintOf;
  if (!subject.empty() && std::ranges::count(game.linters, subject, &Linting::subject) == 0)
    throw UsageFault(base::Format("There is no linter for {0}", subject));
  base::PrintInfo(false);
  SetPhone(options.isPhone);
  game.registerAll();
  AddLintRules();
  std::size_t count = 0;
  auto tell = [&count](const std::vector<std::string>& faults) {
    for (const std::string& fault : faults) std::puts(fault.c_str());
    count += faults.size();
  };
  if (game.findUnreadable) tell(game.findUnreadable());
  // Files that can't be read end the run here, before the linters get to work on them.
  if (count > 0) return Tell(count);
  // Without a subject the slow linters are left out; naming one runs it however long it takes.
  for (const Linting& linter : game.linters)
    if (subject.empty() ? !linter.takesMinutes : subject == linter.subject) tell(linter.findFaults());
  return Tell(count);
}

int Measure(const Bench& bench) {
  Figures figures;
  bench.measure(figures);
  return 0;
}

int PlayInWindow(const Game& game, const Options& options) {
  auto program = Program::Start(game, options, Program::Kind::Seen);
  if (!program) {
    std::fputs("To look at a screen without a display: ./play --shot FILE.png\n", stderr);
    return 1;
  }
  if (!options.actions.empty()) AddHand(program->world()).Do(options.actions);
  program->Run();
  return 0;
}

// The order decides when several options are given: help comes before lint, lint before the list,
// and a picture before a bench. So a bench together with a file for a picture is drawn, not
// measured.
int PlayAs(const Game& game, const Options& options) {
  if (options.help) return std::fputs(Usage().c_str(), stdout), 0;
  if (options.lint) return options.NamesScreen() ? LintScreen(game, options) : Lint(game, options);
  if (options.list) {
    game.registerAll();
    return std::fputs(ListAll(game).c_str(), stdout), 0;
  }
  if (!options.shot.empty()) return TakePicture(game, options);
  // A bench without a measure function is something to look at and falls through to the window.
  if (!options.bench.empty())
    if (const Bench& bench = FindBench(game, options.bench); bench.measure) return Measure(bench);
  return PlayInWindow(game, options);
}

}  // namespace

// Flushed after each figure, so that a reader at the other end of a pipe sees it while the next
// one is still being measured.
void Figures::Add(std::string_view name, double value, std::string_view unit) {
  std::printf("%s\n", base::Format("{0}\t{1:0.###}\t{2}", name, value, unit).c_str());
  std::fflush(stdout);
}

// The code is 2 for arguments that can't be followed. Other exceptions are not caught here.
int Play(const Game& game, int argc, char** argv) {
  try {
    return PlayAs(game, ParseOptions(std::span<const char* const>(argv + 1, static_cast<std::size_t>(argc - 1))));
  } catch (const UsageFault& fault) {
    std::fprintf(stderr, "%s\n", fault.what());
    return 2;
  }
}

}  // namespace engine
