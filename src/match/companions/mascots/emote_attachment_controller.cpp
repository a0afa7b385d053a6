/*
 * Shows and hides pictures by writing the attachments of the slots in a skeleton on the same
 * object. Lookups by name go through Find, which returns the slot together with the attachment, so
 * setting, clearing and checking share one search. The pose is fetched anew in each call, and
 * without a skeleton nothing is changed.
 */
#include "match/companions/mascots/emote_attachment_controller.h"

#include "base/log.h"
#include "base/text.h"

namespace match {
namespace {

// Most of the time nobody speaks.
void LeaveOutIfEmpty(engine::SkeletonGraphic& bubble) {
  // One visible slot is enough to keep the bubble drawn; with none, the whole graphic is left out.
  bubble.isVisible = std::ranges::any_of(bubble.Pose()->Slots(), &engine::IsVisible);
}

}  // namespace

void EmoteAttachmentController::Created() {
  RefreshAttachmentList();
  HideAll();
  auto* bubble = object().Get<engine::SkeletonGraphic>();
  if (bubble) WhileAlive(bubble->posed, &LeaveOutIfEmpty);
}

engine::Skeleton* EmoteAttachmentController::Pose() const {
  auto* skeleton = object().Get<engine::SkeletonGraphic>();
  return skeleton ? skeleton->Pose() : nullptr;
}

// Slots are searched in order and the first match wins; without a pose or a match both members
// stay null.
EmoteAttachmentController::Found EmoteAttachmentController::Find(std::string_view attachmentName) const {
  engine::Skeleton* pose = Pose();
  for (std::size_t slot = 0; pose && slot < pose->Slots().size(); ++slot)
    if (engine::AttachmentRef attachment = pose->FindAttachment(static_cast<int>(slot), attachmentName))
      return {&pose->Slots()[slot], attachment};
  return {};
}

bool EmoteAttachmentController::ShowEmote(std::string_view attachmentName) {
  if (!Pose() || attachmentName.empty()) return false;
  // Checked before HideAll, so that an unknown name leaves the present picture standing.
  if (!Find(attachmentName).slot) {
    base::LogWarning(base::Format("EmoteAttachmentController: attachment '{0}' not found", attachmentName));
    return false;
  }
  HideAll();
  return SetAttachment(attachmentName);
}

bool EmoteAttachmentController::SetAttachment(std::string_view attachmentName) {
  Found found = Find(attachmentName);
  if (found.slot) found.slot->attachment = found.attachment;
  return found.slot;
}

void EmoteAttachmentController::ClearAttachment(std::string_view attachmentName) {
  if (engine::Slot* slot = Find(attachmentName).slot) slot->attachment = nullptr;
}

void EmoteAttachmentController::HideAll() {
  if (engine::Skeleton* pose = Pose())
    for (engine::Slot& slot : pose->Slots()) slot.attachment = nullptr;
}

void EmoteAttachmentController::RefreshAttachmentList() {
  availableAttachments.clear();
  const engine::Skeleton* pose = Pose();
  // The outer loop runs over the slots, so the list comes out in slot order, whatever the order of
  // the skin's entries.
  for (std::size_t slot = 0; pose && slot < pose->Slots().size(); ++slot)
    for (const engine::Skin::Entry& entry : pose->GetSkin().entries)
      if (entry.slot == static_cast<int>(slot))
        availableAttachments.push_back({pose->Slots()[slot].data->name, entry.attachment->name});
}

}  // namespace match
