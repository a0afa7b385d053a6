#include "match/hud/phone/side_card.h"

#include "engine/assets/template.h"
#include "engine/graphics/camera.h"
#include "engine/ui/group.h"
#include "match/hud/seat.h"
#include "match/playback/duels/duel_animation_controller.h"

TEST_CASE("a card beside the board fades away while a duel is fought under it") {
  for (bool isUnderIt : {true, false}) {
    CAPTURE(isUnderIt);
    Seat seat;
    auto& card = seat.world.Create("Card", seat.canvas).Add<match::SideCard>();
    card.transform().SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    card.transform().SetAnchoredPosition({});
    SetSize(card.object(), {400, 400});
    auto opacity = [&card] { return engine::GroupOf(card.object()).alpha; };

    seat.game->IsResolving = true;
    auto* duel = engine::Spawn<match::DuelAnimationController>("match/duel");
    REQUIRE(duel);
    base::Rect seen = engine::Camera::Main(seat.world)->Seen();
    duel->lift = 0;
    duel->transform().SetPosition(isUnderIt ? seen.Center() : seen.Min());
    duel->PlayDuel({.champion = "narkuss", .score = 2}, {.champion = "king"});
    seat.Run(0.6f);
    CHECK(opacity() == (isUnderIt ? 0 : 1));
    seat.Run(duel->CurrentAnimationDuration());
    CHECK(opacity() == 1);
  }
}
