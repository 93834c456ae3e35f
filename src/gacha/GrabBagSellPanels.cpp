// GrabBagManager: the rows in which the store offers bags.
#include "gacha/GrabBagManager.h"

#include "engine/scene/Instantiate.h"
#include "gacha/GrabBagInfo.h"
#include "gacha/GrabBagModalScript.h"
#include "store/offers/ActiveOfferInfo.h"
#include "store/screen/PopupRow.h"
#include "store/screen/StoreOfferTile.h"
#include "ui/stack/UIManager.h"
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

bool GrabBagManager::AddGrabBagSellPanelR37(
    OfferCallback process, const Ref<SceneObject>& parent, const List<std::string>& bagIDs, PanelOptions options)
{
    Empty(parent);
    List<Ptr<ActiveOfferInfo>> offers;
    for (const std::string& id : bagIDs)
        if (const Ptr<GrabBag> bag = purchaseableGrabBags.Get(id)) offers.Add(New<ActiveOfferInfo>(GrabBagInfo::OfAvailable(bag)));
    for (const Ptr<StoreRowData>& row : StoreRowData::Combine(offers))
        PopupRow::Add(
            parent, row, process, {.scale = options.scale, .hidesTimer = options.hidesTimer, .hidesLimitCount = options.hidesLimitCount});
    return !offers.empty();
}

bool GrabBagManager::OfferBag(const Ref<SceneObject>& parent, const std::string& bagID)
{
    const auto open = [](const Ptr<ActiveOfferInfo>& offer) {
        const Ref<UIManager> screens = UIManager::Instance();
        if (offer && offer->bagInfo && screens->IsIdle() && !screens->GetScreen<GrabBagModalScript>())
            screens->QueuePush("frontEnd_grabBag", New<ScreenInfo>(ScreenInfo{{"grabbag", offer->bagInfo}}));
    };
    return AddGrabBagSellPanelR37(open, parent, {bagID}, {.scale = 0.8f, .hidesTimer = true, .hidesLimitCount = true});
}
