// TrainerDataManager: who is a mentor, when one is of use, and what mentors add to the score.
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/rules/BuffData.h"
#include "campaign/Book_R46.h"
#include "campaign/ChapterData.h"
#include "campaign/PVEUtils_R46.h"
#include "campaign/QuestData.h"
#include "data/MiscParams.h"
#include "events/contests/superstars/CSSTourDataBase_R48.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudManager.h"
#include "gacha/GachaWeightTable.h"
#include "items/RewardEntry.h"
#include "net/ICMultiplayer.h"
#include "pvp/LKTournamentPlayerData.h"
#include "pvp/VersusTourneyItemData.h"
#include "superstars/model/MentorItemData.h"
#include "superstars/model/Trainer.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/EntourageSlotData.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/rows/WrestlerData.h"
#include <algorithm>

using BoostType = TrainerData::MentorBoostType;

// Asks at the fixed talent PlayerSideTrainerTalentMax, not at that of an owned superstar, so the
// answer belongs to the group and stays the same while a superstar's talent grows.
bool TrainerDataManager::IsMentor(std::string_view groupID)
{
    const int talent = MiscParams::Instance().PlayerSideTrainerTalentMax;
    return !GetFilteredBuff(GetActiveBuffsAsTrainerR30(groupID, talent, EntourageKind::Mentor, Order::OfTable), TrainerType::User).empty();
}
// Takes the first of the group's mentor rows that accepts this talent, and gives null if none
// does.
Ptr<TrainerData> TrainerDataManager::GetMentorData(std::string_view groupID, int talent)
{
    return GetMentorBuffs(groupID).Find([&](const Ptr<TrainerData>& row) { return row->IsForTalent(talent); });
}
// The test of wrestler() drops a player-owned mentor whose superstar has left the roster, as well
// as an id without a row. Group and talent are read only after that.
Ptr<TrainerData> TrainerDataManager::GetMentorData(const Ptr<Trainer>& mentor)
{
    return mentor && mentor->wrestler() ? GetMentorData(mentor->groupID(), mentor->talent()) : nullptr;
}

// ---- Whether one is of use

bool TrainerDataManager::IsMentorEffectiveOnSS(const WrestlerItem& wrestler, const TrainerData& mentor)
{
    // A Rainbow mentor suits every superstar; any other must share the superstar's main gem type.
    return mentor.classGemType() == GemType::Rainbow || mentor.classGemType() == wrestler.GetMainGemType();
}

// "HardCurrency:10" is ten of them. Mentors who raise a score name no item, and must not match a missing reward.
static bool IsRewardOf(std::string_view reward, std::string_view item)
{
    return !item.empty() && RewardEntry::GetRewardID(reward, ':') == item;
}

// One possible reward in one table is enough, however unlikely it is. Empty table entries are
// passed over.
static bool CanDrop(const QuestData& quest, std::string_view item)
{
    return quest.WeightsTables().Any([&](const Ptr<GachaWeightTable>& table) {
        return table && table->AllPossibleRewards(0).Any([&](const Ptr<RewardEntry>& reward) { return reward->itemID == item; });
    });
}

static bool CanStipulationGive(const Ptr<QuestData>& quest, std::string_view item)
{
    // The book's currency is tested before the quest, so it counts even when there is no active
    // quest.
    const Ptr<Book_R46> book = PVEUtils_R46::GetBook();
    if (book && IsRewardOf(book->RewardCurrency, item)) return true;
    if (!quest || !quest->Chapter()) return false;

    const Ptr<Chapter_R46> chapter = PVEUtils_R46::GetChapterById(quest->Chapter()->ID, PlayerInfoScript::Player().GameDifficulty);
    if (!chapter) return false;
    // A quest that the book does not list is no reason to stop: its drops are still tried below.
    const Ptr<Quest_R46> inBook = chapter->FindQuest(quest->ID);
    if (inBook && inBook->OTR.Any([&](const std::string& reward) { return IsRewardOf(reward, item); })) return true;
    // In a chapter with IsHealthReward set, the quest's weight tables are left out of account.
    return !chapter->IsHealthReward && CanDrop(*quest, item);
}

