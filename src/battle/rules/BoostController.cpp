#include "battle/rules/BoostController.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/hud/BattleBoostMessageController_R50.h"
#include "battle/rules/BoostData.h"
#include "battle/rules/BoostItem.h"
#include "battle/rules/BuffData.h"
#include "battle/rules/GemNames.h"
#include "battle/rules/LinkBonusController.h"
#include "battle/rules/PlayerState.h"
#include "battle/rules/RPS.h"
#include "battle/session/LKGame_R50.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Numbers.h"
#include "items/BeltRuneManager_R39.h"
#include "items/MomentPosterItem.h"
#include "superstars/EraAndStableData.h"
#include "superstars/SkinVisualData.h"
#include "superstars/TrainerData.h"
#include "superstars/WrestlerData.h"
#include "superstars/WrestlerItem.h"
#include "tutorial/TutorialController.h"

DESCRIBE(BoostController)
{
    SCENE("FrontEndScene");
    SCENE("BattleScene_R50");
}

// ---- Which boosts count

void BoostController::InitLegalBoosts()
{
    legal_boosts.clear();
    m_fightCardBoosts.clear();
    for (const Ptr<BoostItem>& boost : PlayerInfoScript::Player().ActiveBoosts)
        if (boost->duration_type == Boost_Duration_Type::OneTime) legal_boosts.Add(boost);
    for (const Ptr<BoostData>& row : BoostDataManager::Instance().GetDatabase()) {
        auto boost = New<BoostItem>(row);
        switch (boost->duration_type) {
        case Boost_Duration_Type::OneTime: break; // only those that the player holds
        case Boost_Duration_Type::Persistent: legal_boosts.Add(boost); break;
        case Boost_Duration_Type::TimeLimited:
            if (row->IsActive()) legal_boosts.Add(boost);
            break;
        case Boost_Duration_Type::FightCard: m_fightCardBoosts.Add(boost); break;
        case Boost_Duration_Type::Trophy: break; // with the trophies
        }
    }
}
void BoostController::SaveOneTimeBoosts(List<Ptr<BoostItem>>& boosts)
{
    InitLegalBoosts();
    boosts.clear();
    for (const Ptr<BoostItem>& boost : legal_boosts)
        if (boost->duration_type == Boost_Duration_Type::OneTime) boosts.Add(boost);
}
void BoostController::UpdateLegalBoosts()
{
    InitLegalBoosts();
    const Boost_Event_Type other = PlayerInfoScript::State().IsPVP ? Boost_Event_Type::PVE : Boost_Event_Type::PVP;
    p1_boosts.clear();
    for (const Ptr<BoostItem>& boost : legal_boosts)
        if (boost->event_type != other) p1_boosts.Add(boost);
}

static bool IsForGroup(const BoostItem& boost, std::string_view groupID)
{
    return boost.groupID.empty() || boost.groupID == "All" || boost.groupID == groupID;
}
List<Ptr<BoostItem>> BoostController::GetWrestlerBoosts(WrestlerItem& wrestler, bool isFeudOrFightCard, bool isOpponent, const Ptr<FlagManager>&, int)
{
    List<Ptr<BoostItem>> boosts;
    if (!wrestler.Form) return boosts;
    const std::string group(wrestler.Form->GroupID());
    if (!isOpponent) {
        for (const Ptr<BoostItem>& boost : p1_boosts)
            if (IsForGroup(*boost, group)) boosts.Add(boost);
        if (isFeudOrFightCard)
            for (const Ptr<BoostItem>& boost : m_fightCardBoosts)
                if (boost->groupID == group) boosts.Add(boost);
    }
    const std::string skinGroup = SkinDataManager::Instance().GetSkinBoostGroupID(group);
    if (skinGroup.empty()) return boosts;
    for (const Ptr<SkinBoostsData>& skin : SkinBoostsDataManager::Instance().GetBoostsOfGivenBoostGroupID(skinGroup)) {
        const Ptr<BoostData> row = BoostDataManager::Instance().GetData(skin->BoostID());
        if (row && skin->SkinCount() <= wrestler.acquiredSkinIDs.Count() + 1) boosts.Add(New<BoostItem>(row));
    }
    return boosts;
}

// ---- The buffs of one superstar

