/*
 * Small helpers for text, names, times and avatars that social screens share, and a spinner. Most
 * of them turn raw values into a line for display and give an empty string when there is nothing
 * to say. Highlight is the involved one: it searches in a folded copy of the name and uses
 * Folded's byte table to cut the original.
 */
#include "features/social/social_ui.h"

#include "base/date.h"
#include "engine/objects/world.h"
#include "engine/text/rich_text.h"
#include "net/connection/server_clock.h"
#include "ui/identity/avatar_image_util.h"
#include "ui/loc/loc.h"

namespace features {

using ui::Loc;

namespace {

// A text in small letters without accents, and for each of its bytes where its letter begins in the original.
struct Folded {
  explicit Folded(std::string_view original) {
    for (std::size_t at = 0; at < original.size();) {
      std::size_t start = at;
      base::ReadCharacter(original, at);
      text += base::Lower(base::WithoutAccents(original.substr(start, at - start)));
      // Each byte just added gets the start of its source character. In UTF-8 "Zoé" folds to "zoe"
      // with origins 0, 1, 2, and the closing entry is 4, because é takes two bytes.
      origins.resize(text.size(), start);
    }
    origins.push_back(original.size());
  }
  std::string text;
  std::vector<std::size_t> origins;
};

}  // namespace

void SocialUi::Avatar(Ref<Picture> image, std::string_view avatarId) {
  ui::AvatarImageUtil::ApplyRound(image, avatarId);
}

std::string SocialUi::Typed(Ref<InputField> field) { return std::string(field ? base::Trim(field->text) : ""); }

std::string SocialUi::ModeLine(std::string_view gameMode, int turnSeconds, bool noLimit) {
  if (gameMode.empty()) return "";
  // Any mode name other than this one is shown as a duel.
  std::string mode = gameMode == "TDMultiplayer" ? Loc::T("ui.td_multiplayer") : Loc::TOr("ui.duel_1v1", "Duel 1v1");
  if (noLimit) return mode + " · " + Loc::TOr("social.invite.no_limit", "temps illimité");
  if (turnSeconds < 1) return mode;
  return mode + " · " + Loc::TOr("social.invite.turn_seconds", "{0} s par tour", turnSeconds);
}

bool SocialUi::Matches(std::string_view name, std::string_view query) {
  return query.empty() || (!name.empty() && base::ContainsLoosely(name, base::Trim(query)));
}

std::string SocialUi::Highlight(std::string_view name, std::string_view query, std::string_view hex) {
  using engine::EscapeRich;
  Folded all(name), wanted(base::Trim(query));
  std::size_t found = all.text.find(wanted.text);
  if (wanted.text.empty() || found == std::string::npos) return EscapeRich(name);
  // The closing entry makes the second index valid even for a match at the very end. Searching
  // "oe" in "Zoé" finds 1, so from is 1 and to is origins[3], which is 4: the whole é is coloured.
  std::size_t from = all.origins[found], to = all.origins[found + wanted.text.size()];
  return base::Format("{0}<color={1}>{2}</color>{3}", EscapeRich(name.substr(0, from)), hex,
                      EscapeRich(name.substr(from, to - from)), EscapeRich(name.substr(to)));
}

std::string SocialUi::Ago(std::string_view iso) {
  auto then = base::ParseDate(iso);
  if (!then) return "";
  // Milliseconds become whole minutes, hours and days, rounded down. 90 minutes count as 1 hour,
  // and anything from 24 to just under 48 hours is "yesterday", whatever the calendar says. A date
  // slightly ahead of the server clock gives less than one minute and reads as now.
  std::int64_t minutes = (net::ServerClock::NowUtc() - *then) / 60'000, hours = minutes / 60, days = hours / 24;
  if (minutes < 1) return Loc::TOr("social.time.now", "à l'instant");
  if (hours < 1) return Loc::TOr("social.time.minutes", "il y a {0} min", minutes);
  if (days < 1) return Loc::TOr("social.time.hours", "il y a {0} h", hours);
  if (days < 2) return Loc::TOr("social.time.yesterday", "hier");
  return Loc::TOr("social.time.days", "il y a {0} j", days);
}

void SocialSpinner::Frame() {
  float turn = degreesPerSecond * static_cast<float>(engine::Time().realDelta);
  // Subtracting turns clockwise, and fmod keeps the angle small however long the spinner runs.
  transform().SetLocalAngle(std::fmod(transform().LocalRotation().z - turn, 360.0f));
}

}  // namespace features
