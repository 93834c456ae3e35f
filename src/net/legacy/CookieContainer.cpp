/*
 * Keeps cookies by host: Keep files them under the host of the URL, and both lookups use the same
 * key. Attributes such as path or expiry are dropped and play no part.
 */
#include "net/legacy/CookieContainer.h"

#include "engine/core/Text.h"
#include "engine/net/WebRequest.h"

void CookieContainer::Keep(const std::string& url, const std::string& setCookie)
{
    // Without a semicolon find gives npos, and the whole text is taken.
    const std::string cookie = setCookie.substr(0, setCookie.find(';'));
    const size_t equals = cookie.find('=');
    // Only the first equals sign separates: "a=b=c" gives the name a and the value b=c.
    if (equals != cookie.npos) m_byHost.Make(HostOfUrl(url)).Set(cookie.substr(0, equals), cookie.substr(equals + 1));
}

std::optional<std::string> CookieContainer::Find(const std::string& url, const std::string& name) const
{
    const auto* cookies = m_byHost.Find(HostOfUrl(url));
    const std::string* value = cookies ? cookies->Find(name) : nullptr;
    return value ? std::optional(*value) : std::nullopt;
}

std::string CookieContainer::HeaderFor(const std::string& url) const
{
    List<std::string> pairs;
    if (const auto* cookies = m_byHost.Find(HostOfUrl(url)))
        for (const auto& [name, value] : *cookies) pairs.Add(name + "=" + value);
    return JoinTexts(pairs, "; ");
}
