#include "events/contests/RBEEventData.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Guard.h"
#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "events/contests/RBECarouselData.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEPointMethodGroupData.h"
#include "events/contests/RBESegmentData.h"
#include "events/contests/RBEUser.h"
#include "events/contests/superstars/CSSData_R44.h"
#include "events/contests/superstars/CSSManager_R44.h"
#include "gacha/GachaEventDataManager.h"
#include "items/CurrencyData.h"
#include "superstars/rows/PosterData.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/TutorialController.h"

static constexpr const char* kPictures = "UI/RBE/";

TABLE(RBEEventDataManager, "db_RBEEvents.json", TableFormat::NewJson)

// A name from outside becomes part of a path, and must stay below it.
static std::string PictureOf(const std::string& name) { return name.find("..") == std::string::npos ? kPictures + name : kPictures; }

static DateTime ReadTime(const std::string& text) { return text.empty() ? DateTime() : TFUtils::ParseDateTimeWithInvariantCulture(text); }

void RBEEventData::ReadShared(const Record& record)
{
    ID = record.Text("EventID");
    EventNameKey = record.Text("EventName");
    DescriptionKey = record.Text("EventDescription");
    EventIcon = PictureOf(record.Text("EventIcon"));
    EventHubBannerTexture = PictureOf(record.Text("EventHubBannerTexture"));
    EventSidebarIcon = PictureOf(record.Text("EventSidebarIcon"));
    BroadcastingBanner = PictureOf(record.Text("BroadcastingBanner"));
    MilestoneChestODL = PictureOf(record.Text("MilestoneChestODL"));
    GradientBG = PictureOf(record.Text("GradientImage"));
    COLUMN("CarouselID", EventCarouselID)
    COLUMN("VipPromotionID", VipPromotionID)
    COLUMN("active", IsActive, true)
    COLUMN("PointMethodGroup", PointMethodGroupID)
    EventType = record.Text("EventType") == "Faction" ? RBEEventType::Faction : RBEEventType::Individual;
    COLUMN("RBESegmentGroup", RBESegmentGroupID)
    COLUMN("VipReq", VipReq)
    COLUMN("Joined", Joined)
    COLUMN("ParentIDs", ParentIDs)
    COLUMN("FeederIds", FeederIds)
    COLUMN("FreeCSS", FreeCSSPosterID)
    COLUMN("FreeCSSDesc", FreeCSSDesc)
    COLUMN("CurrencyID", CurrencyID)
    ShowStartBC = record.Text("ShowStartBC") == "1";
    ShowEndBC = record.Text("ShowEndBC") == "1";
    COLUMN("CarouselLimit", CarouselLimit)
    const std::string superstars = record.Text("CSSList");
    CSSList = superstars.empty() ? List<std::string>() : List<std::string>(Split(superstars, ','));

    List<std::string> categories;
    COLUMN("Segmentation", categories)
    SegmentationTypes.clear();
    for (const std::string& category : categories)
        SegmentationTypes.Add(Parse<SegmentationType>(category).value_or(SegmentationType::Level));
    m_pointMethodGroup = nullptr;
    m_segmentRules = nullptr;
    m_linkedGachas.reset();
}

// A span below 0 stands for the usual one.
void RBEEventData::SetTimes(const Record& record, int expiryDuration)
{
    StartTime = ReadTime(record.Text("StartTime"));
    EndTime = ReadTime(record.Text("EndTime"));
    const double span = expiryDuration >= 0 ? expiryDuration : double(MiscParams::Instance().RulesBasedEventsEndHours) * 3600;
    int hidden = 0;
    record.Read("HiddenTime", hidden);
    ExpiredTime = EndTime.AddSeconds(span);
    HiddenTime = EndTime.AddSeconds(std::min<int>(hidden, ToInt(span)));
}

