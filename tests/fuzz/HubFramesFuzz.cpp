#include "engine/net/HubFrames.h"
#include "Fuzz.h"

#include <cstdlib>

// What can be read can be written, and then reads as the same.
FUZZ
{
    for (Value message; HubFrames::Take(bytes, message);) {
        const std::string written = HubFrames::Write(message.List());
        std::string_view rest = written;
        Value again;
        if (!HubFrames::Take(rest, again) || !rest.empty() || HubFrames::Write(again.List()) != written) abort();
    }
}
