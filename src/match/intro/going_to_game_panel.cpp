/*
 * Chooses between the menu's versus presenter and a layout of the panel's own. Where a presenter
 * can be had and isTdMulti is false, Play hides the panel's group and passes both players' data
 * on; otherwise it fills in names, kings and animation itself and waits out the splash time.
 * Presenter and showcases come from factory pointers that may be unset or give nothing, so their
 * results are tested before use. What they make is held here, and destroyed here.
 */
#include "match/intro/going_to_game_panel.h"

#include "base/text.h"
#include "engine/text/rich_text.h"
#include "engine/ui/canvas.h"
#include "net/match/participants.h"
#include "net/network_manager.h"
#include "net/social/player_displays.h"
#include "net/wardrobe/ownership.h"
#include "ui/loc/loc.h"
#include "ui/sound/sound_manager.h"

namespace match {
namespace {

using net::NetworkManager, net::OrEmpty;
using Side = GoingToGamePanel::Side;

// The id in the stats wins; the other one counts only for a side without stats.
std::string UserIdOf(const Side& side, const std::string& otherwise) {
  return side.stats ? side.stats->userId : otherwise;
}

std::string OwnUserId() { return NetworkManager::Instance().UserId(); }

VersusPresenter::PlayerData DataOf(const Side& side, const std::string& userId, bool isLocal) {
  VersusPresenter::PlayerData data{.userId = UserIdOf(side, userId),
                                   .name = side.name,
                                   .king = side.king,
                                   .kingSkin = side.kingSkin,
                                   .stats = side.stats};
  const NetworkManager& network = NetworkManager::Instance();
  const net::Participant& look = isLocal ? network.participants.Local : network.participants.Opponent;
  // An empty id falls back to the equipped item for the local player alone, since the equipped ids
  // are the local player's. An opponent without a border thus keeps an empty id instead of being
  // shown with ours.
  auto worn = [isLocal](const net::Text& id, std::string equipped) {
    return isLocal && OrEmpty(id).empty() ? equipped : OrEmpty(id);
  };
  data.avatarId = worn(look.AvatarId, network.ownership.EquippedAvatarId());
  data.borderId = worn(look.BorderId, network.ownership.EquippedBorderId());
  data.nameStyleId = worn(look.NameStyleId, network.ownership.EquippedNameStyleId());
  data.ridozId = OrEmpty(look.RidozId);
  return data;
}

std::string StatsText(const net::PlayerStatsInfo& stats, bool isTdMulti) {
  if (isTdMulti) return ui::Loc::T("profile.td_stats", stats.tdMultiWins, stats.tdMultiGames);
  // The last number is the total of games: 10 wins, 2 draws and 5 losses give 17.
  return ui::Loc::T("intro.versus.ranked_stats", stats.eloRating, stats.rankedWins, stats.rankedDraws,
                    stats.rankedLosses, stats.rankedWins + stats.rankedDraws + stats.rankedLosses);
}

}  // namespace

VersusPresenter* GoingToGamePanel::Versus() {
  // The exchange marks the attempt even when Create is not set yet, so a factory that is set later
  // goes unused. The menu must therefore set it before the first call, which may come from
  // CanvasGroup as well as from Play.
  if (!std::exchange(_versusTried, true) && VersusPresenter::Create) _versus = VersusPresenter::Create();
  return _versus.Get();
}

engine::Group* GoingToGamePanel::CanvasGroup() { return Versus() ? _versus->Group() : canvasGroup.Get(); }

Sequence GoingToGamePanel::Play(Side local, Side opponent, bool isTdMulti, std::string opponentUserId,
                                std::string mode) {
  if (!isTdMulti && Versus()) {
    // The panel stays where it is while the presenter plays, so it is made transparent and lets
    // the pointer through.
    engine::SetAlpha(canvasGroup, 0);
    if (canvasGroup) canvasGroup->blocksPointer = false;
    co_await _versus->Play(DataOf(local, OwnUserId(), true), DataOf(opponent, opponentUserId, false),
                           splashDurationSeconds, std::move(mode));
    co_return;
  }
  ShowOwnLayout(local, opponent, isTdMulti);
  // Real time, so a slowed or halted game clock does not stretch the splash.
  co_await engine::RealSeconds(splashDurationSeconds);
}

// --- its own layout ---------------------------------------------------------------------------------------------

void GoingToGamePanel::ShowOwnLayout(const Side& local, const Side& opponent, bool isTdMulti) {
  engine::SetText(BlueName, NameWithStats(local, isTdMulti));
  engine::SetText(RedName, NameWithStats(opponent, isTdMulti));
  // Without a king the picture keeps the sprite that it has.
  if (local.king) engine::SetSprite(ImageRoiBlue, local.king);
  if (opponent.king) engine::SetSprite(ImageRoiRed, opponent.king);
  if (!animationName.empty()) engine::Play(skeletonGraphic, animationName, true);
  ui::SoundManager::Sfx(&ui::Sounds::versusImpact);
  if (!isTdMulti) PlaceShowcases(UserIdOf(local, OwnUserId()), UserIdOf(opponent, ""));
}

std::string GoingToGamePanel::NameWithStats(const Side& side, bool isTdMulti) const {
  // Escaped because the text is read as rich text, for the size tag below; markup in a player's
  // name would otherwise take effect.
  std::string name = engine::EscapeRich(side.name);
  if (!side.stats) return name;
  return base::Format("{0}\n<size={1}%>{2}</size>", name, statsSizePercent, StatsText(*side.stats, isTdMulti));
}

void GoingToGamePanel::PlaceShowcases(const std::string& blueUserId, const std::string& redUserId) {
  // The showcases of an earlier call go first, or a second Play would lay new ones over them.
  engine::Destroy(_blueShowcase);
  engine::Destroy(_redShowcase);
  _blueShowcase = PlaceShowcase(blueShowcaseAnchor, BlueName);
  _redShowcase = PlaceShowcase(redShowcaseAnchor, RedName);
  // One request covers both players, and it is made before either showcase is bound.
  NetworkManager::Instance().displays.Request({blueUserId, redUserId}, false);
  if (_blueShowcase) _blueShowcase->Bind(blueUserId, true);
  if (_redShowcase) _redShowcase->Bind(redUserId, true);
}

ShowcasePresenter* GoingToGamePanel::PlaceShowcase(Ref<Object> anchor, Ref<engine::Text> name) {
  if (!ShowcasePresenter::Create) return nullptr;
  // Without an anchor the showcase becomes a child of the panel itself.
  ShowcasePresenter* showcase = ShowcasePresenter::Create(anchor ? *anchor : object(), false);
  if (!showcase) return nullptr;
  // Measured from the parent's centre, with the pivot in the middle of the top edge, so the
  // showcase hangs down from its place.
  showcase->transform().SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  showcase->transform().SetPivot({0.5f, 1});
  Vec2 place;
  // Without an anchor the place comes from the name's centre, brought into the panel's space and
  // taken relative to the panel's centre. A name at (-300, 200) in a panel centred on (0, 0), with
  // the default offset of -175, gives (-300, 25).
  if (!anchor && name)
    place = engine::LocalToLocal(name, name->transform().Rect().Center(), object()) - transform().Rect().Center() +
            Vec2{0, showcaseOffsetY};
  engine::SetPosition(showcase, place);
  return showcase;
}

}  // namespace match
