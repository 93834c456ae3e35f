// BoostController: which boosts count in a match, and where they come from.
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/BoostData.h"
#include "battle/rules/BoostItem.h"
#include "battle/rules/BuffData.h"
#include "battle/rules/LinkBonusController.h"
#include "battle/rules/PlayerState.h"
#include "battle/rules/RPS.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/QuestData.h"
#include "engine/core/Text.h"
#include "factions/boss/BossItem.h"
#include "factions/boss/FBLeaderboardManager_R55.h"
#include "factions/boss/ScoutBoostItem.h"
#include "factions/boss/ScoutMissionManager.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/feud/FactionFeudTrophyData.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/flags/FlagManager.h"
#include "items/posters/MomentPosterItem.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardManager.h"
#include "pvp/cards/FightCardSlotTemplateData.h"
#include "pvp/LKOpponentData.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/SkinBoostsData.h"
#include "superstars/rows/SkinData.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/rows/WrestlerData.h"

using Boosts = BoostController::Boosts;

// ---- The kind of battle

static bool IsAgainstPerson()
{
    const GameStateData& state = PlayerInfoScript::State();
    // Feuds and invasions count as battles against a person too. This decides which event boosts
    // are dropped and whether the opponent's flags and trainers are taken as a user's or as the
    // AI's.
    return state.IsPVP || state.IsFactionFeud || state.IsInvasion;
}

// In a feud battle: the player, or the opponent whom the player has claimed.
static Ptr<FactionFeudMember> FeudMember(bool isOpponent)
{
    if (!PlayerInfoScript::State().IsFactionFeud) return nullptr;
    const Ref<FactionFeudManager>& feuds = FactionFeudManager::Instance();
    if (!feuds || !feuds->curFactionFeud) return nullptr;
    const std::string& player = PlayerInfoScript::Player().ID;
    // The player is found by ID in the own team. An opponent is found in two steps: first the ID
    // of the member whom the player has claimed, then that member.
    const Ptr<FactionFeudMatchup>& team = isOpponent ? feuds->curOpponentMatchup : feuds->curAllianceMatchup;
    return team ? team->GetMemberByID(isOpponent ? team->GetMemberIDClaimedByMemberID(player) : player) : nullptr;
}

// In a feud, the flags count that flew when the teams were set.
static Ptr<FlagManager> FlagsOf(PlayerType side)
{
    const GameStateData& state = PlayerInfoScript::State();
    // Has to be asked before the side, since in a feud the player's flags come from the feud
    // member as well and not from the current resources.
    if (state.IsFactionFeud) {
        const Ptr<FactionFeudMember> member = FeudMember(side == PlayerType::Opponent);
        return member ? member->flagManager : nullptr;
    }
    if (side == PlayerType::User) return PlayerInfoScript::Resources().playerFlagManager;
    if (state.IsPVP) return state.PVPOpponent ? state.PVPOpponent->flagManager : nullptr;
    if (state.IsInvasion) return state.InvasionOpponent ? state.InvasionOpponent->flagManager : nullptr;
    // A campaign opponent has no flag manager of its own, so one is made from the quest's flags at
    // each call. A faction boss gets none.
    return state.CurrentActiveQuest && !state.IsFactionBoss ? New<FlagManager>(state.CurrentActiveQuest->Flags()) : nullptr;
}

// ---- Boosts of the table

void BoostController::InitLegalBoosts()
{
    // All three lists are rebuilt from nothing, so calling this again does not double the entries.
    legal_boosts.clear();
    m_fightCardBoosts.clear();
    m_trophyBoosts.clear();
    for (const Ptr<BoostItem>& boost : PlayerInfoScript::Player().ActiveBoosts)
        if (boost->duration_type == Boost_Duration_Type::OneTime) legal_boosts.Add(boost);
    for (const Ptr<BoostData>& row : BoostDataManager::Instance().GetDatabase()) {
        // A name that cannot be parsed is taken as OneTime, and the row is then skipped.
        switch (Parse(row->DurationType, Boost_Duration_Type::OneTime)) {
        case Boost_Duration_Type::OneTime: break; // only those that the player holds
        case Boost_Duration_Type::Persistent: legal_boosts.Add(New<BoostItem>(row)); break;
        case Boost_Duration_Type::TimeLimited:
            // The time is checked here alone: a boost that runs out later stays in the list until
            // the next rebuild.
            if (row->IsActive()) legal_boosts.Add(New<BoostItem>(row));
            break;
        // These two kinds are kept out of legal_boosts because a slot or a trophy names them by
        // ID, whereas legal boosts are matched by the superstar's group.
        case Boost_Duration_Type::FightCard: m_fightCardBoosts.Add(New<BoostItem>(row)); break;
        case Boost_Duration_Type::Trophy: m_trophyBoosts.Add(New<BoostItem>(row)); break;
        }
    }
}

