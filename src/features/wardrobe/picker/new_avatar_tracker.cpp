/*
 * Decides which owned items are news: those missing from the player's stored set of seen ids.
 * Static calls enter through Instance, which reloads an outdated set first; a change of ownership
 * reloads it as well. MarkSeen extends the set, saves it and recounts, and Recount tells the pips
 * and the listeners.
 */
#include "features/wardrobe/picker/new_avatar_tracker.h"

#include "net/network_manager.h"
#include "net/wardrobe/ownership.h"

namespace features {
namespace {

using net::NetworkManager;

// For borders, names and plates, owned but not earned means given. Avatars go by a colon in the id
// or by being free.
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
  return tracker._seen.HasUser() && Identities::IsOwned(id) && !tracker._seen.Contains(id);
}

void NewAvatarTracker::MarkSeen(const std::string& id) {
  NewAvatarTracker& tracker = Instance();
  // Add returns false for an id already in the set, so repeated hovers neither save nor recount.
  if (!tracker._seen.HasUser() || id.empty() || !tracker._seen.Add(id)) return;
  tracker._seen.Save();
  tracker.Recount();
}

void NewAvatarTracker::MarkSeen(PickerMode kind) {
  NewAvatarTracker& tracker = Instance();
  for (const std::string& id : Identities::IdsOf(kind))
    if (IsNew(id)) tracker._seen.Add(id);
  // Saved and counted once for the whole kind, not for each id.
  tracker._seen.Save();
  tracker.Recount();
}

ui::NotificationPip* NewAvatarTracker::AttachPip(Part target, float height, Vec2 offset, bool animate, bool manual) {
  ui::PipSource source = manual ? ui::PipSource::Manual : ui::PipSource::NewAvatars;
  return ui::NotificationPip::AttachOnce(target, PipName, source, height, offset, animate);
}

void NewAvatarTracker::Ensure() {
  if (_seen.IsOutdated()) Reload();
}

void NewAvatarTracker::Reload() {
  // Must come before Recount, which calls IsNew and so passes through Ensure again: a set still
  // outdated there would reload without end.
  _seen.Load();
  // The mark is itself an entry of the set, so adding it succeeds once and the catching up is not
  // repeated after it is saved.
  if (_seen.HasUser() && _seen.Add(CosmeticsV2Mark)) BringUpToDate();
  Recount();
}

void NewAvatarTracker::BringUpToDate() {
  // For a returning player, avatars and borders not yet seen stay news.
  if (_seen.IsFirstVisit()) {
    SeeWhatWasGiven(PickerMode::Avatars);
    SeeWhatWasGiven(PickerMode::Borders);
  }
  SeeWhatWasGiven(PickerMode::Names);
  SeeWhatWasGiven(PickerMode::Plates);
  _seen.Save();
}

// What the player did nothing for is no news.
void NewAvatarTracker::SeeWhatWasGiven(PickerMode kind) {
  for (const std::string& id : Identities::IdsOf(kind))
    if (WasGiven(id)) _seen.Add(id);
}

void NewAvatarTracker::Recount() {
  int total = 0;
  for (PickerMode kind : pickerModes)
    total += _counts[kind] = static_cast<int>(std::ranges::count_if(Identities::IdsOf(kind), &IsNew));
  // Only a changed total is published, but CountsChanged is raised regardless: one avatar seen and
  // one border gained leave the total alone while both kinds change.
  if (std::exchange(_count, total) != total) ui::PipCounts::Publish(ui::PipSource::NewAvatars, total);
  CountsChanged.Raise();
}

}  // namespace features
