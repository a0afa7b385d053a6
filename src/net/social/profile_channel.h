#pragma once
// Players' public records: profiles, achievements, match histories and replays. An empty user id means one's own. Also
// the news.

#include "base/event.h"
#include "net/connection/until_answered.h"
#include "net/wire/absent.h"

namespace net {

struct AchievementsView;
struct AchievementUnlock;
struct MatchHistoryPage;
class PlayerDisplays;
struct PlayerProfileInfo;
struct ReplayPayload;

class ProfileChannel {
 public:
  ProfileChannel(const Sender& sender, Dispatcher& dispatcher, PlayerDisplays& displays);

  void RequestPlayerProfile(const std::string& userId);
  void RequestAchievements(const std::string& userId);
  // These two reach the server now or later.
  void SetAchievementDisplay(const std::string& titleApi, const std::vector<std::string>& showcase);
  void ReportClientAchievement(const std::string& id);  // one that only this side can see
  void RequestMatchHistory(const std::string& userId, const Text& filter = {}, const Text& lastKey = {},
                           int limit = 20);
  void RequestReplay(const std::string& gameId);
  void GetNews();

  base::Event<const std::string& /*userId*/, const std::optional<PlayerProfileInfo>&> OnPlayerProfile;
  base::Event<const std::string& /*userId*/, const std::optional<AchievementsView>&> OnAchievements;
  base::Event<const std::vector<AchievementUnlock>&> OnAchievementsUnlocked;
  base::Event<const std::string& /*titleApi*/, const std::vector<std::string>& /*showcase*/> OnAchievementDisplay;
  base::Event<const MatchHistoryPage&> OnMatchHistory;
  base::Event<const std::optional<ReplayPayload>&, const Text& /*error*/> OnReplayData;
  base::Event<const base::Json&> OnNewsReceived;

 private:
  struct Display {
    std::string userId, titleApi;
    std::vector<std::string> showcase;
    FIELDS(Display, userId, titleApi, showcase)
  };
  struct Secret {
    std::string userId, id;
    FIELDS(Secret, userId, id)
  };

  void ListenTo(Dispatcher& dispatcher);

  Connection& _server;
  PlayerDisplays& _displays;
  UntilAnswered<Display> _ownDisplay;
  UntilAnswered<Secret> _secrets;
};

}  // namespace net
