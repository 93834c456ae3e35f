#include "store/screen/StoreRowData.h"

bool StoreRowData::IsFakeComboContainsID(std::string_view id) const
{
    return offersInfoForFakeCombo.Any([&](const Ptr<ActiveOfferInfo>& offer) { return offer->IsMatch(id); });
}

void StoreRowData::SetAnalyticIndex(int index)
{
    analyticIndex = index;
    offerInfo->TrackProposalLoacAction(index);
}

static int OffersPerRow(CombinationType kind)
{
    if (kind == CombinationType::Single3) return 3;
    if (kind == CombinationType::Single2) return 2;
    return 1;
}

List<Ptr<StoreRowData>> StoreRowData::Combine(const List<Ptr<ActiveOfferInfo>>& offers)
{
    List<List<Ptr<ActiveOfferInfo>>> groups;
    for (const Ptr<ActiveOfferInfo>& offer : offers) {
        const bool fitsInLast = !groups.empty() && groups.back().front()->CombinType == offer->CombinType &&
                                groups.back().Count() < OffersPerRow(offer->CombinType);
        if (!fitsInLast) groups.emplace_back();
        groups.back().Add(offer);
    }

    List<Ptr<StoreRowData>> rows;
    for (const List<Ptr<ActiveOfferInfo>>& group : groups) {
        rows.Add(New<StoreRowData>(group.front()));
        if (group.size() == 1) continue;
        for (const Ptr<ActiveOfferInfo>& offer : group) rows.back()->UpdateOfferInfoList(offer);
    }
    return rows;
}
