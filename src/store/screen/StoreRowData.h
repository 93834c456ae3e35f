#pragma once
#include "store/offers/ActiveOfferInfo.h"
#include "ui/lists/MultiViewScrollerController.h"

// The rows of the store's list. One offer, or two or three small ones that share a row:
class StoreRowData : public MultiViewScrollerData {
public:
    explicit StoreRowData(Ptr<ActiveOfferInfo> lead) : offerInfo(std::move(lead)) {}
    void UpdateOfferInfoList(Ptr<ActiveOfferInfo> member) { offersInfoForFakeCombo.Add(std::move(member)); }
    bool IsFakeComboContainsID(std::string_view id) const;
    void SetAnalyticIndex(int index); // reports that it is offered there
    std::string GetPrefabName() const override { return offerInfo->GetStoreTileTemplateName(); }

    Ptr<ActiveOfferInfo> offerInfo;
    List<Ptr<ActiveOfferInfo>> offersInfoForFakeCombo; // all that share it; empty for one alone
    int analyticIndex = 0;

    // Small offers of one kind that follow each other share a row.
    static List<Ptr<StoreRowData>> Combine(const List<Ptr<ActiveOfferInfo>>& offers);
};

class StoreRowTitleData : public MultiViewScrollerData {
public:
    explicit StoreRowTitleData(Ptr<OfferSectionData> section) : offerSectionData(std::move(section)) {}
    std::string GetPrefabName() const override { return "frontEnd_store_v2_row_title"; }
    Ptr<OfferSectionData> offerSectionData;
};
class StoreRowVideoOfferData : public MultiViewScrollerData {
public:
    std::string GetPrefabName() const override { return "frontEnd_store_v2_row_video_offer"; }
};
class StoreRowLastSectionData : public MultiViewScrollerData {
public:
    std::string GetPrefabName() const override { return "frontEnd_store_v2_row_last_section"; }
};

struct StoreRowOptions {
    bool fillsEmpty = false;
    bool isFromStore = true;
};
