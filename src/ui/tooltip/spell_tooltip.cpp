// Spells: whom they hit, and what happens to them.
#include "content/catalogues.h"
#include "core/model/pawn.h"
#include "ui/loc/loc.h"
#include "ui/style/colored_text.h"
#include "ui/tooltip/rich_tooltip_builder.h"

namespace ui {
namespace {

using Builder = RichTooltipBuilder;
using Content = RichTooltipContent;
using Effect = core::StatusEffectType;
using content::SpellSO;
using core::SpellType, core::SpellShape;

// From this size on, a range, line or cross is told in words instead of a number: a range of 50
// reads "Tout le plateau", one of 49 reads "49".
constexpr int wholeBoard = 50;  // tiles

// The mode counts only for displacement spells. A displacement that is not a pull gets the "push"
// line in AddMovesAndSummons.
bool IsPull(const SpellSO& so) {
  return so.Type == SpellType::Displacement && so.DisplacementMode == core::DisplacementMode::Pull;
}
// Known by its id alone. AddChips gives it a fixed range and zone, and AddSpecial adds the state
// of the revived ally.
bool IsResurrection(const SpellSO& so) { return so.Id == "lyegaia_resurrect"; }

// As the pawn has it: its level may reach farther.
const core::Spell& RuleOf(const SpellSO& so, const core::Pawn* pawn) {
  // Without a pawn, or when it has no such spell available, the catalogue's numbers serve. The
  // result is a reference into the pawn or into so, so it must not outlive them.
  const core::Spell* own = pawn ? pawn->FindAvailableSpellById(so.Id) : nullptr;
  return own ? *own : so;
}

// The spell of the same champion that leaves the marks.
const SpellSO* FindMarkingSpell(const SpellSO& so) {
  // The owner is found by looking for the spell's id in each champion's list. If that champion has
  // no marking spell, the search goes on; null means that none was found. The pointer leads into
  // the catalogue.
  for (const content::PawnSO* champion : content::Get().pawns.allPawns) {
    const std::vector<SpellSO>& spells = champion->spells;
    if (std::ranges::find(spells, so.Id, &SpellSO::Id) == spells.end()) continue;
    auto marking = std::ranges::find_if(spells, &SpellSO::LeavesBombMark);
    if (marking != spells.end()) return &*marking;
  }
  return nullptr;
}

// A spell that sets off marks has the zone of the spell that left them, counted per mark: if the
// marking spell covers "3 × 3", this gives "3 × 3 par marque". The marking spell is measured for
// the same pawn, so its level counts there too. When no marking spell is found, the spell's own
// zone stays.
std::string ZoneOf(const SpellSO& so, const core::Pawn* pawn) {
  const core::Spell& rule = RuleOf(so, pawn);
  std::string zone = Builder::Zone(so, rule.AreaWidth, rule.AreaHeight);
  const SpellSO* marking = so.ReactivatesBombMarks ? FindMarkingSpell(so) : nullptr;
  return marking ? Loc::TOr("tip.zone.per_mark", "{0} par marque", ZoneOf(*marking, pawn)) : zone;
}

// Chips appear in the order they are pushed: range, zone, effect. Ranges come from rule, which may
// be the pawn's own version, while flags and delay come from the catalogue.
void AddChips(Content& content, const SpellSO& so, const core::Spell& rule, const std::string& zone) {
  auto addRange = [&](std::string value) {
    content.Chips.push_back(Builder::Chip("tip.range", "PORTÉE", std::move(value)));
  };
  auto addZone = [&](std::string value) {
    content.Chips.push_back(Builder::Chip("tip.zone", "ZONE", std::move(value)));
  };
  if (IsResurrection(so)) {
    addRange("1");
    addZone(Builder::W("tip.zone.one", "1 case"));
  } else {
    // A spell cast on oneself has no range to show, and a pull leaves it out too; both still get
    // their zone.
    if (!so.SelfTarget && !IsPull(so)) addRange(Builder::Range(rule.Range, rule.MinRange));
    addZone(zone);
  }
  content.Chips.push_back(Builder::Chip(
      "tip.effect", "EFFET",
      so.Delay >= 1 ? LocFormat::Plural(so.Delay, "tip.in_turns") : Builder::W("tip.immediate", "Immédiat")));
}

// Compares the catalogue's basic numbers with those of level 3, not with what the pawn has now.
// For a range of 3 that becomes 5, a pawn of level 1 or 2 reads "Niveau 3 : portée 5"; at level 3
// the line is gone. A gold value of 0, or one equal to the basic value, adds nothing.
void AddFooter(Content& content, const SpellSO& so, int level) {
  int required = static_cast<int>(so.RequiredLevel);
  if (required > 1 && level < required)
    content.Footer.push_back(Loc::TOr("tip.unlock", "Débloqué au niveau {0}", required));
  if (level <= 2 && so.GoldRange > 0 && so.GoldRange != so.Range)
    content.Footer.push_back(Loc::TOr("tip.gold_range", "Niveau 3 : portée {0}", so.GoldRange));
  if (level <= 2 && so.GoldAreaHeight > 0 && so.GoldAreaHeight != so.AreaHeight)
    content.Footer.push_back(Loc::TOr("tip.gold_zone", "Niveau 3 : zone {0}", so.GoldAreaHeight));
  if (so.EnergyCost > 0) content.Footer.push_back(Loc::TOr("tip.cost", "Coûte {0} énergie", so.EnergyCost));
}

// The lines of one spell, in the order in which a player wants to know.
class SpellLines {
 public:
  // One tile is recognised by its translated text, so the key and the French words must stay the
  // same as in Builder::Zone. A zone with "par marque" added does not match, and the spell is then
  // named by its shape. _area is set in the body because it depends on _isOneTile.
  SpellLines(Content& content, const SpellSO& so, const std::string& zone)
      : _content(content), _so(so), _isOneTile(zone == Builder::W("tip.zone.one", "1 case")) {
    _area = _isOneTile                     ? Builder::W("tip.who.target_tile", "Case ciblée")
            : so.Shape == SpellShape::Line ? Builder::W("tip.who.line", "Ligne")
                                           : Builder::W("tip.who.zone", "Zone");
  }

