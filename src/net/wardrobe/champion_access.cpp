/*
 * Keeps two sets of champion ids, the hidden ones and those that one user may play regardless, and
 * answers from both. Each is read from the settings when first needed, then replaced and flushed
 * when Apply or ApplyHidden brings a new list. The allowed set belongs to the user in
 * _allowedOwner and is reloaded when another user asks.
 */
#include "net/wardrobe/champion_access.h"

#include "net/hooks.h"

namespace net {
namespace {

constexpr std::string_view hiddenKey = "Quenvale.HiddenChampions";
constexpr std::string_view defaultHidden = "huz";

std::string AllowedKey(const std::string& userId) { return "Quenvale.AllowedHiddenChampions." + userId; }

base::OrderedSet<> WithoutGaps(const std::vector<std::string>& ids) {
  base::OrderedSet<> set;
  for (const std::string& id : ids)
    if (!id.empty()) set.Add(id);
  return set;
}

bool HasInAnyCase(const base::OrderedSet<>& ids, std::string_view id) {
  return std::ranges::any_of(ids, [&](const std::string& known) { return base::EqualAnyCase(known, id); });
}

// Checked both ways, because one way alone would take {"a"} and {"a", "b"} for the same.
bool AreSameInAnyCase(const base::OrderedSet<>& a, const base::OrderedSet<>& b) {
  auto allIn = [](const auto& ids, const auto& others) {
    return std::ranges::all_of(ids, [&](const std::string& id) { return HasInAnyCase(others, id); });
  };
  return allIn(a, b) && allIn(b, a);
}

}  // namespace

base::OrderedSet<>& ChampionAccess::Hidden() {
  if (!_hidden) _hidden = WithoutGaps(_settings.Ids(hiddenKey, defaultHidden));
  return *_hidden;
}

bool ChampionAccess::IsHidden(std::string_view pawnId) { return HasInAnyCase(Hidden(), pawnId); }

bool ChampionAccess::CanPlay(std::string_view pawnId) {
  if (IsVisible(pawnId)) return true;
  LoadAllowedFor(_signIn.UserId());
  return _allowed.Contains(pawnId);
}

void ChampionAccess::LoadAllowedFor(const std::string& userId) {
  // An empty user id never counts as loaded: it empties the set, so nobody's permissions linger
  // after a sign-out.
  if (userId == _allowedOwner && !userId.empty()) return;
  _allowedOwner = userId;
  _allowed = userId.empty() ? Ids() : WithoutGaps(_settings.Ids(AllowedKey(userId)));
}

void ChampionAccess::ApplyHidden(const std::vector<std::string>& ids) {
  Ids hidden = WithoutGaps(ids);
  // Must come before _hidden is replaced. Hidden() may read the stored set here, so the first list
  // after a start is compared with the last one kept.
  bool isChanged = !AreSameInAnyCase(Hidden(), hidden);
  _hidden = std::move(hidden);
  Store(hiddenKey, *_hidden);
  if (isChanged) Changed.Raise();
}

void ChampionAccess::Apply(const std::string& userId, const std::vector<std::string>& hidden,
                           const std::vector<std::string>& allowed) {
  if (!userId.empty()) {
    _allowedOwner = userId;
    _allowed = WithoutGaps(allowed);
    Store(AllowedKey(userId), _allowed);
  }
  ApplyHidden(hidden);
  // Raised even if the hidden ones are the same, since the allowed ones may differ. Both sets are
  // in place by now.
  Changed.Raise();
}

void ChampionAccess::Store(std::string_view key, const Ids& ids) {
  _settings.SetIds(key, ids);
  _settings.Flush();
}

}  // namespace net
