#include "engine/core/Uri.h"

#include <algorithm>
#include <charconv>

static bool IsLetter(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); }
static bool IsDigit(char c) { return c >= '0' && c <= '9'; }

static std::string Lower(std::string_view text)
{
    std::string lower(text);
    for (char& c : lower)
        if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
    return lower;
}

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
        int code = 0;
        const char* end = text.data() + i + 3;
        if (text[i] == '%' && i + 2 < text.size() && std::from_chars(text.data() + i + 1, end, code, 16).ptr == end && text[i + 1] != '-') {
            plain += char(code);
            i += 2;
        } else {
            plain += text[i];
        }
    }
    return plain;
}

std::optional<Uri> Uri::Parse(std::string_view text)
{
    if (std::any_of(text.begin(), text.end(), [](unsigned char c) { return c <= ' ' || c == 127; })) return std::nullopt;
    size_t colon = text.find(':');
    if (colon == text.npos || colon == 0 || !IsLetter(text[0])) return std::nullopt;
    Uri uri;
    uri.text = text;
    uri.scheme = Lower(text.substr(0, colon));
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
        std::string_view authority = rest.substr(0, slash);
        rest.remove_prefix(slash);
        if (size_t at = authority.rfind('@'); at != authority.npos) authority.remove_prefix(at + 1); // a user name is of no use here
        size_t afterHost = authority.starts_with('[') ? authority.find(']') : 0;
        if (size_t port = authority.find(':', std::min(afterHost, authority.size())); port != authority.npos) {
            std::string_view digits = authority.substr(port + 1);
            if (!digits.empty()) {
                auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), uri.port);
                if (error != std::errc() || end != digits.data() + digits.size() || uri.port < 0 || uri.port > 65535) return std::nullopt;
            }
            authority = authority.substr(0, port);
        }
        uri.host = Lower(authority);
        if (rest.empty()) rest = "/";
    }
    uri.path = UnescapeUri(rest);
    return uri;
}