COLUMNS(RBEEventData)
{
    ReadShared(record);
    int expiry = -1;
    record.Read("ExpiryDuration", expiry, -1);
    SetTimes(record, expiry);
    COLUMN("IsUnderMaintenance", IsUnderMaintenance)
    IsNewbieRBE = record.Text("IsNewbieRBE") == "1";
    COLUMN("SortingOrder", SortingOrder)
    COLUMN("PrizeWallOfferId", PrizeWallOfferId)
    BlogUrl = record.Text("BlogUrl");
    if (BlogUrl.empty()) BlogUrl = MiscParams::Instance().SocialBlogUrl;
}

void RBEEventData::Populate(const Value& event)
{
    const Record record(event);
    ReadShared(record);
    SetTimes(record, record.Has("ExpiryDuration") ? TFUtils::LoadInt(event, "ExpiryDuration", 0) : -1);
    COLUMN("isUnderMaintenance", IsUnderMaintenance)
    COLUMN("IsNewbieRBE", IsNewbieRBE)
    COLUMN("SortingOrder", SortingOrder, 999999)
    BlogUrl = record.Text("BlogUrl", MiscParams::Instance().SocialBlogUrl);
}

std::string RBEEventData::EventName() const { return ZQXLocalization::Get(EventNameKey); }
std::string RBEEventData::Description() const { return ZQXLocalization::Get(DescriptionKey); }

// ---- Its state

int64_t RBEEventData::SecondsOf(const DateTime& time) { return time.ToUnix() < 0 ? int64_t(1) << 31 : time.ToUnix(); }

RBE_STATUS RBEEventData::EventStatus() const
{
    if (const RBE_STATUS told = GetOverwriteStatus(); told != RBE_STATUS::NONE) return told;
    const int64_t now = TFUtils::ServerTimeUtc().ToUnix();
    if (now < SecondsOf(StartTime)) return RBE_STATUS::UPCOMING;
    return now < SecondsOf(EndTime) ? RBE_STATUS::RUNING : RBE_STATUS::ENDED;
}

RBE_STATUS RBEEventData::GetOverwriteStatus() const
{
    const Ptr<RBEUser> progress = RBEManager::HasInstance() ? RBEManager::Instance()->GetRBEUser(ID) : nullptr;
    if (!progress) return RBE_STATUS::NONE;
    return progress->RBEUserStatus == 1 ? RBE_STATUS::RUNING : progress->RBEUserStatus == 2 ? RBE_STATUS::ENDED : RBE_STATUS::NONE;
}

void RBEEventData::UpdateScheduleTimeForRBETrigger(std::string_view start, std::string_view end)
{
    if (DateTime time; DateTime::TryParse(start, time)) StartTime = time;
    if (DateTime time; DateTime::TryParse(end, time)) EndTime = time;
}

bool RBEEventData::HasFeeder() const
{
    return !FeederIds.empty() && RBEManager::HasInstance() &&
           !RBEManager::Instance()->GetListFeederRBE(FeederIds, /*getUpcomingRBE*/ true).empty();
}
bool RBEEventData::HaveCarousel() const { return CarouselLimit > 0 && !RBEManager::GetListCarousel(ID).empty(); }
bool RBEEventData::HasFreeCSS() const { return !FreeCSSPosterID.empty() && PosterDataManager::Instance().ContainsKey(FreeCSSPosterID); }
Ptr<FreeCSSData_R44> RBEEventData::FreeCSSData() const { return HasFreeCSS() ? New<FreeCSSData_R44>(FreeCSSPosterID) : nullptr; }

// ---- What belongs to it

Ptr<RBEPointMethodGroupData> RBEEventData::PointMethodGroup() const
{
    if (!m_pointMethodGroup) m_pointMethodGroup = RBEPointMethodGroupDataManager::Instance().GetData(PointMethodGroupID);
    return m_pointMethodGroup;
}
Ptr<RBESegmentRuleData_r34> RBEEventData::SegmentRuleData_r34() const
{
    if (!m_segmentRules) m_segmentRules = RBESegmentRulesDataManager_r34::Instance().GetData(RBESegmentGroupID);
    return m_segmentRules;
}

