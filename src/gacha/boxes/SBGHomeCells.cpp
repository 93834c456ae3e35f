/*
 * Fills the recycled cells of a social box's list from its rows. The scroller hands a row to the
 * virtual SetData, where each kind of cell first lets the base class remember it and then casts it
 * to its own row type. The top area and the tier bar pass the work on to a controller, while a row
 * of prizes fills its tiles itself. A refresh runs the same path again with the remembered row.
 */
#include "gacha/boxes/SBGHomeCells.h"

#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "gacha/boxes/SBGHomeData.h"
#include "gacha/boxes/SBGMainController.h"
#include "gacha/boxes/SBGMainTopAreaController.h"
#include "gacha/boxes/SBGRewardTileScript.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"

DESCRIBE(CellViewSBGHome) {}
DESCRIBE(CellViewTopMainArea) { FIELDS(sbgTopMainController) }
DESCRIBE(CellViewTierData) { FIELDS(sectionController) }
DESCRIBE(SBGRewardSection)
{
    FIELDS(sectionTitle, boostText, sectionBG, sectionBgSprites)
    OPTIONAL_FIELDS(topBarGlow)
}
DESCRIBE(CellViewSBGGroupRewards)
{
    FIELDS(listReward, sectionBG, sectionBgSprites)
    OPTIONAL_FIELDS(botBarGlow)
}

static void ShowGround(const Ref<Image>& ground, const List<Ptr<Sprite>>& sprites, int tier)
{
    // Tiers count from 1 and places from 0. With three sprites, tier 2 takes place 1 and tier 5
    // takes the last, place 2. The check for an empty list must come first, as clamp needs an
    // upper bound of at least 1.
    if (ground && !sprites.empty()) ground->SetSprite(sprites[size_t(std::clamp(tier, 1, sprites.Count()) - 1)]);
}

void CellViewSBGHome::RefreshCellView()
{
    if (_data) SetData(_data);
}

void CellViewTopMainArea::SetData(const Ptr<SBGHomeData>& row)
{
    CellViewSBGHome::SetData(row);
    // The cast result is used unchecked, so the cell must get a top row. GetCellView sees to that
    // by choosing the prefab from the row's type.
    _sbgTopMainData = As<SBGMainTopAreaData>(row);
    sbgTopMainController->sbgMain = _sbgTopMainData->sbgMain;
    sbgTopMainController->Populate();
}

void CellViewTierData::SetData(const Ptr<SBGHomeData>& row)
{
    CellViewSBGHome::SetData(row);
    _sbgTierData = As<SBGTierData>(row);
    sectionController->Populate(*_sbgTierData);
}

void SBGRewardSection::Populate(const SBGTierData& tier)
{
    ShowGround(sectionBG, sectionBgSprites, tier.tierIndex);
    // The number includes prizes that are still locked.
    const std::string left = " (" + ZQXLocalization::Fill("!!R32_SBG_REWARDS_LEFT", tier.RemainingCountOnGrid()) + ")";
    Write(sectionTitle, TFUtils::SBGApplyTierColorToString(tier.sectionTitle, tier.tierIndex));
    Write(boostText, TFUtils::SBGApplyTierColorToString(left, tier.tierIndex));
    // Bars are numbered anew after filtering and sorting, so the glow stays with the topmost bar
    // shown.
    Switch(topBarGlow, tier.groupIndex == 0);
}

void CellViewSBGGroupRewards::SetData(const Ptr<SBGHomeData>& row)
{
    CellViewSBGHome::SetData(row);
    _sbgTierItemsBlockData = As<SBGTierItemsBlockData>(row);
    const SBGTierItemsBlockData& block = *_sbgTierItemsBlockData;
    ShowGround(sectionBG, sectionBgSprites, block.tierIndex);
    // Only the first row of a tier shows the ground.
    Switch(sectionBG, block.groupIndex == 0);
    Switch(botBarGlow, block.isLastGroupReward);
    for (int place = 0; place < listReward.Count(); place++) {
        const Ref<SBGRewardTileScript>& tile = listReward[size_t(place)];
        // A recycled cell may have shown a fuller row before, so tiles without a prize must be
        // switched off. A row of two prizes leaves places 0 and 1 on. The two lists of the block
        // run in parallel and must have the same length.
        Switch(tile, place < block.rewards.Count());
        if (place < block.rewards.Count()) tile->Populate(block.rewards[size_t(place)], block.rewardsData[size_t(place)]);
    }
}
