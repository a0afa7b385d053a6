/*
 * Finds and shows what the command line names, and lists what could be named. CheckNames stops
 * wrong names early; LoadFirstScene then loads a scene, which is an empty one for a template or
 * bench, and Show puts that template or bench into it. Wrong names end in a UsageFault thrown by
 * Check, which both CheckNames and FindBench go through.
 */
#include "engine/app/looking.h"

#include <algorithm>
#include <map>

#include "base/text.h"
#include "engine/assets/template.h"
#include "engine/assets/theme.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/graphic.h"
#include "engine/objects/scenes.h"
#include "engine/objects/world.h"
#include "engine/ui/canvas.h"

namespace engine {
namespace {

constexpr std::string_view emptyScene = "Empty";

std::vector<std::string> SceneNames(const Game& game) {
  // The scenes are registered in a world of their own just to read their names; none is loaded.
  World world(World::Kind::Dormant);
  Scenes scenes(world);
  game.addScenes(scenes);
  return scenes.Names();
}

std::vector<std::string> BenchNames(const Game& game) {
  std::vector<std::string> names;
  for (const Bench& bench : game.benches) names.emplace_back(bench.name);
  return names;
}

// The words of a name that was typed stand in the one that was meant, or the other way round.
bool IsClose(std::string_view typed, std::string_view name) {
  // Only what follows the last slash is compared: "UI/Tooltips" leaves "Tooltips". Without a
  // slash, npos + 1 wraps to 0 and the whole name stays.
  std::string_view end = typed.substr(typed.rfind('/') + 1), nameEnd = name.substr(name.rfind('/') + 1);
  return base::ContainsLoosely(name, end) || base::ContainsLoosely(typed, nameEnd);
}

// An empty name passes, as it means that the option wasn't given.
void Check(std::string_view kind, std::string_view name, std::vector<std::string> all) {
  if (name.empty() || std::ranges::find(all, name) != all.end()) return;
  constexpr std::size_t few = 12;
  std::vector<std::string> close = all;
  std::erase_if(close, [&](const std::string& one) { return !IsClose(name, one); });
  // If nothing comes close, a short list is shown whole; with more than 12 names the message
  // points to --list instead.
  if (close.empty() && all.size() <= few) close = all;
  close.resize(std::min(close.size(), few));
  throw UsageFault(base::Format("There is no {0} \"{1}\"{2}", kind, name,
                                close.empty() ? "; --list shows them all" : ", but " + base::Join(close, ", ")));
}

Rect BoundsOfAll(World& world) {
  std::optional<Rect> all;
  for (Graphic* graphic : world.All<Graphic>()) {
    Rect one = graphic->WorldBounds();
    if (one.width <= 0 || one.height <= 0) continue;
    // The first one starts the union; starting from an empty rectangle would pull the origin in.
    // {0, 0, 2, 1} and {-1, 0, 1, 3} give {-1, 0, 3, 3}.
    if (!all) all = one;
    float left = std::min(all->x, one.x), bottom = std::min(all->y, one.y);
    all = Rect{left, bottom, std::max(all->Right(), one.Right()) - left, std::max(all->Top(), one.Top()) - bottom};
  }
  return all.value_or(Rect{-5, -5, 10, 10});
}

void AddCamera(World& world, Rect shown, std::string_view background) {
  constexpr float margin = 1.1f;
  Camera& camera = world.Create("Camera").Add<Camera>();
  camera.background = ThemeColor(background);
  // Half the height, enough for both directions: 20 by 5 at an aspect of 2 needs a height of 10,
  // so 5 and a tenth more, 5.5.
  camera.size = std::max(shown.height, shown.width / camera.Aspect()) / 2 * margin;
  camera.transform().SetPosition({shown.Center(), -10});
}

// Those of one folder stand in a line; hundreds of pawns are as good as a few.
std::string ListTemplates() {
  constexpr std::size_t many = 60;
  std::map<std::string, std::vector<std::string>> folders;
  for (const std::string& path : TemplatePaths()) {
    std::size_t slash = path.rfind('/') + 1;
    folders[path.substr(0, slash)].push_back(path.substr(slash));
  }
  std::string list;
  for (auto& [folder, names] : folders) {
    std::size_t count = names.size();
    // The count was taken before: of 200 names 3 stay, followed by "and 197 more". Exactly 60 are
    // still listed in full.
    if (count > many) names.resize(3);
    list += "  " + folder + "  " + base::Join(names, ", ") +
            (count > many ? base::Format(" and {0} more", count - 3) : "") + "\n";
  }
  return list;
}

}  // namespace

void CheckNames(const Game& game, const Options& options) {
  // The empty scene isn't among the game's own, so it has to be let through here.
  if (options.scene != emptyScene) Check("scene", options.scene, SceneNames(game));
  Check("test bench", options.bench, BenchNames(game));
  if (!options.window.empty()) Check("template", options.window, TemplatePaths());
}

void LoadFirstScene(const Game& game, const Options& options, World& world) {
  Scenes& scenes = world.scenes();
  game.addScenes(scenes);
  // Added after the game's scenes, so that 0 is still the first of those. A template or bench
  // takes precedence over a scene that was asked for.
  scenes.Add(std::string(emptyScene), [](World&) {});
  if (!options.window.empty() || !options.bench.empty()) scenes.Load(emptyScene);
  else if (!options.scene.empty()) scenes.Load(options.scene);
  else scenes.Load(0);
  scenes.CarryOut();
}

// With both given, the template is there before the bench is shown.
void Show(const Game& game, const Options& options, World& world) {
  if (!options.window.empty()) ShowTemplate(world, options.window);
  if (options.bench.empty()) return;
  const Bench& bench = FindBench(game, options.bench);
  if (!bench.show) throw UsageFault(base::Format("{0} only measures: ./play --bench {0}", bench.name));
  bench.show(world, options.benchOf);
}

// The name must not be empty: Check lets that pass, and the search would find nothing to refer to.
// The result lies in the game's own list.
const Bench& FindBench(const Game& game, std::string_view name) {
  Check("test bench", name, BenchNames(game));
  return *std::ranges::find(game.benches, name, &Bench::name);
}

void ShowTemplate(World& world, std::string_view path) {
  Ref<Template> source = LoadForDevice<Template>(path);
  if (!source) throw UsageFault(base::Format("{0} can't be shown", path));  // the log says why
  const Object* prototype = source->Prototype();
  bool isInterface = prototype->transform().IsRectangle();
  Part parent = nullptr;
  // An interface needs a canvas above it, unless its prototype brings one.
  if (isInterface && !prototype->Get<Canvas>()) {
    Canvas& canvas = world.Create("Canvas").Add<Canvas>();
    canvas.Fit();
    parent = canvas;
  }
  SetActive(Spawn(source, parent), true);
  // The camera comes after the spawning, because only then do the new graphics count in the
  // bounds, and a template may have brought a camera itself.
  if (isInterface) AddCamera(world, {-1, -1, 2, 2}, "panel");
  else if (!Camera::Main(world)) AddCamera(world, BoundsOfAll(world), "muted");
}

std::string ListAll(const Game& game) {
  std::string list = "Scenes (--scene)\n";
  for (const std::string& name : SceneNames(game)) list += "  " + name + "\n";
  list += "\nTest benches (--bench)\n";
  for (const Bench& bench : game.benches) {
    std::string line = base::Format("  {0}  ", bench.name);
    // Pads short names to a common column: "  gallery  " grows from 11 to 16. The max keeps longer
    // ones from being cut.
    line.resize(std::max<std::size_t>(line.size(), 16), ' ');
    list += line.append(bench.about) += '\n';
  }
  list += "\nTemplates (--window)\n";
  return list += ListTemplates();
}

}  // namespace engine
