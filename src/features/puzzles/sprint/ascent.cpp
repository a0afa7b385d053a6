/*
 * Works out who stands on which floor and whom the player has passed. Most answers start from
 * CurrentSlice, which is the board from before the run until the result arrives, and the standing
 * after that. NextAbove and Passed return pointers into those slices, so they hold only while the
 * vectors stay unchanged.
 */
#include "features/puzzles/sprint/ascent.h"

#include <algorithm>

namespace features {

static int BestOf(const std::vector<SprintEntry>& slice) {
  return slice.empty() ? 0 : std::ranges::max_element(slice, {}, &SprintEntry::BestScore)->BestScore;
}

int Ascent::MyBest() const {
  // The player's own row wins over storedBest, even when it is lower.
  for (const SprintEntry& entry : standing.Slice)
    if (IsMe(entry)) return std::max(entry.BestScore, 0);
  return storedBest;
}

void Ascent::KeepBest(int score) {
  for (SprintEntry& entry : standing.Slice)
    if (IsMe(entry)) entry.BestScore = std::max(entry.BestScore, score);
}

int Ascent::TopFloor() const { return std::max(MeFloor(), BestOf(CurrentSlice())); }

const SprintEntry* Ascent::NextAbove(int score) const {
  const SprintEntry* next = nullptr;
  for (const SprintEntry& entry : CurrentSlice()) {
    if (IsMe(entry) || entry.BestScore < score) continue;
    // The lowest score wins, and among equals the larger rank number: of ranks 4 and 5 at the same
    // score, 5 is next.
    if (!next || std::pair(entry.BestScore, -entry.Rank) < std::pair(next->BestScore, -next->Rank)) next = &entry;
  }
  return next;
}

bool Ascent::WasPassed(const SprintEntry& entry) const {
  // With prevBest 5 and score 8, rivals at 5, 6 and 7 were passed, but one at 8 was not.
  return run && !IsMe(entry) && run->prevBest <= entry.BestScore && entry.BestScore < run->score;
}

std::vector<Climber> Ascent::BuildClimbers() const {
  std::vector<Climber> climbers;
  int leaderScore = BestOf(CurrentSlice());
  for (const SprintEntry& entry : CurrentSlice())
    climbers.push_back({.name = entry.Username,
                        .avatarId = IsMe(entry) ? myAvatarId : entry.AvatarId,
                        .floor = IsMe(entry) ? MeFloor() : entry.BestScore,
                        .rank = entry.Rank,
                        .me = IsMe(entry),
                        .passed = WasPassed(entry),
                        .top = entry.Rank == 1 && entry.BestScore == leaderScore});
  // A player outside the slice still gets a figure, once above floor 0.
  if (std::ranges::none_of(climbers, &Climber::me) && MeFloor() > 0)
    climbers.push_back({.avatarId = myAvatarId, .floor = MeFloor(), .rank = CurrentRank(), .me = true});
  if (run && 0 < run->prevBest && run->prevBest < run->score)
    climbers.push_back({.avatarId = myAvatarId, .floor = run->prevBest, .me = true, .ghost = true});
  return climbers;
}

std::vector<const SprintEntry*> Ascent::Passed() const {
  std::vector<const SprintEntry*> passed;
  if (!run) return passed;
  // The older slice goes first, so a rival found in both is kept as they stood before the run.
  for (const auto* slice : {&run->prevSlice, &standing.Slice})
    for (const SprintEntry& entry : *slice)
      if (WasPassed(entry) && !std::ranges::count(passed, entry.UserId, &SprintEntry::UserId)) passed.push_back(&entry);
  std::ranges::stable_sort(passed, std::greater(), &SprintEntry::BestScore);
  return passed;
}

std::vector<core::SprintPuzzleAttempt> Ascent::Solved() const {
  std::vector<core::SprintPuzzleAttempt> solved;
  if (run) std::ranges::copy_if(run->attempts, std::back_inserter(solved), &core::SprintPuzzleAttempt::Success);
  return solved;
}

}  // namespace features