  // The calls push straight into Lines, so their order here is the order on screen. Conditions are
  // independent: one spell can add many lines, or none.
  void Add() {
    if (_so.CasterMovesToTarget) Add("tip.move", "Le lanceur se déplace sur la case visée", &Config::moveArrow);
    if (IsLethal()) AddKill();
    AddMovesAndSummons();
    AddEffects();
    AddSpecial();
    if (_so.KillsCasterOnImpact) Add("tip.dies_impact", "Le lanceur meurt à l'impact", &Config::skull);
    if (_so.KillsCasterEndOfTurn) Add("tip.dies_eot", "Le lanceur meurt en fin de tour", &Config::skull);
    if (_so.CleansesControlEffects)
      Add("tip.cleanse", "Retire les effets de contrôle des alliés", &Config::cleanse, &Config::cleanseColor,
          {0, 1, 0, 1});
    if (_so.GrantsAllyShield) AddState(Effect::Shield, Builder::W("tip.who.adjacent_allies", "Alliés adjacents"));
    if (_so.EnergyStealPerEnemy > 0)
      AddState(Effect::EnergySteal, Builder::W("tip.who.adjacent_enemies", "Ennemis adjacents"),
               std::to_string(_so.EnergyStealPerEnemy));
    if (_so.DestroysEnergyTiles) Add("tip.destroy_energy", "Détruit la case d'énergie sous lui");
    if (_so.LeavesShadowOnMove)
      Add("tip.shadow", "Laisse un clone d'ombre sur sa case de départ", &Config::clone, &Config::cloneColor);
    if (_so.DoublesDuelScore)
      AddStateIcon(Effect::DuelBonus, Builder::W("tip.double_duel", "Double la valeur de duel"));
    if (_so.DoublesMobility) AddStateIcon(Effect::MobilityBuff, Builder::W("tip.double_mob", "Double la mobilité"));
    if (_so.AdjacentDuel) AddState(Effect::Taunt, _so.IsPassive ? OfPassive() : OnSelf());
  }

 private:
  using Config = RichTooltipConfigSO;
  using Picto = Config::Picture Config::*;
  using Tint = base::Color Config::*;

