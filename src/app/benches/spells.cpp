// Every spell as a match shows it: the demonstrations of the collection, and a few scenes of several casters. The arrow
// keys go to another one.
#include "app/benches/pages.h"
#include "app/benches/turn.h"
#include "base/files.h"
#include "content/catalogues.h"
#include "engine/objects/world.h"
#include "engine/ui/devices.h"
#include "match/playback/recorded_turn.h"
#include "ui/widgets/tournament_ui.h"

namespace app {
namespace {

using core::SpellPreviewScenario, core::SpellPreviewScenarios, engine::Key, ui::TournamentUi;

// Steps through one list made of the catalogue's demonstrations followed by the scenes of the
// bench's own file. Each step replaces the caption and the playing turns.
struct SpellsBench : engine::Component {
  void Started() override {
    std::vector<SpellPreviewScenarios::Fault> faults;
    // Kept as a member because _scenes holds pointers into it. If the file can't be read, the text
    // is empty and the catalogue's demonstrations remain.
    _together = SpellPreviewScenarios(base::ReadFile("assets/bench/spells.txt").value_or(""), faults);
    _scenes = content::Get().demonstrations.All();
    for (const SpellPreviewScenario* scene : _together.All()) _scenes.push_back(scene);
    _caption = TournamentUi::Label(TournamentUi::CreateCanvas(nullptr, "Words", 10), "", 34, TournamentUi::OnGold, true,
                                   engine::Align::Center);
    TournamentUi::Stretch(_caption->object(), 40, 20, 40, 980);
    Play(0);
  }

  void Frame() override {
    const engine::Devices& input = engine::Input();
    // Right counts 1 and left -1; both in the same frame cancel out, and nothing is played anew.
    if (int step = input[Key::Right].wentDown - input[Key::Left].wentDown) Play(step);
  }

 private:
  void Play(int step) {
    // The size is added so that a step back from the first scene wraps to the last: with 10
    // scenes, (0 + 10 - 1) % 10 is 9. The list must not be empty.
    _at = (_at + _scenes.size() + static_cast<std::size_t>(step)) % _scenes.size();
    const SpellPreviewScenario& scene = *_scenes[_at];
    engine::SetText(_caption, scene.SpellId.String() + ": " + scene.Captions.front());
    // The turns repeat until their object is destroyed, so the old ones have to go before the next
    // scene starts.
    engine::Destroy(_turns);
    _turns = ShowTurns(world(), match::TurnsOf(scene));
  }

  // Borrowed pointers: the scenes belong to the catalogue or to _together.
  std::vector<const SpellPreviewScenario*> _scenes;
  SpellPreviewScenarios _together;
  std::size_t _at = 0;
  engine::Ref<engine::Text> _caption;
  engine::Ref<engine::Object> _turns;
};

}  // namespace

void ShowSpells(engine::World& world, const std::string&) { world.Create("Spells").Add<SpellsBench>(); }

}  // namespace app
