#pragma once
// The black cover over every change of scene:
//
//   SceneTransition::Load("MainMenu");
//
// The screen is black at once, stays so until the new scene has run a few frames and has its pictures, and clears.

#include "engine/graphics/texture_memory.h"
#include "engine/objects/scenes.h"
#include "engine/ui/canvas.h"
#include "engine/ui/picture.h"

namespace ui {

class SceneTransition : public engine::Component {
 public:
  static constexpr std::int32_t SortingOrder = 32000;  // above all other canvases
  static constexpr int HoldFrames = 3;                 // of the new scene

  // Real time, in seconds.
  static constexpr double MinBlackSeconds = 0.12, FadeOutSeconds = 0.35, LongestWait = 15;

  static void Load(std::string_view sceneName);
  static void Load(std::size_t sceneIndex);
  static SceneTransition& Instance();  // made on first use; it survives all scenes
  static bool IsBlack() { return _instance && _instance->_alpha > 0.5f; }

  void CoverNow();      // for whoever changes the scene by other means
  void Apply(float a);  // how black it is

  void Created() override;
  void Frame() override;

 private:
  void OnSceneLoaded(const std::string& scene, engine::Scenes::Mode mode);

  static inline engine::Ref<SceneTransition> _instance;
  engine::Ref<engine::Picture> _black;
  engine::Ref<engine::Canvas> _canvas;
  std::optional<engine::TextureMemory::Cover> _hidesAll;
  float _alpha = 0;
  bool _waitingLoad = false;
  int _framesSinceLoad = -1;  // -1: no scene came
  double _blackSince = 0;
};

}  // namespace ui
