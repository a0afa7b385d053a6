#pragma once
// The school's chest: a lock for each lesson, and what the server's campaign gives once all are open.

#include "features/lessons/hall/arena_lessons_view.h"
#include "features/puzzles/campaign/campaign_record.h"

namespace features {

class HallChest {
 public:
  HallChest(ArenaLessonsView& view, Ref<ArenaLessonsConfigSO> config) : _view(view), _config(config) {}

  void Build(Component& owner);
  // The seal comes down on the banner of a lesson that was just seen; only then its lock opens.
  void Stamp(std::string lessonId, Ref<Object> seal);
  void RefreshCoffer();
  void Claim();
  void Animate();

  static std::string RewardLabel(const CampaignTier& milestone);

 private:
  void ShowLocks();
  void ShowPrize();
  void ShowClaim();
  void AnimateStamp(float delta);

  ArenaLessonsView& _view;
  Ref<ArenaLessonsConfigSO> _config;
  CampaignRecord _campaign;
  std::vector<Ref<Picture>> _locks;
  float _chestScale = 1;
  std::string _stampId;  // none while no stamp runs
  Ref<Object> _stampSeal;
  float _stampT = 0;
};

}  // namespace features
