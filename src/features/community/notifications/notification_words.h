#pragma once
// A notification in the player's language. The server writes French: only what people typed is kept of its texts.

#include <optional>

#include "core/model/puzzle_data.h"
#include "net/wire/puzzle_records.h"

namespace features {

struct PuzzleNotificationWords {
  using Info = net::PuzzleNotificationInfo;
  enum class DayGroup { Today, ThisWeek, Older };

  std::string title, body;  // plain texts

  // `knownName` is empty for a puzzle that no list has loaded.
  static PuzzleNotificationWords Describe(const Info& notification, const std::string& knownName);
  static std::optional<core::PuzzleNotificationType> KindOf(const Info& notification);
  static DayGroup GroupOf(const Info& notification);
  static std::string GroupTitle(DayGroup group);
};

}  // namespace features
