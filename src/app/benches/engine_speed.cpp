// What the engine layer costs, on an interface as large as that of a match.
#include <time.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <thread>

#include "app/benches/speed.h"
#include "app/benches/timing.h"
#include "app/quenvale.h"
#include "base/files.h"
#include "base/text.h"
#include "engine/app/program.h"
#include "engine/assets/template.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/counters.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/graphics/window.h"
#include "engine/text/text.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout_group.h"

namespace app {
namespace {

using namespace engine;

// This clock also counts time spent in suspension, as the start time in /proc/self/stat does, so
// one can be subtracted from the other.
double SecondsSinceBoot() {
  timespec now;
  clock_gettime(CLOCK_BOOTTIME, &now);
  return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

// The kernel gives the start of the process in clock ticks since boot. Divided by the ticks in a
// second they become seconds: at 100 a second, 12345 ticks are 123.45 s. The result is no finer
// than one tick.
double SecondsSinceStart() {
  constexpr int startTime = 19;  // counted from behind the program's name, which may hold spaces
  std::string about = base::ReadFile("/proc/self/stat").value_or("");
  // The last parenthesis closes the name even if the name holds one itself. Two characters on,
  // past the space, word 0 is the process state.
  auto words = base::Split(std::string_view(about).substr(about.rfind(')') + 2), " ");
  double ticks = base::ParseNumber<double>(words.at(startTime)).value_or(0);
  return SecondsSinceBoot() - ticks / static_cast<double>(sysconf(_SC_CLK_TCK));
}

// Writes back the values the texts already have, so the figures tell what setters cost when
// nothing changes. Layouts and meshes should come from elsewhere in the interface, if at all.
void MeasureIdle(Program& program, Figures& figures) {
  Object* hud = Spawn("bench/match");
  std::vector<Text*> texts = hud->AllInChildren<Text>();
  auto pass = [&] {
    constexpr std::size_t rewritten = 200;
    for (Text* text : std::span(texts).first(std::min(rewritten, texts.size()))) {
      SetText(text, text->text.c_str());
      SetColor(text, text->color);
      SetActive(text, true);
      SetPosition(text, text->transform().AnchoredPosition());
      SetSize(text, text->transform().Size());
    }
    program.Frame(frame);
  };
  // The first passes still lay out and mesh the new interface, so they run before anything is
  // counted.
  constexpr int warmUp = 5, frames = 60;
  for (int i = 0; i < warmUp; ++i) pass();
  Counters sum;
  int allocations = 0;
  for (int i = 0; i < frames; ++i) {
    // A running count, so a pass's share is the difference. The counters of layouts and meshes are
    // read after the pass and summed instead.
    int before = allocationCount;
    pass();
    allocations += allocationCount - before;
    sum.layouts += Count().layouts;
    sum.meshes += Count().meshes;
  }
  figures.Add("idle.layouts", static_cast<double>(sum.layouts) / frames, "a frame");
  figures.Add("idle.meshes", static_cast<double>(sum.meshes) / frames, "a frame");
  figures.Add("idle.allocations", static_cast<double>(allocations) / frames, "a frame");
  // The timing leaves drawing out. It has to be switched on again afterwards, because the sprite
  // measurement later counts draw calls.
  program.world().frame().Skip(Step::Draw, true);
  figures.Add("idle.cpu", Typical(201, [&] { return Milliseconds(pass); }));
  program.world().frame().Skip(Step::Draw, false);
  Destroy(hud);
}

// Times how long a list takes to be cleared, filled with 50 rows and laid out at once, without
// waiting for the frame's own layout.
void MeasureRows(Program& program, Figures& figures) {
  Canvas& canvas = program.world().Create("Canvas").Add<Canvas>();
  Column& list = canvas.object().AddChild("List").Add<Column>();
  Ref<Template> row = Load<Template>("bench/row");
  program.Frame(frame);
  auto rebuild = [&] {
    constexpr int rows = 50;
    list.object().ClearChildren();
    for (int i = 0; i < rows; ++i) Spawn(row, list);
    RebuildLayout(list);
    // A list without height was not laid out, and its time would mean nothing, so the run ends
    // here.
    if (PreferredSize(list).y <= 0) std::abort();
  };
  figures.Add("rows.frame", Typical(21, [&] {
                double time = Milliseconds(rebuild);
                // Runs between the repeats but after the time is taken, so the frame itself is not
                // part of the figure.
                program.Frame(frame);
                return time;
              }));
  Destroy(canvas);
}

void MeasureSprites(Program& program, Figures& figures) {
  constexpr int count = 5000, columns = 100;
  constexpr std::string_view sprites[] = {"icons/crown", "icons/sword", "icons/heart", "icons/star"};
  Object& crowd = program.world().Create("Crowd");
  for (int i = 0; i < count; ++i) {
    SpriteRenderer& one = crowd.AddChild("One").Add<SpriteRenderer>();
    one.sprite = Load<Sprite>(sprites[i % std::size(sprites)]);
    one.transform().SetLocalPosition(
        {static_cast<float>(i % columns) * 0.1f - 5, static_cast<float>(i / columns) * 0.1f - 2.5f});
  }
  // The roots were destroyed before the measurements, so there may be no camera left to draw the
  // crowd.
  if (!Camera::Main(program.world())) program.world().Create("Camera").Add<Camera>();
  program.Frame(frame);
  figures.Add("sprites.draws", Count().draws, "calls");
  Destroy(crowd);
}

}  // namespace

// The figures of the start come first, before the measurements add to memory and time. Without a
// program nothing is added.
void MeasureEngine(Figures& figures) {
  auto program = Program::Start(Quenvale(), {}, Program::Kind::Hidden);
  if (!program) return;
  while (!program->FrameToShow(frame)) std::this_thread::sleep_for(std::chrono::milliseconds(1));
  program->window().Present();
  figures.Add("start.first_frame", SecondsSinceStart() * 1000);
  figures.Add("start.memory", PeakResidentMebibytes(), "MiB");
  figures.Add("start.held", HeldMebibytes(), "MiB");
  // Goes through a copy, as destroying a root can change the list being walked. What follows is
  // then measured in an empty world.
  for (Object* root : std::vector(program->world().Roots().begin(), program->world().Roots().end())) Destroy(root);
  MeasureIdle(*program, figures);
  MeasureRows(*program, figures);
  MeasureSprites(*program, figures);
}

}  // namespace app
