#pragma once
// The sprint as the climb of a tower, a floor for each puzzle: who stands where, before a run and after it.

#include "core/model/server_records.h"
#include "net/wire/puzzle_records.h"

namespace features {

using SprintEntry = core::SprintLeaderboardEntry;

// The leaderboard as it was last heard of.
struct SprintStanding {
  std::vector<SprintEntry> Slice;
  int MyRank = 0, TotalPlayers = 0;
  bool HasBoard = false;
};

struct FinishedSprint {
  std::vector<core::SprintPuzzleAttempt> attempts;
  int score = 0;
  int prevBest = 0, prevRank = 0;  // these three as the run began
  std::vector<SprintEntry> prevSlice;
  bool online = false;
  bool IsAnsweredBy(const net::SprintResultEvent& result) const { return online && result.Score == score; }
};

struct Climber {
  std::string name, avatarId;
  int floor = 0, rank = 0;
  bool me = false;
  bool ghost = false;   // marks the player's old record
  bool passed = false;  // in this run
  bool top = false;
  bool IsLive() const { return me && !ghost; }
};

struct Ascent {
  SprintStanding standing;
  std::string myUserId, myAvatarId;
  int storedBest = 0;                            // on this device
  std::optional<FinishedSprint> run;             // none in the lobby
  std::optional<net::SprintResultEvent> result;  // the server's answer to it

  int MyBest() const;
  void KeepBest(int score);  // until the server has heard of it
  int MeFloor() const { return run ? std::max(run->score, run->prevBest) : MyBest(); }
  int TopFloor() const;
  int CurrentRank() const { return !run ? standing.MyRank : result ? result->Rank : 0; }
  const std::vector<SprintEntry>& CurrentSlice() const { return run && !result ? run->prevSlice : standing.Slice; }
  bool IsNewRecord() const { return run && run->score > 0 && (result ? result->NewBest : run->prevBest < run->score); }

  const SprintEntry* NextAbove(int score) const;
  std::vector<Climber> BuildClimbers() const;
  std::vector<const SprintEntry*> Passed() const;  // the best first
  std::vector<core::SprintPuzzleAttempt> Solved() const;

 private:
  bool IsMe(const SprintEntry& entry) const { return !myUserId.empty() && entry.UserId == myUserId; }
  bool WasPassed(const SprintEntry& entry) const;
};

}  // namespace features
