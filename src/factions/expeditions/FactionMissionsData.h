#pragma once
#include "data/DataManager.h"

// An outing on which a faction's superstars can go.
class FactionMissionsData {
public:
    ENUM_IN_CLASS(MissionRarityType, Common = 0, Rare, Epic, Legendary)
    ENUM_IN_CLASS(MissionTypeType, TierUp = 0, Money, Training, Merch, Recruitment, Party, LTEvent, Tutorial)
    void Populate(const Record& record);
    std::string MissionName() const { return "!!FACTION_MISSION_NAME_ID_" + ID; }
    std::string Description() const { return "!!FACTION_MISSION_DESC_ID_" + ID; }
    std::string iconTexture() const; // a path

    static Ptr<FactionMissionsData> Find(int id);

    std::string ID, Icon, gate;
    MissionRarityType MissionRarity = MissionRarityType::Common;
    MissionTypeType MissionType = MissionTypeType::Money;
    int LaunchRequirement = 0;                // members who have to join
    int PreparationTime = 0, JourneyTime = 0; // seconds
    int FactionXP = 0;
    int upTier = 0; // to which a mission of the kind TierUp leads
};

class FactionMissionsDataManager : public DataManager<FactionMissionsData> {
    TABLE_MANAGER(FactionMissionsDataManager)
public:
    List<Ptr<FactionMissionsData>> GetMissionsByType(FactionMissionsData::MissionTypeType type) const;
    Ptr<FactionMissionsData> GetTutorialMissionData() const; // may be none
};
