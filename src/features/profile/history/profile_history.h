#pragma once
// The second tab: the player's matches, fetched page by page, and the chosen one beside them.

#include "engine/ui/scroll_view.h"
#include "features/profile/history/profile_match_detail.h"
#include "features/profile/profile_widgets.h"
#include "features/profile/shown_player.h"

namespace net {
struct ReplayPayload;
}

namespace features {

class ProfileHistory : public Component {
 public:
  static constexpr std::string_view FilterIds[] = {"ranked", "all", "tournament", "casual"};
  static constexpr int PageSize = 20;

  std::vector<Ref<Button>> filterButtons;
  Ref<Text> historySummaryText, historyEmptyText;
  Ref<ProfileFormStrip> historyFormContainer;
  Ref<engine::ScrollView> historyScroll;
  Ref<Object> historyContent, pawnIconTemplate, playButton;
  Ref<ProfileMatchRowView> matchRowTemplate;
  Ref<ProfileMatchDetail> detailRoot;
  FIELDS(ProfileHistory, filterButtons, historySummaryText, historyEmptyText, historyFormContainer, historyScroll,
         historyContent, pawnIconTemplate, matchRowTemplate, detailRoot, playButton)

  void Wire(const ShownPlayer& player);  // who outlives this
  void Forget();                         // the page turns to another player
  void Begin();                          // the tab is shown
  void FillSummary();
  void Rewrite();                        // in another language
  void StopWaitingForReplay();           // the page is left, and hears no answers

  void HandleHistory(const net::MatchHistoryPage& page);
  void HandleReplayData(const std::optional<net::ReplayPayload>& payload, const net::Text& error);

 private:
  struct Listed {
    net::MatchHistoryEntry match;
    Ref<ProfileMatchRowView> row;
  };
  void SetFilter(int filter);
  void ClearHistory();
  void AskForMissing();
  void RequestHistoryPage();
  void MaybeLoadMore();
  void AddMatchRow(const net::MatchHistoryEntry& match);
  void SelectMatch(std::size_t index);
  void ShowWhyEmpty();
  void VisitOpponent();
  void RequestReplay(bool play);
  const net::MatchHistoryEntry* Selected() const { return _selectedMatch ? &_listed[*_selectedMatch].match : nullptr; }
  const net::MatchHistoryEntry* FindListed(const std::string& gameId) const;

  // The match that was played again, or whose opponent was visited: who comes back from there finds it in the list.
  struct LookedAt {
    std::string userId, gameId;
    int filter;
  };
  static inline std::optional<LookedAt> _lookedAt;
  void FindLookedAt();

  const ShownPlayer* _player = nullptr;
  int _filter = 1;  // all matches; stays from one player to the next
  bool _historyStarted = false, _historyLoading = false;
  std::string _historyLastKey;
  std::vector<Listed> _listed;
  OpponentLooks _opponents;
  std::optional<std::size_t> _selectedMatch;
  std::string _replayWanted;
  bool _replayPlay = false;  // else its report is wanted
};

}  // namespace features
