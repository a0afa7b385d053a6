#include "features/wardrobe/picker/new_avatar_tracker.h"

#include "base/storage.h"
#include "base/text.h"
#include "features/owned/cosmetic_entries.h"
#include "net/network_manager.h"
#include "net/wardrobe/ownership.h"

namespace features {
namespace {

using net::NetworkManager;

bool WasGiven(const std::string& id) {
  if (!Identities::IsOwned(id)) return false;
  if (Identities::KindOf(id) != PickerMode::Avatars) return !Identities::IsEarned(id);
  return id.find(':') != std::string::npos || Identities::IsFree(id);
}

}  // namespace

NewAvatarTracker& NewAvatarTracker::Instance() {
  NewAvatarTracker& tracker = Lasting::Instance();
  tracker.Ensure();
  return tracker;
}

void NewAvatarTracker::Created() {
  WhileAlive(NetworkManager::Instance().ownership.OnOwnershipChanged, &NewAvatarTracker::Reload);
}

bool NewAvatarTracker::IsNew(const std::string& id) {
  const NewAvatarTracker& tracker = Instance();
  return !tracker._userId.empty() && Identities::IsOwned(id) && !tracker._seen.contains(id);
}

void NewAvatarTracker::MarkSeen(const std::string& id) {
  NewAvatarTracker& tracker = Instance();
  if (tracker._userId.empty() || id.empty() || !tracker._seen.insert(id).second) return;
  tracker.Save();
  tracker.Recount();
}

ui::NotificationPip* NewAvatarTracker::AttachPip(Part target, float height, Vec2 offset, bool animate, bool manual) {
  ui::PipSource source = manual ? ui::PipSource::Manual : ui::PipSource::NewAvatars;
  return ui::NotificationPip::AttachOnce(target, PipName, source, height, offset, animate);
}

void NewAvatarTracker::Ensure() {
  if (_userId != UserWithInventory()) Reload();
}

void NewAvatarTracker::Reload() {
  _userId = UserWithInventory();
  _seen.clear();
  if (!_userId.empty()) ReadRecord();
  Recount();
}

void NewAvatarTracker::ReadRecord() {
  std::string key = std::string(KeyPrefix) + _userId, stored = base::StoredSettings().Text(key);
  for (std::string_view id : base::Split(stored, ","))
    if (!id.empty()) _seen.emplace(id);
  if (!_seen.insert(CosmeticsV2Mark).second) return;
  if (!base::StoredSettings().Has(key)) {
    SeeWhatWasGiven(PickerMode::Avatars);
    SeeWhatWasGiven(PickerMode::Borders);
  }
  SeeWhatWasGiven(PickerMode::Names);
  SeeWhatWasGiven(PickerMode::Plates);
  Save();
}

// What the player did nothing for is no news.
void NewAvatarTracker::SeeWhatWasGiven(PickerMode kind) {
  for (const std::string& id : Identities::IdsOf(kind))
    if (WasGiven(id)) _seen.insert(id);
}

void NewAvatarTracker::Save() const {
  base::StoredSettings().SetText(std::string(KeyPrefix) + _userId, base::Join(_seen, ","));
  base::StoredSettings().Flush();
}

void NewAvatarTracker::Recount() {
  int total = 0;
  for (PickerMode kind : pickerModes)
    total += _counts[kind] = static_cast<int>(std::ranges::count_if(Identities::IdsOf(kind), &IsNew));
  if (std::exchange(_count, total) != total) ui::PipCounts::Publish(ui::PipSource::NewAvatars, total);
  CountsChanged.Raise();
}

}  // namespace features
