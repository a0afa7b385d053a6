#include "menu/sign_in/forms/checks.h"

#include "base/text.h"
#include "core/rules/username_validator.h"
#include "menu/sign_in/forms/error_texts.h"
#include "ui/loc/loc.h"

namespace menu {
namespace {

using ui::Loc;

enum Rule { Length, UpperCase, LowerCase, Digit, Other };

Rule RuleMetBy(char32_t character) {
  if (base::IsUpper(character)) return UpperCase;
  if (base::IsLower(character)) return LowerCase;
  return base::IsDigit(character) ? Digit : Other;
}

Objection CheckNewPassword(std::string_view password, std::string_view confirmation) {
  if (password != confirmation) return Loc::T("code.authpanel.les_mots_de_passe_ne_correspondent_pas");
  return ValidatePassword(password);
}

}  // namespace

std::array<bool, 5> PasswordRulesMet(std::string_view password) {
  std::array<bool, 5> isMet{};
  isMet[Length] = base::Utf16Length(password) >= 8;
  for (char32_t character : base::Characters(password)) isMet[RuleMetBy(character)] = true;
  return isMet;
}

Objection ValidatePassword(std::string_view password) {
  auto isMet = PasswordRulesMet(password);
  if (!isMet[Length]) return Loc::T("code.authpanel.le_mot_de_passe_doit_contenir_au_moins_8_c");
  if (!isMet[UpperCase]) return Loc::T("code.authpanel.le_mot_de_passe_doit_contenir_au_moins_une");
  if (!isMet[LowerCase]) return Loc::T("code.authpanel.le_mot_de_passe_doit_contenir_au_moins_une_2");
  if (!isMet[Digit]) return Loc::T("code.authpanel.le_mot_de_passe_doit_contenir_au_moins_un");
  if (!isMet[Other]) return Loc::T("code.authpanel.le_mot_de_passe_doit_contenir_au_moins_un_2");
  return {};
}

Objection CheckEmail(std::string_view email) { return email.empty() ? Loc::T("auth.email_required") : Objection(); }

Objection CheckCredentials(std::string_view email, std::string_view password) {
  return email.empty() || password.empty() ? Loc::T("code.authpanel.email_et_mot_de_passe_requis") : Objection();
}

Objection CheckSignUp(std::string_view email, std::string_view password, std::string_view confirmation) {
  Objection missing = CheckCredentials(email, password);
  return missing ? missing : CheckNewPassword(password, confirmation);
}

Objection CheckReset(std::string_view code, std::string_view password, std::string_view confirmation) {
  if (code.empty() || password.empty()) return Loc::T("code.authpanel.code_et_nouveau_mot_de_passe_requis");
  return CheckNewPassword(password, confirmation);
}

Objection CheckUsername(std::string_view name) {
  core::ValidationResult checked = core::UsernameValidator::Validate(name);
  return checked ? Objection() : ServerErrorText(checked.ErrorMessage());
}

bool IsWholeCode(std::string_view code) { return base::Utf16Length(code) >= 6; }

}  // namespace menu
