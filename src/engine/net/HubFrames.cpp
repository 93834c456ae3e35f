#include "engine/net/HubFrames.h"

#include "engine/core/Errors.h"
#include "engine/core/MessagePack.h"

static const size_t kLongestMessage = 4 << 20;

// The length takes seven bits of each byte, the lowest first.
std::string HubFrames::Write(const ValueList& message)
{
    std::string bytes = MessagePack::Write(message), frame;
    size_t size = bytes.size();
    do {
        frame += char((size & 127) | (size > 127 ? 128 : 0));
        size >>= 7;
    } while (size > 0);
    return frame + bytes;
}

bool HubFrames::Take(std::string_view& bytes, Value& message)
{
    size_t size = 0;
    for (size_t i = 0; i < bytes.size(); i++) {
        size |= size_t(bytes[i] & 127) << (7 * i);
        if (i > 3 || size > kLongestMessage) throw FormatError("a hub message that is too long");
        if (bytes[i] & 128) continue;
        if (bytes.size() - i - 1 < size) return false;
        std::string_view whole = bytes.substr(i + 1, size);
        bytes.remove_prefix(i + 1 + size);
        message = MessagePack::Read(whole);
        if (!whole.empty() || !message.IsList() || message.size() == 0) throw FormatError("a hub message that is none");
        return true;
    }
    return false;
}
