/*
 * Sends finished sprint runs to the server and takes each off the waiting queue when an answer
 * arrives, whether it was saved or refused.
 */
#include "match/orchestration/puzzles/sprint_post.h"

#include "net/network_manager.h"
#include "net/puzzles/sprint_channel.h"
#include "ui/loc/loc.h"
#include "ui/notice/error_toast.h"

namespace match {

// `_runs` exists only from here on, and Post dereferences it, so this has to run first.
void SprintPost::Created() {
  net::NetworkManager& network = net::NetworkManager::Instance();
  auto send = [&sprint = network.sprint](const core::SprintRun& run) {
    sprint.SendSubmitSprintResult(run.Score, run.DurationSeconds, run.Attempts, run.RunId);
  };
  _runs.emplace(network.sender, net::UntilAnswered<core::SprintRun>::Kind{.send = send, .storedAs = StoredKey});
  _runs->SendAgain();
  // Answers keep the order of the requests.
  WhileAlive(network.sprint.OnSprintResultSaved, [this](const net::SprintResultEvent&) { _runs->TakeAnswer(); });
  WhileAlive(network.sprint.OnSprintRefused, &SprintPost::TellRefusal);
}

void SprintPost::TellRefusal() {
  // A refusal that matches no waiting run is dropped without a notice.
  if (!_runs->TakeAnswer()) return;
  ui::ErrorToast::ShowMessage(
      ui::Loc::TOr("toast.title.action_refused", "Action refusée"),
      ui::Loc::TOr("sprint.result_refused", "Le résultat de ton sprint n'a pas pu être enregistré."));
}

}  // namespace match
