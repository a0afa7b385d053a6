/*
 * Checks what a player typed before it is sent, and turns failures into words for the player. Each
 * check returns the first objection it finds, or none, so a caller can stop at once and show it.
 * The sign-up and reset checks test for missing fields first and then share CheckNewPassword.
 * Errors take another way: TranslateError reads those of the user pool, ServerErrorText those of
 * the game server, and both fall back to the escaped original.
 */
#include "menu/sign_in/forms/checks.h"

#include "base/text.h"
#include "core/rules/reasons.h"
#include "core/rules/username_validator.h"
#include "engine/text/rich_text.h"
#include "ui/loc/loc.h"
#include "ui/loc/refusal_text.h"

namespace menu {
namespace {

using ui::Loc;

// The values are indexes into the array of PasswordRulesMet, so their order must stay that of the
// flags named in the header, from Length at 0 to Other at 4.
enum Rule { Length, UpperCase, LowerCase, Digit, Other };

// What is neither upper case, lower case nor a digit counts as Other, a space included.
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
  // Length is counted in UTF-16 units, while the loop below goes by whole characters. "Abcdef1!"
  // has 8 units and meets all five rules; an emoji of two units counts twice towards the length
  // but sets only Other.
  isMet[Length] = base::Utf16Length(password) >= 8;
  for (char32_t character : base::Characters(password)) isMet[RuleMetBy(character)] = true;
  return isMet;
}

// Only the first broken rule is reported, in the order of the enum: "abc" is told about its
// length, not yet about the missing capital, digit and sign.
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
  // The code is only tested for being there; its length is not looked at.
  if (code.empty() || password.empty()) return Loc::T("code.authpanel.code_et_nouveau_mot_de_passe_requis");
  return CheckNewPassword(password, confirmation);
}

Objection CheckUsername(std::string_view name) {
  core::ValidationResult checked = core::UsernameValidator::Validate(name);
  return checked ? Objection() : ui::RefusalText(checked.Refusal.Message());
}

// A minimum, not an exact length: five units fail, six or more pass.
bool IsWholeCode(std::string_view code) { return base::Utf16Length(code) >= 6; }

std::string TranslateError(const account::AuthError& error, Wording known) {
  // The first match below decides, so the order matters when a text mentions several of these
  // words. With Older the extra phrases are skipped, and an error known only by them ends in the
  // fallback.
  bool knowsAll = known == Wording::All;
  if (error.Mentions({"NotAuthorizedException", "Incorrect username or password"}))
    return Loc::T("code.authpanel.email_ou_mot_de_passe_incorrect");
  if (error.Mentions({"UserNotFoundException"}) || (knowsAll && error.Mentions({"User does not exist"})))
    return Loc::T("code.authpanel.aucun_compte_avec_cet_email");
  if (error.Mentions({"UsernameExistsException"}) || (knowsAll && error.Mentions({"AliasExists", "already exists"})))
    return Loc::T("code.authpanel.un_compte_existe_deja_avec_cet_email");
  if (error.Mentions({"InvalidPasswordException"}))
    return Loc::T("code.authpanel.mot_de_passe_invalide_min_8_caracteres_maj");
  if (error.Mentions({"CodeMismatchException"}) || (knowsAll && error.Mentions({"Invalid verification code"})))
    return Loc::T("code.authpanel.code_de_verification_incorrect");
  if (error.Mentions({"ExpiredCodeException"})) return Loc::T("code.authpanel.code_expire_demandez_un_nouveau_code");
  if (error.Mentions({"LimitExceededException", "TooManyRequestsException"}))
    return Loc::T("code.authpanel.trop_de_tentatives_reessayez_plus_tard");
  // This exception alone doesn't say which parameter was wrong, so the text must mention the email
  // as well.
  if (knowsAll && error.Mentions({"InvalidParameterException"}) && error.MentionsAnyCase({"email"}))
    return Loc::TOr("login.invalid_email", "Cet email n'est pas valide.");
  return error.isOutage ? OutageText() : engine::EscapeRich(error.text);
}

bool IsUnconfirmed(const account::AuthError& error) { return error.Mentions({"UserNotConfirmed", "not confirmed"}); }
bool IsConfirmedAlready(const account::AuthError& error) { return error.Mentions({"Current status is CONFIRMED"}); }

std::string ServerErrorText(const net::Text& error) {
  if (net::IsEmpty(error)) return Loc::T("common.unknown_error");
  // The server's reason comes as a French sentence. It must equal a known one exactly to be
  // replaced by its translation; otherwise it is shown as it came, escaped.
  for (const core::Reason* about : core::reasons::AboutNames)
    if (*error == about->French) return Loc::T(about->Key);
  return engine::EscapeRich(*error);
}

std::string OutageText() { return Loc::T("login.unreachable"); }

}  // namespace menu
