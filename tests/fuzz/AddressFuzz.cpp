#include "engine/core/Hash.h"
#include "engine/core/Uri.h"
#include "engine/net/HttpThread.h"
#include "Fuzz.h"

#include <cstdlib>

// Addresses come from servers, tables and links, and so do the keys and tokens that travel in them.
FUZZ
{
    Uri::Parse(bytes);
    if (HostOf(bytes).find_first_of("/?#@") != std::string::npos) abort();
    if (UnescapeUri(EscapeUri(bytes)) != bytes || FromBase64(ToBase64(bytes)) != bytes) abort();
    UnescapeUri(bytes);
    for (const auto decode : {FromBase64, FromBase64Url, FromBase32, FromHex}) {
        try {
            decode(bytes);
        } catch (const FormatError&) {
        }
    }
}