static bool CanQuestGive(const Ptr<QuestData>& quest, std::string_view item)
{
    if (!quest) return false;
    // The first-win reward counts only while the quest has no star at the current difficulty. With
    // 0 stars both that reward and the drops are tried; from 1 star on, only the drops.
    int stars = 0;
    PlayerInfoScript::Progress().GetQuestStarCount(PlayerInfoScript::Player().GameDifficulty, quest, stars);
    return (stars < 1 && IsRewardOf(quest->FirstWinReward(), item)) || CanDrop(*quest, item);
}

static Ptr<CSSTourDataBase_R48> GetTourOfTourney()
{
    // Each link may be missing: no standing, a standing without a tourney id, or an id without a
    // row. All give null, which canContestGive reads as no event.
    const Ptr<LKTournamentPlayerData> standing = ICMultiplayer::LastTournamentPlayerData();
    if (!standing || standing->tourneyID.empty()) return nullptr;
    const Ptr<VersusTourneyItemData> tourney = VersusTourneyDataManager_R36::Instance().GetData(standing->tourneyID);
    return tourney ? tourney->GetCSSTourData(false) : nullptr;
}

static Ptr<CSSTourDataBase_R48> GetTourOfFeud()
{
    const Ref<FactionFeudManager>& feuds = FactionFeudManager::Instance();
    return feuds && feuds->curFactionFeud ? feuds->curFactionFeud->GetCSSTourData() : nullptr;
}

// Tells whether the mentor's score type or item means anything in this battle mode. The gem type
// is not looked at; that is the part of IsMentorEffectiveOnSS.
bool TrainerDataManager::CanMentorAffectCurrentMatch(const WrestlerItem& wrestler, const TrainerData& mentor, BattleMode mode)
{
    const std::string_view item = mentor.param1();
    const BoostType type = mentor.MentorCollectionID();
    // May be null. The helpers test it themselves, but the calls to GetCSSTourData below need
    // their own test first.
    const Ptr<QuestData>& quest = PlayerInfoScript::State().CurrentActiveQuest;
    // A live event may pay the item for fighting with this superstar.
    const auto canContestGive = [&](const Ptr<CSSTourDataBase_R48>& tour) {
        return tour && tour->CanGiveReward(item) && tour->IsCSSAndActive(wrestler);
    };
    switch (mode) {
    // In PvP a mentor counts for its score type, for the item "VSC", or for an item that the
    // tourney's event can give.
    case BattleMode::PvP: return type == BoostType::ShowdownScore || item == "VSC" || canContestGive(GetTourOfTourney());
    case BattleMode::FactionFeud: return type == BoostType::FactionFeudScore || canContestGive(GetTourOfFeud());
    case BattleMode::Stipulation:
        return type == BoostType::StipulationScore || CanStipulationGive(quest, item) || (quest && canContestGive(quest->GetCSSTourData()));
    // Plain PvE has no score type of its own, so only items count here.
    case BattleMode::PvE: return CanQuestGive(quest, item) || (quest && canContestGive(quest->GetCSSTourData()));
    case BattleMode::FactionBoss: return item == "BossShopCurrency";
    default: return false;
    }
}

bool TrainerDataManager::HaveEligibleMentorForPrematch(const WrestlerItem& target, const List<Ptr<WrestlerItem>>& lineup)
{
    // Looks through the whole roster for one mentor who can help the target in the current mode,
    // judging each at its own talent. The target itself is ruled out by id, and the target must
    // have a Form.
    const BattleMode mode = GameStateData::GetCurrentBattleMode();
    return PlayerInfoScript::Resources().Wrestlers.Any([&](const Ptr<WrestlerItem>& mentor) {
        if (!mentor || !mentor->Form || mentor->Form->ID == target.Form->ID) return false;
        Ptr<TrainerData> row = GetMentorData(mentor->Form->GroupID(), mentor->Talent());
        if (!row || !CanGainMentorBonus(target, *row, mode)) return false;
        // A mentor who already trains a partner in the lineup, and brings that partner a bonus,
        // counts only if AvailableESSlot() is not 0. If the partner gains nothing in this mode,
        // the mentor counts even at 0, since moving it costs the lineup nothing.
        const bool isNeededByPartner = lineup.Any([&](const Ptr<WrestlerItem>& other) {
            return other && other->Form->ID != target.Form->ID && mentor->IsTrainee(*other) && CanGainMentorBonus(*other, *row, mode);
        });
        return !isNeededByPartner || mentor->AvailableESSlot() != 0;
    });
}

