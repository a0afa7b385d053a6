/*
 * Keeps the bar with both players' halves on the variant that suits the number of actions in a
 * turn, writes the names into it and holds it in place. Refresh runs on enabling and in each
 * frame, but goes on only when the wanted number changes; it then hands the bar to the HUD, which
 * binds other panels to the new halves. Late does the placing: it measures the visible halves,
 * works out one offset and applies it to the bar and its followers, counted from positions
 * recorded once. The static _current lets callers without a reference ask for the centre and the
 * lowering.
 */
#include "match/hud/frame/turn_info_bar.h"

#include "base/maths.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "engine/text/rich_text.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/puzzles/puzzle_flow.h"
#include "match/orchestration/shown_name.h"
#include "match/tournament/tournament_client.h"
#include "match/tournament/tournament_outcome.h"
#include "ui/loc/loc.h"
#include "ui/loc/localization_manager.h"
#include "ui/notice/free_room.h"

namespace match {
namespace {

constexpr std::string_view DefaultFollowers[] = {"ResolutionPhaseBar", "Timer",        "TurnAnnoucement",  "Goal",
                                                 "GoalOfTowers",       "ErrorMessage", "TDScoreboardPanel"};
// The values index the array from Corners(), so their order has to match the order of the corners
// there.
enum Corner { BottomLeft, TopLeft, TopRight };

// The way through world space lets rectangles under different parents be compared in the space of
// one object.
Vec2 CornerIn(const Object& space, const Object& rectangle, Corner corner) {
  return space.transform().FromWorld(rectangle.transform().Corners()[corner]).Flat();
}

std::string NameOf(const core::Player& player, const GameManager& game) {
  if (!player.Name) return player.Id == game.LocalPlayerId() ? "You" : "Opponent";
  return engine::EscapeRich(ShownName(game, player.Name));
}

}  // namespace

void ReadyMark::Show() {
  // The alpha drops to 0 before the object becomes active, so that it does not flash up at its old
  // strength before the fade.
  engine::SetAlpha(group, 0);
  object().SetActive(true);
  if (object().IsActive()) _fading.Restart(*this, FadeIn());
}

void ReadyMark::Hide() {
  engine::SetAlpha(group, 0);
  object().SetActive(false);
}

Sequence ReadyMark::FadeIn() {
  constexpr float seconds = 0.3f;
  Ref<engine::SkeletonGraphic> skeleton = object().InChildren<engine::SkeletonGraphic>();
  engine::Play(skeleton, firstAnimation, false);
  engine::Queue(skeleton, loopAnimation, true);
  co_await engine::Tween(seconds, [group = group](float t) { engine::SetAlpha(group, t); });
}

void TurnInfoBar::Enabled() {
  _current = this;
  // No wanted number is ever -1, so the Refresh below selects the variants and binds the bar again
  // after each enabling.
  _applied = -1;
  WhileEnabled(TournamentClient::OnLobbyState, [this](const auto&) { UpdatePlayerNames(); });
  WhileEnabled(TournamentClient::OnMatchResult, [this](const auto&) { UpdatePlayerNames(); });
  WhileEnabled(ui::LocalizationManager::OnLanguageChanged, &TurnInfoBar::UpdatePlayerNames);
  Refresh();
}

void TurnInfoBar::Disabled() {
  // Another bar may have been enabled meanwhile and have taken the place; that one must stay.
  if (_current == this) _current = nullptr;
}

void TurnInfoBar::Refresh() {
  int wanted = GameManager::Instance().puzzles().PuzzleActionsPerTurn();
  if (wanted < 1) wanted = 3;
  // The exchange stores the new number and compares the old one, so the selection and the binding
  // run once per change and not in each frame.
  if (std::exchange(_applied, wanted) == wanted) return;
  ActiveBlue = Select(blueVariants, wanted);
  ActiveRed = Select(redVariants, wanted);
  if (GameHUD* hud = Hud()) hud->BindTurnInfoBar(*this);
}

Ref<TurnInfoBar::Variant> TurnInfoBar::Select(const Variants& variants, int wanted) {
  Ref<Variant> first, best;
  for (const auto& variant : variants) {
    if (!variant) continue;
    if (!first) first = variant;
    // With variants for 2, 3 and 5 actions, a wanted 4 takes 3, and a wanted 1 finds none that
    // fits and falls back to the first, 2. Of two equal ones the earlier stays. A list without
    // usable entries gives null.
    if (variant->maxActions <= wanted && (!best || variant->maxActions > best->maxActions)) best = variant;
  }
  Ref<Variant> chosen = best ? best : first;
  for (const auto& variant : variants) engine::SetActive(variant, variant == chosen);
  return chosen;
}

void TurnInfoBar::UpdatePlayerNames() {
  const GameManager& game = GameManager::Instance();
  if (!game.CurrentState()) return;
  for (const core::Player& player : game.CurrentState()->Players) {
    bool isLocal = player.Id == game.LocalPlayerId();
    std::string name = NameOf(player, game);
    if (!game.IsReplay) name += TournamentScoreSuffix(*game.CurrentState(), player.Id);  // the series has gone on
    // The local player is written into the blue half whatever the order of the players; a half
    // that has not been selected yet is passed over.
    if (const auto& half = isLocal ? ActiveBlue : ActiveRed) engine::SetText(half->username, name);
  }
}

// --- its place --------------------------------------------------------------------------------------------------

std::optional<TurnInfoBar::Span> TurnInfoBar::VisualBounds() const {
  const Object* space = object().Parent();
  // The span runs from the left edge of the blue half to the right edge of the red one, so it
  // needs both.
  if (!space || !ActiveBlue || !ActiveRed) return std::nullopt;
  Span span{CornerIn(*space, ActiveBlue->object(), BottomLeft).x, CornerIn(*space, ActiveRed->object(), TopRight).x};
  return span.right > span.left ? std::optional(span) : std::nullopt;
}

std::optional<Vec3> TurnInfoBar::TryGetVisualCenter() {
  std::optional<Span> span = _current ? _current->VisualBounds() : std::nullopt;
  if (!span) return std::nullopt;
  return _current->object().Parent()->transform().ToWorld(Vec3{(span->left + span->right) / 2, 0});
}

void TurnInfoBar::InitPlacement() {
  auto add = [this](Object* moved) {
    if (moved && moved->transform().IsRectangle()) _moved.push_back({moved, moved->transform().AnchoredPosition()});
  };
  // The bar has to be added first: OffsetToCenter reads its base position from the front of the
  // list.
  add(&object());
  for (const auto& follower : followers)
    if (follower != &object()) add(follower.Get());
  if (followers.empty())
    for (std::string_view name : DefaultFollowers) add(object().Parent()->Find(name));
}

void TurnInfoBar::Late() {
  constexpr float tolerance = 0.1f;
  if (!object().Parent() || !object().Parent()->transform().IsRectangle()) return;
  // This goes on even where a layout places the bar, because Lowered() still tells others how far
  // to make way.
  _lowered = ui::FreeRoom::Towards(_lowered, ui::FreeRoom::TakenByBanners(*object().Parent()));
  if (isPlacedByLayout) return;
  if (_moved.empty()) InitPlacement();
  Vec2 offset{OffsetToCenter(), -_lowered};
  // The target is counted from the recorded base and not from the present position, so offsets do
  // not add up over the frames.
  for (const auto& [moved, base] : _moved)
    if (moved && (moved->transform().AnchoredPosition() - (base + offset)).Length() > tolerance)
      moved->transform().SetAnchoredPosition(base + offset);
}

float TurnInfoBar::OffsetToCenter() const {
  std::optional<Span> span = centerOnScreen ? VisualBounds() : std::nullopt;
  if (!span) return 0;
  const Object& space = *object().Parent();
  float moved = transform().AnchoredPosition().x - _moved.front().base.x;
  // What the bar has already moved is taken out first. Measured from 100 to 500 after a move of
  // 20, it stands at 80 to 480 unmoved, with its centre at 280; in a parent centred at 300 the
  // offset is 20 again. Without this step it would come out as 0 and the bar would jump back and
  // forth.
  float left = span->left - moved, right = span->right - moved;
  float offset = space.transform().Rect().Center().x - (left + right) / 2;
  if (!engine::IsActive(avoidLeft)) return offset;
  // Keeping clear of the object on the left wins over centring: if that ends at 90 with a margin
  // of 24, an unmoved left edge of 80 needs at least 34, so 34 replaces 20.
  return std::max(offset, CornerIn(space, *avoidLeft, TopRight).x + avoidMargin - left);
}

}  // namespace match
