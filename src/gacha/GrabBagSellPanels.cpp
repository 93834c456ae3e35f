// GrabBagManager: the rows in which the store offers bags.
#include "gacha/GrabBagManager.h"

#include "gacha/GrabBagInfo.h"
#include "gacha/GrabBagModalScript.h"
#include "store/offers/ActiveOfferInfo.h"
#include "store/screen/PopupRow.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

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