// ---- Lists

bool TrainerDataManager::CanRecruitSS(const WrestlerItem& wrestler)
{
    // Either way is enough: shards or a poster.
    return wrestler.CanFuseOrRecruitByShard() || wrestler.GetRecruitPoster();
}

List<Ptr<MentorItemData>> TrainerDataManager::GetAllMentor()
{
    // Builds the list in three passes: owned superstars, then those a poster can recruit, then the
    // remaining groups. The order matters, because the later passes use isListed to leave out
    // groups that an earlier one has added.
    const LKResourceData& resources = PlayerInfoScript::Resources();
    List<Ptr<MentorItemData>> mentors;
    auto isListed = [&](std::string_view groupID) {
        return mentors.Any([&](const Ptr<MentorItemData>& mentor) { return mentor->wrestler->Form->GroupID() == groupID; });
    };
    for (const Ptr<WrestlerItem>& owned : resources.Wrestlers)
        if (owned && owned->Form && !GetEntourageBuffList(owned->Form->GroupID(), TrainerType::User, EntourageKind::Mentor).empty())
            mentors.Add(New<MentorItemData>(owned, MentorState::Available, /*canRecruit*/ false));

    for (const auto& [poster, count] : resources.Posters) {
        const Ptr<WrestlerData> recruit = poster->WrestlerToRecruit();
        if (!recruit || count < 1) continue; // a poster that was used up may keep its entry
        const std::string_view groupID = recruit->GroupID();
        // A group the player owns is skipped here even if the first pass did not list it, so a
        // poster never adds a second entry for an owned superstar.
        if (resources.GetWrestlerBySSGroupID(groupID) || isListed(groupID) || !IsMentor(groupID)) continue;
        mentors.Add(New<MentorItemData>(New<WrestlerItem>(recruit, 0), MentorState::NotAvailable, /*canRecruit*/ true));
    }

    for (const Ptr<SSGroupData>& group : SSGroupDataManager::Instance().GetDatabase()) {
        if (group->InventoryPortraitState() == SSGroupData::PortraitState::Excluded || isListed(group->ID) || !IsMentor(group->ID))
            continue;
        Ptr<WrestlerData> lowest = WrestlerDataManager::Instance().GetData(WrestlerItem::GetLowestWrestlerIDOnSSGroup(group->ID));
        if (!lowest) continue;
        auto wrestler = New<WrestlerItem>(lowest, 0);
        // Asked of the group's lowest superstar, before the item may be replaced. If shards
        // suffice and lead to a target with a Form, the entry shows that target; otherwise the
        // lowest one stays.
        const bool canRecruit = wrestler->CanFuseOrRecruitByShard();
        if (Ptr<WrestlerItem> target = canRecruit ? wrestler->GetShardTargetWrestlerItem() : nullptr; target && target->Form)
            wrestler = target;
        mentors.Add(New<MentorItemData>(wrestler, MentorState::NotAvailable, canRecruit));
    }
    return mentors;
}

List<Ptr<MentorItemData>> TrainerDataManager::GetAllMentorCanEquip(const WrestlerItem& wrestler, bool checkBonus)
{
    // Without checkBonus the mode is never read, so PvE has no effect there.
    const BattleMode mode = checkBonus ? GameStateData::GetCurrentBattleMode() : BattleMode::PvE;
    List<Ptr<MentorItemData>> mentors = GetAllMentor();
    // Dropping NotAvailable leaves only owned superstars. The test for trainerData must stay ahead
    // of the two that dereference it.
    mentors.RemoveIf([&](const Ptr<MentorItemData>& mentor) {
        return mentor->mentorState == MentorState::NotAvailable || mentor->wrestler->Form->ID == wrestler.Form->ID ||
               !mentor->trainerData || !IsMentorEffectiveOnSS(wrestler, *mentor->trainerData) ||
               (checkBonus && !CanGainMentorBonus(wrestler, *mentor->trainerData, mode));
    });
    // States are brought up to date after the filter, which relies on those set by GetAllMentor,
    // and before the sort, so that the comparer sees them as they are for this superstar. The
    // stable sort keeps equal mentors in list order.
    for (const Ptr<MentorItemData>& mentor : mentors) mentor->UpdateCurrentStateForMentor(wrestler);
    std::ranges::stable_sort(mentors, MentorItemComparer{MENTOR_SORT::MENTOR_EQUIP});
    return mentors;
}

