#pragma once
#include "engine/core/Event.h"
#include "engine/core/Task.h"
#include "sdk/messages/InAppMessage.h"
#include "sdk/rules/PredicateService.h"

#include <set>

// Why a message is not shown: "available", "not-started", "ended", "not-prefetched", "rule-engine-imparity", or "freq-capped" with
// the units of time that allow no more.
struct InAppMessageStatus {
    std::string Status;
    List<std::string> Values = {};
    bool operator==(const InAppMessageStatus&) const = default;
};

// What the game knows of its player, for the rules of messages and for the service that chooses them.
class IAttributesProvider {
public:
    virtual ~IAttributesProvider() = default;
    virtual Value Get(const std::string& key) const = 0;
    virtual Value GetAllAttributes() const = 0;
};

// The messages of the present player, with what was shown of them. Both are kept in files, for each player his own.
class InAppMessageProvider : public Shared {
public:
    InAppMessageProvider();

    // Asks the service. An answer replaces what was known; the counts of impressions stay.
    Task<> Fetch();
    Callback<std::string> Taker(); // for an answer that comes from elsewhere
    Event<List<Ptr<InAppMessage>>> OnRetrieved;

    void Restore(); // the present player's
    void Forget() { m_messages.clear(); }
    void DeleteFiles(); // of every player

    Ptr<InAppMessage> GetById(const std::string& id) const { return m_messages.Get(id); }
    // The message to show at a placement; none when nothing fits now.
    Ptr<InAppMessage> Choose(const std::string& placement) const;
    Map<std::string, List<InAppMessageStatus>> StatusOf(const std::string& placement) const;
    bool IsActive(const InAppMessage& message) const;
    bool IsPrefetched(const InAppMessage& message) const;
    void Remove(const std::string& id) { m_messages.Remove(id); } // until the next answer
    void CountImpression(InAppMessage& message);

    std::set<std::string> prefetched; // of those that the game shows by itself

private:
    void Take(const std::string& user, const std::string& reply);
    void Apply(const List<Ptr<InAppMessage>>& messages);
    List<Ptr<InAppMessage>> ByPlacement(const std::string& placement) const; // the most urgent first

    Map<std::string, Ptr<InAppMessage>> m_messages;
    PredicateService m_rules;
};
