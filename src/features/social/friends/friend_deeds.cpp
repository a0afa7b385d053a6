/*
 * Decides whether a friend can be invited or watched, puts the outcome into words, and gets an
 * invitation into a lobby. With a lobby at hand LobbyInvitation::Send invites at once. Otherwise
 * it remembers the user id and asks for a lobby, and SendWaiting sends the invitation once there
 * is one. One id is remembered at a time, so a newer invitation replaces the one that waits.
 */
#include "features/social/friends/friend_deeds.h"

#include "engine/objects/world.h"
#include "match/tournament/tournament_client.h"
#include "menu/lobby/lobby_page_controller.h"
#include "menu/shell/navigation/menu_navigator.h"
#include "menu/shell/scene/game_scene.h"
#include "net/lobby/lobby_channel.h"
#include "net/match/spectator_channel.h"
#include "net/network_manager.h"
#include "ui/loc/loc.h"

namespace features {

using net::NetworkManager, ui::Loc;

std::string FriendDeeds::WhyNotInvite(const net::FriendInfo& one) {
  // The player's own connection comes first, since without it the friend's state may be out of
  // date.
  if (!menu::IsOnline()) return Loc::T("code.friendspanel.tu_n_es_pas_connecte_au_serveur");
  if (!one.isOnline) return Loc::T("code.friendspanel.0_est_hors_ligne_tu_ne_peux_pas_l_inviter", one.username);
  if (one.isInGame) return Loc::T("code.friendspanel.0_est_deja_en_partie_tu_ne_peux_pas_l_invi", one.username);
  return "";
}

std::string FriendDeeds::InviteResult(bool success, const std::string& targetUsername) {
  if (success) return Loc::T("code.friendspanel.invitation_envoyee_a_0", targetUsername);
  // Looked at after a failure, to tell a limit that passes from other reasons.
  if (NetworkManager::Instance().lobby.HasInvitedTooOften())
    return Loc::TOr("social.invite.too_often", "Trop d'invitations : tu pourras réinviter {0} dans une minute.",
                    targetUsername);
  return Loc::T("code.friendspanel.impossible_d_envoyer_l_invitation");
}

FriendDeeds::Outcome FriendDeeds::Spectate(const net::FriendInfo& one) {
  if (!menu::IsOnline()) return {Loc::T("code.friendspanel.non_connecte_au_serveur"), true};
  if (!one.isInGame) return {Loc::T("code.friendspanel.ce_joueur_n_est_pas_en_partie"), true};
  NetworkManager::Instance().spectating.SpectateGame(one.userId);
  // Says that the connection is being made, no more. A refusal comes later, as a reason for
  // SpectateRefusal.
  return {Loc::T("code.friendspanel.connexion_a_la_partie")};
}

std::string FriendDeeds::SpectateRefusal(const net::Text& reason) {
  if (reason == "notSpectatable")
    return Loc::TOr("code.friendspanel.la_partie_est_deja_terminee", "Cette partie est déjà terminée.");
  if (reason == "modeNotSupported") return Loc::T("code.friendspanel.ce_mode_n_est_pas_encore_pris_en_charge");
  if (reason == "notInGame") return Loc::T("code.friendspanel.le_joueur_n_est_plus_en_partie");
  if (reason == "gameNotFound") return Loc::T("code.friendspanel.partie_introuvable");
  if (reason == "notFriends") return Loc::T("code.friendspanel.tu_n_es_pas_ami_avec_ce_joueur");
  if (reason == "self") return Loc::T("code.friendspanel.tu_ne_peux_pas_te_spectate_toi_meme");
  // A reason not listed above still gets a general answer.
  return Loc::T("code.friendspanel.impossible_de_regarder_cette_partie");
}

void LobbyInvitation::Send(const std::string& userId) {
  NetworkManager& network = NetworkManager::Instance();
  if (!network.lobby.CurrentLobbyId().empty()) return network.lobby.InviteToLobby(userId);
  // Stands before the connection check, so that an attempt made offline also drops the older
  // invitation, which would otherwise go out with some later lobby.
  Forget();
  if (!network.IsConnected()) return;
  _pendingAutoInviteUserId = userId;
  // The page is found even while it is hidden. Without a page the default settings serve, and an
  // empty game mode becomes "Duel".
  auto* page = engine::World::Current().Find<menu::LobbyPageController>(engine::Inactive::Include);
  menu::MatchSettings chosen = page ? page->Selected() : menu::MatchSettings{};
  network.lobby.CreateLobby(chosen.gameMode.empty() ? "Duel" : chosen.gameMode, chosen.turnDurationSeconds,
                            chosen.noTurnLimit, false, 0);
}

// The id is taken by value, so it stays good whatever opening the page does to the object the
// caller read it from.
void LobbyInvitation::SendFromLobbyPage(std::string userId) {
  constexpr std::string_view page = "Lobby";
  match::TournamentClient::ExitLobbyMode(true);
  menu::MenuNavigator* navigator = menu::MenuNavigator::Instance();
  if (navigator && !navigator->IsPageActive(page)) navigator->OpenPageAsRoot(page);
  Send(userId);
}

bool LobbyInvitation::SendWaiting() {
  NetworkManager& network = NetworkManager::Instance();
  // May be called at any news of a lobby: without a waiting id or a current lobby it changes
  // nothing.
  if (_pendingAutoInviteUserId.empty() || network.lobby.CurrentLobbyId().empty()) return false;
  // The exchange empties the id as it is sent, so a second call invites nobody again.
  network.lobby.InviteToLobby(std::exchange(_pendingAutoInviteUserId, {}));
  return true;
}

}  // namespace features
