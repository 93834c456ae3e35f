#pragma once
#include "core/Singleton.h"
#include "engine/core/Enum.h"
#include "engine/core/Event.h"
#include "engine/core/List.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Ptr.h"
#include "net/TFServerOp.h"

ENUM(PullOptionType, Both = 0, LTC_Only, HC_Only)

// A box gacha, and where the player stands there.
class SBGEventData {
public:
    std::string ID, LTCCurrencyID, CarouselID;
    PullOptionType PullOption = PullOptionType::Both;
    int Priority = 0; // in the list of loot, the lowest first
};
class SBGEventDataManager {
public:
    static SBGEventDataManager& Instance()
    {
        static SBGEventDataManager instance;
        return instance;
    }
    Ptr<SBGEventData> GetData(std::string_view id)
    {
        NOT_BUILT();
        return nullptr;
    }
};
class SBGDataResponse {
public:
    bool IsActive() const
    {
        NOT_BUILT();
        return false;
    }
    bool isNew() const
    {
        NOT_BUILT();
        return false;
    }

    std::string ID;
    int hcCost = 0, ltcCost = 0;   // of the next pull
    int claimSBGLevelUpReward = 0; // rewards that wait
};

// Box gachas with a shared stock.
class SBGManager : public Singleton<SBGManager> {
    COMPONENT(SBGManager, Singleton<SBGManager>)
public:
    static UnsentRequest GetActiveSBG(MessageCallback callback); // the request, for the caller to send
    std::string SelectedEventName() const;                       // a text key; empty without one
    void SBGGetBoxDetails(const std::string& boxID);             // opens its screen when they are there

    List<Ptr<SBGDataResponse>> ActiveSBGEvents;
    bool isInPullSequence = false;
    bool isInPullRoom = false;
    bool isShowingExceptionToast = false; // lets one toast through while a room is open
    std::string selectedSBGEventID;
    Event<std::string> onFactionSBGLevelUp; // the box's id
};
