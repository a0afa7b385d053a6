/*
 * Works out which throne items the player owns but has not looked at, by listing what he owns and
 * striking out the keys that `_seen` holds. The static questions and marks go through
 * `Instance()`, which first reloads the record if the user has changed, so they never answer from
 * another user's list. A mark adds keys to `_seen`, saves them and recounts; a change of ownership
 * reloads and recounts. `Recount()` is where the total reaches the pips and listeners hear of it.
 */
#include "features/owned/new_throne_item_tracker.h"

#include "content/catalogues.h"
#include "core/rules/cosmetic_defaults.h"
#include "features/owned/throne_loadout.h"
#include "net/network_manager.h"
#include "net/wardrobe/ownership.h"

namespace features {
namespace {

using net::Ownership;
using Tracker = NewThroneItemTracker;
using Item = Tracker::Item;
using Kind = Tracker::Kind;

// Other cosmetic types give nothing, which the callers turn into a count of 0, "not new", or a
// mark that matches no item.
std::optional<Kind> KindOf(CosmeticType type) {
  switch (type) {
    case CosmeticType::KingSkin: return Kind::KingSkin;
    case CosmeticType::Ridoz: return Kind::Ridoz;
    case CosmeticType::Boat: return Kind::Boat;
    default: return std::nullopt;
  }
}

std::vector<Item> OwnedItems(const Ownership& ownership) {
  const content::Catalogues& all = content::Get();
  std::vector<Item> items;
  // Items without an id are dropped. `of` stays empty for what belongs to no champion.
  auto add = [&](Kind kind, bool (Ownership::*owns)(const std::string&) const, base::Name id, base::Name of = {}) {
    if (id && (ownership.*owns)(id.String())) items.push_back({kind, id.String(), of.String()});
  };
  if (const content::PawnSO* king = all.pawns.kingPawn)
    for (const content::SkinSO& skin : king->skinAssets) add(Kind::KingSkin, &Ownership::IsSkinOwned, skin.skinId);
  for (const content::RidozSO& ridoz : all.ridoz.allReraze) add(Kind::Ridoz, &Ownership::IsRidozOwned, ridoz.ridozId);
  for (const content::BoatSO& boat : all.boats.allBoats) add(Kind::Boat, &Ownership::IsBoatOwned, boat.boatId);
  for (const content::PawnSO* champion : ThroneLoadout::Champions()) {
    // A champion carries his own id as `pawnId` too, so a new champion with two new skins counts 3
    // in `CountForChampion()`.
    add(Kind::Champion, &Ownership::IsPawnOwned, champion->pawnId, champion->pawnId);
    for (const content::SkinSO& skin : champion->skinAssets)
      if (&skin != champion->DefaultSkin() && !core::CosmeticDefaults::IsDefaultSkin(skin.skinId.Text()))
        add(Kind::ChampionSkin, &Ownership::IsSkinOwned, skin.skinId, champion->pawnId);
  }
  return items;
}

}  // namespace

std::string Item::Key() const {
  // Indexed by the value of `Kind`, so both must keep the same order: a boat with id "raft" gives
  // "boat:raft". The keys are stored on the device; another prefix would make seen items new
  // again.
  constexpr const char* prefixes[] = {"king:", "ridoz:", "boat:", "pawn:", "skin:"};
  return prefixes[static_cast<int>(kind)] + id;
}

Tracker& Tracker::Instance() {
  Tracker& tracker = Lasting::Instance();
  tracker.Ensure();
  return tracker;
}

void Tracker::Created() {
  // `Recount()` publishes only a changed total, so a start at zero has to be told here.
  ui::PipCounts::Publish(ui::PipSource::NewThroneItems, 0);
  WhileAlive(net::NetworkManager::Instance().ownership.OnOwnershipChanged, &Tracker::Reload);
}

// --- questions and marks ----------------------------------------------------------------------------

int Tracker::Count(Kind kind) { return static_cast<int>(std::ranges::count(Instance()._new, kind, &Item::kind)); }
int Tracker::Count(CosmeticType type) { return KindOf(type) ? Count(*KindOf(type)) : 0; }

int Tracker::CountForChampion(const std::string& pawnId) {
  // King skins, mascots and boats have an empty `pawnId`, and an empty question would count them.
  return pawnId.empty() ? 0 : static_cast<int>(std::ranges::count(Instance()._new, pawnId, &Item::pawnId));
}

bool Tracker::IsNew(Kind kind, const std::string& id) {
  return std::ranges::any_of(Instance()._new, [&](const Item& item) { return item.kind == kind && item.id == id; });
}

bool Tracker::IsNew(CosmeticType type, const std::string& id) { return KindOf(type) && IsNew(*KindOf(type), id); }

void Tracker::MarkSeen(CosmeticType type) {
  Instance().MarkWhere([&](const Item& item) { return item.kind == KindOf(type); });
}

void Tracker::MarkChampionSeen(const std::string& pawnId) {
  if (!pawnId.empty()) Instance().MarkWhere([&](const Item& item) { return item.pawnId == pawnId; });
}

void Tracker::MarkChampionsSeen() {
  Instance().MarkWhere([](const Item& item) { return item.kind == Kind::Champion; });
}

// The recount waits until the loop is over because it replaces `_new`. `|=` calls `Add()` for each
// match, where `||` would stop at the first new key.
void Tracker::MarkWhere(const std::function<bool(const Item&)>& matches) {
  bool isChanged = false;
  for (const Item& item : _new)
    if (matches(item)) isChanged |= _seen.Add(item.Key());
  if (!isChanged) return;
  _seen.Save();
  Recount();
}

ui::NotificationPip* Tracker::AttachPip(Part target, float height, Vec2 offset, bool animate, ui::PipSource source) {
  return ui::NotificationPip::AttachOnce(target, PipName, source, height, offset, animate);
}

void Tracker::ShowPip(Part target, int count, float height, Vec2 offset, bool animate) {
  if (!target || (count < 1 && !target->Find(PipName))) return;
  if (auto* pip = AttachPip(target, height, offset, animate, ui::PipSource::Manual)) pip->SetCount(count);
}

// --- the record -------------------------------------------------------------------------------------

void Tracker::Ensure() {
  if (_seen.IsOutdated()) Reload();
}

// The order matters: loading sets the user that the first-visit test asks about, and his first
// belongings must be in `_seen` before the recount, or they would show as new.
void Tracker::Reload() {
  _seen.Load();
  if (_seen.IsFirstVisit()) SeeWhatIsOwned();
  Recount();
}

void Tracker::SeeWhatIsOwned() {
  // As long as nothing is saved, `IsFirstVisit()` stays true and the next reload takes in what has
  // come since.
  std::vector<Item> owned = OwnedItems(net::NetworkManager::Instance().ownership);
  for (const Item& item : owned) _seen.Add(item.Key());
  // An account that is still being set up has no champions, and those that it begins with are no news.
  if (std::ranges::count(owned, Kind::Champion, &Item::kind)) _seen.Save();
}

void Tracker::Recount() {
  std::size_t before = _new.size();
  _new = _seen.HasUser() ? OwnedItems(net::NetworkManager::Instance().ownership) : std::vector<Item>();
  std::erase_if(_new, [this](const Item& item) { return _seen.Contains(item.Key()); });
  // The event below is raised even at an equal total, for one item may have replaced another.
  if (_new.size() != before) ui::PipCounts::Publish(ui::PipSource::NewThroneItems, static_cast<int>(_new.size()));
  CountsChanged.Raise();
}

}  // namespace features
