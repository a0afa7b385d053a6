/*
 * Turns tiles, spells and buttons into pixels and feeds them to the game as device events, with a
 * short Run after each event so that the game has handled it before the next. Enter takes a whole
 * action: it selects the pawn and then clicks what the type of the action needs. Match, HUD and
 * controller are looked up anew on each call and nothing is stored here, so a helper depends on
 * what is selected at that moment.
 */
#pragma once
// Somebody at the mouse, in the match of any scene that can `Run(seconds)`.

#include <doctest/doctest.h>

#include "engine/graphics/camera.h"
#include "engine/ui/devices.h"
#include "match/board/board_grid.h"
#include "match/board/board_renderer.h"
#include "match/hud/game_hud.h"
#include "match/hud/pawns/champions.h"
#include "match/hud/pawns/king_revive_panel.h"
#include "match/input/player_input_controller.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/planning/own_plan.h"

template <class Scene>
struct AtMouse : Scene {
  using Scene::Scene;

  static match::GameManager& Match() { return match::GameManager::Instance(); }
  static match::GameHUD& Hud() { return *match::GameHUD::Live(); }
  static match::PlayerInputController& Controller() { return *Hud().inputController; }

  void Point(base::Vec2 pixel) {
    engine::Input().Add({.kind = engine::DeviceEvent::Move, .position = pixel});
    this->Run(0.05f);
  }

  void Click(base::Vec2 pixel) {
    Point(pixel);
    PressAndLetGo(pixel);
  }

  void PressAndLetGo(base::Vec2 pixel) {
    // Press and release get a Run each, so the game sees the button down before it goes up.
    for (auto kind : {engine::DeviceEvent::Down, engine::DeviceEvent::Up}) {
      engine::Input().Add({.kind = kind, .position = pixel});
      this->Run(0.05f);
    }
  }

  // The view may still follow what was planned before.
  void WaitForCamera(core::Position tile) {
    // The far starting point forces a first step. After that the loop ends once a step of 0.05 s
    // has moved the tile by half a pixel or less.
    for (base::Vec2 before{-100, -100}; (PixelOf(tile) - before).Length() > 0.5f; this->Run(0.05f))
      before = PixelOf(tile);
  }

  // Behind a figure only a part of the tile can be seen, or only the head of who stands there.
  void Click(core::Position tile) {
    WaitForCamera(tile);
    // A step is 0.22 of the way to the neighbouring tile, so two steps reach 0.44 and stay within
    // the half that belongs to this tile.
    base::Vec2 middle = PixelOf(tile), x = (PixelOf({tile.X + 1, tile.Y}) - middle) * 0.22f,
               y = (PixelOf({tile.X, tile.Y + 1}) - middle) * 0.22f;
    std::vector<base::Vec2> places;
    for (int column : {0, 1, -1, 2, -2})
      for (int row : {0, 1, -1, 2, -2}) places.push_back(middle + x * column + y * row);
    // After the 25 places on the tile come eight along its diagonal, the last 8 * 0.22 = 1.76
    // tiles away, where a head may still stick out.
    for (int height = 1; height <= 8; ++height) places.push_back(middle + (x + y) * height);
    auto leadsThere = [&](base::Vec2 place) {
      Point(place);
      return Controller().hoveredTile == tile;
    };
    constexpr base::Vec2 around[] = {{0, 0}, {4, 0}, {-4, 0}, {0, 4}, {0, -4}};  // figures breathe
    // A place counts if it and the points four pixels to each side of it lead to the tile. The
    // middle is tried first.
    for (base::Vec2 place : places)
      if (std::ranges::all_of(around, [&](base::Vec2 way) { return leadsThere(place + way); })) return Click(place);
    Controller().SimulateBoardClick(tile);  // in a crowd nothing of it is left to point at
  }

  void Press(engine::Key key) {
    for (auto kind : {engine::DeviceEvent::KeyDown, engine::DeviceEvent::KeyUp}) {
      engine::Input().Add({.kind = kind, .key = key});
      this->Run(0.05f);
    }
  }

  void ClickOn(engine::Object* part) {
    this->Run(0.05f);  // its place is known after the first layout
    // A hidden part fails the test here instead of being clicked where nobody could see it.
    REQUIRE(IsActive(part));
    Click(part->transform().ToWorld(base::Vec3(part->transform().Rect().Center())).Flat());
  }

  void ClickButton(std::string_view name) {
    CAPTURE(name);
    ClickOn(Hud().object().FindDeep(name));
  }

