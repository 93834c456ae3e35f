#include "factions/BossBreakerItem.h"
#include "data/FlatTable.h"
#include "data/tables/BossBreaker_generated.h"

FLAT_TABLE(0, BossBreakerDataManager, "db_BossBreaker.bin", BossBreakerFlatBuffer, ID)

SuperstarStyleType BossBreakerData::subclassType() const
{
    NOT_BUILT();
    return SuperstarStyleType::None;
}
std::string BossBreakerData::icon() const
{
    NOT_BUILT();
    return {};
}
BossBreakerItem::BossBreakerItem(Ptr<BossBreakerData> row, int level, bool unlocked)
    : Form(std::move(row)), Level(level), IsUnlocked(unlocked)
{
    NOT_BUILT();
}
