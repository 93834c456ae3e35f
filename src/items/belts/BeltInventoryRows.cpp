#include "items/belts/BeltInventoryRows.h"

#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltItemDisplayController_R39.h"
#include "items/belts/BeltRarityData.h"
#include "ui/TemplateParts.h"

DESCRIBE(CellViewBeltRaritySection)
{
    TEMPLATE("Prefabs/Belts/Section");
    FIELDS(lbSectionTitle, objCollapseIcon)
    BUTTONS(ChangeCollapseState)
}

DESCRIBE(CellViewBeltGroupInventory)
{
    TEMPLATE("Prefabs/Belts/Row");
    FIELDS(beltItemCtl, beltBGGlow)
}

void CellViewBeltRaritySection::Populate(const Ptr<BeltRaritySectionData>& row)
{
    _beltRaritySectionData = row;
    const Ptr<BeltRarityData> rarity = row ? BeltRarityDataManager_R39::Instance().GetData(row->rarity) : nullptr;
    if (!rarity) return;
    Write(lbSectionTitle, ZQXLocalization::Fill("!!R39_BELT_INVENTORY_BELT_SECTION_TITLE", rarity->Name(), row->quantity));
    for (size_t i = 0; i < objCollapseIcon.size(); ++i) Switch(objCollapseIcon[i], row->isCollapsed == (i == 0));
}

void CellViewBeltRaritySection::ChangeCollapseState()
{
    if (_beltRaritySectionData) _beltRaritySectionData->changeCollapseStateCallback(_beltRaritySectionData->rarity);
}

void CellViewBeltGroupInventory::Populate(const Ptr<BeltItemsScrollerData>& row)
{
    if (!row) return;
    for (size_t i = 0; i < beltItemCtl.size(); ++i) {
        const Ref<BeltItemDisplayController_R39>& tile = beltItemCtl[i];
        Switch(tile, i < row->belts.size());
        if (i >= row->belts.size()) continue;
        const BeltItemsScrollerData::Belt& belt = row->belts[i];
        tile->Populate(
            belt.item, [callback = row->callback, item = belt.item] { callback(item); }, "", BeltDisplayType::Unknown, row->forWhom);
        if (i < beltBGGlow.size()) Switch(beltBGGlow[i], belt.isSelected);
    }
}
