#pragma once
// Playing as a guest, and the name of a player who has none yet.

#include "menu/sign_in/flow/login_form.h"
#include "net/wire/absent.h"

namespace menu {

// Playing as a guest: at once, or after the choice between the one that the device knows and a new one.
class GuestPages : public LoginFlowPart {
 public:
  static constexpr double ArmedSeconds = 5;  // a new guest ends the old one, so it takes a second press

  void PlayAsGuest();
  engine::Task<> StartGuest(bool fresh);

 private:
  void Wire() override;
  void AskForNewGuest();
  engine::Sequence StayArmed();
  void PaintNewGuest(bool isArmed);

  engine::SequenceHandle _armed;
};

class PseudoPage : public LoginFlowPart {
 public:
  void Show();
  void DoPseudo();

 private:
  void Wire() override;
  void OnUsernameResult(bool success, const net::Text& username, const net::Text& error);
};

}  // namespace menu
