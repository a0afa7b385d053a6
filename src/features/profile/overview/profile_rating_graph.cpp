/*
 * Cuts a player's dated ratings to a chosen period, scales them to fractions of the graph and
 * draws them, with a line for each season end that falls between them. RatingCurve::Of only
 * calculates; the component keeps the chosen range and hands the curve to its widgets. A click
 * goes through SetRange to Refresh, which works everything out again from the profile. Wire has to
 * come first, since Refresh reads the player that it stores.
 */
#include "features/profile/overview/profile_rating_graph.h"

#include "base/clock.h"
#include "base/date.h"
#include "features/parts.h"
#include "features/profile/profile_style.h"
#include "ui/loc/loc.h"

namespace features {
namespace {

using ui::Loc;

// Times are in milliseconds. The smallest one serves twice: as the start of an unlimited range,
// and as the time of a rating whose date cannot be parsed, which therefore shows in such a range
// only.
constexpr std::int64_t oneDay = 86'400'000, beginningOfTime = std::numeric_limits<std::int64_t>::min();
// Indexed by RatingCurve::Range, so both must keep the same order.
constexpr std::pair<std::string_view, std::string_view> rangeTexts[] = {
    {"profile.range.7d", "7 J"},
    {"profile.range.14d", "14 J"},
    {"profile.range.season", "CETTE SAISON"},
    {"profile.range.since_last", "DEPUIS SAISON DERNIÈRE"},
    {"profile.range.all", "TOUJOURS"}};

struct DatedRating {
  std::int64_t time;
  int elo;
};

std::vector<std::int64_t> SeasonCloses(const net::PlayerProfileInfo& profile) {
  std::vector<std::int64_t> closes;
  for (const net::SeasonCareer& season : profile.seasons)
    if (auto sealed = base::ParseDate(season.sealedAt)) closes.push_back(*sealed);
  std::ranges::sort(closes);
  return closes;
}

// With closes at 100 and 200, Season starts at 200 and SinceLastSeason at 100. Where there are too
// few closes, both fall through to the whole series.
std::int64_t StartOfRange(int range, const std::vector<std::int64_t>& closes, std::int64_t now) {
  if (range == RatingCurve::Week) return now - 7 * oneDay;
  if (range == RatingCurve::Fortnight) return now - 14 * oneDay;
  if (range == RatingCurve::Season && !closes.empty()) return closes.back();
  if (range == RatingCurve::SinceLastSeason && closes.size() > 1) return closes[closes.size() - 2];
  return beginningOfTime;
}

// Needs at least two ratings, as it divides by their number less one. They are spaced evenly,
// whatever time lies between them. Ratings of 1000 and 1010 get a scale from 995 to 1015, and so
// the heights 0.25 and 0.75.
std::vector<Vec2> PointsOf(const std::vector<DatedRating>& ratings) {
  constexpr float margin = 5, leastSpan = 20;
  auto [lowest, highest] = std::ranges::minmax(ratings, {}, &DatedRating::elo);
  float low = static_cast<float>(lowest.elo) - margin, high = static_cast<float>(highest.elo) + margin;
  // A flat 1000 spans only 10, so its scale grows to 985 to 1015 and the line runs through the
  // middle.
  if (high - low < leastSpan) low -= leastSpan / 2, high += leastSpan / 2;
  std::vector<Vec2> points;
  for (const DatedRating& rating : ratings)
    points.push_back({static_cast<float>(points.size()) / static_cast<float>(ratings.size() - 1),
                      (static_cast<float>(rating.elo) - low) / (high - low)});
  return points;
}

}  // namespace

RatingCurve RatingCurve::Of(const net::PlayerProfileInfo& profile, int range, std::int64_t now) {
  std::vector<std::int64_t> closes = SeasonCloses(profile);
  std::int64_t start = StartOfRange(range, closes, now);
  std::vector<DatedRating> ratings;
  for (const net::EloPoint& point : profile.eloSeries)
    if (std::int64_t time = base::ParseDate(point.t).value_or(beginningOfTime); time >= start)
      ratings.push_back({time, point.elo});
  if (ratings.size() < 2) return {};

  RatingCurve curve{.points = PointsOf(ratings), .change = ratings.back().elo - ratings.front().elo};
  for (std::int64_t close : closes) {
    if (close <= ratings.front().time || close > ratings.back().time) continue;
    // Always found, as the close is no later than the last rating. If it is the third of five, the
    // line stands at (2 - 0.5) / 4 = 0.375, midway between its neighbours.
    auto firstAfter = std::ranges::find_if(ratings, [close](DatedRating rating) { return rating.time >= close; });
    curve.seasonEnds.push_back((static_cast<float>(firstAfter - ratings.begin()) - 0.5f) /
                               static_cast<float>(ratings.size() - 1));
  }
  return curve;
}

void ProfileRatingGraph::Wire(const ShownPlayer& player) {
  _player = &player;
  for (int range = 0; Ref<Button> button : rangeButtons)
    WhenClicked(button, *this, [this, range = range++] { SetRange(range); });
  WhenClicked(rangeCycleButton, *this, [this] { SetRange(_range + 1); });
}

void ProfileRatingGraph::SetRange(int range) {
  // The cycle button asks for one more than the current range; after the last, 5 % 5 leads back to
  // the first.
  _range = range % RatingCurve::RangeCount;
  Refresh();
}

void ProfileRatingGraph::Refresh() {
  RefreshRangeChips();
  if (eloGraph && _player->profile) DrawEloGraph(RatingCurve::Of(*_player->profile, _range, base::UtcMilliseconds()));
}

void ProfileRatingGraph::RefreshRangeChips() {
  ProfileStyle::StyleChips(rangeButtons, _range);
  auto [key, french] = rangeTexts[_range];
  SetText(rangeCycleText, Loc::TOr("profile.range.label", "PÉRIODE : {0}", Loc::TOr(key, french)));
}

void ProfileRatingGraph::DrawEloGraph(const RatingCurve& curve) {
  bool isEmpty = curve.points.empty();
  // Comes before the early return, so that an empty curve does not keep the lines of the one
  // before.
  DestroyAll(_seasonMarkers);
  SetText(graphEmptyText, Loc::TOr("profile.graph_empty", "Pas assez de parties classées sur cette période."));
  SetActive(graphEmptyText, isEmpty);
  SetActive(eloGraphDot, !isEmpty);
  ui::SetPoints(eloGraph, curve.points);
  if (isEmpty) return SetText(graphDeltaText, "");

  ProfileStyle::Pin(eloGraphDot, curve.points.back());
  ProfileStyle::ShowRatingChange(graphDeltaText, curve.change);
  if (!seasonMarkerTemplate) return;
  for (float x : curve.seasonEnds) {
    Ref<Object> marker = _seasonMarkers.emplace_back(Clone(seasonMarkerTemplate, seasonMarkerTemplate->Parent()));
    SetActive(marker, true);
    ProfileStyle::PinUpright(marker, x);
  }
}

}  // namespace features
