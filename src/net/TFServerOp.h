#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Task.h"
#include "engine/core/Value.h"

#include <functional>

enum class ICMPMessageType;

// Whether the request succeeded, and what its reply holds for the caller.
using MessageCallback = Callback<bool, const Value&>;

// A request to the game server whose reply the message hub hands out.
//
//     Multiplayer::ClaimPostcard(id, Bind(this, &PostcardScreen::ShowResult))->AlsoIfLost()->Execute();
class TFServerOp : public Shared {
public:
    ~TFServerOp() override;
    virtual void Execute() = 0; // again for another attempt
    // Runs in place of the callback, once, when no reply will come any more. The argument: whether the server may have got it.
    Ptr<TFServerOp> IfLost(Callback<bool> lost)
    {
        if (!m_lost) m_lost = std::move(lost);
        else // all who wait are told
            m_lost = [first = std::move(m_lost), second = std::move(lost)](bool wasSent) {
                first(wasSent);
                second(wasSent);
            };
        return Self(this);
    }
    // The callback runs also then, with false.
    Ptr<TFServerOp> AlsoIfLost()
    {
        return IfLost([callback = callback](bool) { callback(false, {}); });
    }

    MessageCallback callback; // runs when the messages of the reply have been handed out
    ICMPMessageType answer{}; // the message that its reply brings; 0 when nobody waits for one
    std::string purchase;     // what is bought, so that a second press can be told from a second purchase; empty for all else

    // It will not be sent, and nobody is told.
    void Forget() { m_lost = nullptr; }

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

// What a request builder returns. Nothing happens until the caller executes it, so dropping one does not compile.
using UnsentRequest [[clang::warn_unused_result]] = Ptr<TFServerOp>;
