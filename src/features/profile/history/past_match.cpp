/*
 * Turns the raw fields of a history entry into labels, colours, dates and durations for the rows,
 * the detail and the replay. The functions of PastMatch keep no state and work from the entry they
 * are given, with When also reading the server's clock. OpponentLooks does keep state: it gathers
 * what opponents wear as pages come in.
 */
#include "features/profile/history/past_match.h"

#include "base/date.h"
#include "base/maths.h"
#include "features/profile/profile_style.h"
#include "net/connection/server_clock.h"
#include "ui/loc/culture_in_use.h"
#include "ui/loc/loc.h"

namespace features {
namespace {

using ui::Loc;

// In milliseconds, the unit in which the dates are subtracted below.
constexpr std::int64_t minute = 60'000, hour = 60 * minute, day = 24 * hour;

std::string ModeOf(const net::MatchHistoryEntry& match) {
  if (match.IsRanked()) return Loc::TOr("profile.mode_ranked", "CLASSÉ");
  if (match.MatchType == "Tournament") return Loc::TOr("profile.mode_tournament", "TOURNOI");
  return match.VsBot ? Loc::TOr("profile.mode_bot", "1 V BOT") : Loc::TOr("profile.mode_friendly", "AMICALE");
}

}  // namespace

// Adds to what earlier pages brought. The three lists are merged separately, so an opponent named
// in only one of them has the other ids empty.
void OpponentLooks::Take(const net::MatchHistoryPage& page) {
  for (const auto& [userId, id] : page.opponentAvatars) worn[userId].avatarId = id;
  for (const auto& [userId, id] : page.opponentBorders) worn[userId].borderId = id;
  for (const auto& [userId, id] : page.opponentNameStyles) worn[userId].nameStyleId = id;
}

Color PastMatch::ResultColor(const Entry& match) {
  return match.IsDraw() ? ProfileStyle::DrawColor : match.Won() ? ProfileStyle::WinColor : ProfileStyle::LossColor;
}

std::string PastMatch::ResultLabel(const Entry& match) {
  if (match.IsDraw()) return Loc::TOr("profile.result_draw", "ÉGALITÉ");
  return match.Won() ? Loc::TOr("profile.result_win", "VICTOIRE") : Loc::TOr("profile.result_loss", "DÉFAITE");
}

std::string PastMatch::ModeLabel(const Entry& match, bool lower) {
  return lower ? base::UpperFirst(base::Lower(ModeOf(match))) : ModeOf(match);
}

std::string PastMatch::ByForfeit(const Entry& match) {
  return match.IsForfeit() ? " · " + Loc::TOr("profile.by_forfeit", "par forfait") : "";
}

std::int64_t PastMatch::EndOf(const Entry& match) { return base::ParseDate(match.EndedAt).value_or(0); }

// The limits are elapsed time, not calendar days: 90 minutes give 1 h, 25 hours give yesterday, 50
// hours give 2 days, and from seven days on the local date is shown. Below one minute, or with an
// end ahead of the clock, it still says 1 minute.
std::string PastMatch::When(std::int64_t endedUtc) {
  std::int64_t elapsed = net::ServerClock::NowUtc() - endedUtc;
  if (elapsed < hour) return Loc::TOr("profile.when_minutes", "il y a {0} min", std::max(elapsed, minute) / minute);
  if (elapsed < day) return Loc::TOr("profile.when_hours", "il y a {0} h", elapsed / hour);
  if (elapsed < 2 * day) return Loc::TOr("profile.when_yesterday", "hier");
  if (elapsed < 7 * day) return Loc::TOr("profile.when_days", "il y a {0} j", elapsed / day);
  return ui::CultureInUse().DateText(base::LocalDate(endedUtc));
}

int PastMatch::Minutes(const Entry& match) {
  // An unreadable start is taken as the end, which makes the length 0 and the result 1 minute.
  std::int64_t end = EndOf(match), length = end - base::ParseDate(match.StartedAt).value_or(end);
  return std::max(1, base::Round(static_cast<double>(length) / minute));
}

void PastMatch::ShowResult(Ref<Text> label, const Entry& match) {
  SetText(label, ResultLabel(match));
  SetColor(label, ResultColor(match));
}

void PastMatch::ShowRatingChange(Ref<Text> label, const Entry& match) {
  SetActive(label, IsRated(match));
  ProfileStyle::ShowRatingChange(label, match.EloChange);
}

}  // namespace features
