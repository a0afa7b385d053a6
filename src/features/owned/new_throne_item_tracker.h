#pragma once
// Which king skins, mascots, boats, champions and skins the player owns and has not looked at yet. Kept on the device,
// for each user; what he had at his first visit is no news. The total lights the pips of `PipSource::NewThroneItems`.

#include <functional>

#include "features/owned/cosmetic_entries.h"
#include "features/owned/seen_by_user.h"
#include "ui/pips/notification_pip.h"
#include "ui/widgets/lasting.h"

namespace features {

class NewThroneItemTracker : public ui::Lasting<NewThroneItemTracker> {
 public:
  static constexpr std::string_view ObjectName = "NewThroneItemTracker";
  static constexpr std::string_view KeyPrefix = "Quenvale.SeenThroneItems.", PipName = "NewThronePip";
  enum class Kind { KingSkin, Ridoz, Boat, Champion, ChampionSkin };
  struct Item {
    Kind kind;
    std::string id, pawnId;  // the latter of champions and their skins
    std::string Key() const;
  };

  static NewThroneItemTracker& Instance();

  static int NewCount() { return static_cast<int>(Instance()._new.size()); }
  static int Count(Kind kind);
  static int Count(CosmeticType type);
  static int CountForChampion(const std::string& pawnId);  // himself and his skins
  static bool IsNew(Kind kind, const std::string& id);
  static bool IsNew(CosmeticType type, const std::string& id);

  static void MarkSeen(CosmeticType type);
  static void MarkChampionSeen(const std::string& pawnId);
  static void MarkChampionsSeen();  // not their skins

  // The one that the target has, else a new one.
  static ui::NotificationPip* AttachPip(Part target, float height, Vec2 offset, bool animate, ui::PipSource source);
  static void ShowPip(Part target, int count, float height, Vec2 offset, bool animate);  // made at the first need

  base::Event<> CountsChanged;  // after every count

  void Created() override;
  void Frame() override { Ensure(); }

 private:
  void Ensure();
  void Reload();
  void SeeWhatIsOwned();
  void MarkWhere(const std::function<bool(const Item&)>& matches);
  void Recount();

  SeenByUser _seen{KeyPrefix};
  std::vector<Item> _new;
};

}  // namespace features
