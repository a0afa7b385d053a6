/*
 * Fills the parts that a player's row has in every list and gives the words for a presence, while
 * the lists add marks and buttons of their own.
 */
#include "features/social/friends/friend_row_view.h"

#include "engine/text/rich_text.h"
#include "features/social/social_ui.h"
#include "ui/loc/loc.h"

namespace features {

using ui::Loc;

void FriendRowView::Show(std::string_view avatarId, std::string_view name) {
  SocialUi::Avatar(avatar, avatarId);
  // Escaped, so that marks typed into a name show as they are and do not style the label.
  SetText(nameText, engine::EscapeRich(name));
}

void FriendRowView::ShowDot(Color color) {
  SetActive(statusDot, true);
  SetColor(statusDot, color);
}

std::string StatusText(Presence presence) {
  if (presence == Presence::InGame) return Loc::TOr("social.status.ingame", "En partie");
  if (presence == Presence::Online) return Loc::TOr("social.status.online", "En ligne");
  return Loc::TOr("social.status.offline", "Hors ligne");
}

}  // namespace features
