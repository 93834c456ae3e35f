#pragma once
#include "engine/core/List.h"
#include "engine/core/Value.h"
#include "net/MessageCursor.h"

enum class AllianceProcessResult : int;
enum class ICMPMessageType;

// What the handlers of all messages about factions share.
namespace AllianceMessages {

// The values of a message by place. What it lacks reads as nothing.
class Payload {
public:
    explicit Payload(MessageCursor data);
    const Value& operator[](size_t place) const;
    std::string Text(size_t place) const { return (*this)[place].To<std::string>(); }
    List<std::string> Texts(size_t place) const; // a list in JSON
    size_t size() const { return m_values.size(); }

private:
    List<Value> m_values;
};

bool HasFailed(ICMPMessageType type); // by any code but 0; it is reported here
bool IsOwn(const std::string& factionId);
AllianceProcessResult GetfactionErrorCode(int code);
void Leave(bool wasKicked); // the player is out, as one of them has told
} // namespace AllianceMessages
