#pragma once
// Playing as a guest: at once, or after the choice between the one that the device knows and a new one.

#include "menu/sign_in/flow/login_form.h"

namespace menu {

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

}  // namespace menu
