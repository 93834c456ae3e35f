#include "analytics/LKAdsManager.h"
#include "core/TFUtils.h"
#include "data/MiscParams.h"
#include "engine/core/Format.h"
#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "store/offers/OffersData.h"
#include "store/offers/OfferSectionData.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/SuperstarFixture.h"

using StoreTables = Superstars;

TEST_F(StoreTables, AScheduleRunsOnceOrEveryWeek)
{
    const char* const mondays = R"([["2020-01-06 10:00:00", "2020-01-06 12:00:00", true]])";
    const char* const weekends = R"([["2030-01-05 20:00:00", "2030-01-06 12:00:00", true]])";
    const char* const once = R"([["2024-03-04 10:00:00", "2024-03-04 12:00:00"]])";
    const struct {
        const char* schedules;
        DateTime time, start;
        bool isActive;
    } cases[] = {
        {mondays, {2024, 3, 4, 11}, {2024, 3, 4, 10}, true},
        {mondays, {2024, 3, 6, 11}, {2024, 3, 4, 10}, false},
        {mondays, {2024, 3, 4, 9}, {2024, 2, 26, 10}, false},
        {weekends, {2024, 3, 3, 9}, {2024, 3, 2, 20}, true},
        {once, {2024, 3, 4, 10}, {2024, 3, 4, 10}, true},
        {once, {2024, 3, 4, 12}, {2024, 3, 4, 10}, false},
    };
    for (const auto& c : cases) {
        SidebarLinkData::Schedule schedule = SidebarLinkData::Schedule::ReadValid(Json::Parse(c.schedules))[0];
        EXPECT_EQ(schedule.isActive(c.time), c.isActive) << c.schedules << c.time.ToText();
        EXPECT_EQ(schedule.start, c.start) << c.schedules << c.time.ToText();
    }
    const char* const bad = R"([[], 4, ["", "2024-03-04"], ["2024-03-04"], ["2024-03-04", "later"], ["2024-03-04", "2024-03-04"]])";
    EXPECT_TRUE(SidebarLinkData::Schedule::ReadValid(Json::Parse(bad)).empty());
}

TEST_F(StoreTables, SectionsStandByWeightAndCollectTheirOffers)
{
    TFUtils::UpdateServerTime(DateTime(2024, 3, 4, 11, 0, 0, Zone::Utc));
    TableRows rows("OfferSectionDataManager", R"([
        {"OfferSectionID": "always", "SectionHeaderColor": "blue", "SectionBackgroundColor": "Teal"},
        {"OfferSectionID": "over", "SectionWeight": 5, "EndDate": "2024-03-04 10:59:59"},
        {"OfferSectionID": "mondays", "SectionWeight": 9, "EndDate": "2020-01-01", "schedules": [["2020-01-06 10:00", "2020-01-06 12:00", true]]}])");
    OfferSectionDataManager& sections = OfferSectionDataManager::Instance();
    std::string seen;
    for (const Ptr<OfferSectionData>& section : sections.GetDatabase()) seen += section->ID + (section->IsActive() ? "+" : "-");
    EXPECT_EQ(seen, "mondays+over-always+");

    const Ptr<OfferSectionData> always = sections.GetData("always");
    EXPECT_EQ(always->HeaderColor, OfferSectionData::SectionColor::None);
    EXPECT_EQ(always->BackgroundColor, OfferSectionData::SectionColor::Teal);
    for (const char* id : {"always", "gone", "always"}) {
        const Ptr<OffersData> offer = New<OffersData>();
        offer->OfferSectionID = id;
        sections.UpdateOfferForSection(offer);
    }
    EXPECT_EQ(always->OfferDataList.Count(), 2);
    sections.ResetOffersData();
    EXPECT_TRUE(always->OfferDataList.empty());
}

