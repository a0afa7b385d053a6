/*
 * Scripts the way from the connection scene to the main menu, so that a test can start at the step
 * it is about. Clicks and keys go out through Do, and the Reach helpers then run the game until
 * the expected page, window or scene is there, plus a moment for its movement. They hand the
 * caller's source location on to RunUntil. The longer ways are built from the shorter:
 * EnterAsGuest asks to be a guest, accepts the terms and waits for the menu.
 */
#pragma once
// A player before the sign-in, with nothing stored on the device.

#include "account/cognito_auth_service.h"
#include "app/running_game.h"
#include "engine/objects/world.h"
#include "menu/sign_in/flow/login_pages.h"
#include "menu/sign_in/login_flow_panel.h"
#include "menu/sign_in/terms_window.h"
#include "ui/loc/loc.h"

using Auth = account::CognitoAuthService;
using menu::LoginFlowPanel, menu::Page, menu::TermsWindow;

struct FrontDoor : RunningGame {
  static inline const Start signedOut{.scene = "SceneConnection", .player = ""}, firstScene{.scene = "", .player = ""};
  static inline const std::string email = "zoe@example.org", password{app::StandIn::Password};

  explicit FrontDoor(const Start& start = signedOut) : RunningGame(start) { step = 0.1; }
  void Restart(const Start& start = signedOut) {
    Kill();
    Launch(start);
  }

  // Dereferences the panel, so it needs one in the world: call it after Reach, not once the
  // sign-in has given way to another scene.
  menu::LoginFlow& flow() { return world().Find<LoginFlowPanel>()->Flow(); }
  const menu::LoginFlowView& view() { return flow().view; }
  bool Says(std::string_view key) { return Shows(ui::Loc::T(key)); }
  std::string Code(const std::string& address = email) { return standIn.Command("code " + address); }

  // Until it has slid in.
  void Reach(Page page, std::source_location where = std::source_location::current()) {
    // The panel is looked up before flow() is called, because there may be none yet while a scene
    // loads.
    RunUntil([&] { return world().Find<LoginFlowPanel>() && flow().pages.IsOn(page); }, 20, where);
    Run(0.7);
  }
  void Click(const std::string& button, Page leadsTo, std::source_location where = std::source_location::current()) {
    Do("click " + button);
    Reach(leadsTo, where);
  }
  void ReachMenu(std::source_location where = std::source_location::current()) {
    RunUntil([] { return engine::ActiveScene() == "MainMenu"; }, 20, where);
    Run(0.8);  // the cover lifts
  }
  void ReachTerms(std::source_location where = std::source_location::current()) {
    RunUntil(&TermsWindow::IsOpen, 20, where);
    Run(0.2);
  }
  void AcceptTerms() {
    ReachTerms();
    Do("click 15 ans ou plus; click acceptToggle; click continueButton");
  }

  // Stops at the click, since what follows differs: the terms if the pool answers, a sentence on
  // the same page if it doesn't.
  void AskToBeGuest() {
    Reach(Page::Welcome);
    Click("welcomeNoButton", Page::Choice);
    Do("click choiceGuestButton");
  }
  void EnterAsGuest() {
    AskToBeGuest();
    AcceptTerms();
    ReachMenu();
  }
  void GoToLogin() {
    standIn.AccountOf("Ann");
    Reach(Page::Welcome);
    Click("welcomeYesButton", Page::Login);
  }
  // Types without a click first, so the address field must have the focus, as it has on arrival at
  // the login page. Where the Enter leads is for the caller to await.
  void SignInAs(const std::string& address, const std::string& with = password) {
    Do("type " + address + "; key Tab; type " + with + "; key Enter");
  }
};
