/*
 * Blackens the screen before a scene loads and fades the black out afterwards. Load goes through
 * Cover, which plays the sound and covers at once; OnSceneLoaded ends the waiting, and Frame then
 * counts frames, waits for textures and lowers the alpha.
 */
#include "ui/widgets/scene_transition.h"

#include "base/maths.h"
#include "engine/objects/world.h"
#include "ui/sound/sound_manager.h"

namespace ui {
namespace {

SceneTransition& Cover() {
  SoundManager::Sfx(&Sounds::sceneTransition);
  SceneTransition& cover = SceneTransition::Instance();
  cover.CoverNow();
  return cover;
}

}  // namespace

void SceneTransition::Load(std::string_view sceneName) { Cover().world().scenes().Load(sceneName); }
void SceneTransition::Load(std::size_t sceneIndex) { Cover().world().scenes().Load(sceneIndex); }

SceneTransition& SceneTransition::Instance() {
  // Relies on Created having run within Add, since that is what sets _instance.
  if (!_instance) engine::World::Current().Create("SceneTransition").Add<SceneTransition>();
  return *_instance;
}

void SceneTransition::Created() {
  if (_instance) return Destroy(object());
  _instance = this;
  object().SurviveScenes();
  _canvas = object().Add<engine::Canvas>();
  _canvas->order = SortingOrder;
  _black = object().AddChild("Black").Add<engine::Picture>();
  _black->transform().SetAnchors({0, 0}, {1, 1});
  _black->transform().SetOffsets({}, {});
  Apply(0);
  WhileAlive(world().scenes().loaded, &SceneTransition::OnSceneLoaded);
}

void SceneTransition::CoverNow() {
  _waitingLoad = true;
  _framesSinceLoad = -1;
  _blackSince = world().clock().realTime;
  Apply(1);
}

void SceneTransition::Apply(float a) {
  _alpha = a;
  // Held only while the black is complete, so the first step of the fade gives it up.
  if (a < 1) _hidesAll.reset();
  else if (!_hidesAll) _hidesAll.emplace();
  SetColor(_black, {0, 0, 0, a});
  if (_black) _black->isPointerTarget = a > 0.5f;
  if (_canvas) _canvas->SetEnabled(a > 0);
}

void SceneTransition::OnSceneLoaded(const std::string&, engine::Scenes::Mode mode) {
  if (mode != engine::Scenes::Mode::Single || !_waitingLoad) return;
  _waitingLoad = false;
  _framesSinceLoad = 0;
}

void SceneTransition::Frame() {
  if (_alpha <= 0) return;
  const engine::Clock& clock = world().clock();
  double black = clock.realTime - _blackSince;
  // After LongestWait a load that never reported back no longer holds the screen. _framesSinceLoad
  // is still -1 then, so the count below is skipped too.
  if (_waitingLoad && black < LongestWait) return;
  _waitingLoad = false;
  if (_framesSinceLoad >= 0 && _framesSinceLoad < HoldFrames) {
    ++_framesSinceLoad;
    return;
  }
  if (black < MinBlackSeconds || (black < LongestWait && engine::TextureMemory::Get().IsFetching())) return;
  // Takes FadeOutSeconds from 1 to 0, whatever the frame rate: a frame of 0.035 s takes off 0.1.
  Apply(base::MoveTowards(_alpha, 0, static_cast<float>(clock.realDelta / FadeOutSeconds)));
}

}  // namespace ui
