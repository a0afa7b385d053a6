#pragma once
// What lobby, search and draft ask of features above them. Each fills its own in its `Register…`; what is absent is
// left out.

#include <functional>

#include "content/cosmetics/cosmetic_type.h"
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
  using Skeleton = engine::SkeletonGraphic;

  static inline const AchievementLooks* achievements = nullptr;

  static inline std::function<void(content::CosmeticType)> openWardrobe;
  static inline std::function<void(const std::string& championId, std::string_view slot)> speakInDraft;
  static inline std::function<void(Skeleton&, const std::string& idle)> showOff;  // it appears, and answers the pointer

  static inline std::function<bool()> isEditorOpen;
  static inline std::function<void()> saveEditor;  // at once, if it is open

  static inline std::function<void(const std::string& tournamentId)> showTournament;
};

}  // namespace menu
