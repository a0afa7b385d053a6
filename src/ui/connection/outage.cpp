/*
 * Checks the connection before something is asked of the server, and words the replies for when it
 * can't be reached or stays silent, with French texts as fallbacks.
 */
#include "ui/connection/outage.h"

#include "net/network_manager.h"
#include "ui/loc/loc.h"
#include "ui/notice/error_toast.h"

namespace ui {

bool CheckOnline() {
  if (net::NetworkManager::Instance().IsConnected()) return true;
  ErrorToast::ShowMessage(Loc::TOr("toast.title.offline", "Connexion perdue"),
                          Loc::TOr("offline.try_later", "Réessaie quand elle sera revenue."));
  return false;
}

std::string NoAnswer() { return Loc::TOr("server.no_answer", "Pas de réponse du serveur, réessaie."); }

}  // namespace ui
