#include "battle/fight/FemaleAnimData.h"

TABLE(FemaleAnimDataManager, "db_FemaleAnim.json", TableFormat::OldJson)
COLUMNS(FemaleAnimData)
{
    COLUMN("SSGroupID", ID)
    COLUMN("AbilityAnims", AbilityAnims)
    COLUMN("EntranceAnims", EntranceAnims)
    COLUMN("OffsetFaceAnims", OffsetFaceAnims)
    COLUMN("RingAnims", RingAnims)
    COLUMN("FemaleWithClothes", FemaleWithClothes)
}

List<std::string> FemaleAnimDataManager::Joined(List<std::string> FemaleAnimData::* column) const
{
    List<std::string> all;
    for (int i = 0; i < GetDataCount(); i++) all.AddAll((*GetData(i)).*column);
    return all;
}

List<std::string> FemaleAnimDataManager::GetFemaleWithClothes() const
{
    List<std::string> ids;
    for (int i = 0; i < GetDataCount(); i++)
        if (GetData(i)->FemaleWithClothes) ids.Add(GetData(i)->ID);
    return ids;
}