TEST_F(StoreTables, AScreenGetsTheLinksThatRunThere)
{
    TFUtils::UpdateServerTime(DateTime(2024, 3, 4, 11, 0, 0, Zone::Utc));
    ExpectError("is no address");
    TableRows rows("SidebarLinkDataManager", R"([
        {"ID": "broken", "LinkUri": "dat action", "Schedules": [["2024-03-01", "2024-03-09"]]},
        {"ID": "late", "Type": "cashcontract", "Schedules": [["2024-03-03", "2024-03-04 11:01"]]},
        {"ID": "early", "Locations": ["Home2", "Map", "home"], "Schedules": [["2024-03-04", "2024-03-09"], ["2024-03-02", "2024-03-05"]]},
        {"ID": "over", "Schedules": [["2024-03-01", "2024-03-02"]]},
        {"ID": "nowhere", "Locations": [], "Schedules": [["2024-03-01", "2024-03-09"]]},
        {"ID": "video", "Type": "RewardedVideo", "Locations": ["Superstar"], "Schedules": [["2024-03-01", "2024-03-09"]]},
        {"ID": "offer", "Type": "Offer", "LinkUri": "DAT.Action.Offer/Gone", "Schedules": [["2024-03-01", "2024-03-09"]]}])");
    SidebarLinkDataManager& links = SidebarLinkDataManager::Instance();
    const auto shown = [&](SidebarLinkLocation location, SidebarLinkType type = SidebarLinkType::All) {
        List<std::string> ids;
        for (const Ptr<SidebarLinkData>& link : links.GetActiveLinks(location, type)) ids.Add(link->ID);
        return JoinTexts(ids, " ");
    };
    EXPECT_EQ(shown(SidebarLinkLocation::Map), "early late");
    EXPECT_EQ(shown(SidebarLinkLocation::Map, SidebarLinkType::CashContract), "late");
    EXPECT_EQ(shown(SidebarLinkLocation::Home, SidebarLinkType::NonOffer), "late");
    EXPECT_EQ(shown(SidebarLinkLocation::Superstar), "late") << "no video can be expected";
    LKAdsManager::Instance()->didLastVideoLoadSucceed = true;
    EXPECT_EQ(shown(SidebarLinkLocation::Superstar), "late video");
    MiscParams::Instance().SidebarLinksAdsPreferred = true;
    EXPECT_EQ(shown(SidebarLinkLocation::Superstar), "video late");
    MiscParams::Instance().SidebarLinksAdsPreferred = false;

    EXPECT_EQ(links.GetData("early")->GetActiveEnd(), DateTime(2024, 3, 9));
    EXPECT_EQ(links.GetData("late")->GetSecondsLeft(), 60);
    EXPECT_EQ(links.GetSidebarLinkDatas("Gone"), List<Ptr<SidebarLinkData>>{links.GetData("offer")});
}

TEST_F(StoreTables, ALinkConcernsCertainSuperstars)
{
    const Ptr<WrestlerItem> superstar = Make("SS_1012B");
    const std::string group(superstar->Form->GroupID()), otherGroup(Make("SS_1021B")->Form->GroupID());
    const std::string_view ownClass = superstar->GetClassData()->ID;
    const int talent = superstar->Talent();
    const std::pair<std::string, bool> cases[] = {
        {Format("Talent:{0}-{0},SS_GROUP_ID:{1}| {2}", talent, otherGroup, group), true},
        {Format("Talent:0-{0}", talent - 1), false},
        {"SS_GROUP_ID:" + otherGroup, false},
        {"SS_GROUP_ID:Gone,Talent:a-b,Location:x,,Class", true},
        {Format("Class:{0}", ownClass), true},
        {Format("Class:{0},Tier:{0}", ownClass), false},
    };
    for (const auto& [clauses, isFulfilled] : cases) {
        const Value columns = ValueMap{{"Requirements", ValueMap{{"Superstar", clauses}}}};
        SidebarLinkData link;
        link.Populate(Record(columns));
        EXPECT_EQ(link.FulfillsOfferRequirements(*superstar, SidebarLinkLocation::Superstar), isFulfilled) << clauses;
        EXPECT_TRUE(link.FulfillsOfferRequirements(*superstar, SidebarLinkLocation::Map));
    }
}
