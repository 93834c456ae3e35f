/*
 * Works out which buffs the two sides have, before a battle for previews and in it for the
 * superstar in the ring, and answers questions about them. Preview maps are filled from whole
 * teams; UpdateFightBoosts refills the battle map and hands the result to the combatant and the
 * message display. Lookups in battle go through GetCurrentBuffsInBattle, which joins that map with
 * the boss breakers that battle steps bring. Collect picks from the lists that UpdateLegalBoosts
 * builds, so that call has to come before the maps are filled.
 */
#include "battle/rules/BoostController.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/hud/BattleBoostMessageController_R50.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/rules/BuffData.h"
#include "battle/rules/EffectCondition_R41.h"
#include "battle/rules/GemNames.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleSteps.h"
#include "battle/session/LKGame_R50.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "tutorial/TutorialController.h"
#include "ui/stack/UIManager.h"

DESCRIBE(BoostController)
{
    SCENE("FrontEndScene");
    SCENE("BattleScene_R50");
}

static constexpr PlayerType kSides[] = {PlayerType::User, PlayerType::Opponent};

static bool HasSlotBoosts() { return PlayerInfoScript::State().IsFightCard || PlayerInfoScript::State().IsFactionFeud; }

static BuffList ListOf(const BoostController::Buffs& buffs)
{
    BuffList list;
    // A buff without an effect is left out unless it is a war score boost, so a list can be
    // shorter than the map it comes from.
    for (const auto& [key, buff] : buffs)
        if (buff->Effect != BuffEffectType::None || buff->isWarScoreBoost) list.Add(buff);
    return list;
}

// ---- Before the battle

void BoostController::SetPreviewBoosts(
    PlayerType side, const Team& team, const Team& opponents, bool isFightCard, const Ptr<FlagManager>& flags)
{
    Of(side).preview.clear();
    for (const Ptr<WrestlerItem>& wrestler : team)
        if (wrestler && wrestler->Form)
            Of(side).preview.Set(wrestler->Form->GroupID(), Collect(*wrestler, side, opponents, isFightCard, flags));
    // p1_boosts describes the player's line-up alone, so filling the opponent's side leaves it as
    // it is.
    if (side == PlayerType::User) UpdatePlayerBoosts(team, isFightCard);
}

void BoostController::UpdatePreviewBoosts(const Team& team, const Team& opponents, bool isFightCard, const Ptr<FlagManager>& opponentFlags)
{
    // Goes first because Collect picks from the legal, fight card and trophy lists, which this
    // call rebuilds. The user's side then passes no flags, which makes Collect look up that side's
    // own.
    UpdateLegalBoosts();
    SetPreviewBoosts(PlayerType::User, team, opponents, isFightCard, nullptr);
    SetPreviewBoosts(PlayerType::Opponent, opponents, team, isFightCard, opponentFlags);
}

void BoostController::SetOpponentPreviewBuffR46(const Team& opponents, bool isFightCard, const Ptr<FlagManager>& flags)
{
    // With no team to face, no advantage over a foe can be found, so these previews lack that
    // buff. The boost lists are used as the last UpdateLegalBoosts left them.
    SetPreviewBoosts(PlayerType::Opponent, opponents, {}, isFightCard, flags);
}

std::optional<BuffList> BoostController::GetPreviewBuffs(PlayerType side, std::string_view groupID) const
{
    const Buffs* buffs = Of(side).preview.Find(groupID);
    // No value means that the group has no preview on this side; an empty list means that it has
    // one, but with no buff to list.
    return buffs ? std::optional(ListOf(*buffs)) : std::nullopt;
}

int BoostController::GetBoostCountOfWreslter(const WrestlerItem& wrestler, bool isOpponent, bool usedInInvasion)
{
    if (!UIManager::HasInstance() || !HasInstance() || !wrestler.Form) return 0;
    BuffList buffs = Instance()->GetPreviewBuffs(ToPlayerType(isOpponent), wrestler.Form->GroupID()).value_or(BuffList());
    if (usedInInvasion) buffs.RemoveIf([](const Ptr<BuffData>& buff) { return buff->Source == BuffSource::Boost; });
    return buffs.Count();
}

// ---- In the battle

BoostController::Buffs BoostController::CollectForBattle(WrestlerItem& wrestler, PlayerType side)
{
    // In the ring the advantage is judged against the one foe who stands there, not the whole team
    // as in a preview. This is why the buffs are collected again after a tag.
    const Ptr<PlayerState> foe = LKGame_R50::InRing(-side);
    return Collect(wrestler, side, {foe ? foe->Wrestler : nullptr}, HasSlotBoosts(), nullptr);
}

