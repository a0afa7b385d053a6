#include "account/cognito_auth_service.h"
#include "app/social/among_friends.h"
#include "features/social/moderation/account_banned_screen.h"
#include "features/social/moderation/report_window.h"
#include "features/social/moderation/username_change_window.h"
#include "net/account/account_channel.h"

using namespace features;

TEST_CASE("a message is reported from its bubble") {
  AmongFriends game;
  game.ChatWithBob();
  game.BobWrites("navet");
  CHECK_FALSE(game.IsActive("ReportButton"));
  // The button is inactive until the pointer rests on the bubble, hence the move and the wait
  // before the click. Escape must close the report window and leave the chat beneath it open.
  game.Act("move Bubble; wait 0.1; click ReportButton; wait 0.1; key Escape");
  CHECK((!ReportWindow::IsOpen() && IsActive(game.view().chat)));

  game.Act("move Bubble; wait 0.1; click ReportButton; wait 0.1; click submitButton");
  CHECK(game.Shows("Choisis un motif."));
  game.Command("fault Ann reportResult Hold 1 9000");
  game.Act("click Spam; click noteField; type encore; click submitButton; wait 9.5");
  CHECK(game.Shows("Pas de réponse du serveur"));
  game.Act("click submitButton");
  CHECK_FALSE(ReportWindow::IsOpen());
  CHECK(game.Shows("déjà signalé"));
  CHECK(game.standIn.Command("reports") == "Ann reports Bob (chat, spam): \"navet\" encore");
}

TEST_CASE("what can be reported") {
  RunningGame game;
  CHECK(ReportTarget::Puzzle("p", "", "", "").IsReportable());
  CHECK(ReportTarget::Comment("p", "", "b", "Bob", "").IsReportable());
  // The first target is Ann's own id with a space before it and in capitals, so neither may hide
  // that she would be reporting herself.
  for (const ReportTarget& target :
       {ReportTarget::Player(" " + base::Upper(game.network().UserId()), "Ann"), ReportTarget::Player("", "Bob"),
        ReportTarget::Player("q", " quenvaleofficiel "), ReportTarget::Chat("b", "Bob", "", "hi"),
        ReportTarget::Comment("", "", "b", "Bob", "hi"), ReportTarget{"match", "b", "Bob", "p"}})
    CHECK_FALSE(target.IsReportable());
  // Letters are counted, not bytes: "ééé" takes six bytes in UTF-8 and still fits into 3. The
  // ellipsis counts too, so four letters become two and "…".
  CHECK(ReportWindow::Shorten("ééé", 3) == "ééé");
  CHECK(ReportWindow::Shorten("éééé", 3) == "éé…");
}

TEST_CASE("a player is muted, then banned, appeals and signs out") {
  AmongFriends game;
  game.ChatWithBob();
  game.Command("mute Ann on");
  game.Act("click chatInput; type navet; key Enter");
  CHECK(game.Shows("sourdine"));

  game.Command("ban Ann permanent Insultes");
  // The ban takes the focus from the chat while it stays open below, and Escape does not get rid
  // of the ban screen.
  CHECK_FALSE(game.view().chatInput->IsFocused());
  game.Act("key Escape");
  CHECK((game.Shows("COMPTE SUSPENDU") && game.Shows("Insultes") && game.Shows("Suspension définitive.")));
  CHECK(IsActive(game.view().chat));
  // Nine characters are too few; the 0 typed next makes ten, which is enough. The refused text
  // must stay in the field for that.
  game.Act("click AppealLink; type 123456789; click appealSendButton");
  CHECK(game.Shows("Écris au moins quelques mots."));
  game.Act("click appealMessageField; type 0; click appealSendButton");
  CHECK(game.Shows("Demande envoyée."));
  CHECK(game.standIn.Command("appeals") == "Ann <>: 1234567890");

  game.Do("click appealBackButton; wait 0.1; click logoutButton");
  game.Reach("SceneConnection");
  CHECK_FALSE(AccountBannedScreen::IsOpen());
  CHECK_FALSE(account::CognitoAuthService::IsAuthenticated());
}

TEST_CASE("a blocked device learns of it without a sign-in, and appeals over the probe") {
  RunningGame game;
  REQUIRE(game.standIn.Command("block Ann permanent") == "ok");
  game.Kill();
  game.Launch({.player = ""});
  game.Run(2.5);
  REQUIRE(game.Shows("ACCÈS BLOQUÉ"));
  // The block came without a reason, and the button counts down to the end of the game. After the
  // appeal its count is gone.
  CHECK((game.Shows("Non précisé.") && game.Shows("QUITTER LE JEU (28)")));
  CHECK_FALSE(game.world().FindObject("logoutButton"));
  game.Do("click AppealLink; type ordinateur-partagé; click appealSendButton; wait 0.3; click appealBackButton");
  CHECK(game.standIn.Command("appeals") == "a blocked device <>: ordinateur-partagé");
  CHECK_FALSE(game.Shows("QUITTER LE JEU ("));
}

TEST_CASE("a new name is checked once the typing stops, and then shown everywhere") {
  AmongFriends game;
  UsernameChangeWindow::Open();
  Ref<InputField> field = game.world().Find<UsernameChangeWindowView>()->nameField;
  for (auto [name, words] :
       {std::pair{"Al", "Au moins 3"}, {"-Al", "au début"}, {"admin", "réservé"}, {"bob", "déjà pris"}}) {
    field->Set(name);
    game.Run(0.7);
    CHECK_MESSAGE(game.Shows(words), name);
  }
  // The refused "bob" is still in the field. Enter must neither close the window nor take the
  // focus, so the next b makes "bobb".
  game.Act("key Enter; type b");
  CHECK(field->text == "bobb");
  field->Set("");
  game.Act("type A; type nn; type ie; wait 0.5");
  // The two requests are for "bob" and "Annie". The names refused by their form, and the pieces
  // typed in quick succession, cost none.
  CHECK(game.Sent("\"checkUsername\"") == 2);
  CHECK(game.Shows("Annie est disponible."));
  game.Act("key Enter");
  CHECK_FALSE(UsernameChangeWindow::IsOpen());
  CHECK(account::CognitoAuthService::Username() == "Annie");

  for (auto [name, fault] : {std::pair{"Anita", "Hold 1 9000"}, {"Annette", "Reset"}}) {  // late, and never
    // The fault is set for the name Ann bears at that moment, which the round before has changed.
    // Cancelling does not undo a rename whose answer is late or lost: the new name must still come
    // through.
    game.Command("fault " + account::CognitoAuthService::Username() + " usernameResult " + fault);
    UsernameChangeWindow::Open();
    game.world().Find<UsernameChangeWindowView>()->nameField->Set(name);
    game.Act("click submitButton; wait 0.5; click cancelButton; wait 10");
    CHECK(account::CognitoAuthService::Username() == name);
  }

  // The profile is asked for before the rename but answered after it, so it still carries
  // "Annette". Swapping the two requests would no longer test this.
  game.Command("fault Annette profileResult Hold 1 2000");
  game.network().account.GetProfile();
  game.network().account.SetUsername("Annabel");
  game.Run(3);
  CHECK(account::CognitoAuthService::Username() == "Annabel");  // whatever the older profile says

  game.Command("rename Annabel Joueur7");
  CHECK(game.Shows("ton pseudo en Joueur7"));
  CHECK(game.TextsIn(game.navigator().SharedProfile()).find("Joueur7") != std::string::npos);
}
