#pragma once
#include "engine/core/Enum.h"
#include "net/TFServerOp.h"

#include <vector>

// What is asked for again and again while the player is at home.
class FrontEndRequest {
public:
    ENUM_IN_CLASS(RequestType, None = -1, Mission, Inbox, PVP, Invasion, FactionFeud, Carousel, CashContract, DailyBag, Inventory, PVPData,
        PVPNotifications, RBEEvents, RBEEventsUpdate, Versus, MonthlyCalendar, SocialBoxGacha, BeltRune, PlayerLeague, NewPVEData,
        NewPVEProgress, RewardCount, GetOffersSBL, GetRcProgress, GetMomentPoster, Setting)

    static std::vector<FrontEndRequest> All(); // in the order in which they are sent

    void Update(float seconds) { totalElapsedSeconds += seconds; }
    bool CanMakeRequest(); // its turn has come, and begins anew

    RequestType type;
    float interval; // seconds of game time
    // The request, or none while there is no reason for it: then it waits for its next turn, too.
    // A type without this function has nothing to send, but takes its turn.
    Ptr<TFServerOp> (*build)(MessageCallback done) = nullptr;
    bool isFirstTime = true;
    float totalElapsedSeconds = 0;
};
