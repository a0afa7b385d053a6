/*
 * Turns errors of the user pool and of the game server into text for the player. TranslateError
 * searches the pool's error for known words, and ServerErrorText compares the server's sentence
 * with the known reasons about names. What neither recognises is shown in its original words,
 * escaped so that markup in it has no effect.
 */
#include "menu/sign_in/forms/error_texts.h"

#include "core/rules/reasons.h"
#include "engine/text/rich_text.h"
#include "ui/loc/loc.h"

namespace menu {

using ui::Loc;

std::string TranslateError(const account::AuthError& error, Wording known) {
  // Widens the search by phrases that Older doesn't know: "already exists" without the exception's
  // name is translated for All but passed on for Older.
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
  if (knowsAll && error.Mentions({"InvalidParameterException"}) && error.MentionsAnyCase({"email"}))
    return Loc::TOr("login.invalid_email", "Cet email n'est pas valide.");
  // Reached only when no known word matched, so a recognised error keeps its own message even if
  // it is also marked as an outage.
  return error.isOutage ? OutageText() : engine::EscapeRich(error.text);
}

bool IsUnconfirmed(const account::AuthError& error) { return error.Mentions({"UserNotConfirmed", "not confirmed"}); }

std::string ServerErrorText(const net::Text& error) {
  // Must come before the loop, which reads the text through the pointer-like error.
  if (net::IsEmpty(error)) return Loc::T("common.unknown_error");
  for (const core::Reason* about : core::reasons::AboutNames)
    if (*error == about->French) return Loc::T(about->Key);
  return engine::EscapeRich(*error);
}

std::string OutageText() { return Loc::T("login.unreachable"); }

}  // namespace menu