BoostController::Buffs BoostController::Collect(
    WrestlerItem& wrestler, PlayerType side, const Team& opponents, bool isFightCard, const Ptr<FlagManager>& flags)
{
    Buffs buffs;
    auto add = [&](std::string_view source, Ptr<BuffData> buff) {
        if (!buff) return;
        if (side == PlayerType::Opponent && buff->Type == BuffType::Debuff) { // what campaign foes defend better
            if (buff->Effect == BuffEffectType::GemDamage) wrestler.ApplyScaleGemDefValue(*buff);
            if (buff->Effect == BuffEffectType::MoveEffectImprove) wrestler.ApplyScaleMoveDefValue(*buff);
        }
        buffs.Set(std::string(source) + "_" + std::to_string(buffs.Count()), std::move(buff));
    };
    const bool isOpponent = side == PlayerType::Opponent;
    for (const Ptr<BoostItem>& boost : GetWrestlerBoosts(wrestler, isFightCard, isOpponent, flags, 0)) add("Boost", New<BuffData>(*boost));

    const Ref<LinkBonusController>& links = LinkBonusController::Instance();
    const Ptr<LinkBonusItem> link = links ? links->ActiveLink(isOpponent) : nullptr;
    if (link && LinkBonusController::DoesWrestlerHaveLink(*wrestler.Form, link->link_ID)) add("Link", New<BuffData>(*link));

    const Ptr<WrestlerItem> self = Self(&wrestler);
    const bool stronger = std::any_of(opponents.begin(), opponents.end(), [&](const Ptr<WrestlerItem>& foe) { return RPS::IsStrongAgainst(self, foe); });
    if (const Ptr<EraAndStableData>& first = wrestler.Form->Stables()[0]; stronger && first)
        if (const Ptr<RPSData> advantage = RPSDataManager::Instance().GetData(first->ID)) add("RPS", New<BuffData>(*advantage));

    TrainerDataManager& trainers = TrainerDataManager::Instance();
    const bool isComputer = isOpponent && !PlayerInfoScript::State().IsPVP;
    for (const Ptr<BuffData>& buff : TrainerDataManager::GetFilteredBuff(trainers.GetActiveBuff(wrestler, TrainerDataManager::Order::OfTable),
             isComputer ? TrainerData::TrainerType::AI : TrainerData::TrainerType::User))
        add("Trainer", buff);

    UpdateBuffs_R39(buffs, wrestler.beltItemOpponent ? wrestler.beltItemOpponent->ListBuff : BuffList(), isOpponent);
    return buffs;
}

void BoostController::UpdateBuffs_R39(Buffs& buffs, const BuffList& added, bool isOpponent)
{
    for (int i = 0; i < added.Count(); ++i) {
        const Ptr<BuffData>& buff = added[size_t(i)];
        buffs.Set("R39_" + std::to_string(i), buff);
        if (buff->Effect == BuffEffectType::ExtraTurn) Of(isOpponent ? PlayerType::Opponent : PlayerType::User).extraTurn = buff;
    }
}

void BoostController::SetPreviewBoosts(PlayerType side, const Team& team, const Team& opponents, bool isFightCard, const Ptr<FlagManager>& flags)
{
    Of(side).preview.clear();
    for (const Ptr<WrestlerItem>& wrestler : team)
        if (wrestler && wrestler->Form) Of(side).preview.Set(wrestler->Form->GroupID(), Collect(*wrestler, side, opponents, isFightCard, flags));
}
void BoostController::UpdatePreviewBoosts(const Team& team, const Team& opponents, bool isFightCard, const Ptr<FlagManager>& opponentFlags)
{
    UpdateLegalBoosts();
    SetPreviewBoosts(PlayerType::User, team, opponents, isFightCard, nullptr);
    SetPreviewBoosts(PlayerType::Opponent, opponents, team, isFightCard, opponentFlags);
}
void BoostController::SetOpponentPreviewBuffR46(const Team& opponents, bool isFightCard, const Ptr<FlagManager>& flags)
{
    SetPreviewBoosts(PlayerType::Opponent, opponents, {}, isFightCard, flags);
}

WrestlerItem* BoostController::InRing(PlayerType side) const
{
    const Ref<LKGame_R50>& game = LKGame_R50::Instance();
    const size_t place = size_t(side);
    return game && place < game->Players.size() && game->Players[place] ? game->Players[place]->Wrestler.get() : nullptr;
}
void BoostController::UpdateFightBoosts()
{
    UpdateLegalBoosts();
    const GameStateData& state = PlayerInfoScript::State();
    for (PlayerType side : {PlayerType::User, PlayerType::Opponent}) {
        Of(side).battle.clear();
        Of(side).extraTurn = nullptr;
        WrestlerItem* wrestler = InRing(side);
        if (!wrestler || !wrestler->Form) continue;
        Team foes;
        if (WrestlerItem* foe = InRing(-side)) foes.Add(Self(foe));
        Of(side).battle.Set(wrestler->Form->GroupID(), Collect(*wrestler, side, foes, state.IsFightCard || state.IsFactionFeud, nullptr));
    }
    const auto& messages = BattleBoostMessageController_R50::Instance();
    if (!messages || !TutorialController::IsFTUEComplete()) return;
    messages->SetBuffData_R50();
    for (PlayerType side : {PlayerType::User, PlayerType::Opponent}) messages->AddEffetExtraTurn(side, Of(side).extraTurn != nullptr);
}

// ---- Questions

