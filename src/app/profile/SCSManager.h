#pragma once
#include "core/Singleton.h"
#include "engine/core/Routine.h"
#include "engine/core/Value.h"

// Asks the server for the player's segment again after something that it depends on has changed, and reports what the player
// owns. The static operations may be called before start-up has made the component; no segment is requested then.
class SCSManager : public Singleton<SCSManager> {
    COMPONENT(SCSManager, Singleton<SCSManager>)
public:
    using Answered = Callback<bool, const Value&>; // also called, with false, when the request is lost

    static void UpdateRequestTime(); // takes the delay from the tunables
    static void UpdateSCSData();     // asks after the delay; not during a new player's first steps
    static void UpdateSegmenDataImmediately(Answered answered = nullptr, bool isRealtime = false);
    static void SetSCSAttributes(const Value& attributes); // sends a map of names and values
    static void TrackSSCount();                            // sends how many superstars the player has, by class and by rarity

    void GetNewSCSData(); // asks after the delay; further calls meanwhile do not restart it
    void RequestNow(Answered answered = nullptr, bool isRealtime = false);
    void ResetRequestVariable() { needRequest = false; }

    void OnCreated() override;
    void OnDestroyed() override;

    static inline bool isSetLastActiveVersion = false; // the game's version is reported once in a run
    double RequestGetSCSTime = 0;                      // real time of the last request
    bool needRequest = false;                          // a delayed request is pending
    bool NeedToGetNewSCSData = false;                  // the server has announced new attributes

private:
    void OnGetSCSData(const Value& attributes);
    Routine RequestLater();

    int m_delay = 60; // seconds
    RoutineHandle m_delayed;
};
