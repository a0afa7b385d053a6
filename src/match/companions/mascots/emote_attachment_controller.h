#pragma once
// Switches the pictures of the skeleton beside it: the bubble over a mascot, or over a creature in the stands.

#include "engine/skeleton/skeleton_graphic.h"
#include "match/common.h"

namespace match {

class EmoteAttachmentController : public Component {
 public:
  struct AttachmentEntry {
    std::string slotName, attachmentName;
    FIELDS(AttachmentEntry, slotName, attachmentName)
  };
  std::vector<AttachmentEntry> availableAttachments;  // to look at in the inspector
  FIELDS(EmoteAttachmentController, availableAttachments)
  OPERATIONS(EmoteAttachmentController, RefreshAttachmentList)

  void Created() override;

  // A name counts in the first slot that has it.
  bool ShowEmote(std::string_view attachmentName);      // alone
  bool SetAttachment(std::string_view attachmentName);  // beside the others
  void ClearAttachment(std::string_view attachmentName);
  void HideAll();
  void RefreshAttachmentList();

 private:
  struct Found {
    engine::Slot* slot = nullptr;
    engine::AttachmentRef attachment;
  };
  Found Find(std::string_view attachmentName) const;
  engine::Skeleton* Pose() const;
};

}  // namespace match
