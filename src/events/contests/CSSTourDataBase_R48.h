#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Ptr.h"
#include <optional>
#include <string>

class CSSTourDataSchedule_R44;
class QuestData;
class RBEEventData;
class WrestlerItem;

// What a tour, such as a quest or a feud, pays to those who use contest superstars of a live event in it.
class CSSTourDataBase_R48 {
public:
    ENUM_IN_CLASS(TourMode, PvE = 0, FC, PvP, FF)

    // Only the tours of quests have a quest and a difficulty; for the others they are none and -1.
    CSSTourDataBase_R48(std::string_view eventID, const Ptr<QuestData>& quest, int difficulty) : difficulty(difficulty) { NOT_BUILT(); }
    void SetCSSList(std::string_view ids) { NOT_BUILT(); }
    void SetCSSSchedules(std::string_view windows) { NOT_BUILT(); }

    bool IsValid() const
    {
        NOT_BUILT();
        return false;
    }
    bool IsActive() const
    {
        NOT_BUILT();
        return false;
    }
    // The most that a window adds to the event's currency; 0 without one. What a claim at that time has brought of it.
    int GetHighestRBECurrencyBonus() const
    {
        NOT_BUILT();
        return 0;
    }
    int GetRBEPointBonusForPvE(int claimedAt) const
    {
        NOT_BUILT();
        return 0;
    }
    int GetClaimedTimestamp(const QuestData& quest) const // -1: not yet
    {
        NOT_BUILT();
        return -1;
    }
    int GetClaimedTimestampR46(const std::string& bookID) const
    {
        NOT_BUILT();
        return -1;
    }
    void SetClaimedTimestampR46(int timestamp, const std::string& bookID) { NOT_BUILT(); }
    bool IsCompleted() const
    {
        NOT_BUILT();
        return false;
    }
    bool IsCompletedForCurrentSchedule(const Ptr<CSSTourDataSchedule_R44>& schedule) const
    {
        NOT_BUILT();
        return false;
    }
    bool IsUnlimitedBonus() const
    {
        NOT_BUILT();
        return false;
    }
    int GetAttemptNumber(std::string_view cssID) const // allowed
    {
        NOT_BUILT();
        return 0;
    }
    int GetAttemptedNumber(std::string_view cssID) const // used
    {
        NOT_BUILT();
        return 0;
    }
    void SetAttemptedNumber(std::string_view cssID, int number) { NOT_BUILT(); }
    List<std::string> GetCSSIDsOf(const WrestlerItem& wrestler) const // as which contest superstars it counts
    {
        NOT_BUILT();
        return {};
    }
    static std::string GetWinConditionLocString(std::string_view condition)
    {
        NOT_BUILT();
        return std::string(condition);
    }
    Ptr<RBEEventData> GetRBEEventData() const // the event that it belongs to
    {
        NOT_BUILT();
        return nullptr;
    }
    bool CanGiveReward(std::string_view itemID) const
    {
        NOT_BUILT();
        return false;
    }
    Ptr<CSSTourDataSchedule_R44> GetCurrentSchedule() const // the window that is open now; none between them
    {
        NOT_BUILT();
        return nullptr;
    }
    bool IsRBEActive() const // its event runs
    {
        NOT_BUILT();
        return false;
    }
    // What it adds to the event's currency for this superstar; none for most.
    std::optional<int> GetRBECurrencyBonus(const WrestlerItem& wrestler) const
    {
        NOT_BUILT();
        return std::nullopt;
    }
    // Whether it is a contest superstar now.
    bool IsCSSAndActive(const WrestlerItem& wrestler) const
    {
        NOT_BUILT();
        return false;
    }

    std::string rbeID; // of the live event
    List<std::string> CSSList;
    int difficulty = 0;
    int m_ClaimedTimestamp = 0;
};
