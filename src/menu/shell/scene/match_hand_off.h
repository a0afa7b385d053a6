#pragma once
// Shows the drafts of the server's matches in the menu, the player's own and those that he watches.

#include "match/orchestration/hand_offs.h"
#include "menu/shell/scene/menu_status.h"

namespace net {
class NetworkManager;
}

namespace menu {

class MatchHandOff : public Component, public match::DraftSpectator {
 public:
  Ref<MenuStatus> status;
  Ref<Object> draftSceneRoot;
  float crossFadeDuration = 0.4f;
  FIELDS(MatchHandOff, status, draftSceneRoot, crossFadeDuration)

  void ListenTo(net::NetworkManager& network);
  bool TakeWaitingDraft();  // one that was handed to the menu before it was there
  bool TryGetDraftSpectate(const std::string& gameId, std::string& slot0PlayerId) const override;
  void OnSpectatorQuitDraft();

 private:
  using State = base::Shared<core::GameState>;
  struct Watched {
    std::string gameId;
    std::string slot0PlayerId;
  };

  void OnNetworkSpectateStart(const std::string& gameId, const State& state, const net::Text& slot0PlayerId);
  void OnNetworkDraftComplete(const State& state);
  void OnNetworkDraftForfeit(const net::Text& forfeitPlayerId);
  void OnNetworkSpectateEnded(const net::Text& reason, const net::Text& winnerId);

  void BeginDraft(const std::string& gameId, const State& state, bool isResume);
  void WatchDraft(Watched watched, const State& state);
  bool ShowsDraft() const { return status->State() == MenuState::Draft || IsActive(draftSceneRoot); }
  void EndDraft();
  void AbortWatchedDraft(const std::string& forfeitPlayerId);
  void AbortOwnDraft(const std::string& forfeitPlayerId);

  std::optional<Watched> _watched;
  engine::SequenceHandle _intro;
};

}  // namespace menu
