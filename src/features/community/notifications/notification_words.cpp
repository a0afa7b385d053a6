/*
 * Turns a notification as the server sends it into a title and a body in the player's language,
 * and sorts notifications by local day. Describe strips emoji, settles the puzzle's name, finds
 * the kind and hands over to a small builder, which has its own wording for a puzzle without a
 * name. The server's French texts are searched for a few fixed marks and phrases, so a change to
 * those on the server must be followed here. Nothing is kept between calls.
 */
#include "features/community/notifications/notification_words.h"

#include "base/date.h"
#include "features/community/puzzle_social_util.h"
#include "net/connection/server_clock.h"

namespace features {
namespace {

using ui::Loc;
using Notice = PuzzleNotificationWords;
using Kind = core::PuzzleNotificationType;

constexpr std::string_view openingMark = "«", closingMark = "»";
constexpr std::size_t nowhere = std::string_view::npos;

// The trimmed text between the first « and the next », or empty when either is missing. Without an
// opening mark the second search starts at npos and finds nothing, so one test of `to` covers both
// cases.
std::string Quoted(std::string_view body) {
  std::size_t from = body.find(openingMark), to = body.find(closingMark, from);
  if (to == nowhere) return "";
  // The mark takes more than one byte in UTF-8, hence its size and not 1.
  from += openingMark.size();
  return std::string(base::Trim(body.substr(from, to - from)));
}

// Looks for the colon only behind the closing mark, because a puzzle's name may hold one: « A:B »
// : Bravo gives Bravo. Without a closing mark or a colon after it, the whole body is taken as the
// comment.
std::string AfterQuote(std::string_view body) {
  std::size_t colon = body.find(':', body.find(closingMark));
  return std::string(base::Trim(colon == nowhere ? body : body.substr(colon + 1)));
}

// A moderator's own reason, as against the server's standard sentence.
bool IsReason(std::string_view body, std::string_view standardOpening) {
  // The body has been stripped of emoji and trimmed by Describe, so the opening is compared from
  // its first letter. An empty body is no reason, and the caller's own sentence is used then.
  return !body.empty() && !body.starts_with(standardOpening);
}

// Four wordings, since author and name may each be missing. {0} is the author wherever there is
// one, but the puzzle's name in the anonymous title; translations have to keep to that.
std::string CommentTitle(const std::string& author, const std::string& name) {
  if (author.empty())
    return name.empty() ? Loc::TOr("notifpz.comment.title_anon_noname", "Nouveau commentaire sur ton puzzle")
                        : Loc::TOr("notifpz.comment.title_anon", "Nouveau commentaire sur « {0} »", name);
  return name.empty() ? Loc::TOr("notifpz.comment.title_noname", "{0} a commenté ton puzzle", author)
                      : Loc::TOr("notifpz.comment.title", "{0} a commenté « {1} »", author, name);
}

Notice Commented(const std::string& name, const std::string& author, const std::string& comment) {
  return {CommentTitle(author, name), comment.empty() ? "" : Loc::TOr("notifpz.comment.body", "« {0} »", comment)};
}

Notice BackOnline(const std::string& name) {
  return {name.empty() ? Loc::TOr("notifpz.online.title_noname", "Ton puzzle est de nouveau en ligne")
                       : Loc::TOr("notifpz.online.title", "« {0} » est de nouveau en ligne", name),
          Loc::TOr("notifpz.online.body", "L'équipe l'a remis dans le catalogue.")};
}

Notice WasValidated(const std::string& name) {
  return {name.empty() ? Loc::TOr("notifpz.validated.title_noname", "Ton puzzle est validé !")
                       : Loc::TOr("notifpz.validated.title", "« {0} » est validé !", name),
          Loc::TOr("notifpz.validated.body", "Il apparaît maintenant avec la pastille VALIDÉ dans le catalogue.")};
}

Notice WasRejected(const std::string& name, const std::string& body) {
  // A moderator's reason is shown as it was typed, untranslated; the standard refusal gives way to
  // the localized sentence.
  return {
      name.empty() ? Loc::TOr("notifpz.rejected.title_noname", "Ton puzzle a été refusé")
                   : Loc::TOr("notifpz.rejected.title", "« {0} » a été refusé", name),
      IsReason(body, "Votre puzzle a été refusé") ? body : Loc::TOr("notifpz.rejected.body", "L'équipe l'a refusé.")};
}

Notice WasWithdrawn(const std::string& name, const std::string& body) {
  std::string advice =
      Loc::TOr("notifpz.withdrawn.body",
               "Sa solution ne marche plus depuis une mise à jour. Duplique-le, corrige-le et republie-le.");
  return {name.empty() ? Loc::TOr("notifpz.withdrawn.title_noname", "Un de tes puzzles a été retiré")
                       : Loc::TOr("notifpz.withdrawn.title", "« {0} » a été retiré", name),
          IsReason(body, "Désolé, dû à") ? body : advice};
}

Notice RecordWasReset(const std::string& name) {
  return {name.empty() ? Loc::TOr("notifpz.record.title_noname", "Record remis à zéro sur un de tes puzzles")
                       : Loc::TOr("notifpz.record.title", "Record remis à zéro sur « {0} »", name),
          Loc::TOr("notifpz.record.body",
                   "La solution du record ne marche plus depuis une mise à jour : le record repart de zéro.")};
}

// Numbers calendar days as the player's clock has them. Dropping the time of day before dividing
// makes two moments of the same local date give the same number, and 23:50 and 00:10 the next day
// differ by one though only 20 minutes apart.
std::int64_t LocalDayNumber(std::int64_t moment) {
  constexpr std::int64_t millisecondsADay = 86'400'000;
  base::Date local = base::LocalDate(moment);
  return base::MomentOf({local.year, local.month, local.day}) / millisecondsADay;
}

}  // namespace

std::optional<Kind> Notice::KindOf(const Info& notification) {
  // A kind left out of this list has no value here and is shown with the server's own words.
  for (Kind kind :
       {Kind::PuzzleComment, Kind::PuzzleValidated, Kind::PuzzleRejected, Kind::PuzzleWithdrawn, Kind::RecordReset})
    if (notification.type == base::NameOf(kind)) return kind;
  return std::nullopt;
}

Notice Notice::Describe(const Info& notification, const std::string& knownName) {
  std::string title = PuzzleSocialUtil::StripEmoji(notification.title);
  std::string body = PuzzleSocialUtil::StripEmoji(notification.body);
  // A name from the player's lists wins over the one quoted in the body, which is the fallback for
  // a puzzle not loaded.
  std::string name = knownName.empty() ? Quoted(body) : knownName;
  std::optional<Kind> kind = KindOf(notification);
  if (kind == Kind::PuzzleComment) return Commented(name, notification.fromUsername, AfterQuote(body));
  // Two events share this type, and only the server's French title tells them apart. It is
  // searched before anything is translated.
  if (kind == Kind::PuzzleValidated)
    return title.find("remis en ligne") != nowhere ? BackOnline(name) : WasValidated(name);
  if (kind == Kind::PuzzleRejected) return WasRejected(name, body);
  if (kind == Kind::PuzzleWithdrawn) return WasWithdrawn(name, body);
  if (kind == Kind::RecordReset) return RecordWasReset(name);
  // An unknown type still shows something: the server's texts without emoji, under a general title
  // if there is none.
  return {title.empty() ? Loc::TOr("notifpz.unknown.title", "Notification") : title, body};
}

Notice::DayGroup Notice::GroupOf(const Info& notification) {
  constexpr int daysAWeek = 7;
  auto then = PuzzleSocialUtil::TryParseUtc(notification.createdAt);
  if (!then) return DayGroup::Older;
  // Both days are taken in local time, with now read from the server's clock. A difference of 0 is
  // today, 1 to 6 this week, 7 or more older; a negative one, from a date slightly ahead, counts
  // as today.
  std::int64_t days = LocalDayNumber(net::ServerClock::NowUtc()) - LocalDayNumber(*then);
  return days <= 0 ? DayGroup::Today : days < daysAWeek ? DayGroup::ThisWeek : DayGroup::Older;
}

std::string Notice::GroupTitle(DayGroup group) {
  if (group == DayGroup::Today) return Loc::TOr("notifpz.group.today", "AUJOURD'HUI");
  return group == DayGroup::ThisWeek ? Loc::TOr("notifpz.group.week", "CETTE SEMAINE")
                                     : Loc::TOr("notifpz.group.older", "PLUS ANCIEN");
}

}  // namespace features
