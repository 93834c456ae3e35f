#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"

#include <optional>
#include <string>

class CSSTourDataSchedule_R44;
class QuestData;
class RBEEventData;
class WrestlerItem;

// What a tour, such as a quest or a feud, pays to those who use contest superstars of a live event in it. The server pays; this
// tells who brings how much, until when, and how often still.
class CSSTourDataBase_R48 {
public:
    ENUM_IN_CLASS(TourMode, PvE = 0, FC, PvP, FF)
    // One superstar; several for one bonus; several, each with a bonus of his own.
    ENUM_IN_CLASS(BoostedType, BaseOnScheduleButSingleCSS = 0, BaseOnScheduleButMultiCSS, BaseOnScheduleAndBaseOnCSSSelected, None)

    // Only the tours of quests have a quest and a difficulty; for the others they are none and -1.
    CSSTourDataBase_R48(std::string_view eventID, const Ptr<QuestData>& quest, int difficulty);
    virtual ~CSSTourDataBase_R48() = default;
    void SetCSSList(std::string_view ids);          // "SS_1;Era_X"
    void SetCSSSchedules(std::string_view windows); // "start:end;start:end"
    virtual bool IsValid() const { return !CSSList.empty() && !m_schedules.empty(); }

    // ---- The event
    Ptr<RBEEventData> GetRBEEventData() const; // none while it is not known
    bool IsRBEActive() const;
    bool IsRBEMeetRequirement() const; // the player may take part
    bool IsActive() const { return GetCurrentSchedule() && IsRBEActive(); }
    Ptr<CSSTourDataSchedule_R44> GetCurrentSchedule() const { return GetSchedule(-1); } // none between its windows
    Ptr<CSSTourDataSchedule_R44> GetSchedule(int time) const;                           // -1: now
    Ptr<CSSTourDataSchedule_R44> GetScheduleHasHighestRBECurrencyBonus() const;         // the first of the best; none without any
    int64_t GetEndOf(const CSSTourDataSchedule_R44& window) const;                      // Unix seconds; no later than the event's
    std::string EndTextOf(const CSSTourDataSchedule_R44& window) const;                 // "December 31"

    // ---- Bonuses
    // What it adds to the event's currency for this superstar; none for most.
    std::optional<int> GetRBECurrencyBonus(const WrestlerItem& wrestler) const;
    int GetHighestRBECurrencyBonus() const;          // of all windows; 0 without one
    int GetRBEPointBonusForPvE(int claimedAt) const; // what a claim at that time has brought of it
    bool CanGiveReward(std::string_view itemID) const;
    List<std::string> GetCSSIDsOf(const WrestlerItem& wrestler) const { return Match(wrestler, CSSList); } // as which of them it counts
    bool IsCSSAndActive(const WrestlerItem& wrestler) const { return !Match(wrestler, GetCSSListActive(GetCurrentSchedule())).empty(); }
    static bool IsFilledCSS(const List<Ptr<WrestlerItem>>& lineup, std::string_view cssID); // one of them counts as it
    virtual bool IsActiveForCSS(
        std::string_view cssID, const Ptr<CSSTourDataSchedule_R44>& schedule) const = 0; // he brings something in it
    virtual BoostedType GetBoostedType(const Ptr<CSSTourDataSchedule_R44>& schedule) const = 0;
    virtual List<std::string> GetCSSListActive(const Ptr<CSSTourDataSchedule_R44>& schedule) const = 0; // who brings something in it

    // ---- How often it still pays. Without an id it is that of all its superstars together.
    bool IsCompleted() const;
    bool IsCompletedForCSS(std::string_view cssID) const;
    virtual bool IsCompletedForCurrentSchedule(const Ptr<CSSTourDataSchedule_R44>& schedule) const = 0;
    bool IsUnlimitedBonus() const;
    int GetAttemptNumber(std::string_view cssID = {}) const;   // allowed; below 1: as often as one likes
    int GetAttemptedNumber(std::string_view cssID = {}) const; // used
    int GetTotalAttemptNumber() const;
    int GetTotalAttemptedNumber() const;
    void SetAttemptedNumber(std::string_view cssID, int number);
    void IncreaseAttemptedNumber(std::string_view cssID) { SetAttemptedNumber(cssID, GetAttemptedNumber(cssID) + 1); }
    std::string GetConditionParam_1(std::string_view cssID = {}) const; // what a victory has to be like
    std::string GetConditionParam_2(std::string_view cssID = {}) const;
    static std::string GetWinConditionLocString(std::string_view condition); // "3star_silver"

    // ---- When the player has claimed the bonus of a quest; -1: not yet
    int GetClaimedTimestamp(const QuestData& quest) const;
    int GetClaimedTimestampR46(const std::string& bookID) const;
    void SetClaimedTimestampR46(int timestamp, const std::string& bookID) { m_claimsInBooks.Set(bookID, timestamp); }

    std::string rbeID; // of the live event
    List<std::string> CSSList;
    int difficulty = 0;
    mutable int m_ClaimedTimestamp = -1;

protected:
    std::string CurrencyID() const; // of the event; empty without one

    struct Terms {
        std::string condition1, condition2;
        int attempts = 0, used = 0;
        bool IsDone() const { return attempts >= 1 && used >= attempts; }
        void SetCondition(std::string_view text); // "complete:" or "win:3star_silver"
    };
    static List<std::string> Match(const WrestlerItem& wrestler, const List<std::string>& ids);
    virtual int PlaceOfTerms(std::string_view cssID) const = 0; // in m_terms; -1 for none
    const Terms* TermsOf(std::string_view cssID) const;
    bool IsOfQuest() const { return difficulty != -1; }

    List<Terms> m_terms;
    List<Ptr<CSSTourDataSchedule_R44>> m_schedules;
    Weak<QuestData> m_quest; // which holds this

private:
    Map<std::string, int> m_claimsInBooks;
    mutable Ptr<RBEEventData> m_event; // once found
};
