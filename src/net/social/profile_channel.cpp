#include "net/social/profile_channel.h"

#include "base/log.h"
#include "net/connection/dispatcher.h"
#include "net/social/player_displays.h"
#include "net/wire/answers.h"
#include "net/wire/replay_payload.h"

namespace net {

ProfileChannel::ProfileChannel(Connection& server, Dispatcher& dispatcher, PlayerDisplays& displays)
    : _server(server), _displays(displays) {
  ListenTo(dispatcher);
}

// --- requests -----------------------------------------------------------------------------------------

void ProfileChannel::RequestPlayerProfile(const std::string& userId) {
  _server.SendMessage("getPlayerProfile", {{"userId", userId}});
}

void ProfileChannel::RequestAchievements(const std::string& userId) {
  _server.SendMessage("getAchievements", {{"userId", userId}});
}

void ProfileChannel::SetAchievementDisplay(const std::string& titleApi, const std::vector<std::string>& showcase) {
  _server.SendMessage("setAchievementDisplay", {{"titleApi", titleApi}, {"showcase", showcase}});
}

void ProfileChannel::ReportClientAchievement(const std::string& id) {
  if (!id.empty()) _server.SendMessage("reportClientAchievement", {{"id", id}});
}

void ProfileChannel::RequestMatchHistory(const std::string& userId, const Text& filter, const Text& lastKey,
                                         int limit) {
  _server.SendMessage("getMatchHistory",
                      {{"userId", userId}, {"filter", filter.value_or("all")}, {"lastKey", lastKey}, {"limit", limit}});
}

void ProfileChannel::RequestReplay(const std::string& gameId) {
  if (!gameId.empty()) _server.SendMessage("getReplay", {{"gameId", gameId}});
}

void ProfileChannel::GetNews() {
  _server.SendMessage("getNews");
}

// --- messages -----------------------------------------------------------------------------------------

void ProfileChannel::ListenTo(Dispatcher& dispatcher) {
  dispatcher.OnAnswer<PlayerProfileAnswer>("playerProfile", [this](const ServerMessage&, PlayerProfileAnswer& answer) {
    if (!answer.found) answer.profile.reset();
    OnPlayerProfile.Raise(answer.userId, answer.profile);
  });
  dispatcher.OnAnswer<AchievementsAnswer>("achievements", [this](const ServerMessage&, AchievementsAnswer& answer) {
    if (!answer.found) answer.data.reset();
    OnAchievements.Raise(answer.userId, answer.data);
  });
  dispatcher.OnAnswer<AchievementUnlocks>("achievementsUnlocked",
                                          [this](const ServerMessage&, AchievementUnlocks& answer) {
                                            if (!answer.unlocks.empty()) OnAchievementsUnlocked.Raise(answer.unlocks);
                                          });
  dispatcher.OnGuarded("achievementDisplay", [this](const ServerMessage& message) { DisplaySaved(message); });
  dispatcher.OnAnswer<MatchHistoryPage>(
      "matchHistory", [this](const ServerMessage&, MatchHistoryPage& page) { OnMatchHistory.Raise(page); });
  dispatcher.On("replayData", [this](const ServerMessage& message) {
    Text error;
    std::optional<ReplayPayload> replay = ReplayPayload::Parse(message.rawJson, error);
    if (error) base::LogWarning("[NetworkManager] replayData : " + *error);
    OnReplayData.Raise(replay, error);
  });
  dispatcher.On("newsList", [this](const ServerMessage& message) { OnNewsReceived.Raise(message.rawJson); });
}

// A key named "error" is a refusal, whatever it holds.
void ProfileChannel::DisplaySaved(const ServerMessage& message) {
  _displays.Forget(_server.UserId());
  if (auto json = base::Json::Parse(message.rawJson); json && (*json)["error"].Exists()) return;
  if (auto display = Dispatcher::ReadAnswer<AchievementDisplay>(message))
    OnAchievementDisplay.Raise(display->titleApi, display->showcase);
}

}  // namespace net