  // Of the selected pawn.
  engine::Object* SpellButton(base::Name spellId) {
    // The slot is the spell's index in the pawn's own list, so the HUD must number its buttons in
    // that order. A pawn has to be selected.
    auto spells = match::GetAllSpellSOs(*Controller().SelectedPawn());
    auto slot = std::ranges::find(spells, match::FindSpellSO(*Controller().SelectedPawn(), spellId));
    return Hud().SpellButtonRect(static_cast<int>(slot - spells.begin()));
  }
  void ClickSpell(base::Name spellId) { ClickOn(SpellButton(spellId)); }

  base::Vec2 PixelOf(core::Position tile) const {
    return engine::Camera::Main(Match().world())->WorldToScreen(Match().board->grid().GridToWorld(tile).Flat());
  }

  // The player's own.
  const core::Pawn& Pawn(std::string_view champion) const {
    // The name may be any part of the id, and the first pawn that contains it is taken.
    for (const core::Pawn* pawn : Match().GetLocalPawns())
      if (pawn->Id.String().find(champion) != std::string::npos) return *pawn;
    FAIL("no " << champion);
    std::abort();
  }

  void Select(base::Name pawnId) {
    // With another pawn or a spell still selected, the click on the tile could plan something for
    // it, so Escape is pressed until nothing is left to cancel.
    if (Controller().selectedPawnId == pawnId) return;
    while (Controller().HasSomethingToCancel()) Press(engine::Key::Escape);
    Click(Match().CurrentState()->RequirePawn(pawnId).Position);
    if (Controller().selectedPawnId == pawnId) return;
    Controller().DeselectCurrentPawn();  // somebody stands before it: its portrait leads to it, too
    ClickOn(Hud().PastilleRect(pawnId));
    REQUIRE(Controller().selectedPawnId == pawnId);
  }

  // Whose first step is a crystal, which isn't bought, evolves at the second.
  engine::Object* EvolutionButton(const core::Pawn& pawn) {
    bool beginsWithCrystal = std::ranges::any_of(pawn.Spells, [](const core::Spell& spell) {
      return spell.AppliedEffect == core::StatusEffectType::Cristallisation && spell.EffectOnSelf;
    });
    return Hud().UpgradeRect(beginsWithCrystal ? 2 : static_cast<int>(pawn.Level));
  }

  // Where nobody stands or is going to stand.
  core::Position FreeTileBeside(base::Name pawnId) const {
    const core::GameState& state = *Match().CurrentState();
    auto plan = Match().PendingActions();
    auto isMove = [](const core::GameAction& action) { return action.Type == core::ActionType::Move; };
    core::Position from = state.RequirePawn(pawnId).Position;
    // A planned move counts as already made: for a pawn at 3,3 that will go to 3,4, the neighbours
    // of 3,4 are tried.
    for (const core::GameAction& action : plan)
      if (isMove(action) && action.PawnId == pawnId) from = action.TargetPosition;
    for (core::Position way : core::directions) {
      core::Position tile{from.X + way.X, from.Y + way.Y};
      // A tile also counts as taken while somebody stands there who is about to leave it.
      bool isTaken = state.GetPawnAt(tile) || std::ranges::any_of(plan, [&](const core::GameAction& action) {
                       return isMove(action) && action.TargetPosition == tile;
                     });
      if (state.IsValidPosition(tile) && !isTaken) return tile;
    }
    return core::Position::None;
  }

  // Who will be exchanged revives beside his new place.
  core::Position TileToRevive(const core::GameAction& revival) const {
    auto offered = match::OwnPlan(Match()).Revivals(*Controller().SelectedPawn(), *revival.TargetPawnId);
    return offered.empty() ? FreeTileBeside(revival.PawnId) : offered[0].tile;
  }

  // By clicks alone.
  void Enter(const core::GameAction& action) {
    Select(action.PawnId);
    switch (action.Type) {
      case core::ActionType::Move: return Click(action.TargetPosition);
      case core::ActionType::CastSpell:
        ClickSpell(*action.SpellId);
        // A spell still in hand after its button was clicked waits for a target. Otherwise the
        // button was enough, and a further click on the board could do something else.
        if (Controller().SelectedSpell()) Click(action.TargetPosition);
        return;
      case core::ActionType::Evolve: return ClickOn(EvolutionButton(*Controller().SelectedPawn()));
      case core::ActionType::Resurrect:
        ClickOn(Hud().KingRevive()->ChampionSlotRect(Hud().KingRevive()->SlotOf(*action.TargetPawnId)));
        // The tile is worked out after the slot was clicked, and the reviver must still be
        // selected by then.
        return Click(action.HasTargetPosition() ? action.TargetPosition : TileToRevive(action));
      case core::ActionType::SendEnemy: return;
    }
  }
};
