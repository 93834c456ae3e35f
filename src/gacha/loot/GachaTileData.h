#pragma once
#include "engine/core/Event.h"
#include "ui/lists/MultiViewScrollerController.h"

class GachaEventStatus;
class RBEEventData;
class SBGDataResponse;

// A row in the list of loot: an event, or a box with a shared stock.
class GachaTileData : public MultiViewScrollerData {
public:
    using OnClickCallback = Callback<Ptr<GachaTileData>>;

    std::string GetPrefabName() const override; // each event chooses its own tile
    int Priority() const;                       // the lowest comes first
    std::string_view EventID() const;           // empty for a box
    void UpdateCSSRBEData();
    void OnClick() { onClick(Self(this)); }

    Event<Ptr<GachaTileData>> onClick;
    Ptr<GachaEventStatus> eventStatus;
    Ptr<SBGDataResponse> sbgDataRes;
    List<Ptr<RBEEventData>> CSSRBEEvents; // in which the loot brings a bonus
};

class SBGGachaTileData : public GachaTileData {
public:
    explicit SBGGachaTileData(const Ptr<SBGDataResponse>& box) { sbgDataRes = box; }
    std::string GetPrefabName() const override { return "frontEnd_sbg_gacha_tile"; }
};