void BoostController::SaveOneTimeBoosts(Boosts& boosts)
{
    UpdateLegalBoosts(); // first: the list may be the player's own, which this reads
    // Filters a copy, so legal_boosts keeps its persistent and time-limited entries for the
    // battle.
    boosts = legal_boosts;
    boosts.RemoveIf([](const Ptr<BoostItem>& boost) { return boost->duration_type != Boost_Duration_Type::OneTime; });
}

void BoostController::UpdateLegalBoosts()
{
    InitLegalBoosts();
    // Names the kind to remove, not the kind to keep; in this way boosts for both kinds stay. In
    // PVP, for example, those marked PVE go.
    const Boost_Event_Type other = IsAgainstPerson() ? Boost_Event_Type::PVE : Boost_Event_Type::PVP;
    // OneTime boosts are spared whatever their event type, since the player holds them for the
    // coming battle.
    legal_boosts.RemoveIf(
        [&](const Ptr<BoostItem>& boost) { return boost->event_type == other && boost->duration_type != Boost_Duration_Type::OneTime; });
}

std::string BoostController::GetBoostNameByID(std::string_view id)
{
    const Ptr<BoostData> row = BoostDataManager::Instance().GetData(id);
    return row ? row->Name : std::string();
}

List<std::string> BoostController::GetFeudBoostIDs(const WrestlerItem& wrestler, bool isOpponent)
{
    const Ptr<FactionFeudMember> member = FeudMember(isOpponent);
    if (!member) return {};
    // The manager and its feud need no check here: FeudMember returns a member only when both
    // exist.
    return FightCardSlotTemplateData::GetBonusIDs(FactionFeudManager::Instance()->curFactionFeud->slots, member->wrestlers, wrestler);
}

List<std::string> BoostController::GetFightCardBoostIDs(const WrestlerItem& wrestler)
{
    const GameStateData& state = PlayerInfoScript::State();
    if (!state.IsFightCard || !state.CurrentActiveQuestChapter || !FightCardManager::Instance()) return {};
    const Ptr<FightCard> card = FightCardManager::Instance()->GetFightCardOfChapterID(state.CurrentActiveQuestChapter->ID);
    return card ? FightCardSlotTemplateData::GetBonusIDs(card->Slots, card->Wrestlers, wrestler) : List<std::string>();
}

static List<std::string> TrophyBoostIDs()
{
    if (!AllianceManager::HasInstance() || !AllianceManager::Instance()->PlayerAlliance) return {};
    const std::string& id = AllianceManager::Instance()->PlayerAlliance->FactionFeudTrophy;
    // An alliance without a trophy has an empty ID, which is not looked up. The trophy's boosts
    // are one text with ";" between the IDs.
    const Ptr<FactionFeudTrophyData> trophy = id.empty() ? nullptr : FactionFeudTrophyDataManager::Instance().GetData(id);
    return trophy ? Split(trophy->trophyBoost, ';') : List<std::string>();
}

static Boosts SkinBoosts(const WrestlerItem& wrestler)
{
    Boosts boosts;
    const std::string group = SkinDataManager::Instance().GetSkinBoostGroupID(wrestler.Form->GroupID());
    if (group.empty()) return boosts;
    // A superstar with two acquired skins counts as having three, so it gets the boosts that ask
    // for one, two or three skins, and not one that asks for four.
    const int skins = wrestler.acquiredSkinIDs.Count() + 1; // with its own look
    for (const Ptr<SkinBoostsData>& skin : SkinBoostsDataManager::Instance().GetBoostsOfGivenBoostGroupID(group)) {
        const Ptr<BoostData> row = BoostDataManager::Instance().GetData(skin->BoostID());
        if (row && skin->SkinCount() <= skins) boosts.Add(New<BoostItem>(row));
    }
    return boosts;
}

