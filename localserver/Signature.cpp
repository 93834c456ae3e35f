#include "localserver/Signature.h"

#include "engine/core/Hash.h"
#include "engine/core/Json.h"
#include "engine/core/Text.h"

#include <algorithm>

// Written apart from the game's own signing on purpose: a mistake in either then shows as a wrong signature.
namespace {

// Keys sort as a dictionary sorts them: "_" before digits before letters, and case only decides between equals.
int Rank(char c)
{
    if (c == '_') return 0;
    if (c >= '0' && c <= '9') return 1 + c - '0';
    return 11 + (c | 0x20);
}

bool Before(const std::string& a, const std::string& b)
{
    auto less = [](char x, char y) { return Rank(x) < Rank(y); };
    if (std::lexicographical_compare(a.begin(), a.end(), b.begin(), b.end(), less)) return true;
    if (std::lexicographical_compare(b.begin(), b.end(), a.begin(), a.end(), less)) return false;
    return a > b; // lower case, which has the higher codes, goes first
}

// Only ASCII is signed: a "?" stands for each UTF-16 unit beyond it.
std::string ToAscii(const std::string& text)
{
    std::string ascii;
    for (const char16_t unit : ToUtf16(text)) ascii += unit < 0x80 ? char(unit) : '?';
    return ascii;
}

// As the game would write it into a form.
std::string TextOf(const Value& value)
{
    if (value.IsNull()) return "";
    if (value.GetKind() == Value::Kind::Bool) return value.Bool() ? "True" : "False";
    return value.To<std::string>();
}

} // namespace

std::string Sign(Fields fields, const std::string& nonce, const std::string& clientKey)
{
    std::sort(fields.begin(), fields.end(), [](const auto& a, const auto& b) { return Before(a.first, b.first); });
    std::string text;
    for (const auto& [name, value] : fields) text += name + value;
    std::string signature = ToBase64(HmacSha256(FromBase64(clientKey), ToAscii(text + nonce)));
    std::ranges::replace(signature, '+', '-');
    std::ranges::replace(signature, '/', '_');
    return signature;
}

std::string NonceOf(const std::string& cookie) { return cookie.empty() ? "" : "nonce-" + cookie.substr(cookie.find('=') + 1); }

std::string CheckSignature(const Request& request, const std::string& clientKey)
{
    Fields fields = request.form;
    if (fields.empty() && !request.body.empty()) {
        Value body = Json::Parse(request.body);
        if (!body.IsMap()) return "a body that is neither a form nor a JSON object";
        for (const auto& [name, value] : body.Map()) {
            if (value.IsList() || value.IsMap()) return ""; // such values have no agreed signed form
            fields.emplace_back(name, TextOf(value));
        }
    }
    auto signature = std::find_if(fields.begin(), fields.end(), [](const auto& field) { return field.first == "signature"; });
    if (signature == fields.end()) return "no signature";
    std::string sent = signature->second;
    fields.erase(signature, fields.end()); // what follows it is not signed
    for (const char* stamp : {"unique_nonce", "ts"})
        if (!fields.Has(stamp)) return std::string("no ") + stamp;
    return sent == Sign(std::move(fields), NonceOf(request.headers["Cookie"]), clientKey) ? "" : "wrong signature";
}
