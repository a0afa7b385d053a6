#pragma once
// The large screen at the end of duels and of tower-defence levels, as the HUD asks for it. It is found in the world;
// where there is none, the HUD shows its own panel.

#include <functional>

#include "content/asset_ids.h"
#include "match/common.h"

namespace match {

enum class GameOverResult { Victory, Defeat, Draw };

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

struct MatchEndScreen : Component {
  using Outcome = GameOverResult;
  struct Request {
    Outcome outcome = Outcome::Draw;
    std::string resultText;  // rich text, like the extra one
    Color resultColor;
    bool spectator = false, rewardsExpected = false;
    std::function<void()> onLobby, onReplay, onReport;
    std::function<bool()> canReplay;
    std::optional<TDEnd> td;
  };
  struct Rewards {
    bool has = false;
    int gold = 0, eloDelta = 0, newElo = 0, xp = 0;
  };

  virtual bool IsOpen() const = 0;
  virtual Object* RootObject() = 0;
  virtual bool Show(Request request) = 0;
  virtual void RefreshButtons() = 0;
  virtual void SetRewards(const Rewards& rewards) = 0;
  virtual void SetTDRewards(int gold, int xp) = 0;
  virtual void SetExtraText(const std::string& text) = 0;
  virtual void SetLobbyLabel(const std::string& label) = 0;

  // The report of the match, with the result and the way out of the request.
  virtual void OpenReport(const Request& end, const std::string& lobbyLabel, int eloAfter) = 0;
  virtual void HideReport() = 0;
};

}  // namespace match
