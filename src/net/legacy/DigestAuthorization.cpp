/*
 * Answers a Digest challenge in one pass without keeping any state. The challenge is split into
 * parameters, the path is cut from the URL, and a fresh nonce of our own is drawn. All of these
 * are hashed with MD5 and then listed in the header next to the result.
 */
#include "net/legacy/DigestAuthorization.h"

#include "engine/core/Hash.h"
#include "engine/core/Map.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"

// realm="game", nonce="abc", ...
static Map<std::string, std::string> ReadParameters(std::string_view text)
{
    Map<std::string, std::string> parameters;
    for (const std::string& entry : Split(text, ',')) {
        // The first equals sign ends the name, so a nonce such as "abc=" keeps its last character.
        const size_t equals = entry.find('=');
        if (equals == entry.npos) continue;
        std::string_view value = Trim(std::string_view(entry).substr(equals + 1));
        // A lone quotation mark both starts and ends with one; the length test leaves it as it is.
        if (value.size() >= 2 && value.starts_with('"') && value.ends_with('"')) value = value.substr(1, value.size() - 2);
        // Names are stored in lower case, so "Nonce" is found as "nonce".
        parameters.Set(ToLower(Trim(entry.substr(0, equals))), std::string(value));
    }
    return parameters;
}

// As it stands in the request, escapes and all.
static std::string PathOf(const std::string& url)
{
    const size_t start = url.find('/', url.find("://") + 3);
    // For /a/b?x=1 this gives /a/b. Without a question mark, npos minus start is still longer than
    // the rest, and substr stops at the end.
    return start == url.npos ? "/" : url.substr(start, url.find('?') - start);
}

static std::string Digest(const List<std::string>& parts) { return Hex(Md5(JoinTexts(parts, ":"))); }
// Backslashes come first; otherwise those added before the quotation marks would be doubled.
static std::string Quoted(const std::string& text) { return '"' + ReplaceAll(ReplaceAll(text, "\\", "\\\\"), "\"", "\\\"") + '"'; }

std::optional<std::string> GenerateAuthHeader(
    const std::string& challenge, const std::string& username, const std::string& method, const std::string& url)
{
    constexpr std::string_view kScheme = "Digest ";
    if (!challenge.starts_with(kScheme)) return std::nullopt;
    const Map<std::string, std::string> parameters = ReadParameters(challenge.substr(kScheme.size()));
    const std::string *nonce = parameters.Find("nonce"), *opaque = parameters.Find("opaque");
    if (!nonce || !opaque) return std::nullopt;

    const std::string path = PathOf(url), count = "00000001", ownNonce = ToUpper(Hex(Random::SecureBytes(8)));
    // The server repeats this hash from the fields of the header, so path, count and ownNonce must
    // be the same here and in the answer below.
    const std::string response = Digest({Digest({username, ""}), *nonce, count, ownNonce, "auth", Digest({method, path})});
    const List<std::string> answer = {"username=" + Quoted(username), "nonce=" + Quoted(*nonce), "uri=" + Quoted(path),
        "qop=" + Quoted("auth"), "nc=" + count, "cnonce=" + Quoted(ownNonce), "response=" + Quoted(response), "opaque=" + Quoted(*opaque)};
    return std::string(kScheme) + JoinTexts(answer, ", ");
}
