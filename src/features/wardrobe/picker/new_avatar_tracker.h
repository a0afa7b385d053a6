#pragma once
// Which avatars, borders, name styles and plates the player owns and has not looked at yet. Kept on the device, for
// each user. The total lights the pips of `PipSource::NewAvatars`.

#include "features/common.h"
#include "features/owned/seen_by_user.h"
#include "features/wardrobe/picker/identities.h"
#include "ui/pips/notification_pip.h"
#include "ui/widgets/lasting.h"

namespace features {

class NewAvatarTracker : public ui::Lasting<NewAvatarTracker> {
 public:
  static constexpr std::string_view ObjectName = "NewAvatarTracker";
  static constexpr std::string_view KeyPrefix = "Quenvale.SeenAvatars.", PipName = "NewAvatarsPip";
  static constexpr const char* CosmeticsV2Mark = "#v2";  // in records that know of name styles and plates

  static NewAvatarTracker& Instance();

  static bool IsNew(const std::string& id);
  static void MarkSeen(const std::string& id);
  static void MarkSeen(PickerMode kind);
  static int NewCount(PickerMode kind) { return Instance()._counts[kind]; }
  static int NewCount() { return Instance()._count; }
  // The one that the target has, else a new one. A manual one is given its count by the caller.
  static ui::NotificationPip* AttachPip(Part target, float height, Vec2 offset, bool animate, bool manual);

  static inline base::Event<> CountsChanged;  // after every count

  void Created() override;
  void Frame() override { Ensure(); }

 private:
  void Ensure();
  void Reload();
  void BringUpToDate();
  void SeeWhatWasGiven(PickerMode kind);
  void Recount();

  SeenByUser _seen{KeyPrefix};
  ByMode<int> _counts;
  int _count = 0;
};

}  // namespace features
