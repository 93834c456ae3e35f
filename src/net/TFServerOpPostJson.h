#pragma once
#include "net/TFServerOpBase.h"

// The operation that the request builders make. Its reply is parsed on another thread.
class TFServerOpPostJson : public TFServerOpBase {
public:
    using TimeoutOverride = void (*)(const Ptr<TFServerOp>& operation, bool wasSent);

    TFServerOpPostJson(std::string url, Value payload, TFServer::JsonResponseHandler handler, TimeoutOverride onTimeout = nullptr);

    bool HasTimeoutOverride() const override { return m_onTimeout != nullptr; }
    void OnTimeoutErrorOverride() override;

    const Value payload;
    bool useJsonString = false; // the payload goes as JSON, not as a form
    bool UseFlexBuffer = false; // the reply comes as FlexBuffers, not as JSON
    bool UseWebClient = false;  // a mere note to the server: losing it ends nobody's wait
    bool isPurchase = false;    // once the server may have got it, only its answer ends the wait

private:
    void ExecuteInternal() override { Send(); }
    Task<> Send();
    void OnNoReply(bool wasSent);
    void OnUnreadable(int status);

    const std::string m_id; // all attempts bear it, so that the server can answer again without doing it again
    TFServer::JsonResponseHandler m_handler;
    TimeoutOverride m_onTimeout;
    bool m_wasSent = false; // by any attempt
    int m_losses = 0;
};
