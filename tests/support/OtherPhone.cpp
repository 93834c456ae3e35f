#include "tests/support/OtherPhone.h"

#include "engine/core/Json.h"
#include "engine/core/Random.h"
#include "engine/net/WebRequest.h"
#include "localserver/LocalServer.h"
#include "localserver/Signature.h"

#include <curl/curl.h>

OtherPhone::OtherPhone(const LocalServer& server) : m_server(server) {}

void OtherPhone::SignIn()
{
    std::string headers;
    m_cookie.clear();
    Fetch("account/preAuth/", "", &headers);
    const size_t cookie = headers.find("session=");
    m_cookie = headers.substr(cookie, headers.find(';', cookie) - cookie);
    Ask("account/gcAuth/", {{{"player_id", "other-phone"}, {"alias", "other-phone"}}});
}

Value OtherPhone::Ask(const std::string& path, Fields fields) const
{
    fields.emplace_back("unique_nonce", "n");
    fields.emplace_back("ts", "1");
    const std::string key = Json::Parse(m_server.Settings("server_settings.json"))["client_key"].Text();
    fields.emplace_back("signature", Sign(fields, NonceOf(m_cookie), key));
    WebRequest::Fields form;
    for (const auto& [name, value] : fields) form.emplace_back(name, value);
    return Fetch(path, EncodeForm(form));
}

static size_t AddText(const char* data, size_t size, size_t count, void* text)
{
    static_cast<std::string*>(text)->append(data, size * count);
    return size * count;
}

Value OtherPhone::Fetch(const std::string& path, const std::string& form, std::string* headers) const
{
    std::string body;
    CURL* const curl = curl_easy_init();
    curl_easy_setopt(curl, CURLOPT_URL, m_server.Url(path).c_str());
    if (!form.empty()) curl_easy_setopt(curl, CURLOPT_POSTFIELDS, form.c_str());
    if (!m_cookie.empty()) curl_easy_setopt(curl, CURLOPT_COOKIE, m_cookie.c_str());
    curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, AddText);
    curl_easy_setopt(curl, CURLOPT_WRITEDATA, &body);
    if (headers) curl_easy_setopt(curl, CURLOPT_HEADERFUNCTION, AddText);
    if (headers) curl_easy_setopt(curl, CURLOPT_HEADERDATA, headers);
    curl_easy_perform(curl);
    curl_easy_cleanup(curl);
    return Json::Parse(body);
}
