#pragma once
// What lobby, search and draft ask of features above them. Each fills its own in its `Register…`; what is absent is
// left out.

#include <functional>

#include "engine/skeleton/skeleton_graphic.h"
#include "menu/common.h"
#include "net/wire/achievement_records.h"

namespace menu {

struct AchievementLooks {
  virtual ~AchievementLooks() = default;
  virtual std::string Title(const std::string& api) const = 0;  // with its number
  virtual Ref<Sprite> Icon(const std::string& api) const = 0;  // unlocked
  virtual void AddTooltip(Object& card, const net::PlayerShowcasePin& pin) const = 0;
};

struct LobbySurroundings {
  enum class Cosmetic { KingSkin, Ridoz, Boat };
  using Skeleton = engine::SkeletonGraphic;

  static inline const AchievementLooks* achievements = nullptr;

  static inline std::function<void(Cosmetic)> openCarousel;
  static inline std::function<void(const std::string& championId, std::string_view slot)> speakInDraft;
  static inline std::function<void(Skeleton&, const std::string& idle)> showOff;  // it appears, and answers the pointer

  static inline std::function<bool()> isEditorOpen;
  static inline std::function<void()> saveEditor;  // at once, if it is open

  static inline std::function<void(const std::string& tournamentId)> showTournament;
};

}  // namespace menu
