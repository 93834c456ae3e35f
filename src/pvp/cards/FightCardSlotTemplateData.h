#pragma once
#include "data/DataManager.h"
#include "superstars/Enums.h"
#include "superstars/Forward.h"

// Whom one slot of a line-up accepts.
class FightCardSlotRequirement {
public:
    std::string SuperStarID; // may be empty
    List<std::string> EraGroupIDs;
    GenderType Gender = GenderType::Male;

    static constexpr int kWorthOfASuperstar = 4; // asking for one superstar counts like asking for so many groups
    int numRequirements() const { return SuperStarID.empty() ? EraGroupIDs.Count() : kWorthOfASuperstar; } // how hard it is to fill
    bool DoesWrestlerMeetRequirements(const WrestlerItem& wrestler) const;
};

// A row of slots in the line-up of a fight card or feud, and the boosts for those who fill them.
class FightCardSlotTemplateData {
public:
    std::string ID, Title;
    int Tier = 1;
    int Slots = 0;
    List<std::string> BonusIDs;
    List<FightCardSlotRequirement> SlotReqs;
    void Populate(const Record& record);

    // Those of the row in which a superstar stands; the line-up runs through the rows in order.
    static List<std::string> GetBonusIDs(
        const List<Ptr<FightCardSlotTemplateData>>& rows, const List<Ptr<WrestlerItem>>& lineup, const WrestlerItem& wrestler);
};
class FightCardSlotTemplateDataManager : public DataManager<FightCardSlotTemplateData> {
    TABLE_MANAGER(FightCardSlotTemplateDataManager)
protected:
    void ReadRecord(const Record& record) override;
};
