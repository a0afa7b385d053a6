#pragma once
// The computer's players. They think on other threads and see no more than a player in their seat.

#include <functional>
#include <stop_token>
#include <string>

#include "base/worker.h"
#include "core/ai/game_ai.h"
#include "core/model/game_state.h"

namespace server {

using BotLevel = core::OpponentLevel;

struct BotTask {
  std::string gameId;
  BotLevel level = BotLevel::Normal;
  core::GameState view;
  base::Name botId, opponentId;
  std::uint64_t seed = 0;
};

core::PlayerActions PlanOf(const BotTask& task, std::stop_token stop = {});  // the same for the same task

class Bots {
 public:
  using Post = std::function<void(std::function<void()>)>;  // hands work to the thread that runs the server
  Bots(bool thinkAtOnce, Post post) : _thinkAtOnce(thinkAtOnce), _post(std::move(post)) {}

  void Think(BotTask task);
  std::function<void(const BotTask& task, const core::PlayerActions& plan)> done;

 private:
  bool _thinkAtOnce;
  Post _post;
  std::vector<base::Job<std::monostate>> _jobs;
};

}  // namespace server
