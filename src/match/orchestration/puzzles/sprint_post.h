#pragma once
// The results of sprints on their way to the server. Each stays on this device until the server has answered, and goes
// out again with every new connection.

#include "core/model/server_records.h"
#include "ui/widgets/lasting.h"

namespace match {

class SprintPost : public ui::Lasting<SprintPost> {
 public:
  static constexpr std::string_view ObjectName = "SprintPost", StoredKey = "quenvale.sprint_post";
  static void Bootstrap() { Instance(); }  // after the first scene

  void Post(core::SprintRun run);  // the player's

  void Created() override;

 private:
  void SendAll();
  bool TakeAnswer();  // whether one was awaited
  void TellRefusal();

  std::vector<core::SprintRun> _runs;  // other players' too, who have signed out since
};

}  // namespace match
