/*
 * Words for seasons, rank tiers and gifts come from Loc, with French defaults, and a timer writes
 * a countdown into a label. SeasonTimer::Set picks the moment to count to and must run again for
 * each new season record; Tick, called repeatedly, rewrites the label and asks for the ladder once
 * the moment has passed.
 */
#include "features/ladder/season_texts.h"

#include <algorithm>

#include "base/date.h"
#include "base/text.h"
#include "features/ladder/ranking_requests.h"
#include "net/connection/server_clock.h"
#include "ui/loc/loc.h"

namespace features {
namespace {

using ui::Loc;

// Two units at most, the larger one deciding: 93784 s is 26 whole hours and reads "1 j 2 h", 3599
// s reads "59 min 59 s".
std::string TimeLeft(std::int64_t seconds) {
  std::int64_t minutes = seconds / 60, hours = minutes / 60;
  if (hours >= 24) return Loc::TOr("time.d_h", "{0} j {1} h", hours / 24, hours % 24);
  if (hours >= 1) return Loc::TOr("time.h_m", "{0} h {1} min", hours, minutes % 60);
  return Loc::TOr("time.m_s", "{0} min {1} s", minutes, seconds % 60);
}

}  // namespace

std::string SeasonGift::Short() const { return (kind == Chests ? "x" : "") + std::to_string(amount); }

std::string SeasonGift::Full() const {
  if (kind == Gold) return Loc::TOr("reward.gold", "{0} or", amount);
  if (kind == Xp) return Loc::TOr("reward.xp", "{0} XP", amount);
  if (kind == Diamonds) return Loc::TOr("reward.diamonds", "{0} diamants", amount);
  return Loc::TOr("reward.chests", "{0} coffre(s)", amount);
}

std::string SeasonTexts::Name(const std::optional<net::SeasonInfo>& season) {
  return season && !season->name.empty() ? season->name : Loc::TOr("season.default_name", "Saison");
}

// A maxRank below 1 marks an open-ended tier: 101 and 0 give "#101+", 1 and 1 give "#1", 2 and 5
// give "#2-5".
std::string SeasonTexts::RankRange(const net::SeasonTierInfo& tier) {
  if (tier.maxRank < 1) return Loc::TOr("season.rank_from", "#{0}+", tier.minRank);
  return base::Format(tier.maxRank == tier.minRank ? "#{0}" : "#{0}-{1}", tier.minRank, tier.maxRank);
}

std::string SeasonTexts::Timer(bool hasStarted, std::int64_t millisecondsLeft) {
  if (millisecondsLeft <= 0)
    return hasStarted ? Loc::TOr("season.ending", "Récompenses en cours de distribution...")
                      : Loc::TOr("season.starting", "La saison commence...");
  std::string left = TimeLeft(millisecondsLeft / 1000);
  return hasStarted ? Loc::TOr("season.ends_in", "Récompenses dans {0}", left)
                    : Loc::TOr("season.starts_in", "Début dans {0}", left);
}

std::string SeasonTexts::Description(const net::SeasonTierInfo& tier) {
  std::vector<SeasonGift> gifts = Gifts(tier);
  return gifts.empty() ? Nothing() : base::Join(gifts, ", ", &SeasonGift::Full);
}

std::string SeasonTexts::Nothing() { return Loc::TOr("season.nothing", "rien"); }

void SeasonTimer::Set(Ref<Text> label, const std::optional<net::SeasonInfo>& season) {
  _label = label;
  _hasStarted = season && season->started;
  auto moment = season ? base::ParseDate(_hasStarted ? season->endsAt : season->startsAt) : std::nullopt;
  std::int64_t now = net::ServerClock::NowUtc();
  // Compared before _moment is overwritten: the same past moment once more means the server has
  // not moved on, so the wait doubles from 3 s to 6 s, then 12 s. Another moment starts again at 3
  // s.
  bool isStillOver = moment && *moment < now && moment == _moment;
  _patience = isStillOver ? 2 * _patience : untilHandedOut;
  _moment = moment;
  if (_moment) _asksAt = std::max(*_moment, now) + _patience;
  // An empty value differs from any number, so the Tick below is sure to write.
  _shownSeconds.reset();
  SetText(_label, "");
  Tick();
}

void SeasonTimer::Tick() {
  if (!_moment) return;
  // -1 sets a moment that has passed apart from its last part second, which counts as 0; without
  // it the closing text would not replace "0 min 0 s".
  std::int64_t left = *_moment - net::ServerClock::NowUtc(), seconds = left > 0 ? left / 1000 : -1;
  if (std::exchange(_shownSeconds, seconds) != seconds) SetText(_label, SeasonTexts::Timer(_hasStarted, left));
  if (!_asksAt || net::ServerClock::NowUtc() < *_asksAt) return;
  // One request for each Set: the next is scheduled when Set runs again.
  _asksAt.reset();
  RankingRequests::AskForLadder();
}

}  // namespace features
