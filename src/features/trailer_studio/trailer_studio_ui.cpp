/*
 * Draws the studio's panel with ImGui and turns what is clicked there into edits of the director's
 * Config. Frame handles F6 and painting on the board, while Describe redraws the shown tab through
 * the engine's developer windows. The two share the tab, the brush, and the panel's rectangle,
 * which Describe stores and PaintBoard tests. Edits that change the board go into Config first and
 * are followed by BuildMatch, which has to come last to see them. The turn tab works on the built
 * match through the director instead.
 */
#include "features/trailer_studio/trailer_studio_ui.h"

#include <imgui.h>

#include "base/text.h"
#include "content/catalogues.h"
#include "engine/app/inspector/developer_windows.h"
#include "engine/objects/world.h"
#include "engine/ui/devices.h"
#include "features/trailer_studio/studio_controls.h"
#include "match/input/player_input_controller.h"
#include "match/match_scene.h"
#include "match/orchestration/game_manager.h"
#include "ui/pointer/input_helper.h"

namespace features {

using base::Format;
using namespace studio;

namespace {

// Sizes before scaling: each goes through Scaled where it is used, so that the panel follows the
// interface scale.
constexpr float PanelWidth = 400, Margin = 8, statusHeight = 34;

// The id's member pointer lets one function serve records whose id fields have different names,
// such as boatId and ridozId.
template <class Item>
std::vector<Option> OptionsOf(const std::vector<Item>& items, base::Name Item::*id) {
  std::vector<Option> options;
  for (const Item& item : items) options.push_back({(item.*id).String(), item.displayName});
  return options;
}

// A map without a category is listed by its display name, as in "Name  [9x7]  (file)"; one with a
// category as "Category (file)  [9x7]". The map's data has to exist, since it is read without a
// test.
std::string LabelOf(const TrailerMap& map) {
  const content::MapData& data = *map.Data();
  if (map.MapCategory().empty())
    return Format("   {0}  [{1}x{2}]  ({3})", data.displayName, data.width, data.height, map.name);
  return Format("   {0} ({1})  [{2}x{3}]", map.MapCategory(), map.name, data.width, data.height);
}

}  // namespace

void TrailerStudioUI::Created() {
  _dir = object().Get<TrailerStudioDirector>();
  _presets = TrailerConfig::ListPresets();
  Ref<TrailerStudioUI> self = *this;
  // The check holds a Ref, which is tested before IsShown is called on it, so it can still be
  // asked after the component is gone. The drawing half holds a plain this and relies on that
  // check.
  world().System<engine::DeveloperWindows>().Add({[self] { return self && self->IsShown(); }, [this] { Describe(); }});
}

// Never over a match that is not its own.
bool TrailerStudioUI::IsShown() const { return _visible && (_dir->OwnGame() || !match::InMatch()); }

// F6 works at any time, but the rest needs the studio's own game, so another match keeps its input
// untouched.
void TrailerStudioUI::Frame() {
  if (engine::Input()[engine::Key::F6].wentDown) _visible = !_visible;
  if (!_dir->OwnGame()) return;
  bool isPainting = _visible && tab == Pions;
  // Looked up again for as long as the Ref is empty, because the controller may appear later than
  // this component.
  if (!_input) _input = world().Find<match::PlayerInputController>();
  // The game's input is off exactly while pawns are painted, or one click would both place a pawn
  // and act in the match. Equal values mean a mismatch: enabled while painting, or disabled while
  // not. Hiding the panel or leaving the tab therefore gives the input back on the next frame.
  if (_input && _input->IsEnabled() == isPainting) _input->SetEnabled(!isPainting);
  if (isPainting && ui::InputHelper::PrimaryPressed()) PaintBoard();
}

// One press edits one tile: it finds the tile, changes the director's pawns, then rebuilds the
// match to show them.
void TrailerStudioUI::PaintBoard() {
  Vec2 pointer = ui::InputHelper::PointerPosition();
  std::optional<core::Position> tile = _dir->TryPointerToGrid(pointer);
  // The panel covers part of the board, so its own rectangle is tested beside the general UI
  // check; otherwise a click on a button would also paint the tile behind it.
  if (!tile || _panelRect.Contains(pointer) || ui::InputHelper::IsPointerOverUI()) return;
  // Both branches ask whether there is nothing to do. The eraser on an empty tile gets false from
  // RemovePawnAt and stops here, which spares a rebuild; a brush without a pawn stops as well.
  if (brush.isEraser ? !_dir->RemovePawnAt(tile->X, tile->Y) : brush.pawnId.empty()) return;
  if (!brush.isEraser) _dir->PlacePawn(brush.team, brush.pawnId, tile->X, tile->Y, brush.level, brush.skinId);
  _dir->BuildMatch();
}

void TrailerStudioUI::Describe() {
  float margin = Scaled(Margin);
  // Kept for PaintBoard, in the same pixels as the window below. With a scale of 1 and a display
  // 1080 high, the panel starts at 8 and is 1064 high, which leaves 8 below it.
  _panelRect = {margin, margin, Scaled(PanelWidth), ImGui::GetIO().DisplaySize.y - 2 * margin};
  ImGui::SetNextWindowPos({margin, margin});
  ImGui::SetNextWindowSize({_panelRect.width, _panelRect.height});
  ImGui::Begin("TrailerStudio", nullptr,
               ImGuiWindowFlags_NoDecoration | ImGuiWindowFlags_NoMove | ImGuiWindowFlags_NoBringToFrontOnFocus);
  Header("TRAILER STUDIO  (F6 = masquer)");
  Toolbar("tab", tab, {"Scène", "Pions", "Tour"});
  Gap(4);
  // A negative height makes ImGui stop the child that far above the bottom, so the status line
  // stays in sight while the controls scroll. EndChild is due whatever BeginChild returns.
  ImGui::BeginChild("controls", {0, -Scaled(statusHeight)});
  if (tab == Scene) DescribeScene();
  else if (tab == Pions) DescribePawns();
  else DescribeTurn();
  ImGui::EndChild();
  ImGui::Separator();
  Note(_dir->Status);
  ImGui::End();
}

// --- the scene --------------------------------------------------------------------------------------------------

void TrailerStudioUI::DescribeScene() {
  TrailerConfig& config = _dir->Config;
  DescribeMaps();
  Gap(6);
  DescribeEnvironment();
  Gap(6);
  Header("Cases énergie");
  IntField("Valeur par case (0 = celle de la carte)", config.energyTileValue, 0, 99);
  Gap(8);
  DescribeSide(0);
  DescribeSide(1);
  Gap(6);
  match::GameManager* game = _dir->OwnGame();
  // The checkbox comes first in the condition, so it is drawn and stored without a game too. A
  // running game takes the new value at once, with no rebuild.
  if (ImGui::Checkbox(" Tout voir (pas de brouillard de guerre)", &config.showEverything) && game)
    game->SkipResultFilter = config.showEverything;
  Gap(10);
  if (WideButton("CONSTRUIRE / RECONSTRUIRE LA SCÈNE", 30)) _dir->BuildMatch();
  Gap(10);
  DescribePresets();
}

void TrailerStudioUI::DescribeMaps() {
  Header("Carte");
  const TrailerMap* selected = _dir->SelectedMap();
  if (WideButton(selected ? Format("{0}  ({1})", selected->Data()->displayName, selected->name) : "— aucune —"))
    _mapListOpen = !_mapListOpen;
  // The list is drawn only once the button above has opened it; choosing a map closes it again.
  if (!_mapListOpen) return;
  for (const TrailerMap& map : _dir->Maps) {
    if (!WideButton(LabelOf(map))) continue;
    // The name goes into Config before the rebuild, which then works with the new map.
    _dir->Config.mapName = map.name;
    _mapListOpen = false;
    _dir->BuildMatch();
  }
}

void TrailerStudioUI::DescribeEnvironment() {
  TrailerConfig& config = _dir->Config;
  Header("Environnement (fond de scène)");
  ImGui::Checkbox(" celui déclaré par la carte", &config.useMapEnvironment);
  if (config.useMapEnvironment) return;
  std::vector<std::string> names;
  // The names come from the enumeration itself: it counts up from 0 and stops at the first value
  // without a name. The values must stay without gaps, or those after a gap would be missing from
  // the grid.
  for (int i = 0; !base::NameOf(content::MapEnvironment(i)).empty(); ++i)
    names.emplace_back(base::NameOf(content::MapEnvironment(i)));
  // A value without a name has no cell in the grid, so the first one is marked instead.
  int selected = base::NameOf(config.environment).empty() ? 0 : static_cast<int>(config.environment);
  Grid("environment", selected, names, 2);
  if (std::exchange(config.environment, content::MapEnvironment(selected)) != config.environment) _dir->BuildMatch();
  Note(
      "Un nouveau décor = une valeur de plus dans l'énumération MapEnvironment, et son objet de fond dans les "
      "environmentBackgrounds du MapManager. Il apparaît alors ici tout seul.");
}

void TrailerStudioUI::DescribeSide(int team) {
  // The early return stands before PushID and Indent, so a closed side leaves neither of them
  // open.
  if (!Foldout(Format("team{0}", team), team == 0 ? "▸ Équipe 1 (bleu)" : "▸ Équipe 2 (rouge)")) return;
  TrailerTeamConfig& side = _dir->Config.Team(team);
  const content::Catalogues& all = content::Get();
  // Both sides draw fields with the same ids, such as "name" and "boat"; the team's number keeps
  // them apart for ImGui.
  ImGui::PushID(team);
  ImGui::Indent();
  ImGui::TextUnformatted("Nom affiché");
  TextField("name", side.playerName);
  IntField("Énergie de départ", side.energy, 0, 999);
  // For changes that need no new board: the match under way is kept.
  if (WideButton("Appliquer nom + énergie sans reconstruire")) _dir->ApplyLiveNamesAndEnergy();
  // The king is not among the placed pawns, so his skin is chosen per side, and only where he has
  // skins at all.
  if (all.pawns.kingPawn && !all.pawns.kingPawn->skinAssets.empty()) {
    ImGui::TextUnformatted("Skin du roi");
    SkinPicker(*all.pawns.kingPawn, side.kingSkinId);
  }
  ImGui::TextUnformatted("Bateau");
  IdPicker("boat", side.boatId, OptionsOf(all.boats.GetAll(), &content::BoatSO::boatId));
  ImGui::TextUnformatted("Ridoz (spectateur)");
  IdPicker("ridoz", side.ridozId, OptionsOf(all.ridoz.GetAll(), &content::RidozSO::ridozId));
  ImGui::Unindent();
  ImGui::PopID();
}

void TrailerStudioUI::DescribePresets() {
  Header("Presets de plan");
  TextField("preset", _presetName, -98);
  ImGui::SameLine();
  if (WideButton("Enregistrer")) {
    if (!_dir->Config.Save(_presetName)) _dir->Status = "Impossible d'écrire le preset « " + _presetName + " ».";
    // The folder is read again rather than the name added, so a preset saved twice is listed once
    // and a failed one does not appear.
    _presets = TrailerConfig::ListPresets();
  }
  if (_presets.empty())
    Note(
        "Aucun preset. Ils sont écrits dans TrailerPresets/ à la racine du projet (hors Assets, donc jamais dans un "
        "build).");
  for (const std::string& name : _presets) {
    if (!WideButton("Charger « " + name + " »")) continue;
    std::optional<TrailerConfig> loaded = TrailerConfig::Load(name);
    _dir->Status = "Impossible de lire le preset « " + name + " ».";
    if (!loaded) continue;
    // A preset replaces the whole configuration, both teams included. Its name moves to the text
    // field, so the next save goes to the same preset.
    _dir->Config = std::move(*loaded);
    _presetName = name;
    _dir->BuildMatch();
  }
}

// --- its pawns --------------------------------------------------------------------------------------------------

void TrailerStudioUI::DescribePawns() {
  TrailerConfig& config = _dir->Config;
  Note("Clique une case du plateau pour poser le pion choisi.");
  Gap(4);
  Toolbar("side", brush.team, {config.team1.playerName, config.team2.playerName});
  ImGui::Checkbox(" GOMME (le clic supprime le pion de la case)", &brush.isEraser);
  Gap(4);
  ImGui::AlignTextToFramePadding();
  ImGui::TextUnformatted("Niveau");
  ImGui::SameLine(Scaled(50));
  // Levels count from 1 and the toolbar from 0: "Argent" is button 1 and is stored as level 2. The
  // copy is written back only after a click.
  if (int level = brush.level - 1; Toolbar("level", level, {"Bronze", "Argent", "Or"})) brush.level = level + 1;
  Gap(4);
  DescribePalette();
  Gap(8);
  Header("Pions posés");
  DescribePlaced(0);
  DescribePlaced(1);
  Gap(6);
  // Both sides are emptied before one single rebuild.
  if (!WideButton("Tout enlever")) return;
  config.team1.pawns.clear();
  config.team2.pawns.clear();
  _dir->BuildMatch();
}

void TrailerStudioUI::DescribePalette() {
  const content::PawnSO* chosen = _dir->GetPawnSO(brush.pawnId);
  ImGui::Checkbox(" Palette de champions", &_paletteOpen);
  std::vector<std::string> names;
  for (const content::PawnSO* champion : _dir->Palette)
    names.push_back((champion == chosen ? "● " : "") + champion->displayName);
  // Without a chosen champion, find gives the end, so the index equals the palette's size and
  // marks no cell: with 12 champions it is 12, while the cells run from 0 to 11. It is used as an
  // index only after a click has replaced it.
  auto selected = static_cast<int>(std::ranges::find(_dir->Palette, chosen) - _dir->Palette.begin());
  if (_paletteOpen && Grid("palette", selected, names, 3)) {
    chosen = _dir->Palette[static_cast<std::size_t>(selected)];
    brush.pawnId = chosen->pawnId.String();
    // The old skin belonged to the previous champion.
    brush.skinId.clear();
  }
  // A choice needs at least two skins.
  if (!chosen || chosen->skinAssets.size() < 2) return;
  ImGui::Text("Skin de %s", chosen->displayName.c_str());
  SkinPicker(*chosen, brush.skinId);
}

void TrailerStudioUI::DescribePlaced(int team) {
  TrailerTeamConfig& side = _dir->Config.Team(team);
  // The id is separate from the label, because the label changes with the player's name and the
  // number of pawns.
  if (!Foldout(Format("placed{0}", team), Format("▸ {0} ({1})", side.playerName, side.pawns.size()))) return;
  // The size is read again on each pass because DescribeEntry may remove the pawn at i. The one
  // that slides into its place is skipped for this frame and drawn in the next.
  for (std::size_t i = 0; i < side.pawns.size(); ++i) {
    ImGui::PushID(Format("{0} {1}", team, i).c_str());
    if (DescribeEntry(side.pawns, i)) _dir->BuildMatch();
    ImGui::PopID();
    ImGui::Separator();
  }
}

// Edits one pawn in place and leaves the rebuild to the caller, so several changes in a frame cost
// one.
bool TrailerStudioUI::DescribeEntry(std::vector<TrailerPawnEntry>& entries, std::size_t index) {
  TrailerPawnEntry& entry = entries[index];
  const content::PawnSO* champion = _dir->GetPawnSO(entry.pawnId);
  ImGui::AlignTextToFramePadding();
  // A pawn whose id no longer finds a champion is listed by that id, so it can still be removed.
  ImGui::TextUnformatted(
      Format("{0}  ({1},{2})", champion ? champion->displayName : entry.pawnId, entry.x, entry.y).c_str());
  ImGui::SameLine(Scaled(160));
  if (ImGui::Button("✕", {Scaled(24), 0})) {
    entries.erase(entries.begin() + static_cast<std::ptrdiff_t>(index));
    // The erase leaves the entry's reference invalid, so nothing below may run.
    return true;
  }
  ImGui::SameLine();
  // A preset may hold a level outside 1 to 3. It is clamped for display, 0 to "B" and 7 to "O",
  // and the entry itself changes only on a click.
  int level = std::clamp(entry.level, 1, 3) - 1;
  bool hasChanged = Toolbar("level", level, {"B", "A", "O"}, 110);
  if (hasChanged) entry.level = level + 1;
  ImGui::SameLine();
  // With |= the checkbox is drawn in any case; a short-circuiting || would drop it in the frame
  // where the level changes.
  hasChanged |= ImGui::Checkbox(" mort", &entry.dead);
  if (champion && champion->skinAssets.size() > 1) hasChanged |= SkinPicker(*champion, entry.skinId);
  return hasChanged;
}

// --- the turn ---------------------------------------------------------------------------------------------------

void TrailerStudioUI::DescribeTurn() {
  // Everything below acts on a built match.
  if (!_dir->MatchBuilt) return Note("Construis d'abord la scène (onglet Scène).");
  Note(
      "Écris le tour équipe par équipe avec l'interface de préparation NORMALE (sélection du pion, déplacement, "
      "sorts). Change d'équipe, écris l'autre camp, puis joue le tour : les deux camps se résolvent ensemble, sans "
      "IA.");
  Gap(6);
  Header("Équipe pilotée");
  auto label = [this](int team) {
    return Format("{0} ({1})", _dir->Config.Team(team).playerName, _dir->PlannedActionCount(team));
  };
  // The toolbar changes a copy, so the switch of teams goes through the director and not straight
  // into its field.
  if (int team = _dir->ControlledTeam; Toolbar("controlled", team, {label(0), label(1)})) _dir->SetControlledTeam(team);
  Gap(10);
  if (WideButton("▶  JOUER LE TOUR", 34)) _dir->ResolveTurn();
  // Without a snapshot there is no turn to rewind: the button stays in place but takes no click.
  ImGui::BeginDisabled(!_dir->HasSnapshot());
  if (WideButton("⟲  Refaire la prise (rembobine le tour)", 26)) _dir->ReplayLastTurn();
  ImGui::EndDisabled();
  Gap(6);
  if (WideButton("Effacer les actions des deux équipes")) _dir->ClearPlannedActions();
  Gap(6);
  if (WideButton("Repartir de zéro (reconstruire la scène)")) _dir->BuildMatch();
  Gap(10);
  Note(
      "Astuce tournage : F6 masque ce panneau, F9 les interfaces du jeu, F10 les objets choisis, F11 les overlays du "
      "plateau. La phase de préparation reste jouable panneau masqué : on peut filmer la préparation telle qu'un "
      "joueur la vit.");
}

}  // namespace features
