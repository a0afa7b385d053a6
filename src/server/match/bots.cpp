/*
 * Works out a bot's actions for one task and brings them back to the server's thread. Think starts
 * a job or plans on the spot; either way the plan reaches done through the post function, so done
 * has to be set before posted work runs.
 */
#include "server/match/bots.h"

#include "base/log.h"
#include "core/planning/local_action_server.h"

namespace server {
namespace {

core::PlayerActions Plan(const BotTask& task, std::stop_token stop) {
  core::LocalActionServer planner;
  core::GameAIConfig config = core::GameAIConfig::Of(task.level);
  config.timeLimitMs = 10'000;  // plans are counted, so that a match can be repeated
  config.humanPlayerId = task.opponentId;
  config.seed = task.seed;
  return core::GameAI(config).GenerateActions(task.view, task.botId, planner, stop);
}

}  // namespace

core::PlayerActions PlanOf(const BotTask& task, std::stop_token stop) {
  try {
    return Plan(task, stop);
  } catch (const std::exception& error) {  // the other player is not to wait for it
    base::LogError("[" + task.gameId + "] a bot has no plan: " + error.what());
    // An empty plan in the bot's name goes on to done like any other.
    return {task.botId, {}};
  }
}

void Bots::Think(BotTask task) {
  auto tell = [this, post = _post](const BotTask& task, core::PlayerActions plan) {
    post([this, task, plan = std::move(plan)] { done(task, plan); });
  };
  if (_thinkAtOnce) return tell(task, PlanOf(task));
  // Finished jobs are cleared away only here, when the next one is about to begin.
  std::erase_if(_jobs, [](const auto& job) { return !job.IsRunning(); });
  _jobs.push_back(
      base::StartJob([task = std::move(task), tell](std::stop_token stop) { tell(task, PlanOf(task, stop)); }));
}

}  // namespace server
