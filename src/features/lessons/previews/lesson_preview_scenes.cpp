/*
 * Holds the drawn previews, one table entry for each lesson with its length, drawing function and
 * captions. Draw renders one moment into a diorama, while Length and Beats read the same entry, so
 * picture and words share one timeline. A lesson that is not listed gets the last entry instead of
 * nothing.
 */
#include "features/lessons/previews/lesson_preview_scenes.h"

#include <algorithm>

#include "features/lessons/previews/scene_words.h"

// Its keys begin with "lesson.preview.".

namespace features {
namespace {

using namespace preview_scene;

constexpr const char *chats = "communication", *explains = "explication", *praises = "good";

struct DrawnPreview {
  std::string_view lessonId;
  float length;
  void (*draw)(LessonDiorama&, Moment, bool mini);
  std::vector<PreviewBeat> beats;
};

const DrawnPreview& SceneOf(std::string_view lessonId) {
  static const DrawnPreview scenes[] = {
      {"select",
       9,
       &DrawSelect,
       {{0, "select.1", "Un clic sur une unité la sélectionne.", 0, chats},
        {1.5f, "select.2", "Les cases éclairées : là où elle peut aller.", 0, explains},
        {3, "select.3", "Un clic sur une case, et l'ordre est donné.", 3, chats},
        {4.6f, "select.4", "Resélectionne-la pour changer de destination.", 3, explains},
        {6.4f, "select.5", "Échap, clic droit ou le bouton du panneau : désélection.", 1, praises}}},
      {"duel",
       8,
       &DrawDuel,
       {{0, "duel.1", "Sakor et Wakz visent la même case.", 0, chats},
        {1.6f, "duel.2", "Même case : c'est un duel.", 0, explains},
        {2.4f, "duel.3", "2 contre 1 : le plus haut score gagne.", 0, explains},
        {4.3f, "duel.4", "L'autre tombe.", 0, praises},
        {5.6f, "duel.5", "À égalité, les deux tombent.", 1, explains}}},
      {"orbs",
       8.5f,
       &DrawOrbs,
       {{0, "orbs.1", "Cette case rapporte 4 à chaque tour.", 0, chats},
        {2.4f, "orbs.2", "Une unité tuée lâche un orbe là où elle était.", 1, explains},
        {4.2f, "orbs.3", "Deux morts sur la même case : les orbes s'additionnent.", 2, explains},
        {5.8f, "orbs.4", "Finis ton tour dessus pour tout ramasser.", 2, praises}}},
      {"order",
       9,
       &DrawOrder,
       {{0, "order.1", "Phase 1 : tout le monde bouge en même temps.", 1, explains},
        {1.6f, "order.2", "Phase 2 : les sorts d'avant duel. L'échange part d'abord.", 1, explains},
        {3.3f, "order.3", "Phase 3 : premier duel.", 1, chats},
        {4.9f, "order.4", "Phase 4 : les sorts offensifs.", 1, explains},
        {6.4f, "order.5", "Puis le second duel, et les auras de fin de tour.", 1, praises}}},
      {"states",
       8,
       &DrawStates,
       {{0, "states.1", "Immobile : aucune case ne s'éclaire.", 1, explains},
        {2, "states.2", "Silence : ses sorts sont grisés.", 3, explains},
        {4, "states.3", "Gelé : pris dans la glace ce tour-ci.", 2, chats},
        {6, "states.4", "Bouclier : il encaisse le prochain coup.", 4, praises}}},
  };
  // The search stops one short of the end, so a miss lands on the last entry and the reference is
  // always valid. For example, mirror has no scene here and is shown as states. An entry added at
  // the end would become the new fallback.
  return *std::ranges::find(std::begin(scenes), std::end(scenes) - 1, lessonId, &DrawnPreview::lessonId);
}

}  // namespace

float LessonPreviewScenes::Length(std::string_view lessonId) { return SceneOf(lessonId).length; }

PreviewBeats LessonPreviewScenes::Beats(std::string_view lessonId) { return SceneOf(lessonId).beats; }

// Draws a complete frame, so drawing functions must not begin or end one themselves. The time is
// passed on as it is; keeping it within Length is left to the caller.
void LessonPreviewScenes::Draw(std::string_view lessonId, LessonDiorama& diorama, float t, bool mini) {
  diorama.BeginFrame();
  SceneOf(lessonId).draw(diorama, {t}, mini);
  diorama.EndFrame();
}

}  // namespace features
