#include "factions/boss/BossBreakerItem.h"
#include "data/FlatTable.h"
#include "data/tables/BossBreaker_generated.h"
#include "engine/core/NotBuilt.h"

FLAT_TABLE(0, BossBreakerDataManager, "db_BossBreaker.bin", BossBreakerFlatBuffer, ID)

static bool IsFirstLevelFree(const BossBreakerFlatBufferDataRaw& row)
{
    const auto* costs = row.E();
    const auto* requirements = row.F();
    const bool costsNothing = costs && costs->size() > 0 && costs->Get(0) == 0;
    const bool asksForNothing = !requirements || requirements->size() == 0 || requirements->Get(0)->G1() == 0;
    return costsNothing && asksForNothing;
}

SuperstarStyleType BossBreakerData::subclassType() const { return SuperstarStyleType(raw->A()); }
std::string BossBreakerData::icon() const
{
    NOT_BUILT();
    return {};
}
BossBreakerItem::BossBreakerItem(Ptr<BossBreakerData> row, int level, bool unlocked)
    : Form(std::move(row)), Level(level), IsUnlocked(unlocked)
{
    if (!Form) {
        Level = 0;
        IsUnlocked = false;
    } else if (!IsUnlocked && Level == 0 && IsFirstLevelFree(*Form->raw)) {
        UpdateLevel(1);
    }
}
