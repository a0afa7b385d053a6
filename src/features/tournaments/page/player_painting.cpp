/*
 * Paints a player's face and name the same way wherever a pane shows them. The coloured initial
 * comes first and is all there is without an avatar; the name gets its style only when
 * ShowPortrait returns true.
 */
#include "features/tournaments/page/player_painting.h"

#include "base/json.h"
#include "ui/loc/culture_in_use.h"

namespace features::tournament_page {
namespace {

constexpr std::uint32_t AvatarColors[] = {0x4F8BFF, 0xFF8A9B, 0xFFD36B, 0xC792FF,
                                          0x5FD4E8, 0xFF9F5A, 0x9FB0E8, 0xF0CF7A};

}  // namespace

Color DiscColorOf(std::string_view pseudo) {
  std::uint32_t hash = 0;
  // The mask keeps 31 bits, and the remainder picks the colour: A alone has unit 65, and 65 % 8 =
  // 1 gives the second one.
  for (char16_t unit : base::Utf16(pseudo)) hash = (hash * 31 + unit) & 0x7FFFFFFF;
  return Rgb(AvatarColors[hash % std::size(AvatarColors)]);
}

void PaintPlayer(const Player& player, Ref<ui::PlayerFace> face, Ref<Text> name, Showing showing) {
  Write(name, player.pseudo, InkOf(player.userId));
  if (!face) return;
  SetColor(face->circle, DiscColorOf(player.pseudo));
  face->ShowInitial(player.pseudo);
  bool isOnPodium = showing == Showing::OnPodium;
  if (player.avatarId.empty()) return;
  if (face->ShowPortrait(player.avatarId, player.borderId, isOnPodium ? 0.9f : 0.8f, isOnPodium))
    ui::StyleName(name, player.nameStyleId, isOnPodium);
}

std::string PlayersSig(const Detail& detail) {
  // The language is part of it, since rows also carry translated text.
  return base::Format("{0}|{1}|{2}", detail.summary.tournamentId, base::WriteJson(detail.players),
                      ui::CultureInUse().code);
}

}  // namespace features::tournament_page
