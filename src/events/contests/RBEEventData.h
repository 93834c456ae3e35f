#pragma once
#include "data/DataManager.h"
#include "engine/core/DateTime.h"
#include "engine/core/Ref.h"

#include <optional>

class FreeCSSData_R44;
class GachaEventStatus;
class Image;
class RBELeaderboardData;
class RBEMilestoneData;
class RBEPointMethodGroupData;
class RBESegmentRuleData_r34;
enum class SegmentationType : int;

ENUM(RBE_STATUS, RUNING = 0, UPCOMING, ENDED, NONE)
ENUM(RBEEventType, Individual = 0, Faction)

// A contest: a row of the table, or one that the server has described because the player's league opens it.
// A "wrapper" has smaller contests that feed it: whatever brings points there counts for it, too.
class RBEEventData {
public:
    void Populate(const Record& record); // of the table; throws for a date that cannot be read
    void Populate(const Value& event);   // as the server describes it

    std::string EventName() const; // in the player's language
    std::string Description() const;

    // The server's word goes before the clock.
    RBE_STATUS EventStatus() const;
    RBE_STATUS GetOverwriteStatus() const; // NONE: the server has none
    void UpdateScheduleTimeForRBETrigger(std::string_view start, std::string_view end);

    bool IsFeederRBE() const { return !ParentIDs.empty(); }
    int ParentCount() const { return ParentIDs.Count(); }
    bool HasFeeder() const;    // one at least is there to be seen
    bool HaveCarousel() const; // cards to show now
    bool HasFreeCSS() const;   // a superstar as a present
    Ptr<FreeCSSData_R44> FreeCSSData() const;

    Ptr<RBEPointMethodGroupData> PointMethodGroup() const; // its tasks; may be none
    Ptr<RBESegmentRuleData_r34> SegmentRuleData_r34() const;
    const List<Ptr<GachaEventStatus>>& GetListLinkedGacha();
    void LoadRBECurrencyID(const Ref<Image>& image) const; // the picture of its points

    std::string ID;
    RBEEventType EventType = RBEEventType::Individual;
    std::string EventNameKey, DescriptionKey;
    std::string PointMethodGroupID, RBESegmentGroupID;
    List<SegmentationType> SegmentationTypes;
    List<std::string> ParentIDs, FeederIds; // contests that it feeds, and that feed it

    // Unix seconds. A date that is not set lies after all others: without a start a contest never begins, without an end it goes on.
    static int64_t SecondsOf(const DateTime& time);
    DateTime StartTime, EndTime;
    DateTime ExpiredTime; // so long its rewards can be claimed
    DateTime HiddenTime;  // so long it stands in the list

    bool IsActive = true, IsUnderMaintenance = false, IsNewbieRBE = false;
    bool Joined = false;                         // the player takes part
    bool ShowStartBC = false, ShowEndBC = false; // the home tells of its start and its end
    int VipReq = 0;                              // the VIP level that it asks for
    int SortingOrder = 0, CarouselLimit = 0;

    // Pictures, by path; the last one is for the track of milestones.
    std::string EventIcon, EventHubBannerTexture, EventSidebarIcon, BroadcastingBanner, GradientBG, MilestoneChestODL;
    std::string EventCarouselID, VipPromotionID;
    std::string CurrencyID; // of its points
    std::string FreeCSSPosterID, FreeCSSDesc;
    List<std::string> CSSList; // ids of its contest superstars
    std::string BlogUrl, PrizeWallOfferId;

    Ptr<RBEMilestoneData> MilestoneReward; // the player's; none before the server has told
    Ptr<RBELeaderboardData> LeaderboardReward;
    bool ShowBadgeCache = false;

private:
    void ReadShared(const Record& record);
    void SetTimes(const Record& record, int expiryDuration);

    mutable Ptr<RBEPointMethodGroupData> m_pointMethodGroup;
    mutable Ptr<RBESegmentRuleData_r34> m_segmentRules;
    std::optional<List<Ptr<GachaEventStatus>>> m_linkedGachas;
};

class RBEEventDataManager : public DataManager<RBEEventData> {
    TABLE_MANAGER(RBEEventDataManager)
public:
    // The server's ids may end in "_" and the player's.
    static std::string WithoutPlayer(std::string_view id);
    static std::string WithPlayer(std::string_view id);

    Ptr<RBEEventData> GetData(std::string_view id, bool allowNull = true) override;
    using DataManager::GetData;
    bool ContainsKey(std::string_view id) const override;
    Ptr<RBEEventData> GetDataR42(std::string_view id); // also for such ids; may be none
    Ptr<RBEEventData> GetNewbieRBE() const;
    void UpdateDataToDB(const Ptr<RBEEventData>& event); // takes the place of the one with its id

    static int64_t SecondsUntilEventEnd(const Ptr<RBEEventData>& event); // 0 when it is over, or none
    static int64_t SecondsUntilEventStart(const Ptr<RBEEventData>& event);

protected:
    void ReadRecord(const Record& record) override;
    void Clear() override;

private:
    Map<std::string, Ptr<RBEEventData>> m_described; // by the server; they go before the rows of the file
};
