#pragma once
// What the end screen is asked to show. Texts are in the player's language already.

#include <functional>

#include "content/asset_ids.h"
#include "engine/graphics/sprite.h"
#include "match/common.h"

namespace match {

enum class GameOverResult { Victory, Defeat, Draw };

struct ResultLook {
  template <class T>
  static const T& Of(GameOverResult result, const T& victory, const T& defeat, const T& draw) {
    return result == GameOverResult::Victory ? victory : result == GameOverResult::Defeat ? defeat : draw;
  }
};

// The end of a level of a tower-defence course.
struct TDEnd {
  std::string subtitle;
  bool showDifficulties = false;
  int difficulty = 0;
  int maxBefore = -1;  // the hardest one that was won before

  bool rewardsVisible = false, alreadyObtained = false;
  int gold = 0, xp = 0, chests = 0;
  std::string rewardNote;

  bool showObjective = false, bossObjective = false;
  std::string objectiveTitle, objectiveText, objectiveHint;
  int survived = 0, target = 0;  // turns
  content::SpriteId bossSprite;
  content::SkeletonId bossSkeleton;

  std::string primaryLabel, secondaryLabel;
  std::function<void()> onPrimary, onSecondary;
};

// The end of a kill-the-king puzzle. Totals and milestones count the stars of the whole campaign.
struct KtkEnd {
  enum class Icon { None, Retry, List, Lock };
  struct Btn {
    std::string label;
    Icon icon = Icon::None;
    bool chevrons = false, locked = false;
    bool isList = false;  // it carries the badge of chests that wait
    std::function<void()> onClick;
  };

  int starsNow = 0, bestBefore = 0;
  std::string line;
  int totalBefore = 0, totalMax = 0;
  int prevMilestone = 0, nextMilestone = -1;
  Ref<engine::Sprite> chestClosed, chestOpened;
  std::string captionReaching, captionReached, captionRemaining, reachedChip;
  int pendingCount = 0;  // milestones that were reached earlier and not claimed
  std::string pendingChip;
  std::optional<Btn> left, main, right;

  int Gain() const { return std::max(starsNow - bestBefore, 0); }
  bool Reaches() const { return totalBefore < nextMilestone && totalBefore + Gain() >= nextMilestone; }
};

struct EndRequest {
  GameOverResult outcome = GameOverResult::Draw;
  std::string resultText;  // rich text
  Color resultColor;
  bool spectator = false, rewardsExpected = false;
  std::function<void()> onLobby, onReplay, onReport;  // the buttons of `ktk` bring their own
  std::function<bool()> canReplay;
  std::optional<TDEnd> td;
  std::optional<KtkEnd> ktk;
  std::function<EndRequest()> anew;  // the same, in the language that the player has just chosen
};

struct MatchRewards {
  bool has = false;  // the server has told them
  int gold = 0, eloDelta = 0, newElo = 0, xp = 0;
  std::vector<std::string> completedQuests;  // their names
  friend bool operator==(const MatchRewards&, const MatchRewards&) = default;
};

}  // namespace match
