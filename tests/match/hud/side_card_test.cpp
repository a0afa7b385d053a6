/*
 * Fights the same duel twice, once under a card beside the board and once on the opposite side,
 * and compares the card's opacity during and after it. The card must vanish in the first case
 * alone, and be back when the duel's animation has run out.
 */
#include "match/hud/phone/side_card.h"

#include "engine/assets/template.h"
#include "engine/graphics/camera.h"
#include "engine/ui/group.h"
#include "match/hud/seat.h"
#include "match/playback/duels/duel_animation_controller.h"
#include "ui/notice/on_screen.h"

TEST_CASE("a card beside the board fades away while a duel is fought under it") {
  for (bool isUnderIt : {true, false}) {
    CAPTURE(isUnderIt);
    Seat seat;
    auto& card = seat.world.Create("Card", seat.canvas).Add<match::SideCard>();
    SetSize(card.object(), {400, 400});
    auto opacity = [&card] { return engine::GroupOf(card.object()).alpha; };

    seat.game->IsResolving = true;
    auto* duel = engine::Spawn<match::DuelAnimationController>("match/duel");
    REQUIRE(duel);
    engine::Camera& camera = *engine::Camera::Main(seat.world);
    base::Vec2 under = camera.ScreenToWorld(ui::OnScreen(card.object()).Center());
    // Mirrors the point through the centre of the view: with the centre at {5, 5}, {8, 6} becomes
    // {2, 4}. The duel is then in sight but away from the card.
    base::Vec2 opposite = camera.Seen().Center() * 2 - under;
    duel->lift = 0;
    duel->transform().SetPosition(isUnderIt ? under : opposite);
    duel->PlayDuel({.champion = "narkuss", .score = 2}, {.champion = "king"});
    seat.Run(0.6f);
    CHECK(opacity() == (isUnderIt ? 0 : 1));
    seat.Run(duel->CurrentAnimationDuration());
    CHECK(opacity() == 1);
  }
}
