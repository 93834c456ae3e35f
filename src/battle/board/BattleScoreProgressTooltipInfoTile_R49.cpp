#include "battle/board/BattleScoreProgressTooltipInfoTile_R49.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/EngineExtensions.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/TemplateParts.h"

DESCRIBE(BattleScoreProgressTooltipInfoTile_R49)
{
    FIELDS(starGO, starLayoutGO, deviderGO, numberTxt)
    OPTIONAL_FIELDS(titleTxt, icon)
}

void BattleScoreProgressTooltipInfoTile_R49::Populate(
    int stars, const std::string& title, const std::string& points, const std::string& iconPath, bool isLast)
{
    Switch(titleTxt, stars < 0);
    Write(titleTxt, title);
    for (int i = 0; i < stars && starGO && starLayoutGO; ++i) EngineExtensions::InstantiateAsChild(starLayoutGO, starGO)->SetActive(true);
    Write(numberTxt, ZQXLocalization::Fill("!!R49_POINTS", points));
    Switch(icon, !iconPath.empty());
    if (icon && !iconPath.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(iconPath, icon);
    Switch(deviderGO, !isLast);
}
