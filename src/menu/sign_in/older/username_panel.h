#pragma once
// The plain pseudonym page, for when there is no sign-in panel. It asks the server about a name while it is typed.

#include "engine/ui/button.h"
#include "engine/ui/input_field.h"
#include "net/wire/absent.h"

namespace menu {

class UsernamePanel : public engine::Component {
 public:
  static constexpr double CheckAfterSeconds = 0.5;

  engine::Ref<engine::InputField> usernameInput;
  engine::Ref<engine::Button> confirmButton;
  engine::Ref<engine::Text> statusText, errorText;
  FIELDS(UsernamePanel, usernameInput, confirmButton, statusText, errorText)

  base::Event<const std::string&> OnUsernameSet;

  void Enabled() override;

 private:
  void Show(const std::string& status, const std::string& error, bool canConfirm);
  void OnEdited(const std::string& name);
  void Check(const std::string& name);
  void OnCheckResult(const net::Text& name, bool available);
  void Confirm();
  void OnUsernameResult(bool success, const net::Text& name, const net::Text& error);

  engine::SequenceHandle _debounce;
  net::Text _lastCheckedUsername;
};

}  // namespace menu