  static std::string OfPassive() { return Builder::W("tip.who.passive", "Effet passif"); }
  static std::string OnSelf() { return Builder::W("tip.who.self", "Sur soi"); }
  // Damage spells kill unless NoDamage is set. AddEffects asks this too, to tell the centre from
  // what lies around it.
  bool IsLethal() const { return _so.Type == SpellType::Damage && !_so.NoDamage; }

  // Picto and tint are pointers to members of the config, so callers can name a picture without
  // checking that a config exists. Without config or picto the line has no sprite, and the view
  // puts a dot there. "otherwise" is the colour used when config or tint is missing.
  void AddText(std::string text, Picto picto = nullptr, Tint tint = nullptr, base::Color otherwise = {}) {
    const Config* config = Builder::Cfg();
    _content.Lines.push_back(
        {config && picto ? config->*picto : nullptr, config && tint ? config->*tint : otherwise, std::move(text)});
  }
  void Add(std::string_view key, std::string_view french, Picto picto = nullptr, Tint tint = nullptr,
           base::Color otherwise = {}) {
    AddText(Builder::W(key, french), picto, tint, otherwise);
  }

  // HitsAllies decides the verb before anything else. After that, a zone spell with
  // DamageTargetOnly reads "Centre" with the singular verb, while the same zone without it reads
  // "Zone" with the plural one.
  void AddKill() {
    bool hitsMany = !_isOneTile && !_so.DamageTargetOnly;
    std::string verb = _so.HitsAllies ? Builder::W("tip.kill.everyone", "tue tout le monde, alliés compris")
                       : hitsMany     ? Builder::W("tip.kill.many", "tue les ennemis touchés")
                                      : Builder::W("tip.kill.one", "tue l'ennemi touché");
    std::string who = _so.DamageTargetOnly ? Builder::W("tip.who.center", "Centre") : _area;
    // Plain red stands in when there is no config.
    base::Color color = Builder::Cfg() ? Builder::Cfg()->killColor : base::Color{1, 0, 0, 1};
    AddText(Loc::TOr("common.labelled", "{0} : {1}", Builder::Who(who), Colored(verb, color)), &Config::skull);
  }

  void AddMovesAndSummons() {
    // The pull is tested first because it is a displacement as well; the other branch would
    // describe it as a push.
    if (IsPull(_so)) Add("tip.pull", "Attire le premier ennemi touché");
    else if (_so.Type == SpellType::Displacement)
      Add("tip.push", "Renvoie les ennemis touchés à leur point de départ", &Config::push);
    if (_so.Type == SpellType::Swap)
      Add("tip.swap", "Échange de place avec l'unité alliée visée", &Config::swap, &Config::pictoColor);
    if (_so.Type == SpellType::Summon) AddText(Loc::T(SummonKey()), &Config::paw, &Config::pictoColor);
    if (_so.GrantsExtraSummon)
      Add("tip.summon.extra", "Peut invoquer 2 chats et 2 chiens", &Config::paw, &Config::pictoColor);
    if (_so.IsSummonCharge) AddText(ChargeText(), &Config::moveArrow);
  }

  // Gives only the key: the aura tells which creature is meant, and an aura other than these two
  // gets the general text.
  std::string_view SummonKey() const {
    switch (_so.SummonAuraType) {
      case core::SummonAuraType::Paralyze: return "tip.summon.cat";
      case core::SummonAuraType::Kill: return "tip.summon.dog";
      default: return "tip.summon.other";
    }
  }

  std::string ChargeText() const {
    if (_so.IsPassive)
      return Loc::TOr("tip.summon.charge_passive",
                      "Au début de chaque tour, chaque créature avance de {0} cases vers le roi ennemi",
                      _so.SummonChargeMobility);
    return Loc::TOr("tip.summon.charge", "Chaque créature avance de {0} cases vers le roi ennemi",
                    _so.SummonChargeMobility);
  }

