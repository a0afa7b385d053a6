/*
 * Shows how a tournament ended: up to three podium steps, a box with the local player's own
 * result, and a row for each other ranked player. Render rebuilds all of this, but only when the
 * signature of the players and the own rank has changed. Frame does the light work between
 * rebuilds: it turns the rays, shrinks rewards too wide for their step and fits the step heights
 * to the room. The two share _podiumSteps, which Render refills and Frame only reads.
 */
#include "features/tournaments/page/results_pane.h"

#include <cmath>

#include "features/tournaments/page/bracket_panes.h"
#include "features/tournaments/page/player_painting.h"
#include "features/tournaments/page/reward_displays.h"

namespace features::tournament_page {
namespace {

// `glow` and `rays` are opacities laid on the accent colour; `height` is the step's share of the
// podium's room.
struct StepLook {
  Color fill, accent;
  float glow, rays, height;
};
// Indexed by place minus one, so the order here is first, second, third, not the 2, 1, 3 in which
// the steps are laid out.
constexpr StepLook stepLooks[] = {{Rgb(0x3A2C14), Rgb(0xF2C86A), 0.55f, 0.5f, 1},
                                  {Rgb(0x232B58), Rgb(0xCFD6FF), 0.3f, 0.3f, 0.9f},
                                  {Rgb(0x35231A), Rgb(0xE0965A), 0.3f, 0.3f, 0.82f}};

std::string RankOf(const Player& player) { return TournamentClient::RankLabel(player.finalRank, player.finalRankTo); }

std::string RecordText(const Detail& detail, const std::string& userId) {
  auto [wins, losses] = Record(detail, userId);
  return Loc::TOr("tournament.results.record", "{0} V · {1} D", wins, losses);
}

// Prefers the local player's entry in the detail. Without a ranked entry it builds a bare Player
// from the summary's rank, and with no rank there either the box stays hidden.
void RenderOwnResult(const Drawing& page) {
  TournamentPageView& view = page.view;
  std::string userId = TournamentClient::LocalUserId();
  const Player* listed = FindPlayer(*page.detail, userId);
  Player me = listed && listed->finalRank >= 1
                  ? *listed
                  : Player{.finalRank = page.summary.finalRank, .finalRankTo = page.summary.finalRankTo};
  SetActive(view.myResultBox, me.finalRank >= 1);
  if (me.finalRank < 1) return;
  SetText(view.myPlaceText, RankOf(me));
  SetText(view.myOfText, Loc::TOr("tournament.results.of", "sur {0} joueurs", page.detail->players.size()));
  SetText(view.myRecordText, RecordText(*page.detail, userId));
  // A disqualified player keeps the place but gets no rewards: a null tier only empties the row.
  FillRewards(view, view.myRewardsRow, me.disqualified ? nullptr : net::TierFor(page.summary.rewards, me.finalRank));
  // The chips and tiles were only just added, so the layout has to run before ShrinkToFit can
  // measure the row. Pivot 0 then keeps its left edge in place.
  engine::RebuildLayout(view.myResultBox);
  ShrinkToFit(view.myRewardsRow, 0);
}

void AddResultRow(const Drawing& page, const Player& player) {
  std::string record = RecordText(*page.detail, player.userId);
  TournamentPlayerRowView* row = ShowCopy(page.view.resultRowTemplate, page.view.restContent);
  // Without a copy of the result template, the same three values go into a plain table row.
  if (!row)
    return AddTableRow(page, page.view.restContent, LineOf(player.userId), {RankOf(player), player.pseudo, record});
  SetText(row->rankText, RankOf(player));
  SetText(row->recordText, record);
  PaintRow(*row, IsMe(player.userId));
  PaintPlayer(player, row->avatar, row->nameText);
}

}  // namespace

void Turn(Part part, float degreesPerSecond) {
  if (!IsActive(part)) return;
  float step = degreesPerSecond * static_cast<float>(engine::Time().realDelta);
  // The remainder keeps the angle within one turn however long the page stays open. At -12 degrees
  // per second a full turn takes 30 seconds.
  SetAngle(part, std::fmod(part->transform().LocalRotation().z + step, 360.0f));
}

void ResultsPane::Render(const Drawing& page) {
  TournamentPageView& view = page.view;
  std::string signature = page.detail ? base::Format("{0}|{1}", PlayersSig(*page.detail), page.summary.finalRank) : "";
  // The optional starts out empty, so the first call gets past this test even without a detail,
  // whose signature is the empty string.
  if (std::exchange(_resultsSig, signature) == signature) return;
  Clear(view.podiumRow);
  Clear(view.restContent);
  _podiumSteps.clear();
  // No height that FitPodium accepts is within 1 of -1, so the new steps are sized on its next
  // run.
  _podiumFitHeight = -1;
  SetText(view.restTitle, Upper(Loc::TOr("tournament.results.final", "Classement final")));
  if (!page.detail) return SetActive(view.myResultBox, false);

  std::vector<Player> ranked = page.detail->players;
  std::erase_if(ranked, [](const Player& player) { return player.finalRank < 1; });
  // The seed settles shared places: of two players at rank 3 with seeds 2 and 5, the first gets
  // the step and the other a row below.
  std::ranges::stable_sort(ranked, {}, [](const Player& player) { return std::pair(player.finalRank, player.seed); });
  // A step holds one player; who shares its place heads the list.
  for (int place : {2, 1, 3})
    if (auto first = std::ranges::find(ranked, place, &Player::finalRank); first != ranked.end()) {
      AddStep(page, *first);
      ranked.erase(first);
    }
  RenderOwnResult(page);
  for (const Player& player : ranked) AddResultRow(page, player);
}

void ResultsPane::AddStep(const Drawing& page, const Player& player) {
  TournamentPodiumView* step = ShowCopy(page.view.podiumTemplate, page.view.podiumRow);
  if (!step) return;
  // Needs a finalRank from 1 to 3, which holds because Render passes only players found at those
  // places.
  const StepLook& look = stepLooks[player.finalRank - 1];
  Write(step->placeText, RankOf(player), look.accent);
  SetColor(step->fill, look.fill);
  SetBorder(step->border, look.accent);
  if (step->avatar) SetBorder(step->avatar->ring, look.accent);
  SetColor(step->glow, look.accent.WithAlpha(look.glow));
  SetColor(step->rays, look.accent.WithAlpha(look.rays));
  // Places 1, 2 and 3 start at 37, 74 and 111 degrees, so that the rays don't turn in step with
  // each other.
  SetAngle(step->rays, static_cast<float>(player.finalRank * 37));
  PaintPlayer(player, step->avatar, step->nameText, Showing::OnPodium);
  const Tier* earned = player.disqualified ? nullptr : net::TierFor(page.summary.rewards, player.finalRank);
  Object* tiles = FillPodiumRewards(page.view, step->rewards, earned);
  _podiumSteps.push_back({step, player.finalRank, tiles});
}

void ResultsPane::Frame(TournamentPageView& view) {
  if (!view.podiumRow || !view.podiumRow->IsActive()) return;
  for (const Step& step : _podiumSteps) {
    Turn(step.view->rays, -12);
    ShrinkToFit(step.tiles, 0.5f);
  }
  FitPodium(*view.podiumRow);
}

void ResultsPane::FitPodium(Object& podium) {
  constexpr float leastHeight = 200;
  const auto* layout = podium.Get<engine::Row>();
  float height = podium.transform().Size().y - (layout ? layout->padding.Height() : 0);
  // Too low a room leaves the steps as they are, and a change of less than 1 isn't worth a new
  // layout.
  if (height < leastHeight || std::abs(height - _podiumFitHeight) < 1) return;
  _podiumFitHeight = height;
  // With a height of 300, the steps for places 1, 2 and 3 get 300, 270 and 246.
  for (const Step& step : _podiumSteps)
    if (auto room = step.view->stepSize) room->preferred.y = std::nearbyint(height * stepLooks[step.place - 1].height);
}

}  // namespace features::tournament_page
