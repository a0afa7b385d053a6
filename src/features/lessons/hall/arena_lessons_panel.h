#pragma once
// The hall of the menu from which the lessons are watched: banners, the chosen lesson with its preview, and the chest.
// There is one at most, and it comes back by itself after a lesson.

#include "features/lessons/hall/hall_banners.h"
#include "features/lessons/hall/hall_chest.h"
#include "features/lessons/hall/hall_info.h"
#include "features/lessons/hall/hall_stage.h"

namespace features {

class ArenaLessonsPanel : public Component {
 public:
  static void Hook();  // after the first scene
  static bool TryShowFromMenu();
  static bool TryShow();  // without a sound
  static ArenaLessonsPanel* Instance() { return _instance.Get(); }
  static bool IsOpen() { return Instance(); }

  void Select(int index);
  void Watch();
  void Close();
  Object* TutorialRect(std::string_view part) const;
  int Selected() const { return _selected; }
  ArenaLessonsView& View() const { return *_view; }

  void Frame() override;

 private:
  void Build(Ref<ArenaLessonsConfigSO> config, ArenaLessonsView& view);
  void WriteAnew();

  static inline Ref<ArenaLessonsPanel> _instance;
  Ref<ArenaLessonsView> _view;
  std::optional<HallBanners> _banners;
  std::optional<HallStage> _stage;
  std::optional<HallInfo> _info;
  std::optional<HallChest> _chest;
  int _selected = 0;
};

}  // namespace features
