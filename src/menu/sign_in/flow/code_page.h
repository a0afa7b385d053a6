#pragma once
// The six digits that prove an e-mail address: an orb for each, over a field that nobody sees.

#include "menu/sign_in/flow/login_form.h"

namespace menu {

enum class CodeMode { Signup, Upgrade };

class CodePage : public LoginFlowPart {
 public:
  static constexpr int ResendSeconds = 30;
  static constexpr int stepOrder = -1;  // before its field

  void Expect(CodeMode mode, const std::string& email);  // before the page is shown
  engine::Task<> DoValidateCode();
  engine::Task<> DoResendCode();

  void Frame() override;

 private:
  void Wire() override;
  void Enter();
  void Empty();
  void TakeCode(std::string typed);
  void PaintOrbs(const std::string& code);
  engine::Sequence ResendCountdown(int seconds);

  CodeMode _codeMode = CodeMode::Signup;
  engine::SequenceHandle _resendCountdown;
};

}  // namespace menu
