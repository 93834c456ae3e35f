// WrestlerItem: its trainers and mentor.
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "campaign/PlayerLeagueConfigData.h"
#include "data/MiscParams.h"
#include "superstars/model/Trainer.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/EntourageSlotData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/rows/WrestlerData.h"

static constexpr int kUsualTrainerSlots = 4; // the mentor's place comes behind them

// The group decides how many places there are. Without a row or a group the usual number applies,
// so a list of trainers can be sized even then.
static int PlacesOf(const WrestlerItem& wrestler)
{
    return wrestler.Form && wrestler.Form->SSGroup() ? wrestler.Form->SSGroup()->TrainerSlotsMax() : kUsualTrainerSlots;
}

bool WrestlerItem::isTrainer() const { return Form->SSGroup() && Form->SSGroup()->CanBeTrainer(); }
// Drops whoever filled the places before; afterwards every place is there and free.
void WrestlerItem::ResetTrainerSlot() { Trainers.assign(size_t(PlacesOf(*this)), nullptr); }
int WrestlerItem::GetTrainerCount() const
{
    // A free place is a null entry, so the size of the list would count too many.
    return int(std::count_if(Trainers.begin(), Trainers.end(), [](const Ptr<Trainer>& trainer) { return bool(trainer); }));
}
// A slot outside the list gives null just as a free place does, so callers need not check the
// range.
Ptr<Trainer> WrestlerItem::GetTrainerAt(int slot) const { return slot >= 0 && slot < Trainers.Count() ? Trainers[size_t(slot)] : nullptr; }
Ptr<WrestlerItem> WrestlerItem::GetTrainerWrestlerAt(int slot) const
{
    Ptr<Trainer> trainer = GetTrainerAt(slot);
    return trainer ? trainer->wrestler() : nullptr;
}
int WrestlerItem::GetUnlockedTrainerSlotCount() const { return Form->GetTrainerSlotCountForWrestler(); }

List<std::string> WrestlerItem::GetTrainerIDs() const
{
    // Sized by the places and not by the trainers held: a free place leaves an empty text, so that
    // index and slot stay the same.
    List<std::string> ids(size_t(PlacesOf(*this)));
    for (size_t i = 0; i < ids.size(); ++i)
        if (Ptr<Trainer> trainer = GetTrainerAt(int(i))) ids[i] = trainer->wrestlerID();
    return ids;
}
int WrestlerItem::FindTrainerIndex(std::string_view groupID) const
{
    return Trainers.FindIndex([&](const Ptr<Trainer>& trainer) { return trainer && trainer->groupID() == groupID; });
}

// ---- Whom it trains itself

static void AddOwned(List<Ptr<WrestlerItem>>& found, std::string_view id)
{
    // Matches by group, since the stored id names one rung while the owned superstar may stand on
    // another. An id without a row adds nothing.
    Ptr<WrestlerData> row = WrestlerDataManager::Instance().GetData(id);
    if (!row) return;
    for (const Ptr<WrestlerItem>& owned : PlayerInfoScript::Resources().Wrestlers)
        if (owned->Form->GroupID() == row->GroupID()) found.Add(owned);
}
std::string WrestlerItem::TraineeID() const
{
    // The present id of the owned superstar goes before the stored one, which is the answer only
    // while no owned superstar matches.
    Ptr<WrestlerItem> trainee = GetTrainee();
    return trainee ? std::string(trainee->Form->ID) : m_traineeID;
}
Ptr<WrestlerItem> WrestlerItem::GetTrainee() const
{
    List<Ptr<WrestlerItem>> found;
    // The search goes through the player's own superstars, so it makes sense only for one of them.
    // Of several matches the first in the player's list is taken.
    if (IsPlayerOwned && !m_traineeID.empty()) AddOwned(found, m_traineeID);
    return found.empty() ? nullptr : found[0];
}
List<Ptr<WrestlerItem>> WrestlerItem::GetListTrainee() const
{
    List<Ptr<WrestlerItem>> found;
    // Follows the order of traineeIds; two ids of the same group would list the same superstar
    // twice.
    if (IsPlayerOwned)
        for (const std::string& id : traineeIds) AddOwned(found, id);
    return found;
}
void WrestlerItem::ForgetTrainees()
{
    m_traineeID.clear();
    traineeIds.clear();
}
bool WrestlerItem::IsTrainee(const WrestlerItem& wrestler) const
{
    // Looks at the ids alone: neither side has to be owned, and m_traineeID is not asked.
    return traineeIds.Any([&](const std::string& id) {
        Ptr<WrestlerData> row = WrestlerDataManager::Instance().GetData(id);
        return row && row->GroupID() == wrestler.Form->GroupID();
    });
}

// ---- Mentors

// The mentor's place opens for everybody at the same rung: that of the last such place in the men's set.
static int MentorUnlockRung()
{
    const Ptr<EntourageSlotSetData> set = EntourageSlotSetDataManager::Instance().GetData(MiscParams::Instance().EntourageSlotSetIDForMale);
    // Without the set the rung is 0, the lowest, and then the league alone keeps the mentor's
    // place shut.
    if (!set) return 0;
    int rung = 0;
    for (const std::string& id : set->entourageSlots) {
        const Ptr<EntourageSlotData> slot = EntourageSlotDataManager::Instance().GetData(id);
        if (slot && slot->EntourageType == EntourageKind::Mentor)
            rung = WrestlerDataManager::TierRarityToInt(slot->UnlockStar, slot->UnlockTier);
    }
    return rung;
}

bool WrestlerItem::IsUnlockedMentorFeature() const
{
    // Both the superstar's rung and the player's league must be reached; standing exactly on the
    // limit is enough for either.
    if (GetIntRarity() < MentorUnlockRung()) return false;
    const int league = PlayerInfoScript::Resources().GetPlayerLeagueManager()->CurrentLeagueLevel();
    return league >= PlayerLeagueConfigDataManager::Instance().UnlockMentorLeague;
}
Ptr<Trainer> WrestlerItem::GetMentor() const
{
    // The mentor is an entry of Trainers like the others, at the slot that the group gives for his
    // kind.
    return Form->SSGroup() ? GetTrainerAt(Form->SSGroup()->GetTrainerSlotIndex(EntourageKind::Mentor, kUsualTrainerSlots)) : nullptr;
}

// Replacing a mentor breaks his contract, and so does taking one from the entourage that he serves already.
int64_t WrestlerItem::GetCostToSetNewTrainer(const Ptr<WrestlerItem>& selected) const
{
    Ptr<Trainer> mentor = GetMentor();
    Ptr<WrestlerItem> current = mentor ? mentor->wrestler() : nullptr;
    // The two fees add up: a mentor who costs 100 replaced by one without a free slot who costs 50
    // makes 150. With nobody selected only the first fee counts.
    int64_t cost = current && current->Form ? current->Form->ContractBreakCost() : 0;
    if (selected && selected->Form && selected->AvailableESSlot() < 1) cost += selected->Form->ContractBreakCost();
    return cost;
}

EntourageKind WrestlerItem::GetEntourageType() const
{
    // The first row of the group that takes this talent decides, so the order of the rows matters
    // if their ranges overlap.
    const int talent = Talent();
    for (const Ptr<TrainerData>& row : TrainerDataManager::Instance().GetTrainerBuffs(Form->GroupID()))
        if (row->IsForTalent(talent)) return row->entourageType();
    return EntourageKind::Trainer;
}
