/*
 * Carries an operation from one attempt to its delivered reply. Execute resets the state and lets
 * the derived class send; the handlers made here then take the reply, check the session and queue
 * the delivery with the hub. Only when the hub runs it are status and text recorded and the
 * caller's handler called.
 */
#include "net/TFServerOpBase.h"

#include "net/ICMultiplayer.h"
#include "net/ZQXHttpHealthMonitor.h"

static constexpr int kMostTries = 4;

void TFServerOpBase::Execute()
{
    // The old status stays until the next reply, which is why Succeeded asks for completed first.
    completed = false;
    numTries++;
    response.clear();
    ExecuteInternal();
}

// A 400 brings the server's refusals as messages, which are handed out like any others.
bool TFServerOpBase::Succeeded() const { return completed && (statusCode == 100 || statusCode == 200 || statusCode == 400); }

// After a 503, attempts 1 to 3 allow another one; at the fourth, 4 < 4 is false and it ends.
bool TFServerOpBase::ShouldAutoRetry() const { return statusCode == 503 && numTries < kMostTries; }

static void QueueForHub(int session, int status, const Value& reply, Callback<> deliver)
{
    // Asked before the health monitor hears of the status, so that a late 401 from before a reload
    // cannot count against the new session.
    if (session != ICMultiplayer::Session()) return;
    ZQXHttpHealthMonitor::UpdateStatus(status, reply);
    ICMultiplayer::AddResponseCallback(std::move(deliver));
}

TFServer::JsonResponseHandler TFServerOpBase::GetResponseHandler(TFServer::JsonResponseHandler inCallback)
{
    // The captured self keeps the operation alive until the delivery has run.
    return [self = Self(this), inCallback, session = ICMultiplayer::Session()](
               const Value& data, int status) { QueueForHub(session, status, data, [=] { self->Deliver(data, status, inCallback); }); };
}

TFServer::JsonStringHandler TFServerOpBase::GetStringHandler(TFServer::JsonStringHandler inCallback)
{
    return [self = Self(this), inCallback, session = ICMultiplayer::Session()](const std::string& text, int status) {
        QueueForHub(session, status, {}, [=] {
            self->Complete(status, text);
            // Cleared before the callback, or the destructor would still report the request as
            // lost. Unlike Deliver, this path hands failures to the callback even when the
            // operation is blocking.
            self->m_lost = nullptr;
            inCallback(text, status);
        });
    };
}

void TFServerOpBase::Complete(int status, std::string text)
{
    statusCode = status;
    response = std::move(text);
    completed = true;
}

// What an error popup shows of a reply.
static std::string SummaryOf(const Value& reply)
{
    // The first key found decides: with a map under "data" and a text under "error", the result is
    // empty.
    for (const char* key : {"data", "error"}) {
        const Value* entry = reply.IsMap() ? reply.Find(key) : nullptr;
        if (entry) return entry->IsList() || entry->IsMap() ? "" : entry->To<std::string>(); // those are no words
    }
    return {};
}

void TFServerOpBase::Deliver(const Value& data, int status, const TFServer::JsonResponseHandler& handler)
{
    Complete(status, SummaryOf(data));
    // The handler does not run for this attempt, and m_lost stays set for as long as another may
    // follow.
    if (blocking && !Succeeded()) {
        // The hub decides between another attempt and asking the player, unless it has turned to another request meanwhile.
        if (!ICMultiplayer::IsBlockedBy(*this)) Lose(true);
        return;
    }
    m_lost = nullptr;
    handler(data, status);
}
