#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Task.h"
#include "engine/core/Value.h"

#include <functional>

// Whether the request succeeded, and what its reply holds for the caller.
using MessageCallback = Callback<bool, const Value&>;

// A request to the game server whose reply the message hub hands out.
//
//     Multiplayer::ClaimPostcard(id, Bind(this, &PostcardScreen::ShowResult))->IfLost(Bind(this, &PostcardScreen::AllowAgain))->Execute();
class TFServerOp : public Shared {
public:
    ~TFServerOp() override;
    virtual void Execute() = 0; // again for another attempt
    // Runs in place of the callback, once, when no reply will come any more. The argument: whether the server may have got it.
    Ptr<TFServerOp> IfLost(Callback<bool> lost)
    {
        m_lost = std::move(lost);
        return Self(this);
    }

    virtual bool Completed() const = 0; // a reply to the last attempt has come
    virtual bool Succeeded() const = 0;
    virtual int Status() const = 0;
    virtual const std::string& Response() const = 0; // for error popups
    virtual bool ShouldAutoRetry() const { return false; }
    virtual void SetBlocking() {}
    virtual void SetNotCompleted() {}
    // What the caller has planned for an attempt that got no answer.
    virtual bool HasTimeoutOverride() const { return false; }
    virtual void OnTimeoutErrorOverride() {}

protected:
    void Lose(bool wasSent);
    Callback<bool> m_lost;
};

// The one in use. A reply is parsed on another thread and then waits for the hub's next frame.
class TFServerOpPostJson : public TFServerOp {
public:
    using ReplyHandler = Callback<const Value&, int>; // the reply, null when it was no JSON, and its status
    using TimeoutOverride = void (*)(const Ptr<TFServerOp>& operation, bool wasSent);
    enum class Body { Form, Json };
    enum class Answer { Json, FlexBuffers };

    TFServerOpPostJson(std::string url, Value payload, ReplyHandler handler, TimeoutOverride onTimeout = nullptr, Body body = Body::Form,
        Answer answer = Answer::Json);

    void Execute() override;
    bool Completed() const override { return completed; }
    bool Succeeded() const override { return completed && (statusCode == 100 || statusCode == 200 || statusCode == 400); }
    int Status() const override { return statusCode; }
    const std::string& Response() const override { return response; }
    bool ShouldAutoRetry() const override { return statusCode == 503 && numTries < 4; }
    void SetBlocking() override { blocking = true; }
    void SetNotCompleted() override { completed = false; }
    bool HasTimeoutOverride() const override { return m_onTimeout != nullptr; }
    void OnTimeoutErrorOverride() override;

    const std::string url;
    const Value payload;

private:
    Task<> Send();
    void OnNoReply(bool wasSent);
    void OnUnreadable(int status);
    void Deliver(const Value& data, int status);

    ReplyHandler m_handler;
    TimeoutOverride m_onTimeout;
    Body m_body;
    Answer m_answer;
    std::string response;
    int statusCode = 0;
    int numTries = 0;
    bool completed = false;
    bool blocking = false; // the interface waits for it
    bool m_wasSent = false;
};

// Stands where no request is needed: it has succeeded before it began.
class TFServerOpDummy : public TFServerOp {
public:
    void Execute() override {}
    bool Completed() const override { return true; }
    bool Succeeded() const override { return true; }
    int Status() const override { return 200; }
    const std::string& Response() const override
    {
        static const std::string none;
        return none;
    }
};
