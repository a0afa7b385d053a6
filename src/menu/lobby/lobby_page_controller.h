#pragma once
// The page from which every online match starts: a search, a match among friends, or one against the server's bot.
// The lobby is the server's: the page asks for changes, and shows them when they come back.

#include "menu/lobby/tournament_lobby_mode.h"

namespace net {
class NetworkManager;
}

namespace menu {

class LobbyPageController : public Component {
 public:
  static constexpr double BotStartClickLockSeconds = 8, AnswerSeconds = 10;

  Ref<LobbyPageView> page;
  FIELDS(LobbyPageController, page)

  static void OpenForTournament();
  MatchSettings Selected() const { return _model.Selected(); }  // for who makes a lobby to invite somebody
  void ApplyTournamentModeIfNeeded();

  void OnPlayClicked();
  void OnModeRailPicked(int mode);
  void OpenInviteFromLobby(std::size_t slotIndex);
  void OnRemovePlayer(std::size_t inviteSlotIndex);
  void ApplySettings(const MatchSettings& wish);
  void ChooseGameMode(const std::string& gameMode);

  void Created() override;
  void Enabled() override;
  void Frame() override;
  void Disabled() override;

 private:
  void BindOlderButtons();
  void Listen(net::NetworkManager& network);
  void RefreshAllSlots();

  void TakeRequest();
  void EnterMode(int mode);
  void DefaultNoBans(bool noBans, std::optional<int> botDifficulty = {});
  void SendSettings(const MatchSettings& wish);
  void LeaveBotForPeople();
  void RefuseDuel();

  static void CloseInvitePanel();
  void OnLobbyUpdated(const net::LobbyState& lobby);
  void LoseLobby();
  void LoseSearch();

  void StartBotMatch();
  void StartSearch();
  void StopSearch();

  LobbyModel _model;
  TournamentLobbyMode _tournament;
  static constexpr double never = -100;
  double _botStartRequestedAt = never;
  double _askedUntil = 0;  // then the server hasn't taken the settings
  bool _isOnline = false;
};

}  // namespace menu
