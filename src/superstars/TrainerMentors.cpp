// TrainerDataManager: mentors.
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/rules/BuffData.h"
#include "campaign/Book_R46.h"
#include "campaign/ChapterData.h"
#include "campaign/QuestData.h"
#include "data/MiscParams.h"
#include "events/CSSTourDataBase_R48.h"
#include "superstars/EntourageSlotData.h"
#include "superstars/MentorItemData.h"
#include "superstars/PosterData.h"
#include "superstars/SSGroupData.h"
#include "superstars/Trainer.h"
#include "superstars/TrainerData.h"
#include "superstars/WrestlerData.h"
#include "superstars/WrestlerItem.h"
#include <algorithm>

using BoostType = TrainerData::MentorBoostType;

bool TrainerDataManager::IsMentor(std::string_view groupID)
{
    const int talent = MiscParams::Instance().PlayerSideTrainerTalentMax;
    return !GetFilteredBuff(GetActiveBuffsAsTrainerR30(groupID, talent, EntourageKind::Mentor, Order::OfTable), TrainerType::User).empty();
}
Ptr<TrainerData> TrainerDataManager::GetMentorData(std::string_view groupID, int talent)
{
    return GetMentorBuffs(groupID).Find([&](const Ptr<TrainerData>& row) { return row->IsForTalent(talent); });
}
Ptr<TrainerData> TrainerDataManager::GetMentorData(const Ptr<Trainer>& mentor)
{
    return mentor && mentor->wrestler() ? GetMentorData(mentor->groupID(), mentor->talent()) : nullptr;
}

// --- Whether one is of use

bool TrainerDataManager::IsMentorEffectiveOnSS(const WrestlerItem& wrestler, const TrainerData& mentor)
{
    return mentor.classGemType() == GemType::Rainbow || mentor.classGemType() == wrestler.GetMainGemType();
}

// "HardCurrency:10" is ten of them.
static std::string_view RewardID(std::string_view reward) { return reward.substr(0, reward.find(':')); }

static bool CanStipulationGive(std::string_view item)
{
    const GameStateData& state = PlayerInfoScript::State();
    const Ptr<QuestData>& quest = state.CurrentActiveQuest;
    if (const Ptr<Book_R46> book = PVEUtils_R46::GetBook(); book && book->RewardCurrency == item) return true;
    if (!quest || !state.CurrentActiveQuestChapter) return false;
    const Ptr<Chapter_R46> chapter =
        PVEUtils_R46::GetChapterById(state.CurrentActiveQuestChapter->ID, PlayerInfoScript::Player().GameDifficulty);
    if (!chapter) return false;
    const Ptr<Quest_R46> ofChapter = chapter->FindQuest(quest->ID);
    if (ofChapter && ofChapter->OTR.Any([&](const std::string& reward) { return RewardID(reward) == item; })) return true;
    return !chapter->IsHealthReward && quest->CanDrop(item);
}

static bool CanQuestGive(std::string_view item)
{
    const GameStateData& state = PlayerInfoScript::State();
    const Ptr<QuestData>& quest = state.CurrentActiveQuest;
    if (!quest) return false;
    if (quest->CanDrop(item)) return true;
    int stars = 0;
    PlayerInfoScript::Progress().GetQuestStarCount(PlayerInfoScript::Player().GameDifficulty, quest, stars);
    return stars < 1 && state.CurrentActiveQuestChapter && RewardID(quest->FirstWinReward(*state.CurrentActiveQuestChapter)) == item;
}

