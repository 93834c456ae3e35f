#pragma once
#include "engine/core/Value.h"

#include <string>
#include <string_view>

// The messages of a real-time hub, as both sides put them on the wire: MessagePack behind its length.
namespace HubFrames {

enum Type { Invocation = 1, Completion = 3, Ping = 6, Close = 7 };
enum ResultKind { Error = 1, Void = 2, Result = 3 };
constexpr char kEndOfGreeting = '\x1E';

std::string Write(const ValueList& message);
// Takes one message off the front; false when more bytes must come first. Throws when they are no message.
bool Take(std::string_view& bytes, Value& message);

}
