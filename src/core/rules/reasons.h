/*
 * Gives each refusal a constant that pairs a translation key with a fallback sentence, so that a
 * rule can refuse without building text. A Refusal keeps a pointer to such a constant and up to
 * three values, and its Message() puts them into {0}, {1} and {2} of the sentence. The key travels
 * with the same values, so a translated text has to use the same numbering. Because the pointer is
 * all that is kept, a reason must outlive its refusals, which these constants do by living as long
 * as the program.
 */
#pragma once
// Every reason that the rules have to refuse something. In the values of an order the pawn or the spell comes first.

#include "core/rules/refusal.h"

namespace core::reasons {

// --- one action ---

inline constexpr Reason OutsideBoard{"refusal.outside_board", "La position cible est hors du plateau"};
// {0} is the pawn that would move. One sentence covers both a blocked path and too great a
// distance, so it can't tell the player which of the two it was.
inline constexpr Reason OutOfReach{"refusal.out_of_reach",
                                   "{0} ne peut pas atteindre cette case (chemin bloqué ou trop loin)"};
// Takes no value: with no spell named there is nothing to put into the sentence.
inline constexpr Reason NoSpellNamed{"refusal.no_spell_named", "Aucun sort spécifié"};
// The pawn is {0} and the spell {1}. Both are names, so swapping them still compiles and gives a
// wrong sentence.
inline constexpr Reason SpellNotOwned{"refusal.spell_not_owned", "{0} n'a pas accès au sort {1}"};
inline constexpr Reason SilencedForSpells{"refusal.silenced_for_spells",
                                          "{0} est réduit au silence et ne peut pas lancer de sort"};
// The level is written into the text instead of being a value, so another level needs a new
// sentence here and in the translations.
inline constexpr Reason RevivesAtLevelThree{"refusal.revives_at_level_three",
                                            "{0} doit être au niveau 3 pour ressusciter"};
inline constexpr Reason OnlyKingsRevive{"refusal.only_kings_revive", "Seuls les rois peuvent ressusciter"};
// Stun and silence each have a sentence for revivals. FindReviver checks both again when the turn
// is carried out, but then the revival is dropped without a message.
inline constexpr Reason StunnedForRevival{"refusal.stunned_for_revival", "{0} est étourdi et ne peut pas ressusciter"};
inline constexpr Reason SilencedForRevival{"refusal.silenced_for_revival",
                                           "{0} est réduit au silence et ne peut pas ressusciter"};
// For an order that names no target at all; TargetMissing is for one that can't be found.
inline constexpr Reason NobodyToRevive{"refusal.nobody_to_revive", "Aucun pion cible spécifié pour la résurrection"};
inline constexpr Reason TargetMissing{"refusal.target_missing", "Pion cible introuvable"};
inline constexpr Reason NotDead{"refusal.not_dead", "{0} n'est pas mort"};
inline constexpr Reason RevivesSummon{"refusal.revives_summon", "Impossible de ressusciter une invocation"};
inline constexpr Reason RevivesEnemy{"refusal.revives_enemy", "Impossible de ressusciter un pion ennemi"};
// Values in order: the pawn to revive, the energy needed, the energy at hand. A pawn that costs 5
// when 3 are left passes its name, 5 and 3.
inline constexpr Reason NoEnergyToRevive{"refusal.no_energy_to_revive",
                                         "Pas assez d'énergie pour ressusciter {0} (besoin de {1}, disponible : {2})"};
inline constexpr Reason NobodyToEvolve{"refusal.nobody_to_evolve", "Aucun pion cible spécifié pour l'évolution"};
inline constexpr Reason DeadForEvolution{"refusal.dead_for_evolution", "{0} est mort et ne peut pas évoluer"};
inline constexpr Reason EvolvesEnemy{"refusal.evolves_enemy", "Impossible de faire évoluer un pion ennemi"};
inline constexpr Reason EvolvesSummon{"refusal.evolves_summon", "{0} est une invocation et ne peut pas évoluer"};
inline constexpr Reason FullyEvolved{"refusal.fully_evolved", "{0} est déjà au niveau d'évolution maximum"};
inline constexpr Reason EvolvesBySpell{"refusal.evolves_by_spell", "{0} ne peut évoluer que via son sort"};
// Same order as for a revival: name, need, stock. That fills the three values that a Refusal can
// hold, so a fourth detail would not fit.
inline constexpr Reason NoEnergyToEvolve{"refusal.no_energy_to_evolve",
                                         "Pas assez d'énergie pour évoluer {0} (besoin de {1}, disponible : {2})"};
inline constexpr Reason UnknownPawn{"refusal.unknown_pawn", "Pion {0} introuvable"};
inline constexpr Reason Dead{"refusal.dead", "{0} est mort"};
inline constexpr Reason SomebodyElses{"refusal.somebody_elses", "{0} appartient à un autre joueur"};
inline constexpr Reason UnknownAction{"refusal.unknown_action", "Type d'action inconnu"};

// --- one action beside others ---

inline constexpr Reason TooManyChampions{"refusal.too_many_champions",
                                         "Vous ne pouvez déplacer ou utiliser que {0} champions ce tour"};
// {0} is the one that aims and {1} what it aims at. The other way round, the player would be told
// to cancel the wrong spell.
inline constexpr Reason LosesItsTarget{"refusal.loses_its_target",
                                       "{0} vise {1} et ne l'atteindrait plus : annule d'abord ce sort"};
// Has no placeholder, unlike UnknownPawn, so the two can't share one translation.
inline constexpr Reason CasterMissing{"refusal.caster_missing", "Pion introuvable"};
inline constexpr Reason SpellMissing{"refusal.spell_missing", "Sort introuvable"};
// {0} is the spell here, not its caster; need and stock follow as in the other energy sentences.
inline constexpr Reason NoEnergyForSpell{"refusal.no_energy_for_spell",
                                         "Pas assez d'énergie pour {0} (besoin de {1}, disponible : {2})"};
// Counts per reviving champion, while RevivedTwice is about one target of several revivals.
inline constexpr Reason OneRevivalEach{"refusal.one_revival_each", "Une seule résurrection par tour pour ce champion"};
inline constexpr Reason KingMissing{"refusal.king_missing", "Roi introuvable"};
// A refusal for the order. Once the turn is carried out, SpawnTile doesn't refuse a tile that is
// too far off but looks for another one beside the reviver.
inline constexpr Reason RevivesBesideKing{"refusal.revives_beside_king",
                                          "La position de résurrection doit être adjacente au roi"};
inline constexpr Reason RevivesOffBoard{"refusal.revives_off_board",
                                        "La position de résurrection n'est pas praticable"};
// {0} is the ally on the tile, not the pawn that was to go there. The sentences about allies that
// are still to arrive name nobody.
inline constexpr Reason AllyStands{"refusal.ally_stands", "Un allié ({0}) occupe cette case"};
inline constexpr Reason AllyComes{"refusal.ally_comes", "Un allié se déplace déjà sur cette case"};
inline constexpr Reason AllyDashes{"refusal.ally_dashes", "Un allié fait un dash sur cette case"};
inline constexpr Reason AllyRevives{"refusal.ally_revives", "Un allié est ressuscité sur cette case"};
inline constexpr Reason SummonComes{"refusal.summon_comes", "Une invocation est prévue sur cette case"};
inline constexpr Reason SummonsOffBoard{"refusal.summons_off_board",
                                        "Impossible d'invoquer sur une case non praticable"};
inline constexpr Reason SummonsOntoAlly{"refusal.summons_onto_ally",
                                        "Impossible d'invoquer sur une case occupée par un allié"};
inline constexpr Reason SummonsUnderMover{"refusal.summons_under_mover", "Un allié se déplace sur cette case"};
inline constexpr Reason SummonsTwice{"refusal.summons_twice", "Une autre invocation est prévue sur cette case"};
// Name, greatest range, distance: a spell of range 3 aimed 5 tiles away passes 3 and then 5. Both
// are numbers, so the compiler won't notice a swap.
inline constexpr Reason TooFar{"refusal.too_far", "{0} a une portée de {1} (la cible est à {2} cases)"};
// Same order, but {1} is the lower bound: a minimum of 2 with the target 1 tile away passes 2 and
// then 1.
inline constexpr Reason TooNear{"refusal.too_near", "{0} nécessite une portée min de {1} (la cible est à {2} cases)"};
inline constexpr Reason AimsOutside{"refusal.aims_outside", "La cible est hors limites"};
// About a tile that can't be walked on, in spite of the name; a target beyond the limits has
// AimsOutside.
inline constexpr Reason AimsOffBoard{"refusal.aims_off_board", "Impossible de cibler une case non praticable"};
inline constexpr Reason AimsThereAlready{"refusal.aims_there_already",
                                         "{0} vise déjà cette case : choisis une autre cible ce tour-ci"};
inline constexpr Reason AimsAtNoAlly{"refusal.aims_at_no_ally", "{0} doit viser un allié"};

// --- a whole turn ---

inline constexpr Reason MovesTwice{"refusal.moves_twice", "{0} a {1} déplacements (max 1)"};
// {1} is the count found in the plan, so two spells for one pawn pass its name and 2. The limit of
// 1 is fixed in the text.
inline constexpr Reason CastsTwice{"refusal.casts_twice", "{0} a {1} sorts (max 1)"};
// {0} is the target, not whoever causes the evolution; RevivedTwice works the same way.
inline constexpr Reason EvolvedTwice{"refusal.evolved_twice", "Plusieurs évolutions ciblant {0}"};
inline constexpr Reason RevivedTwice{"refusal.revived_twice", "Plusieurs résurrections ciblant {0}"};
// {0} is the reviver, the opposite side from RevivedTwice: one pawn that revives two, not one that
// is revived by two.
inline constexpr Reason RevivesTwo{"refusal.revives_two", "{0} ne peut ressusciter qu'un pion par tour"};
inline constexpr Reason CastsAndEvolves{"refusal.casts_and_evolves",
                                        "{0} ne peut pas lancer un sort et évoluer dans le même tour"};
inline constexpr Reason CastsAndIsRevived{"refusal.casts_and_is_revived",
                                          "{0} ne peut pas lancer un sort et être ressuscité dans le même tour"};
inline constexpr Reason PlayerMissing{"refusal.player_missing", "Joueur introuvable"};
inline constexpr Reason AlliesCollide{"refusal.allies_collide",
                                      "Des alliés se retrouveraient sur la même case après résolution"};
// The key has another prefix than its neighbours. The translation is looked up by it, so it can't
// be made uniform here alone.
inline constexpr Reason CancelCollides{"code.localactionserver.impossible_d_annuler_deux_de_vos_pions_se",
                                       "Impossible d'annuler : deux de tes pions se retrouveraient sur la même case."};
// About the sum of a plan: with 5 energy, two actions of 3 are affordable one by one but not
// together.
inline constexpr Reason NoEnergyForAll{"refusal.no_energy_for_all", "Pas assez d'énergie pour toutes ces actions"};
inline constexpr Reason TileHeldByAlly{"refusal.tile_held_by_ally", "Un allié occupe déjà cette case"};
inline constexpr Reason RevivalTileHeld{"refusal.revival_tile_held", "Un allié occupe déjà la case de résurrection"};
inline constexpr Reason DashTileHeld{"refusal.dash_tile_held", "Un allié occupe déjà la case du dash"};
inline constexpr Reason SummonTileHeld{"refusal.summon_tile_held", "Un allié occupe déjà la case d'invocation"};
inline constexpr Reason MovesInRing{"refusal.moves_in_ring", "Ces déplacements ne peuvent pas être enchaînés"};

// --- a puzzle's ---

inline constexpr Reason TooManyPawns{"code.gamemanager.maximum_0_pawn_s_per_turn_in_this_puzzle",
                                     "Pions qui peuvent agir par tour dans ce puzzle : {0} au plus."};

// --- a server's ---

inline constexpr Reason TurnPlayed{"refusal.turn_played", "Ce tour est déjà joué."};
// Gives no cause. ServerRefusedAction has the same key, so both read alike once translated.
inline constexpr Reason Impossible{"refusal.impossible", "Cette action est impossible."};
inline constexpr Reason TurnConfirmed{"refusal.turn_confirmed", "Tu as déjà validé ton tour."};
inline constexpr Reason MatchOver{"refusal.match_over", "Cette partie est terminée."};
inline constexpr Reason NoMoreSends{"refusal.no_more_sends", "Tu ne peux plus envoyer d'unité ce tour."};
inline constexpr Reason NoEnergy{"refusal.no_energy", "Pas assez d'énergie."};

// --- names of players ---

inline constexpr Reason NameMissing{"username.required", "Le pseudo est requis."};
// The bounds 3 and 15 stand in the text of this reason and the next, and both lengths are still
// allowed as worded. A check that changes one has to change its sentence too.
inline constexpr Reason NameTooShort{"username.too_short", "Le pseudo doit contenir au moins 3 caractères."};
inline constexpr Reason NameTooLong{"username.too_long", "Le pseudo ne peut pas dépasser 15 caractères."};
inline constexpr Reason NameMalformed{
    "username.malformed",
    "Le pseudo doit commencer et finir par une lettre ou un chiffre, et ne peut contenir que des "
    "lettres, chiffres, tirets et underscores."};
inline constexpr Reason NameReserved{"username.reserved", "Ce pseudo est réservé."};
inline constexpr Reason NameTaken{"code.usernamepanel.ce_pseudo_est_deja_pris", "Ce pseudo est déjà pris."};
// Holds pointers, so an entry is the constant itself, not a copy, and can be compared by address.
// A new reason about names has to be added by hand; the length follows by itself.
inline constexpr const Reason* AboutNames[] = {&NameMissing,   &NameTooShort, &NameTooLong,
                                               &NameMalformed, &NameReserved, &NameTaken};

// Only a client's planning says these: the rules accept the order and then don't carry it out.
inline constexpr Reason ShadowStays{"refusal.shadow_stays", "Une ombre restera sur cette case"};
inline constexpr Reason StaysFallen{"refusal.stays_fallen", "Avec ce plan, {0} ne reviendrait pas"};
inline constexpr Reason CountsDownAlready{"refusal.counts_down_already", "{0} est déjà en cours"};

// Only a client can say these, and its players are told them in their language. In logs they are English.
inline constexpr Reason Watching{.Key = "refusal.watching", .French = "Spectator mode"};
// The member called French holds English in this group, and InFrench() returns it as it stands.
inline constexpr Reason TurnSubmitted{.Key = "refusal.turn_submitted", .French = "Turn already submitted"};
inline constexpr Reason TurnResolving{.Key = "refusal.turn_resolving", .French = "Turn is resolving"};
inline constexpr Reason OtherTurn{.Key = "refusal.other_turn", .French = "Action is for a different turn"};
inline constexpr Reason NoMatch{.Key = "refusal.no_match", .French = "Game not initialized"};
// Shares its key with NoMatch: players read one text for both, and the English sentence tells them
// apart in the logs.
inline constexpr Reason NoGameId{.Key = "refusal.no_match", .French = "No game ID"};
inline constexpr Reason NoAnswer{.Key = "refusal.no_answer", .French = "Request timed out"};
// Shares its key with NoAnswer, so a cancelled request looks to the player like one that timed
// out.
inline constexpr Reason CalledOff{.Key = "refusal.no_answer", .French = "Request cancelled"};
// Takes its key from the hud texts, so a change of that text changes this refusal too.
inline constexpr Reason NotConnected{.Key = "hud.not_connected", .French = "Not in a game"};
// Has the key of Impossible, as the next one does. Whether an action or a cancel was turned down
// shows in the logs alone.
inline constexpr Reason ServerRefusedAction{.Key = "refusal.impossible", .French = "Server rejected action"};
inline constexpr Reason ServerRefusedCancel{.Key = "refusal.impossible", .French = "Server rejected cancel"};

}  // namespace core::reasons