List<Ptr<WrestlerItem>> TrainerDataManager::GetMentorListToEquip(const WrestlerItem& wrestler, const List<Ptr<WrestlerItem>>& candidates)
{
    List<Ptr<WrestlerItem>> found;
    for (const Ptr<WrestlerItem>& candidate : candidates) {
        // Only the group's first mentor row is judged, whatever the candidate's talent. The empty
        // test protects rows[0].
        const List<Ptr<TrainerData>>& rows = GetMentorBuffs(candidate->Form->GroupID());
        if (rows.empty() || !IsMentorEffectiveOnSS(wrestler, *rows[0])) continue;
        const Ptr<SSGroupData>& group = wrestler.Form->SSGroup();
        const Ptr<SSGroupData>& other = candidate->Form->SSGroup();
        // Both must belong to a known group and be of the same gender; a candidate without a group
        // is left out.
        if (group && other && group->Gender() == other->Gender()) found.Add(candidate);
    }
    return found;
}
bool TrainerDataManager::CheckNewMentor()
{
    // Owned mentors are listed with canRecruit false, so only a poster or enough shards can make
    // this true. The full list is built on each call.
    return GetAllMentor().Any([](const Ptr<MentorItemData>& mentor) { return mentor->canRecruitSS; });
}

bool TrainerDataManager::IsDeployedMentorData()
{
    const MiscParams& params = MiscParams::Instance();
    // A mentor slot in either the male or the female set is enough.
    return IsDeployedMentorData(params.EntourageSlotSetIDForMale) || IsDeployedMentorData(params.EntourageSlotSetIDForFemale);
}
bool TrainerDataManager::IsDeployedMentorData(std::string_view slotSetID)
{
    Ptr<EntourageSlotSetData> set = EntourageSlotSetDataManager::Instance().GetData(slotSetID);
    // An unknown set gives false, and an unknown slot id is passed over.
    return set && set->entourageSlots.Any([](const std::string& id) {
        Ptr<EntourageSlotData> slot = EntourageSlotDataManager::Instance().GetData(id);
        return slot && slot->EntourageType == EntourageKind::Mentor;
    });
}

// ---- What they bring

float TrainerDataManager::GetMentorBonus(BoostType type)
{
    const BattleMode mode = GameStateData::GetCurrentBattleMode();
    // Each score type counts in its own mode only. Asking for ShowdownScore during a feud gives 0
    // before any superstar is looked at.
    const bool counts = (type == BoostType::ShowdownScore && mode == BattleMode::PvP) ||
                        (type == BoostType::FactionFeudScore && mode == BattleMode::FactionFeud) ||
                        (type == BoostType::StipulationScore && mode == BattleMode::Stipulation);
    if (!counts) return 0;
    float bonus = 0;
    for (const Ptr<WrestlerItem>& wrestler : PlayerInfoScript::State().PlayerWrestlers) {
        Ptr<TrainerData> row = wrestler ? GetMentorData(wrestler->GetMentor()) : nullptr;
        // Bonuses are added up, not averaged: two fitting mentors with param2 of 10 and 5 give 15.
        // A mentor of another score type or an unsuitable gem type adds nothing.
        if (row && row->MentorCollectionID() == type && IsMentorEffectiveOnSS(*wrestler, *row)) bonus += row->param2();
    }
    return bonus;
}
float TrainerDataManager::GetMentorBonusInBattle(BoostType type) { return SceneFlowManager::InBattleScene() ? GetMentorBonus(type) : 0; }
