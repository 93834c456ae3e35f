#pragma once
#include "engine/core/Callback.h"
#include "engine/scene/Component.h"
#include "store/OfferLayoutData.h"

class GrabBagInfo;

// Something that the store offers now.
class ActiveOfferInfo {
public:
    explicit ActiveOfferInfo(Ptr<GrabBagInfo> bag);
    std::string GetStoreTileTemplateName() const;

    Ptr<GrabBagInfo> grabBag;
    CombinationType combination = CombinationType::Banner;
};

// One row of the store.
class StoreRowData {
public:
    explicit StoreRowData(Ptr<ActiveOfferInfo> lead) : offerInfo(std::move(lead)) {}
    void UpdateOfferInfoList(Ptr<ActiveOfferInfo> member) { offersInfoForFakeCombo.Add(std::move(member)); }

    Ptr<ActiveOfferInfo> offerInfo;
    List<Ptr<ActiveOfferInfo>> offersInfoForFakeCombo; // all that share it; empty for one alone
};

using StoreOfferCallback = Callback<const Ptr<ActiveOfferInfo>&>; // the player wants this one
struct StoreRowOptions {
    bool fillsEmpty = false;
    bool isFromStore = true;
};

class StoreOfferTile : public Component {
    COMPONENT(StoreOfferTile, Component)
public:
    void SetupGrabBag(StoreOfferCallback process, int index, const Ptr<GrabBagInfo>& bag);
    void HideLimitCount();
};

class StoreOfferTileR37 : public Component {
    COMPONENT(StoreOfferTileR37, Component)
public:
    void Populate(const Ptr<StoreRowData>& row, StoreOfferCallback process, StoreRowOptions options);
    void HideTimer();
    void HideLimitCount();
};

class StoreRowBanner : public Component {
    COMPONENT(StoreRowBanner, Component)
public:
    void SetSmallSize(float scale);
};

class StoreRowCombo : public Component {
    COMPONENT(StoreRowCombo, Component)
public:
    void Populate(const Ptr<StoreRowData>& row, StoreOfferCallback process, StoreRowOptions options);
    void SetSmallSize(float scale);
    void HideTimer();
    void HideLimitCount();
};
