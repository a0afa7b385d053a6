/*
 * Replaces a connection that has reached its maximum age, while there is neither a game nor a
 * lobby. The session is refreshed first, and the old connection stays in use until that succeeds;
 * `Replace` then closes it and connects anew. `TakeFailure` tells the caller afterwards if that
 * didn't work.
 */
#include "net/liveness/recycling.h"

#include "base/clock.h"
#include "base/log.h"
#include "net/connection/connection.h"
#include "net/hooks.h"
#include "net/lobby/current_lobby.h"
#include "net/match/current_game.h"

namespace net {

bool Recycling::IsAtLeisure() const { return _server.IsConnected() && _game.Id().empty() && _lobby.id.empty(); }

bool Recycling::IsRunning() const { return _refresh || _server.IsOpening(); }

void Recycling::RefreshConnectionForMenu() {
  if (!IsAtLeisure() || IsRunning() || base::Uptime() - _server.OpenedAt() < _maxAge) return;
  base::LogInfo("[NetworkManager] Recycling aged WebSocket at menu (avoids API Gateway 2h cap).");
  _refresh = std::make_shared<int>();
  _signIn.RefreshSession([this, refresh = std::weak_ptr(_refresh)](const Text& error) {
    if (refresh.expired()) return;
    _refresh.reset();
    if (!error && IsAtLeisure()) return Replace();  // a match may have begun meanwhile
    if (error)
      base::LogWarning("[NetworkManager] Token refresh before reconnect failed: " + *error +
                       ". Keeping current connection.");
  });
}

void Recycling::Replace() {
  _isReplacing = true;
  _server.Close("refresh");
  _server.Connect(_signIn.IdToken());
}

bool Recycling::TakeFailure() {
  // The order matters: while the connection is opening the flag is left alone, and once the
  // outcome is known it is cleared, so a failure is reported once.
  return !_server.IsOpening() && std::exchange(_isReplacing, false) && !_server.IsConnected() && !_server.IsTakenOver();
}

}  // namespace net
