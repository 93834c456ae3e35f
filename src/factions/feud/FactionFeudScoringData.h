#pragma once
#include "data/DataManager.h"

// What brings points in a brawl. The rows of one set share its id; a feud names its set.
class FactionFeudScoringData {
public:
    void Populate(const Record& record);
    std::string GetFullDesc(std::string_view value) const; // its text with that value in it, mostly `InValue`

    std::string ID; // of the set
    std::string InValue;
    int OutValue = 0;          // points
    std::string Parameter;     // the name that the server gives to what was done
    int FactionFeudRuleID = 0; // by which the player's device remembers that he has seen it
    bool IsFeature = false;    // new or special
    std::string Desc;          // text key
};

class FactionFeudScoringDataManager : public DataManager<FactionFeudScoringData> {
    TABLE_MANAGER(FactionFeudScoringDataManager)
public:
    List<Ptr<FactionFeudScoringData>> GetDataForScoringId(std::string_view scoringId) const;
    Ptr<FactionFeudScoringData> GetDataByParam(std::string_view param, std::string_view scoringId) const; // none for what doesn't score
};
