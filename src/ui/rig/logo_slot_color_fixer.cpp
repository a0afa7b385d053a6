/*
 * Holds back a skeleton at first, then enables it and replaces one of its attachments by another.
 * Created disables the graphic, and the sequence begun in Started waits, enables it, lets a frame
 * pass and only then swaps in the pose. The steps and failures go to the log under one tag.
 */
#include "ui/rig/logo_slot_color_fixer.h"

#include "base/log.h"
#include "base/text.h"
#include "engine/objects/object.h"

namespace ui {
namespace {

constexpr std::string_view whiteAttachment = "white_back", blackAttachment = "white_back copy";

void Tell(std::string_view line) { base::LogInfo("[LogoSlotColorFixer] " + std::string(line)); }
void Fault(std::string_view line) { base::LogError("[LogoSlotColorFixer] " + std::string(line)); }

// Searches the skins in order and returns the first attachment with the white name, or null if no
// skin has one.
engine::AttachmentRef FindWhite(const engine::SkeletonData& data) {
  for (const engine::Skin& skin : data.skins)
    for (const engine::Skin::Entry& entry : skin.entries)
      if (entry.attachment && entry.attachment->name == whiteAttachment) {
        Tell(base::Format("Found '{0}' in skin '{1}', slotIndex={2}", whiteAttachment, skin.name, entry.slot));
        return entry.attachment;
      }
  return nullptr;
}

}  // namespace

void LogoSlotColorFixer::Created() {
  if (auto* skeleton = object().Get<engine::SkeletonGraphic>()) skeleton->SetEnabled(false);
}

engine::Sequence LogoSlotColorFixer::Fix() {
  co_await engine::Seconds(enableDelay);
  // A Ref rather than a plain pointer, because it is tested again after the wait for the next
  // frame.
  engine::Ref<engine::SkeletonGraphic> graphic = object().Get<engine::SkeletonGraphic>();
  if (!graphic) {
    Fault("No skeleton animation found on " + object().Path());
    co_return;
  }
  graphic->SetEnabled(true);
  // The pose is asked for one frame after enabling, and a null pose is still reported instead of
  // used.
  co_await engine::NextFrame();
  engine::Skeleton* skeleton = graphic ? graphic->Pose() : nullptr;
  if (skeleton) SwapAttachments(*skeleton);
  else Fault("Skeleton is null after enabling!");
}

void LogoSlotColorFixer::SwapAttachments(engine::Skeleton& skeleton) {
  Tell("Searching for attachments to swap...");
  engine::AttachmentRef white = FindWhite(skeleton.Data());
  if (!white) return Fault("'white_back' attachment not found in any skin!");
  int swapped = 0;
  // Only slots that show the black attachment at this moment change; empty slots and others are
  // passed over. They all share the one white attachment. With two such slots the log ends with a
  // count of 2, and with none it still reports 0.
  for (engine::Slot& slot : skeleton.Slots()) {
    if (!slot.attachment || slot.attachment->name != blackAttachment) continue;
    slot.attachment = white;
    ++swapped;
    Tell(base::Format("Slot '{0}': 'white_back copy' -> 'white_back'", slot.data->name));
  }
  Tell(base::Format("Done! Swapped {0} attachment(s)", swapped));
}

}  // namespace ui
