#pragma once
#include "data/DataManager.h"
#include "engine/core/DateTime.h"
#include "events/contests/superstars/ContestTour.h"

class QuestData;
enum class GenderType : int;

ENUM(GenderRequire, Male = 0, Female, MaleFemale, FemaleMale) // of a pair
ENUM(VersusTagType, None = 0, Daily, LO)

// A tournament between players, with its own ladder of leagues. It runs in one or more windows of the server's clock.
class VersusTourneyItemData : public ContestTour {
public:
    static constexpr std::string_view PVP_QUEST_ID = "PVP_TagTeam";

    void Populate(const Record& record);

    bool IsActive() const { return GetScheduleTimeIndex() >= 0; }
    int GetScheduleTimeIndex() const;              // of the window that is open now, or -1
    double GetSecondsUntilTournamentStart() const; // until the next start; 0 when none is to come
    double GetSecondsUntilTournamentEnd() const;   // the same
    std::string GetTimeText() const;               // "02h" until it ends, "In 02h" until it begins
    bool isTournamentEnded() const { return GetSecondsUntilTournamentEnd() <= 0; }
    DateTime GetNearestStartTime() const; // the last that has come, else the first
    std::string GetBadgeResetID() const;  // another in each window
    Ptr<QuestData> Quest();               // in which its matches are fought

    // As a tour of a contest.
    bool IsUnlockedForCSS() const;
    TourMode GetTourModeForCss() const override { return TourMode::PvP; }
    bool IsActiveForCSS() const override { return IsUnlockedForCSS() && IsActive(); }
    int GetTourStartTimeForCSS() const override;
    int GetTourTimeLeftForCSS() const override;
    bool ShouldShowTimerForCSS() const override { return !IsShowTimer; }
    void GetTourTitleForCSS(const Ref<Text>& label) const override;
    void DeepLinkToTourForCSS() const override;
    std::string GetBadgeID() const override { return ID; }

    std::string ID;
    std::string DisplayName, RuleTitle, RuleDescription, QABDesc; // text keys
    VersusTagType TagType = VersusTagType::None;
    std::string LeagueConfigurationID;
    List<DateTime> StartTime, EndTime; // one of each for a window; not set where the file's date cannot be read
    GenderRequire GenderRequirement = GenderRequire::Male;
    List<GenderType> GenderSlots; // the same, for each of the two places
    int VSCLimitResetPeriod = 0;  // seconds for which the limit on earnings holds
    float DailyClaimEnabled = 0;  // 1: it counts for the daily claim
    std::string QuestString;
    List<std::string> RBEIds;

    // Where and how it is shown.
    bool IsVisibleWhenInactive = false, IsShowTimer = false, IgnoreQuickAccessBar = false;
    std::string BackgroundArt, LogoArt, BannerTexture; // paths
    std::string PVPTournamentAdvertisementTemplate;    // a path; may be empty
    std::string EventCarouselID, VipPromotionID, Vfx;

private:
    void ReadSchedule(std::string_view text);
    bool HasSchedule() const { return !StartTime.empty() && StartTime.size() == EndTime.size(); }
    double SecondsUntilNext(const List<DateTime>& times) const;

    Ptr<QuestData> m_quest;
};

class VersusTourneyDataManager_R36 : public DataManager<VersusTourneyItemData> {
    TABLE_MANAGER(VersusTourneyDataManager_R36)
public:
    using Tournaments = List<Ptr<VersusTourneyItemData>>;

    Tournaments GetActiveTournaments();
    Tournaments GetComingSoonTournaments();               // those that are announced; some of them may run already
    Tournaments GetVisibleTournaments(VersusTagType tag); // the active ones, then the announced; None means any tag

    void PostLoadData() override; // the tournaments join their contests
};