  void AddEffects() {
    // When the kill line already speaks of the centre alone, the effects are said to fall around
    // it, so that the two lines do not seem to hit the same tile.
    std::string around = IsLethal() && _so.DamageTargetOnly ? Builder::W("tip.who.around", "Autour") : _area;
    for (const auto& [type, value, duration] : _so.AppliedEffects())
      AddEffect(type, value, duration, _so.EffectOnSelf ? OnCaster() : around, _so.EffectOnSelf);
    // Passive effects pass a duration of 0, which leaves out any word on turns, and count as the
    // caster's own, so they are named by noun and not by verb.
    if (_so.GrantsPassiveEffect)
      AddEffect(*_so.GrantsPassiveEffect, _so.GrantsPassiveEffectValue, 0, OfPassive(), true);
    if (_so.GrantsPassiveEffect2)
      AddEffect(*_so.GrantsPassiveEffect2, _so.GrantsPassiveEffect2Value, 0, OfPassive(), true);
  }
  std::string OnCaster() const { return _so.ApplyEffectOnKill ? Builder::W("tip.who.on_kill", "S'il tue") : OnSelf(); }

  // Others are told what is done to them ("gèle"), the caster what he gets ("Gel").
  void AddEffect(Effect type, int value, int duration, const std::string& who, bool isOwn) {
    std::string name = Builder::NameOf(type);
    // The verb's key is built from the type's name, with the translated noun as fallback. A new
    // effect type therefore still shows its noun until a verb is added to the texts.
    if (!isOwn) name = Loc::TOr("tip.verb." + std::string(base::NameOf(type)), name);
    std::string text = Naming(type, who, name) + Amount(type, value);
    // A negative duration means permanent, a positive one is a number of turns, and 0 says nothing
    // about time.
    if (duration < 0) text += " " + Builder::W("tip.permanent", "(permanent)");
    if (duration > 0) text += " " + LocFormat::Plural(duration, "tip.for_turns");
    AddStateIcon(type, std::move(text));
  }

  // Values are stored without a sign, and the type decides it: 2 reads " +2" for MobilityBuff and
  // " -2" for MobilityDebuff. Other types show no amount, whatever their value.
  static std::string Amount(Effect type, int value) {
    if (value == 0) return "";
    switch (type) {
      case Effect::Shield:
      case Effect::DuelBonus:
      case Effect::MobilityBuff: return " +" + std::to_string(value);
      case Effect::DuelMalus:
      case Effect::MobilityDebuff: return " -" + std::to_string(value);
      default: return "";
    }
  }

  // What only the rules know of these spells.
  void AddSpecial() {
    // These lines hang on exact ids and not on fields of the spell. If an id changes in the
    // catalogue, its line disappears without an error.
    if (IsResurrection(_so)) AddState(Effect::Zombified, Builder::W("tip.who.revived", "Allié ressuscité"));
    if (_so.Id == "shield")
      AddState(Effect::Shield, Builder::W("tip.who.target_ally", "Allié ciblé"),
               Builder::W("tip.this_turn", "ce tour"));
    if (_so.Id == "rock") AddState(Effect::Shield, Builder::W("tip.who.zone_allies", "Alliés de la zone"));
    if (_so.Id == "dagger")
      AddState(Effect::DuelBonus, Builder::W("tip.who.on_steal", "S'il vole de l'énergie"),
               "+1 " + Builder::W("tip.permanent", "(permanent)"));
  }

  static std::string Naming(Effect type, const std::string& who, const std::string& name) {
    return Loc::TOr("common.labelled", "{0} : {1}", Builder::Who(who),
                    Colored(name, Builder::NameColor(Builder::Entry(type))));
  }
  void AddState(Effect type, const std::string& who, const std::string& suffix = "") {
    AddStateIcon(type, Naming(type, who, Builder::NameOf(type)) + (suffix.empty() ? "" : " " + suffix));
  }
  // An effect without an entry still gets its line, with no sprite and a default colour.
  void AddStateIcon(Effect type, std::string text) {
    const content::EffectIconEntry* entry = Builder::Entry(type);
    _content.Lines.push_back({entry ? engine::Load<engine::Sprite>(entry->icon.Text()) : nullptr,
                              entry ? entry->tintColor : base::Color{}, std::move(text)});
  }

