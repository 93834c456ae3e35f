#include "factions/invasion/map/InvasionMapElementCityBase_R28.h"

#include "app/profile/PlayerInfoScript.h"
#include "core/EngineUtils.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/invasion/InvasionMapData_R28.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(InvasionMapElementCityBase_R28)
{
    OPTIONAL_FIELDS(CityName, CityPointBonus, CityTotalTalent, CityNodeCount, CityPointMultiple, CityHealthValue, CityPoint)
    OPTIONAL_FIELDS(CityPointMultipleValue, fgCityHealth)
}

void InvasionMapElementCityBase_R28::SetCity(const Ptr<InvasionElementData_R28>& city, const Ptr<InvasionMapLayoutData_R28>& layout)
{
    invasionElementData_R28 = city;
    invasionMapLayoutData_R28 = layout;
    invasionCityLayoutData_R28 = layout ? layout->InvasionCityLayoutData() : nullptr;
}

void InvasionMapElementCityBase_R28::UpdateAllData()
{
    if (!invasionElementData_R28 || !invasionMapLayoutData_R28) return;
    const InvasionElementData_R28& city = *invasionElementData_R28;
    Write(CityName, ZQXLocalization::Get(invasionMapLayoutData_R28->CityName));
    Write(CityPointBonus, Grouped(city.taken_count));
    UpdateCityHealth();
    if (CityTotalTalent) Write(CityTotalTalent, EngineUtils::FormatTruncateLargeNum(city.TotalTalent()));
    UpdateCityPoint();
    const int multiplier = invasionMapLayoutData_R28->MultiplierImageID;
    Write(CityPointMultiple, multiplier == 1 ? "1" : multiplier == 2 ? "3" : ZQXLocalization::Get("!!INVASION_MULTIPLIER_BONUS_NONE"));
}

void InvasionMapElementCityBase_R28::UpdateCityHealth()
{
    if (!invasionElementData_R28) return;
    const int left = invasionElementData_R28->remainSlotCount, all = invasionElementData_R28->totalSlotCount;
    const std::string text = std::to_string(left) + "/" + std::to_string(all);
    Write(CityNodeCount, text);
    Write(CityHealthValue, text);
    if (fgCityHealth) fgCityHealth->SetFillAmount(all > 0 ? float(left) / float(all) : 0);
}

// What the city brings, and what it would bring the player's team.
void InvasionMapElementCityBase_R28::UpdateCityPoint()
{
    const int points = invasionMapLayoutData_R28->CityPoint;
    const InvasionElementData_R28& city = *invasionElementData_R28;
    const Ptr<InvasionMapData_R28>& map = PlayerInfoScript::Instance()->invasionMapData_R28;
    const Ptr<InvasionTeamData_R28> own = map ? map->ListInvasionTeamData_R28.Get(1) : nullptr;
    const bool bringsMore = own && own->MultipleValue > 1 && !city.owner_team_id.empty() && !city.IsDefenseTeam();
    Write(CityPoint, Grouped(points) + (bringsMore && CityPointMultipleValue ? " >>" : ""));
    Write(CityPointMultipleValue, bringsMore ? Grouped(own->MultipleValue * points) : "");
}
