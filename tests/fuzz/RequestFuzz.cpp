#include "Fuzz.h"
#include "localserver/PubSub.h"
#include "localserver/Request.h"
#include "localserver/Signature.h"

#include <cstdlib>

// The local server answers whoever finds its port. Lines: target, content type, range; the rest is the body.
FUZZ
{
    const auto line = [&bytes] {
        const std::string taken(bytes.substr(0, bytes.find('\n')));
        bytes.remove_prefix(std::min(taken.size() + 1, bytes.size()));
        return taken;
    };
    const std::string target = line(), type = line(), range = line();
    const Request request = Request::Read("POST", target, {{{"Content-Type", type}, {"Cookie", range}}}, std::string(bytes));
    if (request.path.find("//") != std::string::npos || TidyPath(request.path) != request.path) abort();
    if (const auto part = ByteRange::Read(range, bytes.size()); part && (part->first > part->last || part->last >= bytes.size())) abort();

    if (PubSub::Knows(request)) {
        PubSub channels;
        channels.Publish("a", "1");
        channels.Ask(request, [](Reply) {});
    }
    CheckSignature(request, "a2V5");
}
