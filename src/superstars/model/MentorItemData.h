#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"
#include "superstars/Forward.h"

class TrainerData;

// Of a mentor in a list: mentors the superstar in question, is owned, or could be recruited.
ENUM(MentorState, Current = 0, Available, NotAvailable)

// One mentor in a list.
class MentorItemData {
public:
    MentorItemData(Ptr<WrestlerItem> wrestler, MentorState state, bool canRecruit);
    explicit MentorItemData(Ptr<WrestlerItem> wrestler) : MentorItemData(std::move(wrestler), MentorState::NotAvailable, false) {}

    Ptr<WrestlerItem> wrestler;
    List<Ptr<WrestlerItem>> listTargetSS; // whom it mentors, as of the last update
    Ptr<SSGroupData> wrestlerGroup;
    std::string SectionId;        // mentors that bring the same stand together
    Ptr<TrainerData> trainerData; // none for a superstar that is no mentor
    MentorState mentorState;
    Ptr<CurrencyData> CurrencyBuff; // what it brings more of, if that is a currency
    bool IsSelected = false;
    float TotalMatch = 0, TotalBoost = 0; // in the player's battles
    int FactionMentor = 0;                // members of the faction who have it
    bool canRecruitSS;

    const BuffList& GetBuffList() const { return m_buffs; }
    void UpdateListTargetSS();
    void UpdateCurrentStateForMentor(const WrestlerItem& mentored);
    void UpdateMentorStat(const Value& record);
    bool RecruitByShare() const; // with shards; a poster comes first
    bool IsInUse() const;

private:
    BuffList m_buffs; // for the player's superstars
};

// The collection is sorted by name. To equip one, those who mentor the superstar already come first, then the most talented.
ENUM(MENTOR_SORT, MENTOR_COLLECTION = 0, MENTOR_EQUIP)

struct MentorItemComparer {
    MENTOR_SORT sortType;

    bool operator()(const Ptr<MentorItemData>& a, const Ptr<MentorItemData>& b) const; // a comes before b
};
