#include "items/belts/plates/BuffRuneLevelUpDescData.h"
#include "core/ZQXLocalization.h"

TABLE(BuffRuneLevelUpDescDataManager_R39, "db_BuffRuneLevelUpDesc.json", TableFormat::Csv)
COLUMNS(BuffRuneLevelUpDescData)
{
    COLUMN("ID", ID)
    COLUMN("PercMin", PercMin)
    COLUMN("PercMax", PercMax)
    COLUMN("Desc", m_desc)
}

std::string BuffRuneLevelUpDescData::Desc() const { return ZQXLocalization::Get(m_desc); }

std::string BuffRuneLevelUpDescDataManager_R39::GetDesc(float percent)
{
    const Ptr<Row> range = Instance().Find([&](const Row& row) { return row.IsInRange(percent); });
    return range ? range->Desc() : "";
}
