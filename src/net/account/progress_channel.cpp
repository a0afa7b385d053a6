#include "net/account/progress_channel.h"

#include "net/connection/dispatcher.h"

namespace net {
namespace {

struct PuzzleEntry {
  std::string puzzleId;
  int medal;
  FIELDS(PuzzleEntry, puzzleId, medal)
};
struct TDLevelEntry {
  std::string levelId;
  int difficulty;
  FIELDS(TDLevelEntry, levelId, difficulty)
};

void Update(Progress& progress, const std::string& id, int value) {
  if (!id.empty()) progress[id] = value;
}

}  // namespace

ProgressChannel::ProgressChannel(Connection& server, Dispatcher& dispatcher) : _server(server) {
  dispatcher.On<PuzzleProgressUpdated>([this](const PuzzleProgressUpdated& puzzle) {
    Update(_puzzles, puzzle.puzzleId, puzzle.medal);
    OnPuzzleProgressUpdated.Raise(puzzle.puzzleId, puzzle.medal);
  });
  dispatcher.On<PuzzleProgressSynced>([this](const PuzzleProgressSynced& synced) {
    TakePuzzles(synced.completedPuzzles);
    OnPuzzleProgressSynced.Raise(_puzzles);
  });
  dispatcher.On<TDProgressUpdated>([this](const TDProgressUpdated& level) {
    Update(_tdLevels, level.levelId, level.tdDifficulty);
    OnTDLevelProgressUpdated.Raise(level.levelId, level.tdDifficulty);
  });
  dispatcher.On<TDProgressSynced>([this](const TDProgressSynced& synced) {
    TakeTDLevels(synced.completedTDLevels);
    OnTDProgressSynced.Raise(_tdLevels);
  });
}

void ProgressChannel::SubmitPuzzleProgress(const std::string& puzzleId, int medal) {
  if (!puzzleId.empty()) _server.SendMessage("submitPuzzleProgress", {{"puzzleId", puzzleId}, {"medal", medal}});
}

void ProgressChannel::SubmitTDLevelProgress(const std::string& levelId, int difficulty) {
  if (!levelId.empty())
    _server.SendMessage("submitTDLevelProgress", {{"levelId", levelId}, {"difficulty", difficulty}});
}

void ProgressChannel::SubmitPuzzleProgressBatch(const Entries& entries) {
  std::vector<PuzzleEntry> known;
  for (const auto& [id, medal] : entries)
    if (!id.empty()) known.push_back({id, medal});
  if (!known.empty()) _server.SendMessage("submitPuzzleProgressBatch", {{"entries", known}});
}

void ProgressChannel::SubmitTDLevelProgressBatch(const Entries& entries) {
  std::vector<TDLevelEntry> all;
  for (const auto& [id, difficulty] : entries) all.push_back({id, difficulty});
  if (!all.empty()) _server.SendMessage("submitTDLevelProgressBatch", {{"entries", all}});
}

}  // namespace net