Boosts BoostController::GetWrestlerBoosts(
    const WrestlerItem& wrestler, bool isFeudOrFightCard, bool isOpponent, const Ptr<FlagManager>& flags, FlagEffectType mode) const
{
    Boosts boosts;
    if (!wrestler.Form) return boosts;
    // Follows the order of the IDs and passes over those that the list lacks. The IDs are trimmed,
    // so "a; b" finds both. An ID named twice adds its boost twice.
    auto addNamed = [&](const Boosts& known, const List<std::string>& ids) {
        for (const std::string& id : ids)
            if (Ptr<BoostItem> boost = known.Find([&](const Ptr<BoostItem>& one) { return one->ID == Trim(id); })) boosts.Add(boost);
    };
    // The trophy is read from the player's own alliance, so it must not help the opponent.
    if (!isOpponent) addNamed(m_trophyBoosts, TrophyBoostIDs());
    boosts.AddAll(SkinBoosts(wrestler));
    // This and the next line can both be asked, because each ID list is empty outside its own kind
    // of battle. Fight card slots are the player's alone, while feud slots exist for both sides.
    if (isFeudOrFightCard) addNamed(m_fightCardBoosts, GetFeudBoostIDs(wrestler, isOpponent));
    if (isFeudOrFightCard && !isOpponent) addNamed(m_fightCardBoosts, GetFightCardBoostIDs(wrestler));
    for (const Ptr<BoostItem>& boost : legal_boosts) {
        const bool isPlayers = boost->duration_type == Boost_Duration_Type::OneTime;
        // OneTime boosts in this list are the player's own, so an opponent of the same group must
        // not profit from them. Persistent and time-limited ones help both sides.
        if (boost->groupID == wrestler.Form->GroupID() && !(isPlayers && isOpponent)) boosts.Add(boost);
    }
    // An opponent who is a person has flags like a user; the AI's variant is for the other
    // battles.
    if (flags) boosts.AddAll(isOpponent && !IsAgainstPerson() ? flags->GetAIFlagBoosts(mode) : flags->GetUserFlagBoosts(mode));
    return boosts;
}

void BoostController::UpdatePlayerBoosts(const Team& team, bool isFeudOrFightCard)
{
    p1_boosts.clear();
    for (const Ptr<WrestlerItem>& wrestler : team) {
        if (!wrestler) continue;
        for (const Ptr<BoostItem>& boost : GetWrestlerBoosts(
                 *wrestler, isFeudOrFightCard, /*isOpponent=*/false, FlagsOf(PlayerType::User), PlayerInfoScript::State().GetFlagMode())) {
            // A boost that comes both from a flag and from elsewhere is listed twice, once for
            // each origin. Two superstars with the same boost from the same kind of origin share
            // one entry.
            auto isSame = [&](const Ptr<BoostItem>& known) { return known->ID == boost->ID && known->isFlagBoost == boost->isFlagBoost; };
            if (!p1_boosts.Any(isSame)) p1_boosts.Add(boost);
        }
    }
}

// ---- Buffs of other sources

static Ptr<BuffData> LinkBuff(const WrestlerItem& wrestler, bool isOpponent)
{
    if (!LinkBonusController::HasInstance()) return nullptr;
    const Ptr<LinkBonusItem> link = LinkBonusController::Instance()->ActiveLink(isOpponent);
    // Reads the form without a check. Collect's callers make sure that the superstar has one
    // before they ask.
    return link && LinkBonusController::DoesWrestlerHaveLink(*wrestler.Form, link->link_ID) ? New<BuffData>(*link) : nullptr;
}

static Ptr<BuffData> AdvantageBuff(const Ptr<WrestlerItem>& wrestler, const BoostController::Team& opponents)
{
    // One foe against whom the superstar is strong is enough, and more of them do not add further
    // buffs. No opponents means no buff.
    if (!opponents.Any([&](const Ptr<WrestlerItem>& foe) { return RPS::IsStrongAgainst(wrestler, foe); })) return nullptr;
    return New<BuffData>(*RPSDataManager::Instance().GetData(wrestler->Form->Stables()[0]->ID));
}

static BuffList EntourageBuffs(const WrestlerItem& wrestler, bool isOpponent)
{
    using Whose = TrainerData::TrainerType;
    const BuffList all = TrainerDataManager::Instance().GetActiveBuff(wrestler, TrainerDataManager::Order::OfTable);
    // The same split as for flags: trainers of the AI's type count for opponents in battles that
    // are not against a person.
    return TrainerDataManager::GetFilteredBuff(all, isOpponent && !IsAgainstPerson() ? Whose::AI : Whose::User);
}

BuffList BoostController::GetBeltBuffs(const WrestlerItem& wrestler, bool isOpponent)
{
    BuffList buffs = BeltRuneManager_R39::GetBeltRuneBuffs(wrestler, isOpponent);
    // For the player's own side the first call is all. For an opponent in a feud, the belts and
    // runes recorded with the claimed member are added to the same list.
    const Ptr<FactionFeudMember> member = isOpponent ? FeudMember(isOpponent) : nullptr;
    // Belts are found by the ID of the superstar's form and not by its group, and runes by the ID
    // of the belt.
    if (const Ptr<BeltItem_R39> belt = member ? member->allBelts.Get(wrestler.Form->ID) : nullptr)
        BeltRuneManager_R39::GetBeltRuneBuffsOfBeltItem(buffs, *belt, member->allRunes.Get(belt->ID));
    return buffs;
}