bool TrainerDataManager::CanMentorAffectCurrentMatch(const WrestlerItem& wrestler, const TrainerData& mentor, BattleMode mode)
{
    const std::string_view item = mentor.param1();
    const BoostType type = mentor.MentorCollectionID();
    switch (mode) {
    case BattleMode::PvP:
        if (type == BoostType::ShowdownScore || item == "VSC") return true;
        break;
    case BattleMode::FactionFeud:
        if (type == BoostType::FactionFeudScore) return true;
        break;
    case BattleMode::Stipulation:
        if (type == BoostType::StipulationScore || (!item.empty() && CanStipulationGive(item))) return true;
        break;
    case BattleMode::PvE:
        if (!item.empty() && CanQuestGive(item)) return true;
        break;
    case BattleMode::FactionBoss: return item == "BossShopCurrency";
    default: return false;
    }
    Ptr<CSSTourDataBase_R48> tour = CSSTourDataBase_R48::OfCurrentMatch(mode);
    return tour && tour->CanGiveReward(item) && tour->IsCSSAndActive(wrestler);
}

bool TrainerDataManager::HaveEligibleMentorForPrematch(const WrestlerItem& target, const List<Ptr<WrestlerItem>>& lineup)
{
    const BattleMode mode = GameStateData::GetCurrentBattleMode();
    return PlayerInfoScript::Resources().Wrestlers.Any([&](const Ptr<WrestlerItem>& mentor) {
        if (!mentor || !mentor->Form || mentor->Form->ID == target.Form->ID) return false;
        Ptr<TrainerData> row = GetMentorData(mentor->Form->GroupID(), mentor->Talent());
        if (!row || !CanGainMentorBonus(target, *row, mode)) return false;
        // One who is needed by another one of the line-up and has no free place is taken.
        return mentor->AvailableESSlot() != 0 || !lineup.Any([&](const Ptr<WrestlerItem>& other) {
            return other && other->Form->ID != target.Form->ID && mentor->IsTrainee(*other) && CanGainMentorBonus(*other, *row, mode);
        });
    });
}

// --- Lists

bool TrainerDataManager::CanRecruitSS(const WrestlerItem& wrestler)
{
    if (wrestler.CanFuseOrRecruitByShard()) return true;
    for (const auto& [poster, count] : PlayerInfoScript::Resources().Posters)
        if (Ptr<WrestlerData> recruit = poster->WrestlerToRecruit(); recruit && recruit->GroupID() == wrestler.Form->GroupID()) return true;
    return false;
}

List<Ptr<MentorItemData>> TrainerDataManager::GetAllMentor()
{
    const LKResourceData& resources = PlayerInfoScript::Resources();
    List<Ptr<MentorItemData>> mentors;
    auto isListed = [&](std::string_view groupID) {
        return mentors.Any([&](const Ptr<MentorItemData>& mentor) { return mentor->wrestler->Form->GroupID() == groupID; });
    };
    for (const Ptr<WrestlerItem>& owned : resources.Wrestlers)
        if (owned->Form && !GetEntourageBuffList(owned->Form->GroupID(), TrainerType::User, EntourageKind::Mentor).empty())
            mentors.Add(New<MentorItemData>(owned, MentorState::Available, false));

    for (const auto& [poster, count] : resources.Posters) {
        Ptr<WrestlerData> recruit = poster->WrestlerToRecruit();
        if (!recruit || resources.GetWrestlerBySSGroupID(recruit->GroupID()) || isListed(recruit->GroupID()) ||
            !IsMentor(recruit->GroupID()))
            continue;
        mentors.Add(New<MentorItemData>(New<WrestlerItem>(recruit, 0), MentorState::NotAvailable, true));
    }

    for (const Ptr<SSGroupData>& group : SSGroupDataManager::Instance().GetDatabase()) {
        if (group->InventoryPortraitState() == SSGroupData::PortraitState::Excluded || isListed(group->ID) || !IsMentor(group->ID))
            continue;
        Ptr<WrestlerData> lowest = WrestlerDataManager::Instance().GetData(WrestlerItem::GetLowestWrestlerIDOnSSGroup(group->ID));
        if (!lowest) continue;
        auto wrestler = New<WrestlerItem>(lowest, 0);
        const bool canRecruit = wrestler->CanFuseOrRecruitByShard();
        if (Ptr<WrestlerItem> target = canRecruit ? wrestler->GetShardTargetWrestlerItem() : nullptr) wrestler = target;
        mentors.Add(New<MentorItemData>(wrestler, MentorState::NotAvailable, canRecruit));
    }
    return mentors;
}

