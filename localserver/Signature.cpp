#include "localserver/Signature.h"

#include "engine/core/Json.h"

#include <algorithm>
#include <openssl/evp.h>
#include <openssl/hmac.h>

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

std::string Decode64(const std::string& text)
{
    std::string bytes(text.size(), '\0');
    int length = EVP_DecodeBlock(
        reinterpret_cast<unsigned char*>(bytes.data()), reinterpret_cast<const unsigned char*>(text.data()), int(text.size()));
    bytes.resize(length < 0 ? 0 : size_t(length) - size_t(std::count(text.begin(), text.end(), '=')));
    return bytes;
}

} // namespace

std::string Encode64(const std::string& bytes)
{
    std::string text(bytes.size() / 3 * 4 + 5, '\0');
    text.resize(size_t(EVP_EncodeBlock(
        reinterpret_cast<unsigned char*>(text.data()), reinterpret_cast<const unsigned char*>(bytes.data()), int(bytes.size()))));
    return text;
}

std::string Sign(Fields fields, const std::string& nonce, const std::string& clientKey)
{
    std::sort(fields.begin(), fields.end(), [](const auto& a, const auto& b) { return Before(a.first, b.first); });
    std::string text;
    for (const auto& [name, value] : fields) text += name + value;
    text += nonce;

    std::string ascii;
    for (size_t i = 0; i < text.size(); ++i) {
        unsigned char c = text[i];
        if (c < 0x80) ascii += char(c);
        else if (c >= 0xC0) ascii += c >= 0xF0 ? "??" : "?"; // one for each UTF-16 unit
    }
    std::string key = Decode64(clientKey);
    unsigned char digest[32];
    HMAC(EVP_sha256(), key.data(), int(key.size()), reinterpret_cast<const unsigned char*>(ascii.data()), ascii.size(), digest, nullptr);
    std::string signature = Encode64({reinterpret_cast<char*>(digest), sizeof digest});
    std::replace(signature.begin(), signature.end(), '+', '-');
    std::replace(signature.begin(), signature.end(), '/', '_');
    return signature;
}

std::string NonceOf(const std::string& cookie)
{
    return cookie.empty() ? "" : "nonce-" + cookie.substr(cookie.find('=') + 1);
}

std::string CheckSignature(const Request& request, const std::string& clientKey)
{
    Fields fields = request.form;
    if (fields.empty() && !request.body.empty()) {
        Value body = Json::Parse(request.body);
        if (!body.IsMap()) return "a body that is neither a form nor a JSON object";
        for (const auto& [name, value] : body.Map()) {
            if (value.IsList() || value.IsMap()) return ""; // such values have no agreed signed form
            std::string text = value.IsNull()                         ? ""
                               : value.GetKind() == Value::Kind::Bool ? (value.Bool() ? "True" : "False")
                                                                      : value.To<std::string>();
            fields.emplace_back(name, text);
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
