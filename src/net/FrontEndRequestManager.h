#pragma once
#include "core/Singleton.h"
#include "engine/core/Enum.h"
#include "net/TFServerOp.h"

#include <deque>
#include <vector>

enum class LoadMode;
class Scene;

// What is asked for again and again while the player is at home.
class FrontEndRequest {
public:
    ENUM_IN_CLASS(RequestType, Setting, MonthlyCalendar, NewPVEData, RBEEvents, RBEEventsUpdate, PlayerLeague, GetMomentPoster,
        GetRcProgress, RewardCount, Inbox, Invasion, PVPNotifications, SocialBoxGacha, BeltRune, GetOffersSBL)

    RequestType type;
    float interval; // seconds of game time
    // The request, or none while there is no reason for it: then it waits for its next turn, too.
    Ptr<TFServerOp> (*build)(MessageCallback done);
    void (*onDone)(bool success) = nullptr;
    bool isFirstTime = true;
    float totalElapsedSeconds = 0;

    bool CanMakeRequest(); // its turn has come, and begins anew
};

// Keeps the home up to date: one request at a time, in the order of the list.
class FrontEndRequestManager : public Singleton<FrontEndRequestManager> {
    COMPONENT(FrontEndRequestManager, Singleton<FrontEndRequestManager>)
public:
    FrontEndRequestManager();
    FrontEndRequest* GetRBEFrontEndRequest();

    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    struct Waiting {
        FrontEndRequest* from;
        Ptr<TFServerOp> request;
    };
    static bool IsPlayerAtHome();
    void AskWhatIsDue();
    void StartServerOp();
    void ServerOpDone(bool success);
    void OnSceneLoaded(Ref<Scene> scene, LoadMode mode);

    std::vector<FrontEndRequest> requestList;
    std::deque<Waiting> queueList; // the first one is under way while `requesting`
    bool requesting = false;
    double m_notBefore = 0;          // game time, after a failure or while the player waits for something else
    double lastCheckSendRequest = 0; // real time
};