List<Ptr<MentorItemData>> TrainerDataManager::GetAllMentorCanEquip(const WrestlerItem& wrestler, bool checkBonus)
{
    const BattleMode mode = checkBonus ? GameStateData::GetCurrentBattleMode() : BattleMode::PvE;
    List<Ptr<MentorItemData>> mentors = GetAllMentor();
    mentors.RemoveIf([&](const Ptr<MentorItemData>& mentor) {
        return mentor->mentorState == MentorState::NotAvailable || mentor->wrestler->Form->ID == wrestler.Form->ID ||
               !mentor->trainerData || !IsMentorEffectiveOnSS(wrestler, *mentor->trainerData) ||
               (checkBonus && !CanGainMentorBonus(wrestler, *mentor->trainerData, mode));
    });
    for (const Ptr<MentorItemData>& mentor : mentors) mentor->UpdateCurrentStateForMentor(wrestler);
    std::stable_sort(mentors.begin(), mentors.end(), MentorItemData::ComesFirstToEquip);
    return mentors;
}

List<Ptr<WrestlerItem>> TrainerDataManager::GetMentorListToEquip(const WrestlerItem& wrestler, const List<Ptr<WrestlerItem>>& candidates)
{
    List<Ptr<WrestlerItem>> found;
    for (const Ptr<WrestlerItem>& candidate : candidates) {
        const List<Ptr<TrainerData>>& rows = GetMentorBuffs(candidate->Form->GroupID());
        if (rows.empty() || !IsMentorEffectiveOnSS(wrestler, *rows[0])) continue;
        const Ptr<SSGroupData>&group = wrestler.Form->SSGroup(), &other = candidate->Form->SSGroup();
        if (group && other && group->Gender() == other->Gender()) found.Add(candidate);
    }
    return found;
}
bool TrainerDataManager::CheckNewMentor()
{
    return GetAllMentor().Any([](const Ptr<MentorItemData>& mentor) { return mentor->canRecruitSS; });
}

bool TrainerDataManager::IsDeployedMentorData()
{
    const MiscParams& params = MiscParams::Instance();
    return IsDeployedMentorData(params.EntourageSlotSetIDForMale) || IsDeployedMentorData(params.EntourageSlotSetIDForFemale);
}
bool TrainerDataManager::IsDeployedMentorData(std::string_view slotSetID)
{
    Ptr<EntourageSlotSetData> set = EntourageSlotSetDataManager::Instance().GetData(slotSetID);
    return set && set->entourageSlots.Any([](const std::string& id) {
        Ptr<EntourageSlotData> slot = EntourageSlotDataManager::Instance().GetData(id);
        return slot && slot->EntourageType == EntourageKind::Mentor;
    });
}

// --- What they bring

float TrainerDataManager::GetMentorBonus(BoostType type)
{
    const BattleMode mode = GameStateData::GetCurrentBattleMode();
    const bool counts = (type == BoostType::ShowdownScore && mode == BattleMode::PvP) ||
                        (type == BoostType::FactionFeudScore && mode == BattleMode::FactionFeud) ||
                        (type == BoostType::StipulationScore && mode == BattleMode::Stipulation);
    if (!counts) return 0;
    float bonus = 0;
    for (const Ptr<WrestlerItem>& wrestler : PlayerInfoScript::State().PlayerWrestlers) {
        Ptr<TrainerData> row = wrestler ? GetMentorData(wrestler->GetMentor()) : nullptr;
        if (row && row->MentorCollectionID() == type && IsMentorEffectiveOnSS(*wrestler, *row)) bonus += row->param2();
    }
    return bonus;
}
float TrainerDataManager::GetMentorBonusInBattle(BoostType type) { return SceneFlowManager::InBattleScene() ? GetMentorBonus(type) : 0; }
