#pragma once
#include "app/home/FrontEndRequest.h"
#include "core/Singleton.h"

#include <deque>

enum class LoadMode;
class Scene;

// Keeps the home up to date: one request at a time, in the order of the list.
class FrontEndRequestManager : public Singleton<FrontEndRequestManager> {
    COMPONENT(FrontEndRequestManager, Singleton<FrontEndRequestManager>)
public:
    FrontEndRequest* GetRBEFrontEndRequest();

    void OnEnabled() override;
    void OnFrame() override;

private:
    struct ServerOpQueueItem {
        FrontEndRequest::RequestType requestType;
        Ptr<TFServerOp> op; // none: there is nothing to send
    };
    bool IsPlayerAtHome() const;
    void AskAnew();
    void QueueWhatIsDue();
    void Queue(const FrontEndRequest& request);
    void StartServerOp();
    void SendRequest(ServerOpQueueItem item);
    void GenericCallback(bool success, const Value& data) { ServerOpDone(success); }
    void ServerOpDone(bool success);
    void OnSceneLoaded(Ref<Scene> scene, LoadMode mode);

    std::vector<FrontEndRequest> requestList = FrontEndRequest::All();
    std::deque<ServerOpQueueItem> queueList; // the first one is under way while `requesting`
    bool requesting = false;
    bool m_asksEverywhere = true;    // at the start and after each full hour once; else only while the home is in front
    double m_notBefore = 0;          // game time, after a failure or while the player waits for something else
    double lastCheckSendRequest = 0; // real time
};