static std::optional<BuffList> Shown(const Map<std::string, Ptr<BuffData>>* buffs)
{
    if (!buffs) return {};
    BuffList list;
    for (const auto& [source, buff] : *buffs)
        if (buff->Effect != BuffEffectType::None || !buff->Desc.empty()) list.Add(buff);
    return list;
}
std::optional<BuffList> BoostController::GetPreviewBuffs(PlayerType side, std::string_view groupID) { return Shown(Of(side).preview.Find(groupID)); }
std::optional<BuffList> BoostController::GetCurrentBuffsInBattle(PlayerType side)
{
    Map<std::string, Buffs>& battle = Of(side).battle;
    return battle.empty() ? std::nullopt : Shown(&battle.begin()->value);
}
BuffList BoostController::BuffsFor(PlayerType side, WrestlerItem* wrestler)
{
    if (SceneFlowManager::InBattleScene()) return GetCurrentBuffsInBattle(side).value_or(BuffList());
    return wrestler && wrestler->Form ? GetPreviewBuffs(side, wrestler->Form->GroupID()).value_or(BuffList()) : BuffList();
}

int BoostController::GetBoostCountOfWreslter(WrestlerItem& wrestler, bool isOpponent, bool usedInInvasion)
{
    if (!wrestler.Form) return 0;
    int count = 0;
    for (const Ptr<BuffData>& buff : GetPreviewBuffs(isOpponent ? PlayerType::Opponent : PlayerType::User, wrestler.Form->GroupID()).value_or(BuffList()))
        count += !(usedInInvasion && buff->Source == BuffSource::Boost);
    return count;
}
static List<std::string> IdsFor(const List<Ptr<BoostItem>>& boosts, const WrestlerItem& wrestler)
{
    List<std::string> ids;
    for (const Ptr<BoostItem>& boost : boosts)
        if (wrestler.Form && boost->groupID == wrestler.Form->GroupID()) ids.Add(boost->ID);
    return ids;
}
List<std::string> BoostController::GetFeudBoostIDs(WrestlerItem& wrestler, bool)
{
    return PlayerInfoScript::State().IsFactionFeud ? IdsFor(m_fightCardBoosts, wrestler) : List<std::string>();
}
List<std::string> BoostController::GetFightCardBoostIDs(WrestlerItem& wrestler)
{
    return PlayerInfoScript::State().IsFightCard ? IdsFor(m_fightCardBoosts, wrestler) : List<std::string>();
}
std::string BoostController::GetBoostNameByID(std::string_view id)
{
    const Ptr<BoostData> row = BoostDataManager::Instance().GetData(id);
    return row ? row->Name : std::string();
}

Ptr<BuffData> BoostController::FindInBattle(PlayerType side, BuffEffectType effect)
{
    for (const Ptr<BuffData>& buff : GetCurrentBuffsInBattle(side).value_or(BuffList()))
        if (buff->Effect == effect) return buff;
    return nullptr;
}
Ptr<BuffData> BoostController::GetPlayerKickoutDmgIncBuff(PlayerType side) { return FindInBattle(side, BuffEffectType::KickoutDmgIncSelf); }
Ptr<BuffData> BoostController::GetOpponentKickoutDmgDecBuff(PlayerType side) { return FindInBattle(-side, BuffEffectType::KickoutDmgDecOpponent); }
Ptr<BuffData> BoostController::GetSCGTurnChangeAfterOpponentBuff(const PlayerState& combatant, BuffEffectType effect)
{
    return FindInBattle(-combatant.Type, effect);
}
bool BoostController::ApplyBleedImmunity(PlayerType side) { return FindInBattle(side, BuffEffectType::BleedImmunity) != nullptr; }
bool BoostController::ApplyStunImmunity(PlayerType side) { return FindInBattle(side, BuffEffectType::StunImmunity) != nullptr; }

// Of the other side's buffs the first that weakens this combatant's class.
Ptr<BuffData> BoostController::FindAgainst(const PlayerState& combatant, BuffEffectType effect, const GemModifier* modifier)
{
    if (!combatant.Wrestler) return nullptr;
    for (const Ptr<BuffData>& buff : GetCurrentBuffsInBattle(-combatant.Type).value_or(BuffList()))
        if (buff->Effect == effect && buff->affectClassGemType == combatant.Wrestler->GetMainGemType() && (!modifier || IsMatchedGemModCondition(*modifier, buff->ModGemType)))
            return buff;
    return nullptr;
}
Ptr<BuffData> BoostController::GetOpponentReduceModifiedGemStrengthBuff(const PlayerState& combatant, GemModifier modifier, bool findAll)
{
    return FindAgainst(combatant, BuffEffectType::ReduceModifiedGemStrength, findAll ? nullptr : &modifier);
}
Ptr<BuffData> BoostController::GetOpponentReduceSubmissionMoveDurationhBuff(const PlayerState& combatant)
{
    return FindAgainst(combatant, BuffEffectType::ReduceSubmissionDuration, nullptr);
}

// ---- In battle

void BoostController::CheckProcbaseOnBeginTurn(PlayerType, bool) { NOT_BUILT(); }
// The buffs of boss breakers.
void BoostController::UpdateBoosBreakerBuff(std::string_view) { NOT_BUILT(); }
void BoostController::AddBossBreakerBuff(std::string_view) { NOT_BUILT(); }
void BoostController::UpdateBossBreakerReduceDebuffEffect(std::string_view) { NOT_BUILT(); }
