#pragma once
// What the moderators decide about the player, wherever in the game that is: bans and their appeals, mutes, new names.

#include "features/social/moderation/ban_probe.h"
#include "ui/widgets/lasting.h"

namespace features {

class ModerationClient : public ui::Lasting<ModerationClient> {
 public:
  static constexpr std::string_view ObjectName = "ModerationClient";

  static inline base::Event<const std::string& /*username*/> OwnUsernameChanged;
  static inline base::Event<bool /*success*/, const std::string& /*error*/> AppealResult;

  static void Boot() { Instance(); }  // after the first scene
  static std::string DeviceId();
  static void SendAppeal(const std::string& message, const std::string& contact);
  static void ApplyOwnUsername(const std::string& username);
  static void ShowMuted();

  void Created() override;
  void Started() override;
  void Frame() override { _probe.Update(); }

 private:
  void OnProbeMessage(const base::Json& message);
  void OnUsernameChangedByAdmin(const std::string& username);

  BanProbe _probe;
};

}  // namespace features
