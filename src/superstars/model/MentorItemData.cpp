/*
 * Collects what a list needs to know about one mentor: the trainer row and buffs are looked up on
 * construction, while trainees, state and statistics are refreshed by separate calls. The comparer
 * then orders such entries by name or by state and talent. The superstar must have a Form, which
 * is read without a check.
 */
#include "superstars/model/MentorItemData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "engine/core/Text.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/rows/WrestlerData.h"

MentorItemData::MentorItemData(Ptr<WrestlerItem> wrestler, MentorState state, bool canRecruit)
    : wrestler(std::move(wrestler)), mentorState(state), canRecruitSS(canRecruit)
{
    TrainerDataManager& table = TrainerDataManager::Instance();
    // The member is meant, not the parameter of the same name, which has been moved from by now.
    wrestlerGroup = this->wrestler->Form->SSGroup();
    trainerData = table.GetTrainerData(*this->wrestler, EntourageKind::Mentor);
    if (trainerData) {
        // The same buff with another parameter makes another section. Without a trainer row the id
        // stays empty.
        SectionId = std::string(trainerData->BuffID()) + std::string(trainerData->param1());
        if (trainerData->BuffID() == "EM_Currency_Perc") CurrencyBuff = trainerData->GetMentorBoostCurrencyData();
    }
    m_buffs = TrainerDataManager::GetFilteredBuff(
        table.GetActiveBuffAsTrainer(*this->wrestler, TrainerDataManager::Order::ByTalent), TrainerData::TrainerType::User);
}

void MentorItemData::UpdateListTargetSS()
{
    listTargetSS.clear();
    // Ids that the roster does not resolve are skipped, so the list can be shorter than
    // traineeIds.
    for (const std::string& id : wrestler->traineeIds)
        if (Ptr<WrestlerItem> trainee = PlayerInfoScript::Resources().GetWrestler(id)) listTargetSS.Add(trainee);
}
void MentorItemData::UpdateCurrentStateForMentor(const WrestlerItem& mentored)
{
    // This only ever sets Current. An entry reused for another superstar keeps its old state
    // unless the caller resets it.
    if (wrestler->GetListTrainee().Any([&](const Ptr<WrestlerItem>& trainee) { return trainee->Form->ID == mentored.Form->ID; }))
        mentorState = MentorState::Current;
}
void MentorItemData::UpdateMentorStat(const Value& record)
{
    TotalMatch = TFUtils::LoadFloat(record, "total_match", 0);
    TotalBoost = TFUtils::LoadFloat(record, "total_boost", 0);
    FactionMentor = TFUtils::LoadInt(record, "faction_mentor", 0);
}
bool MentorItemData::RecruitByShare() const { return !wrestler->GetRecruitPoster() && wrestler->CanFuseOrRecruitByShard(); }
bool MentorItemData::IsInUse() const { return wrestler->MaxES() != wrestler->AvailableESSlot(); }

bool MentorItemComparer::operator()(const Ptr<MentorItemData>& a, const Ptr<MentorItemData>& b) const
{
    if (sortType == MENTOR_SORT::MENTOR_COLLECTION) return CompareLinguistic(a->wrestler->Form->Name(), b->wrestler->Form->Name()) < 0;
    const bool isCurrentA = a->mentorState == MentorState::Current;
    const bool isCurrentB = b->mentorState == MentorState::Current;
    // Equal talents compare false both ways, as a sort requires of its comparer.
    return isCurrentA != isCurrentB ? isCurrentA : a->wrestler->Talent() > b->wrestler->Talent();
}
