#include "items/belts/BeltInventoryRows.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltItemDisplayController_R39.h"
#include "items/belts/BeltRarityData.h"
#include "items/belts/BeltRuneBadge_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/BeltScreens.h"
#include "items/belts/CollapseButton_R39.h"
#include "items/belts/TitlesTabController.h"
#include "ui/TemplateParts.h"

DESCRIBE(CellViewBeltInventoryScroller) {}
DESCRIBE(CellViewBeltRaritySection)
{
    TEMPLATE("Prefabs/Belts/Section");
    FIELDS(lbSectionTitle, objCollapseIcon)
    BUTTONS(ChangeCollapseState)
}
DESCRIBE(CellViewBeltGroupInventory)
{
    TEMPLATE("Prefabs/Belts/Row");
    FIELDS(beltItemCtl)
}
DESCRIBE(BeltInventoryScrollerItemController_R39)
{
    FIELDS(beltItemDisplay, beltBGGlow)
    OPTIONAL_FIELDS(massSellTick, objNewBadge, mBadgeBeltIndividual)
}

// ---- Headings

void CellViewBeltRaritySection::SetData(const Ptr<BeltInventoryScrollerData>& data)
{
    CellViewBeltInventoryScroller::SetData(data);
    _beltRaritySectionData = As<BeltRaritySectionData>(data);
    Populate();
}

void CellViewBeltRaritySection::Populate()
{
    const Ptr<BeltRaritySectionData>& row = _beltRaritySectionData;
    const Ptr<BeltRarityData> rarity = row ? BeltRarityDataManager_R39::Instance().GetData(row->rarity) : nullptr;
    if (!rarity) return;
    Write(lbSectionTitle, ZQXLocalization::Fill("!!R39_BELT_INVENTORY_BELT_SECTION_TITLE", rarity->Name(), row->quantity));
    objCollapseIcon->UpdateButtonUi(row->isCollapsed);
}

void CellViewBeltRaritySection::ChangeCollapseState()
{
    if (_beltRaritySectionData) _beltRaritySectionData->changeCollapseStateCallback(_beltRaritySectionData->rarity);
}

// ---- Belts

void CellViewBeltGroupInventory::SetData(const Ptr<BeltInventoryScrollerData>& data)
{
    CellViewBeltInventoryScroller::SetData(data);
    _beltGroupItemData = As<BeltItemsScrollerData>(data);
    Populate();
}

void CellViewBeltGroupInventory::Populate()
{
    const Ptr<BeltItemsScrollerData>& row = _beltGroupItemData;
    if (!row) return;
    for (size_t i = 0; i < beltItemCtl.size(); ++i) {
        Switch(beltItemCtl[i], i < row->beltItems.size());
        if (i >= row->beltItems.size()) continue;
        beltItemCtl[i]->callBack = row->callback;
        beltItemCtl[i]->Populate(row->beltItems[i], row->m_BeltItemsBadgeCache[i], row->titlesTabController);
    }
}

using Item = BeltInventoryScrollerItemController_R39;

void BeltInventoryScrollerItemController_R39::Populate(
    const Ptr<BeltItem_R39>& belt, const Ptr<WrestlerItem>& forWhom, bool isChosen, bool isMassSell)
{
    beltItemR39 = belt;
    Switch(beltBGGlow, isChosen);
    Switch(massSellTick, isChosen && isMassSell);
    beltItemDisplay->Populate(belt, Bind(this, &Item::OnBeltSelected), "", BeltDisplayType::Unknown, forWhom);
    Switch(mBadgeBeltIndividual, BeltRuneBadge_R39::ShouldShow(BeltRuneBadge_R39::Location::BeltIndividual, {belt->ID}));
}

void BeltInventoryScrollerItemController_R39::Populate(const Ptr<BeltItem_R39>& belt, bool hasBadge, const Ref<TitlesTabController>& owner)
{
    m_owner = owner;
    const Ptr<WrestlerItem> wearer = owner->IsMassSell ? nullptr : owner->currentWrestler; // what is sold needn't fit him
    Populate(belt, wearer, owner->listBeltSelected.Contains(belt->ID), owner->IsMassSell);
    Switch(objNewBadge, hasBadge);
}

void BeltInventoryScrollerItemController_R39::OnBeltSelected()
{
    const Ref<Item> self = this;
    if (const auto tapped = callBack) tapped(self);
    if (!self || !mBadgeBeltIndividual || !mBadgeBeltIndividual->IsActive()) return;
    Switch(mBadgeBeltIndividual, false);
    BeltRuneBadge_R39::OnViewItem(BeltRuneBadge_R39::BadgeType::Belt, beltItemR39->ID);
}

void BeltInventoryScrollerItemController_R39::OnFrame()
{
    if (!m_owner || !beltItemR39 || m_owner->BeltSeenCheck(beltItemR39)) return;
    if (IsInView(GetObject(), m_owner->scroller->GetObject().GetRectTransform())) m_owner->SetBeltSeen(beltItemR39);
}