  // Both are references, so the content and the spell must outlive this object; BuildSpellLines
  // uses it only within one statement.
  Content& _content;
  const SpellSO& _so;
  const bool _isOneTile;
  std::string _area;
};

}  // namespace

// Titles and texts come from the catalogue, numbers from the pawn's version where it has one.
// Without a pawn the footer assumes level 1.
Content Builder::Spell(const SpellSO& so, const core::Pawn* pawn) {
  Content content;
  content.Icon = engine::Load<engine::Sprite>(so.icon.Text());
  content.Title = so.LocalizedName();
  content.Description = so.LocalizedDescription();
  base::Color phase;
  // SpellPhase writes the colour through its second argument, so it has to run before the glow is
  // set.
  content.Subtitle = SpellPhase(so, phase);
  content.SubtitleGlow = phase;

  // Worked out once and handed to both chips and lines, since SpellLines compares this very text.
  std::string zone = ZoneOf(so, pawn);
  // A passive spell is not cast, so it has no range, zone or delay to show; its lines and footer
  // are still built.
  if (!so.IsPassive) AddChips(content, so, RuleOf(so, pawn), zone);
  BuildSpellLines(content, so, zone);
  AddFooter(content, so, pawn ? static_cast<int>(pawn->Level) : 1);
  return content;
}

// The order of the tests matters: passive wins over aura, and aura over delay. A summon that
// appears in the aura phase is not called an aura for that reason alone. A delayed spell is named
// by the phase in which it lands. Without a config, the same violet serves for all of them.
std::string Builder::SpellPhase(const SpellSO& so, base::Color& color) {
  color = Cfg() ? Cfg()->phaseSpellColor : base::Color{0.70f, 0.57f, 0.97f, 1};
  if (so.IsPassive) {
    if (Cfg()) color = Cfg()->phasePassiveColor;
    return W("tip.phase.passive", "PASSIF");
  }
  if (so.DuelPhase == core::SpellDuelPhase::Aura || (so.AppearsInAuraPhase && so.Type != SpellType::Summon)) {
    if (Cfg()) color = Cfg()->phaseAuraColor;
    return base::Upper(W("hud.phase.auras.name", "Auras et effets"));
  }
  if (so.Delay < 1) return PhaseName(so.DuelPhase);
  return Loc::TOr("tip.phase.impact", "IMPACT : {0}", PhaseName(so.ImpactDuelPhase));
}

std::string Builder::PhaseName(core::SpellDuelPhase phase) {
  return base::Upper(phase == core::SpellDuelPhase::PreDuel ? W("hud.phase.spells_pre.name", "Premiers sorts")
                                                            : W("hud.phase.spells_post.name", "Seconds sorts"));
}

// Which measure is told depends on the shape: height for lines and cones, width for crosses,
// diamonds and stars, both for rings and rectangles. A summon takes one tile whatever its shape.
// The star has its own limit, so a width of 13 already reads as endless.
std::string Builder::Zone(const SpellSO& so, int width, int height) {
  std::string one = W("tip.zone.one", "1 case");
  if (so.Type == SpellType::Summon) return one;
  switch (so.Shape) {
    case SpellShape::Line:
      return height >= wholeBoard ? W("tip.zone.line_inf", "Ligne infinie")
                                  : Loc::TOr("tip.zone.line", "Ligne de {0}", height);
    case SpellShape::Cross:
      return width >= wholeBoard ? W("tip.zone.cross_inf", "Croix infinie")
                                 : Loc::TOr("tip.zone.cross", "Croix de {0}", width);
    case SpellShape::Ring: return Loc::TOr("tip.zone.ring", "Anneau {0} × {1}", width, height);
    case SpellShape::Cone: return Loc::TOr("tip.zone.cone", "Cône de {0}", height);
    case SpellShape::Diamond: return Loc::TOr("tip.zone.diamond", "Losange de {0}", width);
    case SpellShape::Star:
      return width > 12 ? W("tip.zone.star_inf", "Étoile infinie") : Loc::TOr("tip.zone.star", "Étoile de {0}", width);
    default: return width <= 1 && height <= 1 ? one : Loc::TOr("tip.zone.rect", "{0} × {1}", width, height);
  }
}

std::string Builder::Range(int range, int minRange) {
  if (range >= wholeBoard) return W("tip.range_board", "Tout le plateau");
  // A minimum of 0 or 1 excludes nothing worth telling: Range(4, 1) gives "4", Range(4, 2) gives
  // "2 à 4".
  return minRange < 2 ? std::to_string(range) : Loc::TOr("tip.range_span", "{0} à {1}", minRange, range);
}

// Appends to the lines that content already holds and does not clear them.
void Builder::BuildSpellLines(Content& content, const SpellSO& so, const std::string& zone) {
  SpellLines(content, so, zone).Add();
}

}  // namespace ui
