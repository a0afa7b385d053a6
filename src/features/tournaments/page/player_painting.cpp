#include "features/tournaments/page/player_painting.h"

#include "base/json.h"
#include "net/network_manager.h"
#include "net/wardrobe/ownership.h"
#include "ui/identity/avatar_border_view.h"
#include "ui/identity/avatar_image_util.h"
#include "ui/identity/styled_name.h"
#include "ui/loc/culture_in_use.h"

namespace features::tournament_page {
namespace {

constexpr std::uint32_t AvatarColors[] = {0x4F8BFF, 0xFF8A9B, 0xFFD36B, 0xC792FF,
                                          0x5FD4E8, 0xFF9F5A, 0x9FB0E8, 0xF0CF7A};

std::string ResolveBorder(const std::string& id) {
  return net::NetworkManager::Instance().ownership.ResolveBorderId(id);
}

std::string ResolveNameStyle(const std::string& id) {
  return net::NetworkManager::Instance().ownership.ResolveNameStyleId(id);
}

void PaintDisc(TournamentFace& face, const std::string& pseudo) {
  SetColor(face.circle, DiscColorOf(pseudo));
  SetText(face.initial, pseudo.empty() ? "?" : Upper(base::FromCharacters(base::Characters(pseudo).substr(0, 1))));
}

}  // namespace

Color DiscColorOf(std::string_view pseudo) {
  std::uint32_t hash = 0;
  for (char16_t unit : base::Utf16(pseudo)) hash = (hash * 31 + unit) & 0x7FFFFFFF;
  return Rgb(AvatarColors[hash % std::size(AvatarColors)]);
}

void PaintPlayer(const Player& player, Ref<TournamentFace> face, Ref<Text> name, Showing showing) {
  Write(name, player.pseudo, InkOf(player.userId));
  if (!face) return;
  PaintDisc(*face, player.pseudo);
  bool isOnPodium = showing == Showing::OnPodium;
  if (player.avatarId.empty()) return;
  if (ShowPortrait(*face, player.avatarId, player.borderId, isOnPodium ? 0.9f : 0.8f, isOnPodium))
    StyleName(name, player.nameStyleId, isOnPodium);
}

bool ShowPortrait(TournamentFace& face, const std::string& avatarId, const std::string& borderId, float scale,
                  bool isAnimated) {
  ui::AvatarImageUtil::ApplyRound(face.portrait, avatarId);
  if (!face.portrait || !face.portrait->sprite) return false;
  for (Part plain : {Part(face.circle), Part(face.initial), Part(face.ring)}) SetActive(plain, false);

  Object* mask = face.portrait->object().Parent();
  if (mask->Name() == ui::AvatarImageUtil::MaskName) {
    mask->SetActive(true);
    SetScale(mask, scale);
  }
  ui::AvatarBorderView::AttachAround(face.portrait, ResolveBorder(borderId), isAnimated);
  return true;
}

void StyleName(Ref<Text> name, const std::string& nameStyleId, bool isAnimated) {
  ui::StyledName::Apply(name, ResolveNameStyle(nameStyleId), isAnimated);
}

std::string PlayersSig(const Detail& detail) {
  return base::Format("{0}|{1}|{2}", detail.summary.tournamentId, base::WriteJson(detail.players),
                      ui::CultureInUse().code);
}

}  // namespace features::tournament_page
