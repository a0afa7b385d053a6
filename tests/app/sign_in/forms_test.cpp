/*
 * Checks the rules and wordings of the sign-in forms: names, passwords and errors from the account
 * service. Most tests call the checking functions with short tables and compare the results with
 * the localized texts. The last one types its way through the older panels, from registering to
 * choosing a name.
 */
#include "app/sign_in/front_door.h"
#include "engine/assets/template.h"
#include "engine/ui/canvas.h"
#include "menu/sign_in/forms/checks.h"
#include "menu/sign_in/older/auth_panel.h"
#include "menu/sign_in/older/username_panel.h"

using ui::Loc;

namespace {

// Nobody is signed in and no menu is loaded, so a panel can be opened by itself.
struct EmptyScene : FrontDoor {
  EmptyScene() : FrontDoor({.player = ""}) {}
  template <class Panel>
  Panel& Open(std::string_view path) {
    // A panel needs a canvas above it to be laid out and clicked. The world owns both; the
    // reference lasts as long as the panel does.
    engine::Object& canvas = world().Create("Canvas");
    canvas.Add<engine::Canvas>().Fit();
    Panel& panel = *engine::Spawn<Panel>(path, canvas);
    Run(0.3);
    return panel;
  }
};

}  // namespace

TEST_CASE("what is wrong with a name is said in the player's language") {
  RunningGame game({.player = "", .language = "en"});
  // Two letters are too few and sixteen too many. Bot is well formed, so it fails for being
  // reserved.
  std::pair<const char*, const char*> cases[] = {{"", "required"},
                                                 {"ab", "too_short"},
                                                 {"abcdefghijklmnop", "too_long"},
                                                 {"a b", "malformed"},
                                                 {"Bot", "reserved"}};
  for (auto [typed, rule] : cases) CHECK(menu::CheckUsername(typed) == Loc::T(std::string("username.") + rule));
  // The server answers in French whatever the player's language, so its sentence is recognized and
  // translated.
  CHECK(menu::ServerErrorText("Ce pseudo est déjà pris.") == "This name is already taken.");
}

TEST_CASE_FIXTURE(EmptyScene, "the first rule that a password breaks is named") {
  // The first has seven characters and breaks no other rule. The accented ones show that É does
  // not count as a lower-case letter, nor é as a special character.
  std::pair<const char*, std::string> cases[] = {
      {"Aa1!aa7", "8_c"}, {"12345678!", "une"}, {"ÉÉÉÉÉÉ1!", "une_2"}, {"Abcdefg!", "un"}, {"Abcdefé1", "un_2"}};
  for (auto [typed, rule] : cases)
    CHECK(menu::ValidatePassword(typed) == Loc::T("code.authpanel.le_mot_de_passe_doit_contenir_au_moins_" + rule));
  // The space at the end is the special character that completes this password; trimming it would
  // make it fail.
  CHECK(!menu::ValidatePassword("Abcdef1 "));
}

TEST_CASE_FIXTURE(EmptyScene, "errors are known by their type or by their words") {
  // The first case names two types in its words, and NotAuthorizedException wins. In the second
  // the type outweighs the words. EMAIL in capitals shows that case does not matter.
  std::pair<account::AuthError, const char*> cases[] = {
      {{"ExpiredCodeException NotAuthorizedException"}, "code.authpanel.email_ou_mot_de_passe_incorrect"},
      {{"Invalid code provided", "ExpiredCodeException"}, "code.authpanel.code_expire_demandez_un_nouveau_code"},
      {{"Slow down", "TooManyRequestsException"}, "code.authpanel.trop_de_tentatives_reessayez_plus_tard"},
      {{"User does not exist."}, "code.authpanel.aucun_compte_avec_cet_email"},
      {{"Bad EMAIL", "InvalidParameterException"}, "login.invalid_email"},
      {{"<html>", "", true}, "login.unreachable"}};
  for (auto [error, key] : cases) CHECK(menu::TranslateError(error) == Loc::T(key));
  // Without a mention of the address, the server's words are passed on as they are.
  CHECK(menu::TranslateError({"Bad name", "InvalidParameterException"}) == "Bad name");
  CHECK(menu::TranslateError({"User does not exist."}, menu::Wording::Older) == "User does not exist.");
}

TEST_CASE_FIXTURE(EmptyScene, "the plain panels lead from a new account to its name") {
  standIn.AccountOf("Ann");
  auto& panel = Open<menu::AuthPanel>("UI/AuthPanel");
  RunUntil([&] { return panel.statusText->text.empty(); });
  std::string signedIn;
  // Notes the address when the panel reports a sign-in, so the checks can tell at which step that
  // happens.
  panel.OnAuthenticated.Connect([&](const auto&, const std::string& address) { signedIn = address; });
  Do("click goToRegisterButton");
  Do("key Tab; type " + email + "; key Tab; type " + password + "; key Tab; type " + password);
  Do("key Enter; wait 0.2");
  Do("key Tab; type " + Code() + "; key Enter; wait 0.2");
  CHECK(Says("code.authpanel.email_verifie_connectez_vous"));
  Do("click forgotPasswordButton; key Enter; wait 0.2");
  Do("key Tab; type " + Code() + "; key Tab; type An0ther!; key Tab; type An0ther!; key Enter; wait 0.2");
  // Neither a confirmed address nor a new password signs anybody in; that takes the login below.
  CHECK(signedIn == "");
  // The address is still in its field, so the password is enough.
  Do("click loginPasswordInput; type An0ther!; click loginButton");
  CHECK(signedIn == email);

  SetActive(panel, false);
  network().Connect(Auth::IdToken());
  auto& naming = Open<menu::UsernamePanel>("UI/UsernamePanel");
  // Ann is taken, as her account was made at the start. The 0.8 seconds leave time for the answer.
  Do("click usernameInput; type Ann; wait 0.8");
  CHECK(Says("code.usernamepanel.ce_pseudo_est_deja_pris"));
  // Anne becomes Anne_ before the name is checked, so an answer for Anne must not release the
  // button.
  Do("type e; type _; wait 0.8");  // the good name was never left standing
  CHECK(!naming.confirmButton->isInteractable);
  Do("key Backspace; wait 0.8");
  CHECK(Says("username.available"));
  Do("click confirmButton");
  CHECK(Auth::Username() == "Anne");
}