static bool IsForPlayer(const GachaEventStatus& gacha)
{
    const std::string& id = gacha.Event->ID;
    if (id == "VictoryGacha" || id == "DailyGacha") return false;
    if (id == "GACHAEVENT_PREMIUM_TUTORIAL" && NewbieModularFTUEController::IsModularFTUECompleted()) return false;
    return TutorialController::IsFTUEComplete() || gacha.Event->HideTimer || !gacha.LimitedTimeGacha;
}

const List<Ptr<GachaEventStatus>>& RBEEventData::GetListLinkedGacha()
{
    if (m_linkedGachas) return *m_linkedGachas;
    m_linkedGachas.emplace();
    for (const Ptr<GachaEventStatus>& gacha : GachaEventDataManager::Instance().GetCurrentEvents()) {
        if (!IsForPlayer(*gacha)) continue;
        for (const std::string& id : gacha->Event->LinkedRBEIDs)
            if (id == ID) m_linkedGachas->Add(gacha);
    }
    return *m_linkedGachas;
}

void RBEEventData::LoadRBECurrencyID(const Ref<Image>& image) const
{
    if (!image || CurrencyID.empty()) return;
    if (const Ptr<CurrencyData> currency = CurrencyDataManager::Instance().GetData(CurrencyID)) currency->LoadTextureToImage(image);
    else ZQXResourceManager::LoadOnDemandLooseTextureToImage(CurrencyID, image);
}

// ---- The table

// A row with a date that cannot be read is left out; the others stay.
void RBEEventDataManager::ReadRecord(const Record& record)
{
    Guarded("a contest of the table", [&] {
        RBEEventData& row = MakeRow();
        row.Populate(record);
        AddRow(row);
        CSSManager_R44::Register(row);
    });
}

void RBEEventDataManager::Clear()
{
    DataManager::Clear();
    m_described.clear();
}

Ptr<RBEEventData> RBEEventDataManager::GetData(std::string_view id, bool allowNull)
{
    const Ptr<RBEEventData>* described = m_described.Find(id);
    return described ? *described : DataManager::GetData(id, allowNull);
}
bool RBEEventDataManager::ContainsKey(std::string_view id) const { return m_described.Contains(id) || DataManager::ContainsKey(id); }

static std::string SuffixOfPlayer()
{
    return PlayerInfoScript::HasInstance() && !PlayerInfoScript::Player().ID.empty() ? "_" + PlayerInfoScript::Player().ID : "";
}
std::string RBEEventDataManager::WithoutPlayer(std::string_view id)
{
    const std::string suffix = SuffixOfPlayer();
    return suffix.empty() ? std::string(id) : ReplaceAll(std::string(id), suffix, "");
}
std::string RBEEventDataManager::WithPlayer(std::string_view id) { return std::string(id) + SuffixOfPlayer(); }

Ptr<RBEEventData> RBEEventDataManager::GetDataR42(std::string_view id)
{
    const Ptr<RBEEventData> event = GetData(id);
    return event ? event : GetData(WithoutPlayer(id));
}

Ptr<RBEEventData> RBEEventDataManager::GetNewbieRBE() const
{
    return Find([](const RBEEventData& event) { return event.IsNewbieRBE; });
}

void RBEEventDataManager::UpdateDataToDB(const Ptr<RBEEventData>& event)
{
    if (!event) return;
    if (!ContainsKey(event->ID)) GetDatabase().Add(event);
    m_described.Set(event->ID, event);
    CSSManager_R44::Register(*event);
}

static int64_t SecondsUntil(const DateTime& time)
{
    return std::max<int64_t>(0, RBEEventData::SecondsOf(time) - TFUtils::ServerTimeUtc().ToUnix());
}
int64_t RBEEventDataManager::SecondsUntilEventEnd(const Ptr<RBEEventData>& event) { return event ? SecondsUntil(event->EndTime) : 0; }
int64_t RBEEventDataManager::SecondsUntilEventStart(const Ptr<RBEEventData>& event) { return event ? SecondsUntil(event->StartTime) : 0; }
