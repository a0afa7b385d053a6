/*
 * Declares the banner row, whose owner calls Build first, Select on a choice and Animate each
 * frame; the view is held by reference and must outlive it.
 */
#pragma once
// One hanging banner for each lesson.

#include "features/lessons/hall/arena_lessons_view.h"
#include "features/lessons/model/arena_lesson.h"

namespace features {

class HallBanners {
 public:
  HallBanners(ArenaLessonsView& view, Ref<ArenaLessonsConfigSO> config) : _view(view), _config(config) {}

  void Build(std::string_view unsealedId);
  void Write();  // their words
  void Select(int index);
  void Animate();
  Object* SealOf(std::string_view lessonId) const;

  // Carries the lesson's index in the catalog, for locked banners too.
  base::Event<int> clicked;

 private:
  struct Banner {
    const ArenaLessonDef* Def;
    int Index;
    Ref<LessonBannerView> parts;
    bool isUnlocked;
    // The resting height, from which a chosen banner drops and to which it returns.
    float BaseY;
  };

  void Hang(int index, float x, float width);
  void Dress(const Banner& banner, bool isSealed) const;
  void ShowMiniature(const Banner& banner) const;
  void PlaceNeighbours(float rowWidth) const;
  void CenterBanner(int index) const;
  void Move(const Banner& banner) const;

  ArenaLessonsView& _view;
  Ref<ArenaLessonsConfigSO> _config;
  std::vector<Banner> _banners;
  int _selected = 0;
};

}  // namespace features
