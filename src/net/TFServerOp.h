#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"

// Whether the request succeeded, and what its reply holds for the caller.
using MessageCallback = Callback<bool, const Value&>;

// A request to the game server whose reply the message hub hands out.
//
//     Multiplayer::ClaimPostcard(id, Bind(this, &PostcardScreen::ShowResult))->IfLost(Bind(this, &PostcardScreen::AllowAgain))->Execute();
class TFServerOp : public Shared {
public:
    virtual void Execute() = 0;
    // Runs in place of the callback, once, when no reply will come any more. The argument: whether the server may have got it.
    Ptr<TFServerOp> IfLost(Callback<bool> lost)
    {
        m_lost = std::move(lost);
        return Self(this);
    }
    virtual bool HasTimeoutOverride() const { return false; }
    virtual void OnTimeoutErrorOverride() {}
    virtual int Status() const = 0;
    virtual const std::string& Response() const = 0;

protected:
    Callback<bool> m_lost;
};
