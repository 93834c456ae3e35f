#include "factions/boss/PlayerBoostData.h"

#include "core/ZQXLocalization.h"
#include "data/FlatTable.h"
#include "data/tables/PlayerBoost_generated.h"

FLAT_TABLE(0, PlayerBoostDataManager, "db_PlayerBoost.bin", PlayerBoostFlatBuffer, ID)

std::string_view PlayerBoostData::BoostID() const { return View(raw->A0()); }
std::string PlayerBoostData::Icon() const { return "UI/R53/Icon/BossAttributes/" + std::string(View(raw->A1())); }

const std::string& PlayerBoostData::Description() const
{
    if (m_description.empty()) m_description = ZQXLocalization::Get(View(raw->A2()));
    return m_description;
}
