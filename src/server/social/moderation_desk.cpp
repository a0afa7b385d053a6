/*
 * Decides whether a ban or a device block is in force, and takes in reports and appeals for
 * moderators to read. Signed-in players come through two actions, and blocked devices through a
 * probe that is first admitted and then heard. Both ways of appealing meet in TakeAppeal. Reports
 * and appeals are stored under ids built from who sent them and what they concern, which is how
 * repeats are recognised.
 */
#include "server/social/moderation_desk.h"

#include "base/date.h"
#include "server/actions.h"
#include "server/connections/connections.h"
#include "server/players/users.h"
#include "server/social/chat_desk.h"
#include "server/social/players_text.h"
#include "server/store.h"

namespace server {
namespace {

constexpr std::string_view reportKind = "report", appealKind = "appeal", blockKind = "blocked device";
constexpr std::size_t longestNote = 1000, longestContact = 254, shortestAppeal = 10;
constexpr std::string_view reasons[] = {"name", "insult", "cheat", "spam", "other"};

}  // namespace

struct ModerationDesk::Report {
  std::string kind, reason, note, targetUserId, puzzleId, messageId;
  std::string reporter, evidence;  // the server's own
  FIELDS(Report, kind, reason, note, targetUserId, puzzleId, messageId, reporter, evidence)
};

struct ModerationDesk::Appeal {
  std::string message, contact;
  std::string userId, device;  // the server's own: one of the two
  FIELDS(Appeal, message, contact, userId, device)
};

ModerationDesk::ModerationDesk(const Parts& parts) : _parts(parts) {
  _parts.actions.On<Report>("reportContent", [this](const UserId& sender, Report report) {
    // The request is read into the same record that is stored, so whatever a client put into the
    // server's own fields is overwritten: the reporter here, the evidence in TakeReport.
    report.reporter = sender;
    net::Text refusal = net::UnlessEmpty(TakeReport(std::move(report)));
    // A repeated report counts as a success, though "already" is still sent along.
    _parts.connections.Send(sender, net::ReportResult{{!refusal || refusal == "already", refusal}});
  });
  _parts.actions.On<Appeal>("banAppeal", [this](const UserId& sender, const Appeal& ask) {
    // Copies just the two fields that a player may fill in. The device stays empty, which marks
    // this as an account's appeal.
    _parts.connections.Send(sender, TakeAppeal({ask.message, ask.contact, sender}, BanOf(sender).has_value()));
  });
}

// --- bans -------------------------------------------------------------------------------------------

bool ModerationDesk::Holds(const std::optional<Ban>& ban) const {
  // A ban whose until can't be read as a date has no end and holds for good.
  auto until = ban ? base::ParseDate(ban->until) : std::nullopt;
  return ban && (!until || *until > _parts.clock.Now());
}

std::optional<net::AccountBanned> ModerationDesk::BanOf(const UserId& userId) {
  // A block of the device goes before the account's own ban, so its reason and end are the ones
  // shown.
  if (auto block = BlockOf(_parts.connections.DeviceOf(userId))) return block;
  std::optional<Ban> ban = _parts.users.Get(userId).ban;
  return Holds(ban) ? std::optional(net::AccountBanned{ban->reason, ban->until}) : std::nullopt;
}

std::optional<net::AccountBanned> ModerationDesk::BlockOf(const std::string& device) {
  auto ban = _parts.store.Load<Ban>(blockKind, device);
  if (!Holds(ban)) return std::nullopt;
  return net::AccountBanned{ban->reason, ban->until, "network"};
}

void ModerationDesk::Block(const std::string& device, const Ban& ban) { _parts.store.Save(blockKind, device, ban); }

// Keeping the newest 0 removes every block.
void ModerationDesk::UnblockAll() { _parts.store.KeepNewest(blockKind, 0); }

// Gives false and leaves the connection as it is when no block holds. Otherwise the probe is
// admitted and gets the block as its answer.
bool ModerationDesk::AdmitProbe(ConnectionId id, const std::string& device) {
  auto block = BlockOf(device);
  if (!block) return false;
  _parts.connections.AdmitProbe(id, device);
  _parts.connections.Answer(id, net::Letter(*block).json);
  return true;
}

void ModerationDesk::HearProbe(ConnectionId id, const std::string& device, const base::Json& message) {
  auto text = [&](std::string_view key) { return std::string(message[key].Text()); };
  // Passes quietly, with no answer from here; other actions besides an appeal are thrown out.
  if (text("action") == "checkVersion") return;
  if (text("action") != "banAppeal") throw Ignored("a probe may only appeal");
  Appeal appeal{.message = text("message"), .contact = text("contact"), .device = device};
  // The block is looked up anew, as it may have ended since the probe was let in. The appeal is
  // then answered with "not_banned".
  _parts.connections.Answer(id, net::Letter(TakeAppeal(appeal, BlockOf(device).has_value())).json);
}

// One a day.
net::AppealResult ModerationDesk::TakeAppeal(Appeal appeal, bool isBanned) {
  constexpr std::int64_t dayLength = 86'400'000;
  // Cleaned before it is measured, so blanks at the ends don't help a message to reach 10 units.
  appeal.message = PlayersText(appeal.message, longestNote);
  appeal.contact = PlayersText(appeal.contact, longestContact);
  // The whole division numbers the days: 86'399'999 gives 0 and 86'400'000 gives 1. An appeal late
  // in one day may thus be followed by another soon after the day turns, with no wait of 24 hours.
  std::string id = base::Format("{0} {1} {2}", _parts.clock.Now() / dayLength, appeal.userId, appeal.device);
  net::AppealResult answer;
  if (!isBanned) answer.error = "not_banned";
  else if (base::Utf16Length(appeal.message) < shortestAppeal) answer.error = "invalid";
  if (answer.error) return answer;
  answer.success = true;
  // A second appeal on the same day leaves the first in place, and success stays true beside
  // "already".
  if (_parts.store.Load<Appeal>(appealKind, id)) answer.error = "already";
  else _parts.store.Save(appealKind, id, appeal);
  return answer;
}

// --- reports ----------------------------------------------------------------------------------------

std::string ModerationDesk::TakeReport(Report report) {
  if (!std::ranges::count(reasons, report.reason) || report.targetUserId == report.reporter) return "invalid";
  // Fields that the kind doesn't use are emptied, because they go into the id below. Otherwise the
  // same player could be reported again and again with a different puzzleId each time.
  if (report.kind != "chat") report.messageId.clear();
  if (report.kind == "chat" || report.kind == "player") report.puzzleId.clear();
  if (report.kind == "puzzle") report.targetUserId.clear();
  std::optional<std::string> evidence = Evidence(report);
  if (!evidence) return "not_found";
  // Reason and note are left out of the id, so reporting the same thing for another reason is
  // still "already" and the first report stays.
  std::string id =
      base::Join(std::array{report.reporter, report.kind, report.targetUserId, report.puzzleId, report.messageId}, " ");
  if (_parts.store.Load<Report>(reportKind, id)) return "already";
  report.note = PlayersText(report.note, longestNote);
  report.evidence = *evidence;
  _parts.store.Save(reportKind, id, report);
  return "";
}

// What is reported, as the server itself knows it.
std::optional<std::string> ModerationDesk::Evidence(const Report& report) {
  // An empty author asks for the puzzle's name, so a comment without an author mustn't get here;
  // it ends as not found. So does everything asked while findPuzzleText is unset.
  if (report.kind == "puzzle" || (report.kind == "comment" && !report.targetUserId.empty()))
    return findPuzzleText ? findPuzzleText(report.puzzleId, report.targetUserId) : std::nullopt;
  if (!_parts.users.Get(report.targetUserId).Exists()) return std::nullopt;
  if (report.kind == "player") return _parts.users.Get(report.targetUserId).username;
  if (report.kind == "chat") {
    // Looked up in the chat between reporter and target, and it must be the target's own message:
    // nobody can report a player for words they wrote themselves.
    auto message = _parts.chatDesk.Find(report.reporter, report.targetUserId, report.messageId);
    return message && message->senderId == report.targetUserId ? std::optional(message->content) : std::nullopt;
  }
  return std::nullopt;
}

std::string ModerationDesk::Reports() {
  return base::Join(_parts.store.LoadAll<Report>(reportKind), "\n", [this](const Report& report) {
    // A puzzle is shown by its id, a player by name, or by id if there is no name.
    std::string whom = report.kind == "puzzle" ? report.puzzleId : _parts.users.Get(report.targetUserId).username;
    if (whom.empty()) whom = report.targetUserId;
    return base::Format("{0} reports {1} ({2}, {3}): \"{4}\" {5}", _parts.users.Get(report.reporter).username, whom,
                        report.kind, report.reason, report.evidence, report.note);
  });
}

std::string ModerationDesk::Appeals() {
  // Message and contact went through PlayersText before they were stored, so neither can break an
  // appeal's line.
  return base::Join(_parts.store.LoadAll<Appeal>(appealKind), "\n", [this](const Appeal& appeal) {
    std::string who = appeal.userId.empty() ? "a blocked device" : _parts.users.Get(appeal.userId).username;
    return base::Format("{0} <{1}>: {2}", who, appeal.contact, appeal.message);
  });
}

}  // namespace server
