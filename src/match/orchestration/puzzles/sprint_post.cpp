#include "match/orchestration/puzzles/sprint_post.h"

#include <algorithm>

#include "base/stored_list.h"
#include "match/orchestration/progress/pending_wins.h"
#include "net/connection/connection.h"
#include "net/network_manager.h"
#include "net/puzzles/sprint_channel.h"
#include "ui/loc/loc.h"
#include "ui/notice/error_toast.h"

namespace match {
namespace {

void Send(const core::SprintRun& run) {
  if (net::NetworkManager* network = ConnectedServer())
    network->sprint.SendSubmitSprintResult(run.Score, run.DurationSeconds, run.Attempts, run.RunId);
}

}  // namespace

void SprintPost::Created() {
  _runs = base::LoadStoredList<core::SprintRun>(StoredKey);
  net::NetworkManager& network = net::NetworkManager::Instance();
  WhileAlive(network.sprint.OnSprintResultSaved, [this](const net::SprintResultEvent&) { TakeAnswer(); });
  WhileAlive(network.sprint.OnSprintRefused, &SprintPost::TellRefusal);
  // At once: the server forgets a run when the next one begins.
  WhileAlive(network.connection.OnConnected, &SprintPost::SendAll);
  SendAll();
}

void SprintPost::Post(core::SprintRun run) {
  run.UserId = ProgressOwner();
  Send(run);
  _runs.push_back(std::move(run));
  base::StoreList(StoredKey, _runs);
}

void SprintPost::SendAll() {
  for (const core::SprintRun& run : _runs)
    if (run.UserId == ProgressOwner()) Send(run);
}

// Answers keep the order of the requests.
bool SprintPost::TakeAnswer() {
  auto answered = std::ranges::find(_runs, ProgressOwner(), &core::SprintRun::UserId);
  if (answered == _runs.end()) return false;
  _runs.erase(answered);
  base::StoreList(StoredKey, _runs);
  return true;
}

void SprintPost::TellRefusal() {
  if (!TakeAnswer()) return;
  ui::ErrorToast::ShowMessage(
      ui::Loc::TOr("toast.title.action_refused", "Action refusée"),
      ui::Loc::TOr("sprint.result_refused", "Le résultat de ton sprint n'a pas pu être enregistré."));
}

}  // namespace match
