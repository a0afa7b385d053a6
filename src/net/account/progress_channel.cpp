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

void Update(Progress& progress, const Text& id, int value) {
  if (!IsEmpty(id)) progress[*id] = value;
}

}  // namespace

ProgressChannel::ProgressChannel(Connection& server, Dispatcher& dispatcher) : _server(server) {
  dispatcher.On("puzzleProgressUpdated", [this](const ServerMessage& message) {
    Update(_puzzles, message.puzzleId, message.medal);
    OnPuzzleProgressUpdated.Raise(OrEmpty(message.puzzleId), message.medal);
  });
  dispatcher.On("puzzleProgressSynced", [this](const ServerMessage& message) {
    TakePuzzles(message);
    OnPuzzleProgressSynced.Raise(_puzzles);
  });
  dispatcher.On("tdProgressUpdated", [this](const ServerMessage& message) {
    Update(_tdLevels, message.levelId, message.tdDifficulty);
    OnTDLevelProgressUpdated.Raise(OrEmpty(message.levelId), message.tdDifficulty);
  });
  dispatcher.On("tdProgressSynced", [this](const ServerMessage& message) {
    TakeTDLevels(message);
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
