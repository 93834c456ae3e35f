#include "engine/core/Uri.h"

#include "engine/core/Text.h"

#include <algorithm>
#include <charconv>

static bool IsLetter(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); }
static bool IsDigit(char c) { return c >= '0' && c <= '9'; }

std::string EscapeUri(std::string_view text)
{
    std::string escaped;
    for (char c : text) {
        if (IsLetter(c) || IsDigit(c) || std::string_view("-._~").find(c) != std::string_view::npos) escaped += c;
        else {
            static const char kDigits[] = "0123456789ABCDEF";
            escaped += '%';
            escaped += kDigits[(unsigned char)c >> 4];
            escaped += kDigits[c & 15];
        }
    }
    return escaped;
}

std::string UnescapeUri(std::string_view text)
{
    std::string plain;
    for (size_t i = 0; i < text.size(); i++) {
        const std::string_view digits = text.substr(i + 1, 2);
        uint8_t code = 0;
        if (text[i] == '%' && std::from_chars(digits.data(), digits.data() + digits.size(), code, 16).ptr - digits.data() == 2) {
            plain += char(code);
            i += 2;
        } else {
            plain += text[i];
        }
    }
    return plain;
}

// "user@host:port", where the user is of no use here. False for a bad port.
static bool ReadHostAndPort(std::string_view text, Uri& uri)
{
    text.remove_prefix(text.rfind('@') + 1);
    const size_t afterBrackets = text.starts_with('[') ? text.find(']') : 0; // "[::1]" has colons of its own
    const size_t colon = text.find(':', afterBrackets);
    uri.host = ToLower(text.substr(0, colon));
    if (colon == text.npos || colon + 1 == text.size()) return true;

    const char* const last = text.data() + text.size();
    uint16_t port = 0;
    const auto [end, error] = std::from_chars(text.data() + colon + 1, last, port);
    uri.port = port;
    return error == std::errc() && end == last;
}

std::optional<Uri> Uri::Parse(std::string_view text)
{
    if (std::any_of(text.begin(), text.end(), [](unsigned char c) { return c <= ' ' || c == 127; })) return std::nullopt;
    size_t colon = text.find(':');
    if (colon == text.npos || colon == 0 || !IsLetter(text[0])) return std::nullopt;
    Uri uri;
    uri.text = text;
    uri.scheme = ToLower(text.substr(0, colon));
    for (char c : uri.scheme)
        if (!IsLetter(c) && !IsDigit(c) && c != '+' && c != '-' && c != '.') return std::nullopt;

    std::string_view rest = text.substr(colon + 1);
    auto cutAfter = [&rest](char mark) {
        size_t at = rest.find(mark);
        if (at == rest.npos) return std::string_view();
        std::string_view after = rest.substr(at + 1);
        rest = rest.substr(0, at);
        return after;
    };
    uri.fragment = cutAfter('#');
    uri.query = cutAfter('?');

    if (rest.starts_with("//")) {
        rest.remove_prefix(2);
        size_t slash = std::min(rest.find('/'), rest.size());
        if (!ReadHostAndPort(rest.substr(0, slash), uri)) return std::nullopt;
        rest.remove_prefix(slash);
        if (rest.empty()) rest = "/";
    }
    uri.path = UnescapeUri(rest);
    return uri;
}
