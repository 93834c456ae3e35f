#include "store/vip/VipPointVipUpTimePanelController_r25.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(VipPointVipUpTimePanelController_r25)
{
    FIELDS(VipPointPanel, VipUptimePanel, VipPointText, UptimeText)
    OPTIONAL_FIELDS(VipUptimeIcon)
}

std::string VipPointVipUpTimePanelController_r25::PointsText(int points, int bonusPercent)
{
    const int boosted = points + points * bonusPercent / 100;
    return boosted > points ? "<color=@mint>" + Grouped(boosted) + "</color>" : Grouped(points);
}

void VipPointVipUpTimePanelController_r25::Populate(int points, int bonusPercent, int uptime)
{
    Switch(VipPointPanel, points > 0);
    Switch(VipUptimePanel, uptime > 0);
    Write(VipPointText, PointsText(points, bonusPercent));
    if (uptime <= 0) return;
    if (VipUptimeIcon) ZQXResourceManager::LoadOnDemandLooseTextureToImage(VipUptimeIconODL, VipUptimeIcon);
    Write(UptimeText, PlayerInfoScript::BuildSeasonDaysString(uptime));
}