void BoostController::UpdateFightBoosts()
{
    // The map is empty until the first pass fills it, so a later tag skips this block. The test
    // has to stand before the loop, which clears the map.
    if (Of(PlayerType::User).battle.empty()) { // the same for the whole battle
        UpdateLegalBoosts();
        UpdatePlayerBoosts(PlayerInfoScript::State().PlayerWrestlers, HasSlotBoosts());
    }
    for (PlayerType side : kSides) {
        Side& own = Of(side);
        own.battle.clear();
        own.bench.clear();
        // UpdateBuffs_R39 sets this but does not reset it; without this line the extra turn of a
        // superstar who tagged out would remain.
        own.extraTurn = nullptr;
        const Ptr<PlayerState> combatant = LKGame_R50::InRing(side);
        if (!combatant || !combatant->Wrestler || !combatant->Wrestler->Form) continue;
        const std::string_view group = combatant->Wrestler->Form->GroupID();
        combatant->TakeBuffs(ListOf(own.battle.Set(group, CollectForBattle(*combatant->Wrestler, side))));
    }

    // The combatants have their buffs by now, so an unfinished tutorial or an absent display skips
    // no more than the messages.
    const Ref<BattleBoostMessageController_R50>& messages = BattleBoostMessageController_R50::Instance();
    if (!messages || !TutorialController::IsFTUEComplete()) return;
    const Side &user = Of(PlayerType::User), &opponent = Of(PlayerType::Opponent);
    messages->SetBuffData_R50({user.battle, opponent.battle});
    messages->AddEffetExtraTurnIsPlayer(bool(user.extraTurn), user.extraTurn);
    messages->AddEffetExtraTurnIsOpponent(bool(opponent.extraTurn), opponent.extraTurn);
}

std::optional<BuffList> BoostController::GetCurrentBuffsInBattle(PlayerType side) const
{
    const Side& own = Of(side);
    // A side with nobody collected for the ring gives no value, even when it holds boss breakers.
    if (own.battle.empty()) return {};
    BuffList buffs = ListOf(own.battle.begin()->value);
    // Boss breakers are kept apart because the battle map is rebuilt at each tag, while they have
    // to last until a step replaces them.
    buffs.AddAll(ListOf(own.bossBreakers));
    return buffs;
}

// The buffs that count for a superstar now; in a battle also for one who waits in the corner, or has not entered yet.
BuffList BoostController::BuffsFor(PlayerType side, WrestlerItem* wrestler)
{
    const bool isKnown = wrestler && wrestler->Form;
    if (!LKGame_R50::HasInstance()) return isKnown ? GetPreviewBuffs(side, wrestler->Form->GroupID()).value_or(BuffList()) : BuffList();
    if (!isKnown || Of(side).battle.Contains(wrestler->Form->GroupID())) return GetCurrentBuffsInBattle(side).value_or(BuffList());
    Side& own = Of(side);
    const std::string_view group = wrestler->Form->GroupID();
    // Collected at the first request and kept until UpdateFightBoosts clears the bench, since the
    // foe in the ring, and with it the advantage, may change then.
    if (!own.bench.Contains(group)) {
        const Ptr<BuffData> extraTurn = own.extraTurn; // belongs to the one in the ring
        own.bench.Set(group, CollectForBattle(*wrestler, side));
        own.extraTurn = extraTurn;
    }
    return ListOf(own.bench.Get(group));
}

Ptr<BuffData> BoostController::FindInBattle(PlayerType side, BuffEffectType effect) const
{
    return GetCurrentBuffsInBattle(side).value_or(BuffList()).Find([&](const Ptr<BuffData>& buff) { return buff->Effect == effect; });
}

Ptr<BuffData> BoostController::GetPlayerKickoutDmgIncBuff(PlayerType side) const
{
    return FindInBattle(side, BuffEffectType::KickoutDmgIncSelf);
}

Ptr<BuffData> BoostController::GetOpponentKickoutDmgDecBuff(PlayerType side) const
{
    // The buff is held by the other side: asked for the user, this searches the opponent's buffs.
    return FindInBattle(-side, BuffEffectType::KickoutDmgDecOpponent);
}

Ptr<BuffData> BoostController::GetSCGTurnChangeAfterOpponentBuff(const PlayerState& combatant, BuffEffectType effect) const
{
    return FindInBattle(-combatant.Type, effect);
}

static bool HasInForce(const std::optional<BuffList>& buffs, BuffEffectType effect)
{
    // Having the buff is not enough here, it must also be in force; FindInBattle makes no such
    // check.
    return buffs && buffs->Any([&](const Ptr<BuffData>& buff) { return buff->Effect == effect && buff->IsInForce(); });
}
bool BoostController::ApplyBleedImmunity(PlayerType side) const
{
    return HasInForce(GetCurrentBuffsInBattle(side), BuffEffectType::BleedImmunity);
}
bool BoostController::ApplyStunImmunity(PlayerType side) const
{
    return HasInForce(GetCurrentBuffsInBattle(side), BuffEffectType::StunImmunity);
}

