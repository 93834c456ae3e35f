#pragma once
#include "data/DataManager.h"

// Clips that women's models play in a way of their own. The lists of all rows count together.
class FemaleAnimData {
public:
    std::string ID; // of the group
    List<std::string> AbilityAnims, EntranceAnims, OffsetFaceAnims, RingAnims;
    bool FemaleWithClothes = false;
    void Populate(const Record& record);
};
class FemaleAnimDataManager : public DataManager<FemaleAnimData> {
    TABLE_MANAGER(FemaleAnimDataManager)
public:
    List<std::string> GetAbilityAnimsList() const { return Joined(&FemaleAnimData::AbilityAnims); }
    List<std::string> GetEntranceAnimsList() const { return Joined(&FemaleAnimData::EntranceAnims); }
    List<std::string> GetOffsetFaceAnimsList() const { return Joined(&FemaleAnimData::OffsetFaceAnims); }
    List<std::string> GetRingAnimsList() const { return Joined(&FemaleAnimData::RingAnims); }
    List<std::string> GetFemaleWithClothes() const; // ids of groups

private:
    List<std::string> Joined(List<std::string> FemaleAnimData::* column) const;
};
