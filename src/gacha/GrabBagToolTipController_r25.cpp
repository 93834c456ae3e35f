#include "gacha/GrabBagToolTipController_r25.h"

#include "core/ZQXLocalization.h"
#include "data/RarityTierData.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Text.h"
#include "gacha/GrabBagData.h"
#include "ui/TemplateParts.h"
#include "ui/text/Percent.h"

DESCRIBE(GrabBagToolTipController_r25) { FIELDS(toolTipContainer, toolTipInfo_Tile_Prefab) }
DESCRIBE(ToolTipInfoController_r25) { FIELDS(toolTipContainer, toolTipInfo_Tile_Prefab) }
DESCRIBE(ToolTipInfoTileController_r25) { FIELDS(leftItemText, rightItemText, horizontalLine) }
DESCRIBE(GrabBagToolTipTile_r25) { FIELDS(LeftItemText, RightItemText) }

static void AddLines(const List<ToolTipItem>& rates, const Ref<SceneObject>& container, const Ref<SceneObject>& line)
{
    for (int i = 0; i < rates.Count(); i++)
        Instantiate(line, container)->GetComponent<ToolTipInfoTileController_r25>()->Populate(rates[size_t(i)], i + 1 == rates.Count());
}

void GrabBagToolTipController_r25::Populate(const List<ToolTipItem>& rates)
{
    Empty(toolTipContainer);
    AddLines(rates, toolTipContainer, toolTipInfo_Tile_Prefab);
}

void ToolTipInfoController_r25::Populate(const List<ToolTipItem>& rates) { AddLines(rates, toolTipContainer, toolTipInfo_Tile_Prefab); }

void ToolTipInfoTileController_r25::Populate(const ToolTipItem& rate, bool isLast)
{
    Write(leftItemText, ZQXLocalization::Get(rate.Desc));
    Write(rightItemText, rate.Value + PercentSign());
    Switch(horizontalLine, !isLast);
}

void ToolTipInfoTileController_r25::Populate(const ToolTipItem* left, const ToolTipItem* right, bool isLast)
{
    for (const auto& [label, rate] : {std::pair{leftItemText, left}, {rightItemText, right}}) {
        Switch(label, rate != nullptr);
        if (rate)
            Write(label, ZQXLocalization::Fill("!!GACHA_ODDS_SURFACING_GACHA_TOOLTIP", rate->Value, ZQXLocalization::Get(rate->Desc)));
    }
    Switch(horizontalLine, !isLast);
}

void GrabBagToolTipTile_r25::Populate(const GrabBagRarity& rarity)
{
    if (!rarity.RarityData) return;
    Write(LeftItemText, ZQXLocalization::Get(rarity.RarityData->Name));
    Write(RightItemText, ZQXLocalization::Get(rarity.RarityData->Description));
}
