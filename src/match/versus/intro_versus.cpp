/*
 * Runs the versus band from its creation to its removal. Show makes a canvas, spawns the prefab on
 * it and attaches the component, which then advances by itself each frame, plays its sounds and
 * destroys the canvas at the end. Attach alone works on a view that already exists, without a
 * canvas of its own and without being counted as running.
 */
#include "match/versus/intro_versus.h"

#include "base/maths.h"
#include "engine/assets/template.h"
#include "engine/objects/world.h"
#include "engine/ui/canvas.h"
#include "match/versus/intro_versus_view.h"
#include "ui/sound/sound_manager.h"

namespace match {
namespace {

using ui::Sounds;

// Times are shares of the whole duration, not seconds, so the sounds keep to the picture at any
// length.
constexpr std::pair<float, ui::SoundPicker> cues[] = {{0, &Sounds::introBandBlue},
                                                      {0.08f, &Sounds::introBandRed},
                                                      {0.17f, &Sounds::introVsCharge},
                                                      {0.25f, &Sounds::introVsImpact},
                                                      {0.48f, &Sounds::introBandsSplit}};

Ref<engine::Template> Source() { return engine::LoadForDevice<engine::Template>(IntroVersus::PrefabPath); }

}  // namespace

bool IntroVersus::IsAvailable() { return Source() && Source()->Prototype()->Get<IntroVersusView>(); }

Sequence IntroVersus::Play(PlayerInfo local, PlayerInfo opponent, float duration) {
  Ref<IntroVersus> band = Show(local, opponent, duration);
  // When Show returns null the reference is empty from the start, and the wait ends at once.
  co_await engine::Until([band] { return !band; });
}

IntroVersus* IntroVersus::Show(const PlayerInfo& local, const PlayerInfo& opponent, float duration) {
  if (!IsAvailable()) return nullptr;
  auto& canvas = engine::World::Current().Create("IntroVersusCanvas").Add<engine::Canvas>();
  canvas.order = SortingOrder;
  canvas.scaling = engine::Scaling::Expand;
  canvas.takesPointer = false;
  canvas.Fit();
  IntroVersus& band = Attach(*engine::Spawn(Source(), canvas)->Get<IntroVersusView>(), local, opponent);
  band._canvas = canvas.object();
  // At least one second, which also keeps the division by the duration in Frame valid.
  band._duration = std::max(duration, 1.0f);
  band._isCounted = true;
  ++_running;
  return &band;
}

IntroVersus& IntroVersus::Attach(IntroVersusView& view, PlayerInfo local, PlayerInfo opponent) {
  auto& band = view.object().Add<IntroVersus>();
  band._view = view;
  local.red = false;
  opponent.red = true;
  view.blue.Fill(local);
  view.red.Fill(opponent);
  view.BuildSparks();
  band.Evaluate(0);
  return band;
}

void IntroVersus::Evaluate(float progress) const {
  if (_view) _view->Draw(base::Clamp01(progress));
}

void IntroVersus::Frame() {
  // While frozen, time does not add up: no cue sounds and the band is not removed.
  if (Frozen) return Evaluate(*Frozen);
  if (engine::Time().delta <= 0) return;  // or the first cue would sound again
  // Starting from -1 lets the cue at 0 pass the strict comparison. Each cue fires in the frame
  // that crosses it, and a long frame may cross several.
  float before = _elapsed > 0 ? _elapsed / _duration : -1;
  _elapsed += engine::Time().delta;
  float progress = _elapsed / _duration;
  for (auto [at, sound] : cues)
    if (before < at && progress >= at) ui::SoundManager::Sfx(sound);
  Evaluate(progress);
  if (_elapsed >= _duration) engine::Destroy(_canvas ? *_canvas : object());
}

void IntroVersus::Destroyed() {
  // Clears the flag while reading it, so one band lowers the count at most once.
  if (std::exchange(_isCounted, false)) --_running;
}

}  // namespace match
