// GrabBagManager: the rows in which the store offers bags.
#include "gacha/GrabBagManager.h"

#include "engine/scene/Instantiate.h"
#include "gacha/GrabBagInfo.h"
#include "store/offers/ActiveOfferInfo.h"
#include "store/screen/StoreOfferTile.h"
#include "store/screen/StoreOfferTileR37.h"
#include "store/screen/StoreRowBanner.h"
#include "store/screen/StoreRowCombo.h"
#include "store/screen/StoreRowData.h"
#include "ui/stack/UITemplates.h"
#include "ui/TemplateParts.h"

Ref<SceneObject> GrabBagManager::AddGrabBagSellPanel(OfferCallback process, const Ref<SceneObject>& parent,
    const Ref<SceneObject>& tileTemplate, std::string_view bagID, Ref<StoreOfferTile> tile)
{
    const Ptr<GrabBag> bag = purchaseableGrabBags.Get(bagID);
    if (!bag) return nullptr;
    Ref<SceneObject> panel;
    if (!tile) {
        Empty(parent);
        panel = Instantiate(tileTemplate, parent);
        tile = parent->GetComponentBelow<StoreOfferTile>(Inactive::Include);
    }
    if (tile) {
        tile->SetupGrabBag(std::move(process), 0, GrabBagInfo::OfAvailable(bag));
        tile->HideLimitCount();
        panel = &tile->GetObject();
    }
    parent->SetActive(true);
    return panel;
}

static void FillRow(SceneObject& object, const Ptr<StoreRowData>& row, const GrabBagManager::OfferCallback& process,
    const GrabBagManager::PanelOptions& options)
{
    const auto hideWhatIsUnwanted = [&](auto& widget) {
        if (options.hidesTimer) widget.HideTimer();
        if (options.hidesLimitCount) widget.HideLimitCount();
    };
    const CombinationType kind = row->offerInfo->CombinType;
    if (kind == CombinationType::Banner || kind == CombinationType::BigBanner) {
        StoreOfferTileR37& tile = *object.GetComponentBelow<StoreOfferTileR37>(Inactive::Include);
        tile.Populate(row, process, {.isFromStore = false});
        object.GetComponentBelow<StoreRowBanner>(Inactive::Include)->SetSmallSize(options.scale);
        hideWhatIsUnwanted(tile);
    } else {
        StoreRowCombo& combo = *object.GetComponentBelow<StoreRowCombo>(Inactive::Include);
        combo.Populate(row, process, {.fillsEmpty = true, .isFromStore = false});
        combo.SetSmallSize(options.scale);
        hideWhatIsUnwanted(combo);
    }
}

bool GrabBagManager::AddGrabBagSellPanelR37(
    OfferCallback process, const Ref<SceneObject>& parent, const List<std::string>& bagIDs, PanelOptions options)
{
    Empty(parent);
    List<Ptr<ActiveOfferInfo>> offers;
    for (const std::string& id : bagIDs)
        if (const Ptr<GrabBag> bag = purchaseableGrabBags.Get(id)) offers.Add(New<ActiveOfferInfo>(GrabBagInfo::OfAvailable(bag)));
    for (const Ptr<StoreRowData>& row : StoreRowData::Combine(offers))
        if (const Ref<SceneObject> rowTemplate = UITemplates::GetPrefab(row->offerInfo->GetStoreTileTemplateName()))
            FillRow(*Instantiate(rowTemplate, parent), row, process, options);
    return !offers.empty();
}
