/*
 * Keeps the server's puzzle medals and tower defence difficulties apart from the wins it hasn't
 * confirmed yet. A new win goes to PendingWins, which sends it through the callbacks given in the
 * constructor. An answer first drops the wins it covers, then subscribers are told. The batch
 * methods send directly and store nothing.
 */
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

// Overwrites even a higher value, as the server's word counts; an empty id adds no entry.
void Update(Progress& progress, const std::string& id, int value) {
  if (!id.empty()) progress[id] = value;
}

}  // namespace

// Several wins go out as one batch, a single one as a plain message. The callbacks need at least
// one win, because front() on an empty list is undefined.
ProgressChannel::ProgressChannel(const Sender& sender, Dispatcher& dispatcher)
    : _server(sender.server),
      _puzzleWins(sender, "quenvale.pending_puzzle_sync",
                  [this](const Entries& wins) {
                    if (wins.size() > 1) return SubmitPuzzleProgressBatch(wins);
                    const auto& [id, medal] = wins.front();
                    _server.SendMessage("submitPuzzleProgress", {{"puzzleId", id}, {"medal", medal}});
                  }),
      _tdWins(sender, "quenvale.pending_td_progress", [this](const Entries& wins) {
        if (wins.size() > 1) return SubmitTDLevelProgressBatch(wins);
        const auto& [id, difficulty] = wins.front();
        _server.SendMessage("submitTDLevelProgress", {{"levelId", id}, {"difficulty", difficulty}});
      }) {
  dispatcher.On<PuzzleProgressUpdated>([this](const PuzzleProgressUpdated& puzzle) {
    // Confirming medal 2 drops a waiting win of 1 or 2 for this puzzle; a waiting 3 stays.
    _puzzleWins.TakeConfirmed({{puzzle.puzzleId, puzzle.medal}});
    Update(_puzzles, puzzle.puzzleId, puzzle.medal);
    OnPuzzleProgressUpdated.Raise(puzzle.puzzleId, puzzle.medal);
  });
  dispatcher.On<PuzzleProgressSynced>([this](const PuzzleProgressSynced& synced) {
    TakePuzzles(synced.completedPuzzles);
    OnPuzzleProgressSynced.Raise(WonPuzzles());
  });
  dispatcher.On<TDProgressUpdated>([this](const TDProgressUpdated& level) {
    _tdWins.TakeConfirmed({{level.levelId, level.tdDifficulty}});
    Update(_tdLevels, level.levelId, level.tdDifficulty);
    OnTDLevelProgressUpdated.Raise(level.levelId, level.tdDifficulty);
  });
  dispatcher.On<TDProgressSynced>([this](const TDProgressSynced& synced) {
    TakeTDLevels(synced.completedTDLevels);
    OnTDProgressSynced.Raise(WonTDLevels());
  });
}

void ProgressChannel::TakePuzzles(const Progress& puzzles) {
  // Replaces the whole map, so puzzles the server leaves out disappear from it. Waiting wins
  // survive in their own store: with 1 from the server and 3 waiting, WonPuzzles() gives 3.
  _puzzles = puzzles;
  _puzzleWins.TakeConfirmed(puzzles);
}

void ProgressChannel::TakeTDLevels(const Progress& levels) {
  _tdLevels = levels;
  _tdWins.TakeConfirmed(levels);
}

void ProgressChannel::SubmitPuzzleProgressBatch(const Entries& entries) {
  std::vector<PuzzleEntry> known;
  // Entries without an id are left out, and if none remain nothing is sent.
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
