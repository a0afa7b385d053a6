/*
 * Fills one player's half of the versus screen and draws it for any given time. Filling sets the
 * identity, king and mascot and clears what belonged to the previous player; title and trophies
 * follow once the player's display is known. Drawing computes positions, scales and opacities from
 * the time and the stored home positions, so nothing accumulates from frame to frame. The mascot
 * is fitted separately, because its size can only be measured once it has been posed.
 */
#include "menu/draft/versus_screen_view.h"

#include "base/text.h"
#include "menu/draft/champions.h"
#include "menu/draft/poses.h"
#include "menu/lobby/identities.h"
#include "menu/lobby/surroundings.h"
#include "net/network_manager.h"
#include "net/social/player_displays.h"
#include "ui/identity/cosmetic_icon_resolver.h"
#include "ui/loc/loc.h"
#include "ui/rig/animated_splash.h"

namespace menu {
namespace {

using ui::Loc;

void FadeIn(Part part, float k) {
  SetScale(part, 0.9f + 0.1f * Ease::OutCubic(k));
  SetOpacity(part, k);
}

}  // namespace

Vec2 HomeOf(Part part) { return part ? part->transform().AnchoredPosition() : Vec2{}; }

// The homes are read from members set further up in this list, so the order of declaration in the
// class must stay. They must also be taken before the first Draw moves the parts.
VersusHalf::VersusHalf(const VersusScreenView& view, bool isRed)
    : _isRed(isRed),
      _block(isRed ? view.red : view.blue),
      _half(isRed ? view.halfRed : view.halfBlue),
      _king(isRed ? view.kingRed : view.kingBlue),
      _kingImage(isRed ? view.kingRedImage : view.kingBlueImage),
      _halfHome(HomeOf(_half)),
      _kingHome(HomeOf(_king)),
      _ridozHome(HomeOf(_block.ridozRoot)) {}

// --- filling ---

void VersusHalf::Fill(const PlayerData& player, float stageHeight) {
  _userId = player.userId;
  // Replaces the height read at construction, so the king stands at the lower edge of a stage
  // centred on zero, whatever its height.
  _kingHome.y = -stageHeight / 2;
  ShowIdentity(player);
  Vec2 stand = _king ? _king->transform().Size() : Vec2{};
  SplashFraming::PlaceStanding(_kingImage, player.kingSkin, player.king, _isRed, {stand.x / 2, stand.y - KingFeetLift},
                               KingFigureHeight);
  ui::AnimatedSplash::Refresh(_kingImage);
  if (_block.title) {
    // The title stays hidden until ApplyDisplay knows it, and its effects are hidden before they
    // change layer.
    _block.title->Hide();
    _block.title->MoveFxTo(_block.titleFxLayer);
  }
  ClearTrophies();
  ShowRidoz(player.ridozId.empty() ? "classic" : player.ridozId);
}

void VersusHalf::ShowIdentity(const PlayerData& player) {
  ShowName(_block.nameText, player.name, player.nameStyleId);
  SetActive(_block.avatarRoot, ShowAvatar(_block.avatar, player.avatarId, player.borderId));
  const auto& stats = player.stats;
  // Without stats the block is hidden and its texts emptied, so no numbers of an earlier player
  // remain.
  SetActive(_block.statsRoot, stats.has_value());
  SetText(_block.eloText, stats ? Loc::TOr("versus.elo", "ELO {0}", stats->eloRating) : "");
  SetText(_block.recordText, stats ? Loc::TOr("versus.record", "{0} V · {1} N · {2} D", stats->rankedWins,
                                              stats->rankedDraws, stats->rankedLosses)
                                   : "");
}

void VersusHalf::ShowRidoz(const std::string& ridozId) {
  if (!_block.ridoz) return;
  ui::CosmeticInfo info = ui::CosmeticIconResolver::ResolveReward(ridozId, "RIDOZ");
  SetActive(_block.ridozRoot, static_cast<bool>(info.Skeleton));
  // The root has been hidden by now, so label and name need no clearing.
  if (!info.Skeleton) return;
  SetText(_block.ridozLabel, Loc::TOr("versus.ridoz", "RIDOZ"));
  SetText(_block.ridozName, info.Name);
  SetSkeletonData(_block.ridoz, info.Skeleton, info.SkeletonAnimation.empty() ? "idle" : info.SkeletonAnimation);
}

void VersusHalf::FitRidoz() {
  if (!_block.ridoz) return;
  // Scale and position are reset first, so that fitting again does not build on the last result.
  SetScale(_block.ridoz, 1);
  SetPosition(_block.ridoz, {});
  engine::Transform& place = _block.ridoz->transform();
  // Also keeps the division below away from a size of nearly zero.
  if (!_block.ridoz->FitRectangle() || place.Size().x < 1 || place.Size().y < 1) return;
  // The smaller ratio keeps the proportions: a figure of 440 by 300 in a box of 220 by 240 gets
  // 0.5, not 0.8.
  float scale = std::min(_block.ridozBox.x / place.Size().x, _block.ridozBox.y / place.Size().y);
  // Red is mirrored, so that the two mascots face opposite ways.
  Vec2 signedScale{_isRed ? -scale : scale, scale};
  place.SetLocalScale({signedScale.x, signedScale.y, 1});
  // With a pivot at 0.7, a width of 400 and a scale of 0.5 the shift is 0.2 * 400 * 0.5 = 40, or
  // -40 for red. The shadow gets the same x.
  Vec2 feet =
      (place.Pivot() - Vec2{0.5f, 0.5f}) * place.Size() * signedScale;  // a tail may pull the middle away from them
  place.SetAnchoredPosition(feet);
  SetX(_block.ridozShadow, feet.x);
}

void VersusHalf::ShowOffRidoz() {
  if (!IsActive(_block.ridoz) || !LobbySurroundings::showOff) return;
  std::string playing(_block.ridoz->Animation());
  LobbySurroundings::showOff(*_block.ridoz, playing.empty() ? "idle" : playing);
}

void VersusHalf::ClearTrophies() {
  for (Ref<VersusTrophyView> card : std::exchange(_trophies, {})) Destroy(card);
}

void VersusHalf::ApplyDisplay(float clock) {
  const net::PlayerDisplayInfo* display = net::NetworkManager::Instance().displays.Find(_userId);
  const AchievementLooks* looks = LobbySurroundings::achievements;
  // Nothing known yet is no failure: the half stays as it is, and a later call fills it in.
  if (!display || !looks) return;

  SetActive(_block.title, !display->titleApi.empty());
  if (IsActive(_block.title)) {
    _block.title->Set(base::Upper(looks->Title(display->titleApi)),
                      TitleRarityBadge::RarityFromPercent(display->titlePercent));
    // Before its moment the title waits for what is left, for red at 1 s another 0.75 s; after it,
    // the title appears settled.
    clock < TitleMoment() ? _block.title->Play(TitleMoment() - clock) : _block.title->ShowStatic();
  }

  // This method can run several times for one player, so the old cards go first, or they would be
  // doubled.
  ClearTrophies();
  if (!_block.trophiesRoot || !_block.trophyTemplate) return;
  // The template only serves for copying and stays off; each clone is switched on by itself.
  SetActive(_block.trophyTemplate, false);
  for (const net::PlayerShowcasePin& pin : display->showcase) {
    if (pin.api.empty()) continue;
    VersusTrophyView& card = *Clone(_block.trophyTemplate, _block.trophiesRoot)->Get<VersusTrophyView>();
    SetActive(card, true);
    SetSprite(card.icon, looks->Icon(pin.api));
    SetActive(card.icon, card.icon && card.icon->sprite);
    SetText(card.nameText, looks->Title(pin.api));
    looks->AddTooltip(card.object(), pin);
    _trophies.emplace_back(&card);
  }
}

// --- entering ---

void VersusHalf::Draw(float t) {
  // Goes from 1 to 0 and a little below, so the half slides slightly past its home and back.
  float outside = 1 - Ease::OutBack(Ease::K(t, 0.1f, 0.7f), 1.1f);
  SetPosition(_half, _halfHome + Vec2{(_isRed ? 2016 : -2016) * outside, 0});
  DrawKing(t);

  float avatar = Ease::K(t, 1.2f, 0.5f);
  SetScale(_block.avatarRoot, Ease::Pop(avatar, 0.3f, 1.12f, 0.7f));
  SetOpacity(_block.avatarRoot, 1.5f * avatar);
  FadeIn(_block.nameRoot, Ease::K(t, 1.3f, 0.5f));
  FadeIn(_block.statsRoot, Ease::K(t, 1.6f, 0.5f));

  for (std::size_t i = 0; i < _trophies.size(); ++i) {
    // Of four blue cards the last enters first and card 0 last, 0.42 s later; red counts the other
    // way.
    std::size_t turn = _isRed ? i : _trophies.size() - 1 - i;  // from the middle of the screen outwards
    if (_trophies[i]) DrawTrophy(*_trophies[i], t - 0.14f * static_cast<float>(turn));
  }

  float risen = Ease::OutCubic(Ease::K(t, 2.3f, 0.9f));
  SetPosition(_block.ridozRoot, _ridozHome + Vec2{0, -160 * (1 - risen)});
  SetOpacity(_block.ridozRoot, risen);
}

void VersusHalf::DrawKing(float t) {
  float risen = Ease::OutCubic(Ease::K(t, 0.45f, 0.9f));
  // Rises from 110 units below its place between 0.45 and 1.35 s.
  SetPosition(_king, _kingHome + Vec2{0, -110 * (1 - risen)});
  SetAlpha(_kingImage, risen);
  Object* body = _king ? _king->Child(0) : nullptr;
  if (!body) return;
  // Grows by at most 1.5 percent in a cycle of 4.5 s; red is 1.3 s ahead, so the kings do not
  // breathe in step.
  float size = 1 + 0.0075f * Breath((RealNow() + (_isRed ? 1.3f : 0)) / 4.5f);
  // The sign of the x scale is kept, otherwise a mirrored king would flip round.
  body->transform().SetLocalScale({std::copysign(size, body->transform().LocalScale().x), size, 1});
}

void VersusHalf::DrawTrophy(const VersusTrophyView& card, float t) {
  // The caller has already shifted t by the card's turn, so these moments hold for the first card.
  float c = Ease::K(t, 2, 0.6f), s = Ease::K(t, 2.4f, 0.9f);
  SetScale(card.pop, Land(c, 0.2f, 1.15f, 0.65f));
  // The tilt swings over to 4 degrees at c = 0.65, the point where the scale also peaks at 1.15,
  // and both then settle together.
  SetAngle(card.pop, c < 0.65f ? Lerp(-25.0f, 4.0f, c / 0.65f) : Lerp(4.0f, 0.0f, (c - 0.65f) / 0.35f));
  SetOpacity(card.object(), 1.6f * c);
  // Travels from one card width left of the middle to one width right of it, and is transparent at
  // both ends.
  SetX(card.sheen, (2 * s - 1) * WidthOf(card.pop));
  SetOpacity(card.sheen, 0.7f * Arch(s));
}

}  // namespace menu
