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
  OnlyLastFrame() { Preloader::isOff = true; }
  ~OnlyLastFrame() { Preloader::isOff = false; }
  TextureMemory::Keeping exactly;
};

int TakePicture(const Game& game, Options options) {
  if (options.language.empty()) options.language = game.language;
  base::FakeClock clock(momentOfPictures);
  base::SharedRandom() = base::Random(1);
  auto program = Program::Start(game, options, Program::Kind::Hidden);
  if (!program) return 1;
  OnlyLastFrame pictures;
  program->world().frame().Skip(Step::Draw, true);
  auto pass = [&] {
    clock.Advance(step);
    program->Frame(step);
  };
  ScriptedHand& hand = AddHand(program->world());
  hand.Do(options.actions);
  while (!hand.IsDone()) pass();
  for (double passed = step; passed < options.seconds; passed += step) pass();
  program->world().frame().Skip(Step::Draw, false);
  pass();
  if (!hand.Fault().empty()) base::LogError(hand.Fault());  // the picture tells more
  return WritePng(program->window().Screenshot(), options.shot) && hand.Fault().empty() ? 0 : 1;
}

int Lint(const Game& game, std::string_view subject) {
  if (!subject.empty() && std::ranges::count(game.linters, subject, &Linting::subject) == 0)
    throw UsageFault(base::Format("There is no linter for {0}", subject));
  base::PrintInfo(false);
  game.registerAll();
  AddLintRules();
  std::size_t count = 0;
  for (const Linting& linter : game.linters) {
    if (!subject.empty() && subject != linter.subject) continue;
    for (const std::string& fault : linter.findFaults()) {
      std::puts(fault.c_str());
      ++count;
    }
  }
  std::fprintf(stderr, "%s\n", count ? base::Format("{0} faults", count).c_str() : "No faults");
  return count ? 1 : 0;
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

int PlayAs(const Game& game, const Options& options) {
  if (options.help) return std::fputs(Usage().c_str(), stdout), 0;
  if (options.lint) return Lint(game, options.lintOf);
  if (options.list) {
    game.registerAll();
    return std::fputs(ListAll(game).c_str(), stdout), 0;
  }
  if (!options.shot.empty()) return TakePicture(game, options);
  if (!options.bench.empty())
    if (const Bench& bench = FindBench(game, options.bench); bench.measure) return Measure(bench);
  return PlayInWindow(game, options);
}

}  // namespace

void Figures::Add(std::string_view name, double value, std::string_view unit) {
  std::printf("%s\n", base::Format("{0}\t{1:0.###}\t{2}", name, value, unit).c_str());
  std::fflush(stdout);
}

int Play(const Game& game, int argc, char** argv) {
  try {
    return PlayAs(game, ParseOptions(std::span<const char* const>(argv + 1, static_cast<std::size_t>(argc - 1))));
  } catch (const UsageFault& fault) {
    std::fprintf(stderr, "%s\n", fault.what());
    return 2;
  }
}

}  // namespace engine