static BuffList PosterBuffs(const WrestlerItem& wrestler, bool isOpponent)
{
    BuffList buffs;
    // The opponent's posters are those stored with the superstar, if there are any; the player's
    // depend on the mode that is being played.
    const MomentPosterItem::Boosts boosts = isOpponent
                                                ? wrestler.MomentPosterBoostItems.value_or(MomentPosterItem::Boosts())
                                                : wrestler.GetMomentPosterBoostsByGameMode(PlayerInfoScript::State().GetPosterMode());
    for (const Ptr<MomentPosterBoostItem>& boost : boosts) {
        if (!boost->buffData) continue;
        // Cloned because the next line writes the poster into the buff, which would otherwise
        // change the poster's own data.
        buffs.Add(boost->buffData->Clone());
        buffs.back()->momentPosterItem = boost->MomentPosterItem();
    }
    return buffs;
}

// What the faction has earned against its boss helps in feuds; what is known of the boss helps against it.
static BuffList FactionBossBuffs()
{
    const GameStateData& state = PlayerInfoScript::State();
    if (state.IsFactionFeud && FBLeaderboardManager_R55::Instance()) return FBLeaderboardManager_R55::Instance()->GetFactionBossBuffData();
    // The boss is read from the ring, so a preview before the battle has none of these buffs, and
    // neither has a battle in which the foe is no boss.
    const Ptr<PlayerState> foe = state.IsFactionBoss ? LKGame_R50::InRing(PlayerType::Opponent) : nullptr;
    if (!foe || !foe->Boss) return {};
    BuffList buffs = foe->Boss->GetAttributeBuffs();
    if (const Ref<ScoutMissionManager>& scouts = ScoutMissionManager::Instance())
        for (const ScoutBoostInfo& scouted : scouts->GetScoutBoostInfo())
            if (!scouted.isMissing) buffs.Add(scouted.scoutBoostItem->buffData);
    return buffs;
}

// ---- All buffs of one superstar

// Without `flags`, it takes those that the side has in the coming battle.
BoostController::Buffs BoostController::Collect(
    WrestlerItem& wrestler, PlayerType side, const Team& opponents, bool isFeudOrFightCard, const Ptr<FlagManager>& flags)
{
    const bool isOpponent = side == PlayerType::Opponent;
    Buffs buffs;
    // Empty pointers are passed over, which lets LinkBuff and AdvantageBuff return null for
    // "none". The count in the key keeps equal buffs apart: after three entries, a buff with ID
    // "X" becomes "X_3".
    auto add = [&](const BuffList& more) {
        for (const Ptr<BuffData>& buff : more)
            if (buff) buffs.Set(buff->BuffID + "_" + std::to_string(buffs.Count()), buff);
    };
    for (const Ptr<BoostItem>& boost :
        GetWrestlerBoosts(wrestler, isFeudOrFightCard, isOpponent, flags ? flags : FlagsOf(side), PlayerInfoScript::State().GetFlagMode()))
        add({New<BuffData>(*boost)});
    add({LinkBuff(wrestler, isOpponent), AdvantageBuff(Self(&wrestler), opponents)});
    add(EntourageBuffs(wrestler, isOpponent));
    // Belt buffs take their own way in because an extra turn among them must also be noted for the
    // side. Collecting for someone outside the ring therefore changes that note, and BuffsFor puts
    // it back.
    UpdateBuffs_R39(buffs, GetBeltBuffs(wrestler, isOpponent), isOpponent);
    add(PosterBuffs(wrestler, isOpponent));
    if (!isOpponent) add(FactionBossBuffs());

    for (auto& [key, buff] : buffs) {
        // The scaling below writes into the buff. Without a copy, a source that hands out the same
        // object again would have it scaled once more at each collection.
        buff = buff->Clone(); // some sources keep theirs
        // Only debuffs are scaled, and by the values of the superstar who holds them: gem damage
        // by the gem value, improved move effects by the move value.
        if (buff->Type != BuffType::Debuff) continue;
        if (buff->Effect == BuffEffectType::GemDamage) wrestler.ApplyScaleGemDefValue(*buff);
        if (buff->Effect == BuffEffectType::MoveEffectImprove) wrestler.ApplyScaleMoveDefValue(*buff);
    }
    return buffs;
}

void BoostController::UpdateBuffs_R39(Buffs& buffs, const BuffList& added, bool isOpponent)
{
    for (size_t i = 0; i < added.size(); ++i) {
        // Numbering starts at 0 in each call, so two belt buffs become "R39_0" and "R39_1", and a
        // second call on the same map would reuse these keys.
        buffs.Set("R39_" + std::to_string(i), added[i]);
        // With several such buffs the last one counts. The pointer is to the buff as its source
        // gave it, while Collect puts a clone into the map afterwards, so the two are not the same
        // object.
        if (added[i]->Effect == BuffEffectType::ExtraTurn) Of(ToPlayerType(isOpponent)).extraTurn = added[i];
    }
}
