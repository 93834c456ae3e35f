#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

#include <optional>

class Value;

// What the server reports to a player once: results, rewards, changes of league. Mail carries such records, too.
class LKNotification {
public:
    ENUM_IN_CLASS(NotifyType, NewTournament = 0, LeaderboardReward = 1000, MilestoneReward = 1001, RBELeaderboardReward = 1002,
        RBEMilestoneReward = 1003, PvELeaderboardReward = 1004, LeagueChange = 2000, GeneralReward = 2001, CsAdminReward = 2002,
        FactionGift = 2003, FactionFeudReward = 2004, InvasionReward = 2005, SBGLevelUpBonuses = 2006, BeltRuneReward = 2007,
        LaurelEventMilestoneReward = 2008, RBEFreeCSSReward = 2009, PortalIAPReward = 2010, PortalReward = 2011, FactionBossReward = 2012,
        ReactivationUnclaimedReward = 2013)
    // Who tells the server that it has been seen: nobody, the player by dismissing it, or the game on receipt.
    ENUM_IN_CLASS(LKNotifyCategory, Announcement = 0, UserNotificationManualAck, UserNotificationAutoAck)
    static constexpr int NOTIFY_CATEGORY_RANGE = 1000;

    // None when it is of no known kind or lacks what it must have.
    static Ptr<LKNotification> Create(const Value& raw);
    virtual ~LKNotification() = default;
    LKNotifyCategory notifyCategory() const { return LKNotifyCategory(int(notifyType) / NOTIFY_CATEGORY_RANGE); }

    NotifyType notifyType = NotifyType::NewTournament;
    std::string id;
    uint64_t ts = 0;

protected:
    virtual void Parse(const Value& raw); // throws a ValueError
};

class LKAnnouncementNewTournament : public LKNotification {
public:
    static constexpr NotifyType NOTIFY_TYPE = NotifyType::NewTournament;
    std::string tournamentId, seasonId;
    bool isNewSeason = false;
    std::string questId;
    DateTime start, end; // local time

protected:
    void Parse(const Value& raw) override;
};

class LKNotificationLeagueChange : public LKNotification {
public:
    static constexpr NotifyType NOTIFY_TYPE = NotifyType::LeagueChange;
    std::string tournamentId, prevLeagueId, leagueId;
    bool isPromoted = false;

protected:
    void Parse(const Value& raw) override;
};

class LKNotificationGeneralReward : public LKNotification {
public:
    static constexpr NotifyType NOTIFY_TYPE = NotifyType::GeneralReward;
    std::optional<List<std::string>> rewards; // as the reward rows read them

protected:
    void Parse(const Value& raw) override;
};

class LKNotificationMilestoneReward : public LKNotificationGeneralReward {
public:
    static constexpr NotifyType NOTIFY_TYPE = NotifyType::MilestoneReward;
    std::string tournamentId;
    int fameRequired = 0;

protected:
    void Parse(const Value& raw) override;
};

class LKNotificationLeaderboardReward : public LKNotificationGeneralReward {
public:
    static constexpr NotifyType NOTIFY_TYPE = NotifyType::LeaderboardReward;
    std::string tournamentId, leagueId;
    int myRank = 0;

protected:
    void Parse(const Value& raw) override;
};

class LKNotificationRBEMilestoneReward : public LKNotificationGeneralReward {
public:
    static constexpr NotifyType NOTIFY_TYPE = NotifyType::RBEMilestoneReward;
    std::string eventId, eventName;
    int pointsRequired = 0;

protected:
    void Parse(const Value& raw) override;
};

// A place on the leaderboard of a live event or of the campaign.
class LKNotificationRankReward : public LKNotificationGeneralReward {
public:
    std::string eventId, eventName;
    int myRank = 0;

protected:
    void Parse(const Value& raw) override;
};

// A reward that is none without its list.
class LKNotificationListedReward : public LKNotificationGeneralReward {
protected:
    void Parse(const Value& raw) override;
};

// The other kinds differ from one of these by their type alone.
template <class Base, LKNotification::NotifyType type>
class LKNotificationOf : public Base {
public:
    static constexpr LKNotification::NotifyType NOTIFY_TYPE = type;
};

using LKNotificationRBELeaderboardReward = LKNotificationOf<LKNotificationRankReward, LKNotification::NotifyType::RBELeaderboardReward>;
using LKNotificationPVELeaderboardReward = LKNotificationOf<LKNotificationRankReward, LKNotification::NotifyType::PvELeaderboardReward>;
using LKNotificationCsAdminReward = LKNotificationOf<LKNotificationGeneralReward, LKNotification::NotifyType::CsAdminReward>;
using LKNotificationFactionGift = LKNotificationOf<LKNotificationGeneralReward, LKNotification::NotifyType::FactionGift>;
using LKNotificationFactionFeudReward = LKNotificationOf<LKNotificationListedReward, LKNotification::NotifyType::FactionFeudReward>;
using LKNotificationInvasionReward = LKNotificationOf<LKNotificationListedReward, LKNotification::NotifyType::InvasionReward>;
using LKNotificationSBGLevelUpReward = LKNotificationOf<LKNotificationListedReward, LKNotification::NotifyType::SBGLevelUpBonuses>;
using LKNotificationBeltRuneReward = LKNotificationOf<LKNotificationListedReward, LKNotification::NotifyType::BeltRuneReward>;
using LKNotificationLaurelMilestone = LKNotificationOf<LKNotificationListedReward, LKNotification::NotifyType::LaurelEventMilestoneReward>;
using LKNotificationRBEFreeCSSReward = LKNotificationOf<LKNotificationListedReward, LKNotification::NotifyType::RBEFreeCSSReward>;
using LKNotificationPortalIAPReward = LKNotificationOf<LKNotificationListedReward, LKNotification::NotifyType::PortalIAPReward>;
using LKNotificationPortalReward = LKNotificationOf<LKNotificationListedReward, LKNotification::NotifyType::PortalReward>;
using LKNotificationFactionBossReward = LKNotificationOf<LKNotificationListedReward, LKNotification::NotifyType::FactionBossReward>;
using LKNotificationReactivationUnclaimedReward =
    LKNotificationOf<LKNotificationListedReward, LKNotification::NotifyType::ReactivationUnclaimedReward>;
