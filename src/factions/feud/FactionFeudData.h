#pragma once
#include "data/DataManager.h"
#include "engine/core/Math.h"
#include "events/contests/superstars/ContestTour.h"
#include "superstars/Enums.h"

class FactionFeudLeaderboardData;
class FightCardSlotTemplateData;

// A feud between two factions: a row of the schedule, or the one that the server says runs now. Times are Unix seconds.
class FactionFeudData : public ContestTour {
public:
    static constexpr int MAX_SLOT = 3;

    void Populate(const Record& record);
    int priorTimeLeft() const;  // seconds until it starts
    int activeTimeLeft() const; // until it ends
    const std::string& EventCarouselID() const { return ByPhase(m_carousels); }
    const std::string& PushNotificationMessage() const { return ByPhase(m_pushes); } // text keys, this and the next
    const std::string& MassMessage() const { return ByPhase(m_massMessages); }
    Ptr<FactionFeudLeaderboardData> leaderboard() const; // may be none
    GenderType GetFactionFeudGenderType() const;         // who may take part

    // As a tour of a contest.
    static bool IsUnlockedForCSS();
    TourMode GetTourModeForCss() const override { return TourMode::FF; }
    bool IsActiveForCSS() const override { return IsUnlockedForCSS() && (priorTimeLeft() > 0 || activeTimeLeft() > 0); }
    int GetTourStartTimeForCSS() const override { return int(priorTime); }
    int GetTourTimeLeftForCSS() const override { return activeTimeLeft(); }
    bool ShouldShowTimerForCSS() const override { return startTime == endTime && startTime <= 0; }
    void GetTourTitleForCSS(const Ref<Text>& label) const override;
    void DeepLinkToTourForCSS() const override;
    std::string GetBadgeID() const override { return ID; }

    std::string ID, Name, QABDesc, VipPromotionID, Vfx;    // the name and the description are text keys
    std::string banner, battleHubOTAArt, backgroundOTAArt; // paths
    bool IgnoreQuickAccessBar = false;
    int64_t priorTime = 0, startTime = 0, endTime = 0; // teams are chosen from the first on
    int warTimer = 0;                                  // minutes that a brawl takes
    int maxMember = 0, MinSuperstarsRequired = 0;      // of a team, and of each member's line-up
    int consumableLimit = 1;                           // how many a player may take into a battle
    std::string scoringID;
    Color primaryColor1, primaryColor2, secondaryColor1, secondaryColor2;
    List<Ptr<FightCardSlotTemplateData>> slots; // of a member's line-up; unknown ones are empty
    List<std::string> RBEIds;

private:
    using Phases = std::array<std::string, 2>; // before the start, and from then on
    const std::string& ByPhase(const Phases& texts) const { return texts[priorTimeLeft() > 0 ? 0 : 1]; }

    Phases m_carousels, m_pushes, m_massMessages;
    std::string m_leaderboardId;
};

class FactionFeudDataManager : public DataManager<FactionFeudData> {
    TABLE_MANAGER(FactionFeudDataManager)
public:
    void PostLoadData() override; // the feuds join their contests
};
