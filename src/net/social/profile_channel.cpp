/*
 * Fetches profiles, achievements, match history, replays and news, and reports the player's own
 * changes. Plain requests go out at once and are answered by events. The chosen display and the
 * achievements found on this side wait in queues that are stored under a name, until an answer
 * removes them. Answers about the player's own display also clear the entry in the shared
 * `PlayerDisplays`.
 */
#include "net/social/profile_channel.h"

#include "base/log.h"
#include "net/connection/dispatcher.h"
#include "net/social/player_displays.h"
#include "net/wire/achievement_records.h"
#include "net/wire/profile_records.h"
#include "net/wire/replay_payload.h"

namespace net {

// `isSame` decides which waiting entries stand for one thing. Any two displays do, as only the
// latest choice counts, while secrets do so only with equal ids. The `storedAs` names must stay as
// they are, or entries stored under them won't be found again.
ProfileChannel::ProfileChannel(const Sender& sender, Dispatcher& dispatcher, PlayerDisplays& displays)
    : _server(sender.server),
      _displays(displays),
      _ownDisplay(
          sender,
          {.send =
               [this](const Display& own) {
                 _server.SendMessage("setAchievementDisplay", {{"titleApi", own.titleApi}, {"showcase", own.showcase}});
               },
           .isSame = [](auto&, auto&) { return true; },
           .storedAs = "quenvale.unsent_display"}),
      _secrets(sender, {.send =
                            [this](const Secret& found) {
                              _server.SendMessage("reportClientAchievement", {{"id", found.id}});
                            },
                        .isSame = [](auto& one, auto& other) { return one.id == other.id; },
                        .storedAs = "quenvale.unsent_secrets",
                        .ignored = [](const Secret&) { /* the server has known it before */ }}) {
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
  _ownDisplay.Send({.titleApi = titleApi, .showcase = showcase});
}

void ProfileChannel::ReportClientAchievement(const std::string& id) {
  // An empty id is dropped here, before it can be queued and stored.
  if (!id.empty()) _secrets.Send({.id = id});
}

void ProfileChannel::RequestMatchHistory(const std::string& userId, const Text& filter, const Text& lastKey,
                                         int limit) {
  // An absent filter becomes "all", while an absent `lastKey` is passed on as it is.
  _server.SendMessage("getMatchHistory",
                      {{"userId", userId}, {"filter", filter.value_or("all")}, {"lastKey", lastKey}, {"limit", limit}});
}

void ProfileChannel::RequestReplay(const std::string& gameId) {
  if (!gameId.empty()) _server.SendMessage("getReplay", {{"gameId", gameId}});
}

void ProfileChannel::GetNews() { _server.SendMessage("getNews"); }

// --- messages -----------------------------------------------------------------------------------------

void ProfileChannel::ListenTo(Dispatcher& dispatcher) {
  dispatcher.OnGuarded<PlayerProfileAnswer>([this](PlayerProfileAnswer& player) {
    // `found` decides: listeners get no profile when it is false, even if the message held one.
    // The handler needs a mutable message for this.
    if (!player.found) player.profile.reset();
    OnPlayerProfile.Raise(player.userId, player.profile);
  });
  dispatcher.OnGuarded<Achievements>([this](Achievements& player) {
    if (!player.found) player.data.reset();
    OnAchievements.Raise(player.userId, player.data);
  });
  dispatcher.OnGuarded<AchievementsUnlocked>([this](const AchievementsUnlocked& reached) {
    // Matched by id and not by order, since unlocks can come that were never reported from here.
    // With a and b waiting, an unlock of b ends only the wait of b.
    for (const AchievementUnlock& unlock : reached.unlocks)
      _secrets.TakeAnswer([&unlock](const Secret& found) { return found.id == unlock.id; });
    if (!reached.unlocks.empty()) OnAchievementsUnlocked.Raise(reached.unlocks);
  });
  dispatcher.OnGuarded<AchievementDisplay>([this](const AchievementDisplay& display) {
    // The answer has to be taken before the queue is looked at, or its own entry would pass for a
    // newer choice. If A was sent and B chosen meanwhile, the answer to A stops at the next line
    // and B's answer is the one that counts.
    _ownDisplay.TakeAnswer();
    if (!_ownDisplay.Own().empty()) return;  // the player has chosen anew since
    // The cached entry may show the old display. Once it is gone, the next `Request` asks for it
    // at once.
    _displays.Forget(_server.UserId());
    if (display.isRefused) return RequestPlayerProfile(_server.UserId());  // which shows what has stayed
    OnAchievementDisplay.Raise(OrEmpty(display.titleApi), OrEmpty(display.showcase));
  });
  dispatcher.OnGuarded<MatchHistoryPage>([this](const MatchHistoryPage& page) { OnMatchHistory.Raise(page); });
  dispatcher.On<ReplayData>([this](const ReplayData& told) {
    // An error is logged, but the event is raised either way, so listeners must look at the error
    // before they use the replay.
    if (told.error) base::LogWarning("[NetworkManager] replayData : " + *told.error);
    OnReplayData.Raise(told.replay, told.error);
  });
  // News is passed on as the JSON it came in, so reading its fields is up to the listeners.
  dispatcher.OnTree({"newsList"}, [this](const std::string&, const base::Json& news) { OnNewsReceived.Raise(news); });
}

}  // namespace net