// Such a buff works only on a superstar of the class that it names.
Ptr<BuffData> BoostController::FindAgainst(const PlayerState& combatant, BuffEffectType effect, std::optional<GemModifier> modifier) const
{
    // The combatant is the one who suffers the effect, so the holder is looked up on the opposite
    // side, and the class test below is made on the holder.
    const Ptr<PlayerState> holder = LKGame_R50::InRing(-combatant.Type);
    if (!holder || !holder->Wrestler) return nullptr;
    return GetCurrentBuffsInBattle(holder->Type).value_or(BuffList()).Find([&](const Ptr<BuffData>& buff) {
        return buff->Effect == effect && buff->affectClassGemType == holder->Wrestler->GetMainGemType() &&
               (!modifier || IsMatchedGemModCondition(*modifier, buff->ModGemType));
    });
}

Ptr<BuffData> BoostController::GetOpponentReduceModifiedGemStrengthBuff(
    const PlayerState& combatant, GemModifier modifier, bool findAll) const
{
    // With findAll the modifier is dropped, so a buff for whichever modifier matches; otherwise
    // its gem type must fit the given one.
    return FindAgainst(combatant, BuffEffectType::ReduceModifiedGemStrength, findAll ? std::nullopt : std::optional(modifier));
}

Ptr<BuffData> BoostController::GetOpponentReduceSubmissionMoveDurationhBuff(const PlayerState& combatant) const
{
    return FindAgainst(combatant, BuffEffectType::ReduceSubmissionDuration, std::nullopt);
}

void BoostController::CheckProcbaseOnBeginTurn(PlayerType side, bool show)
{
    const Ref<BattleBoostMessageController_R50>& messages = BattleBoostMessageController_R50::Instance();
    const Ptr<PlayerState> combatant = LKGame_R50::InRing(side);
    if (!combatant) return;
    // The countdown call is made even when nothing is to be shown; `show` decides on the icons
    // alone.
    for (const Ptr<EffectCondition_R41>& effect : combatant->CountDownTriggeredEffects())
        if (show && messages) messages->ShowBoostIcon_R41({.id = effect->Id, .side = side, .turnLeft = effect->currentTurn});
}

// ---- Boss breakers

static void DisplayBossDamage()
{
    if (const Ref<BattleHudControllerUI_R50>& hud = BattleHudControllerUI_R50::Instance()) hud->DisplayTotalBossDamage(-1);
}

void BoostController::ReadBossBreakerBuff(std::string_view text)
{
    enum Field { kId, kSide, kBuff, kStrength, kTarget }; // the last may be missing
    const List<std::string> fields = Split(text, ',');
    int side = 0;
    // Four fields are the least: "7,0,Gem_Dmg_Perc,20" is read with an empty target, while
    // "7,0,Gem_Dmg_Perc" is dropped.
    if (fields.size() <= kStrength || !TryParseNumber(fields[kSide], side)) return;
    const auto buff = New<BuffData>();
    buff->BuffID = fields[kId];
    buff->Source = BuffSource::BossBreaker;
    buff->Register(fields[kBuff], fields[kStrength], fields.size() > kTarget ? fields[kTarget] : "");
    Of(ToPlayerType(side)).bossBreakers.Set(buff->BuffID, buff);
}

void BoostController::UpdateBoosBreakerBuff(const std::string& step)
{
    // The step lists all breakers of both sides, so the old ones go first. An empty step thus
    // leaves none.
    for (Side& side : m_sides) side.bossBreakers.clear();
    for (const std::string& buff : Split(step, ';')) ReadBossBreakerBuff(buff);
    const Ref<BattleHudControllerUI_R50>& hud = BattleHudControllerUI_R50::Instance();
    // The exchange also resets the flag, so one request leads to one redraw.
    if (hud && std::exchange(hud->shoulRecheckTotalBossDamage, false)) DisplayBossDamage();
}

void BoostController::AddBossBreakerBuff(const std::string& step)
{
    ReadBossBreakerBuff(step);
    DisplayBossDamage();
}

void BoostController::UpdateBossBreakerReduceDebuffEffect(const std::string& step)
{
    const List<std::string> fields = Split(step, ',');
    int side = 0;
    double percent = 0;
    if (fields.size() < 2 || !TryParseNumber(fields[0], side) || !TryParseNumber(fields[1], percent)) return;
    // Replaces the former share instead of adding to it: 25 gives 0.25, 150 is held at 1 and -10
    // at 0.
    Of(ToPlayerType(side)).debuffReduction = std::clamp(percent / 100, 0.0, 1.0);
}

// Ties the battle steps to their handlers when the program starts. Two different steps share the
// handler for the debuff reduction.
static const StepPresenters s_steps({{Steps::GetBossBreakerBuff, &BoostController::UpdateBoosBreakerBuff},
    {Steps::AddBossBreakerBuff, &BoostController::AddBossBreakerBuff},
    {Steps::UpdateBBReduceDebuffEffect, &BoostController::UpdateBossBreakerReduceDebuffEffect},
    {Steps::Sub_UpdateBBReduceDebuffEffect, &BoostController::UpdateBossBreakerReduceDebuffEffect}});
