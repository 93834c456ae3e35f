#pragma once
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"
#include "gacha/boxes/SBGEventData.h"

// A social box as the list of running ones tells of it.
class SBGDataResponse : public Shared {
public:
    void LoadFromDict(const Value& record);
    void LoadDetailFromDict(const Value& box); // the answer to a question about its badge alone
    void PopulateDataForFactionSBG(const std::string& channel);

    bool IsActive() const; // now
    bool isNew() const;    // the player has not been there since it began
    void SaveLastVisit() const;
    std::string RemainTimeString() const;

    std::string ID;
    uint32_t StartTimestamp = 0, EndTimestamp = 0; // Unix seconds
    uint32_t claimSBGLevelUpReward = 0;            // bonuses that wait for the player
    Ptr<SBGEventData> sbgEventData;                // none when the tables do not know it
    int hcCost = 0, ltcCost = 0;                   // of one pull
    std::string pubnubChannel;                     // on which a box of factions tells of its levels
    int sbgLevel = 1;
};
