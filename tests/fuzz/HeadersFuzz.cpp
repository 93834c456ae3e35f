#include "engine/assets/Hash128.h"
#include "Fuzz.h"
#include "net/legacy/CookieContainer.h"
#include "net/legacy/DigestAuthorization.h"

#include <cstdlib>

// Small things that servers say: challenges, cookies and the hashes of bundles.
FUZZ
{
    const std::string header(bytes);
    GenerateAuthHeader(header, "me", "GET", "http://game.test/a");

    CookieContainer cookies;
    cookies.Keep("http://game.test/", header);
    if (!cookies.HeaderFor("http://other.test/").empty() || cookies.HeaderFor("http://game.test/").find(';') != header.npos) abort();

    const Hash128 hash = Hash128::Parse(bytes);
    if (Hash128::Parse(hash.ToText()) != hash) abort();
}
