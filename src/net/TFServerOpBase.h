#pragma once
#include "net/TFServer.h"
#include "net/TFServerOp.h"

// What all real operations share: they count their attempts, and a reply waits for the hub's next frame.
class TFServerOpBase : public TFServerOp {
public:
    void Execute() override;
    bool Completed() const override { return completed; }
    bool Succeeded() const override;
    int Status() const override { return statusCode; }
    const std::string& Response() const override { return response; }
    bool ShouldAutoRetry() const override;
    void SetBlocking() override { blocking = true; }
    void SetNotCompleted() override { completed = false; }

    const std::string url;

protected:
    explicit TFServerOpBase(std::string url) : url(std::move(url)) {}
    virtual void ExecuteInternal() = 0;

    // For the reply to one attempt. What belongs to the session before a reload goes nowhere.
    TFServer::JsonResponseHandler GetResponseHandler(TFServer::JsonResponseHandler inCallback);
    TFServer::JsonStringHandler GetStringHandler(TFServer::JsonStringHandler inCallback);

private:
    void Complete(int status, std::string text);
    void Deliver(const Value& data, int status, const TFServer::JsonResponseHandler& handler);

    std::string response;
    int statusCode = 0;
    int numTries = 0;
    bool completed = false;
    bool blocking = false; // the hub has been told to watch it
};
