#pragma once
#include "engine/core/ClassInfo.h"
#include "store/offers/SidebarLinkData.h"

class Sprite;

// A titled band of the store's offers, with what stands in it.
class OfferSectionData {
public:
    ENUM_IN_CLASS(SectionColor, None = 0, Blue, DarkBlue, Green, Purple, Teal)

    std::string ID, Gate;
    int Weight = 0;          // the highest stands first
    std::string ToolTipText; // a text key
    SectionColor HeaderColor = SectionColor::None, BackgroundColor = SectionColor::None;
    std::string HeaderTexture;
    std::optional<DateTime> StartDate, EndDate;
    void Populate(const Record& record);

    std::string Title() const;
    std::string SubTitle() const;
    bool IsActive();
    void UpdateSchedule(); // the dates become those of the first schedule that runs now, if one does

    // Filled by the tables of offers and of grab bags.
    List<Ptr<OffersData>> OfferDataList;
    List<std::string> PurchaseableBagIDs;

private:
    std::string m_title, m_subTitle;
    List<SidebarLinkData::Schedule> m_schedules;
};

// The pictures with which the store draws sections of one colour.
struct OfferSectionColorData {
    RECORD(OfferSectionColorData)
    OfferSectionData::SectionColor ColorType = OfferSectionData::SectionColor::None;
    Ptr<Sprite> HeaderSprite, BackgroundSprite;
};

// Its rows stand in the order of the store.
class OfferSectionDataManager : public DataManager<OfferSectionData> {
    TABLE_MANAGER(OfferSectionDataManager)
public:
    void UpdateOfferForSection(const Ptr<OffersData>& offer); // adds it to the section that it names, if there is one
    void ResetOffersData();

private:
    void PostLoad() override;
};
