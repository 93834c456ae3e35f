#include "superstars/TrainerData.h"
#include "data/FlatTable.h"
#include "data/tables/Trainer_generated.h"

FLAT_TABLE(54, TrainerDataManager, "db_Trainer.bin", TrainerFlatBuffer, ID)

int TrainerData::minTalentScore() const
{
    NOT_BUILT();
    return 0;
}
int TrainerData::maxTalentScore() const
{
    NOT_BUILT();
    return 0;
}
EntourageKind TrainerData::entourageType() const { return EntourageKind(raw->Et()); }
const List<Ptr<TrainerData>>& TrainerDataManager::GetTrainerBuffs(std::string_view groupID)
{
    NOT_BUILT();
    static const List<Ptr<TrainerData>> none;
    return none;
}
int TrainerDataManager::GetRequiredTrainerCountForMatch(std::string_view requirement)
{
    NOT_BUILT();
    return -1;
}
