#pragma once
// The results of sprints on their way to the server. Each stays on this device until the server has answered, and goes
// out again with every new connection.

#include "core/model/server_records.h"
#include "net/connection/until_answered.h"
#include "ui/widgets/lasting.h"

namespace match {

class SprintPost : public ui::Lasting<SprintPost> {
 public:
  static constexpr std::string_view ObjectName = "SprintPost", StoredKey = "quenvale.sprint_post";
  static void Bootstrap() { Instance(); }  // after the first scene

  void Post(core::SprintRun run) { _runs->Send(std::move(run)); }  // the player's

  void Created() override;

 private:
  void TellRefusal();

  std::optional<net::UntilAnswered<core::SprintRun>> _runs;
};

}  // namespace match
