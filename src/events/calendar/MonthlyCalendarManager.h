#pragma once
#include "core/Singleton.h"
#include "engine/core/Event.h"
#include "net/TFServerOp.h"

class MonthlyCalendarInfo;

// The calendar of login rewards: knows how far the player is, and claims for him.
class MonthlyCalendarManager : public Singleton<MonthlyCalendarManager> {
    COMPONENT(MonthlyCalendarManager, Singleton<MonthlyCalendarManager>)
public:
    bool HasUnclaimedEntry() const; // today's
    bool IsClaiming() const { return m_isClaiming; }

    void GetMonthlyCalendar(MessageCallback callback = nullptr); // the player waits for it
    // One claim at a time. They answer whether the server has granted it; the records are up to date then.
    void ClaimMonthlyCalendarReward(Callback<bool> done);
    void ClaimMonthlyCalendarBonus(Callback<bool> done);

    Event<> OnCalendarUpdate; // the server has told how things are
    Event<> OnBonusUpdate;    // a claim has changed the number of claims or the next bonus

    Ptr<MonthlyCalendarInfo> currentCalendarInfo; // none before the first answer
    uint32_t closedUntil = 0; // the end of the day on which the player has closed the calendar: it opens by itself only once

private:
    void Claim(UnsentRequest (*make)(MessageCallback), Callback<bool> done);

    bool m_isClaiming = false;
};
