#include "store/screen/StoreRowCombo.h"

#include "engine/core/Sort.h"
#include "engine/scene/Instantiate.h"
#include "store/screen/SmallRow.h"
#include "store/screen/StoreMain.h"
#include "store/screen/StoreOfferTileR37.h"
#include "ui/TemplateParts.h"

DESCRIBE(StoreRowCombo) { FIELDS(storeTileTemplate, layoutParent, numOfferOfCombo) }

static List<Ptr<ActiveOfferInfo>> OffersOf(const StoreRowData& row)
{
    if (row.offerInfo->CombinType == CombinationType::Combo && row.offerInfo->offerData && StoreMain::HasInstance())
        return StoreMain::Instance()->GetOfferListOffComboOrNested(row.offerInfo, false);
    return row.offersInfoForFakeCombo.empty() ? List<Ptr<ActiveOfferInfo>>{row.offerInfo} : row.offersInfoForFakeCombo;
}

void StoreRowCombo::Populate(const Ptr<StoreRowData>& row, StoreOfferCallback process, StoreRowOptions options)
{
    List<Ptr<ActiveOfferInfo>> offers = OffersOf(*row);
    StableSort(offers, [](const Ptr<ActiveOfferInfo>& a, const Ptr<ActiveOfferInfo>& b) { return a->weight > b->weight; });
    while (m_tiles.Count() < numOfferOfCombo)
        m_tiles.Add(Instantiate(storeTileTemplate, layoutParent)->GetComponentBelow<StoreOfferTileR37>(Inactive::Include));
    for (int i = 0; i < m_tiles.Count(); ++i) {
        const Ptr<ActiveOfferInfo> offer = i < offers.Count() ? offers[size_t(i)] : nullptr;
        Switch(m_tiles[size_t(i)], offer || options.fillsEmpty);
        m_tiles[size_t(i)]->Populate(offer, process, options.isFromStore);
    }
}

Ref<StoreOfferTileR37> StoreRowCombo::IsMatch(std::string_view id) const
{
    return m_tiles.Find([&](const Ref<StoreOfferTileR37>& tile) { return tile->offerInfo && tile->offerInfo->IsMatch(id); });
}

void StoreRowCombo::SetSmallSize(float scale) { ShrinkRow(GetObject(), layoutParent, scale); }
void StoreRowCombo::HideTimer()
{
    for (const Ref<StoreOfferTileR37>& tile : m_tiles) tile->HideTimer();
}
void StoreRowCombo::HideLimitCount()
{
    for (const Ref<StoreOfferTileR37>& tile : m_tiles) tile->HideLimitCount();
}
