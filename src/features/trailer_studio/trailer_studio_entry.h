#pragma once
// The two ways into the studio: T, G and S held together in the main menu, or a scene that carries the boot.

#include "features/common.h"
#include "ui/widgets/lasting.h"

namespace features {

struct TrailerStudioBoot : Component {
  std::string gameSceneName = "Game";
  std::string startupPreset;
  FIELDS(TrailerStudioBoot, gameSceneName, startupPreset)

  static void Launch(std::string_view gameSceneName, std::string_view startupPreset);
  void Created() override { Launch(gameSceneName, startupPreset); }
};

class TrailerStudioHotkey : public ui::Lasting<TrailerStudioHotkey> {
 public:
  static constexpr std::string_view ObjectName = "TrailerStudioHotkey";
  static void Install() { Instance(); }  // after the first scene
  void Frame() override;

 private:
  bool _armed = true;  // again when all three keys are up
};

}  // namespace features
