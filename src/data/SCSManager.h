#pragma once
#include "core/Singleton.h"
#include "engine/core/Routine.h"
#include "engine/core/Value.h"

// Asks for the player's segment anew once the player's amounts have changed, though not after each change.
// Before start-up has made it, nothing is asked.
class SCSManager : public Singleton<SCSManager> {
    COMPONENT(SCSManager, Singleton<SCSManager>)
public:
    using Answered = Callback<bool, const Value&>; // also when the request is lost

    static void UpdateRequestTime(); // takes the delay from the settings
    static void UpdateSCSData();     // after the delay, and not during the first steps
    static void UpdateSegmenDataImmediately(Answered answered = nullptr, bool isRealtime = false);
    static void SetSCSAttributes(const Value& attributes); // by name
    static void TrackSSCount();                            // how many superstars of each class and rung the player has

    void GetNewSCSData(); // after the delay; asking again meanwhile does not put it off
    void RequestNow(Answered answered = nullptr, bool isRealtime = false);
    void ResetRequestVariable() { needRequest = false; }

    void OnCreated() override;
    void OnDestroyed() override;

    static inline bool isSetLastActiveVersion = false; // once in a run
    double RequestGetSCSTime = 0;                      // real time of the last request
    bool needRequest = false;                          // one is due
    bool NeedToGetNewSCSData = false;                  // the server has announced it

private:
    void OnGetSCSData(const Value& attributes);
    Routine RequestLater();

    int m_delay = 60; // s
    RoutineHandle m_delayed;
};
