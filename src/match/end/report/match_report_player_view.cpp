/*
 * Fills one player's head of the report: avatar or ring, name, info line and result tag. Border
 * and name style pass through the ownership lookup first, so what is drawn are the resolved ids,
 * not those in the player's data.
 */
#include "match/end/report/match_report_player_view.h"

#include "match/end/report/report_story.h"
#include "match/end/screen/parts.h"
#include "net/network_manager.h"
#include "net/wardrobe/ownership.h"
#include "ui/identity/avatar_image_util.h"
#include "ui/identity/styled_name.h"

namespace match {

void MatchReportPlayerView::Show(const ReportPlayer& player, const std::string& tag, Color tagColor, Color ringColor) {
  const net::NetworkManager& network = net::NetworkManager::Instance();
  // Whether a sprite is found decides, not whether an id is set: an id without one gets the ring.
  bool hasAvatar = static_cast<bool>(ui::AvatarImageUtil::SpriteOf(player.avatarId));
  SetActive(avatar, hasAvatar);
  SetActive(avatarRing, !hasAvatar);
  if (avatarRing) avatarRing->borderColor = ringColor;
  std::string border = network.ownership.ResolveBorderId(player.borderId);
  if (avatar) avatar->Show(player.avatarId, border);

  SetText(nameText, player.name);
  std::string style = network.ownership.ResolveNameStyleId(player.nameStyleId);
  ui::StyledName::Apply(nameText, style, true);
  ShowLine(infoText, ReportStory::PlayerLine(player));
  SetText(tagText, tag);
  SetColor(tagBackground, tagColor);
}

}  // namespace match
