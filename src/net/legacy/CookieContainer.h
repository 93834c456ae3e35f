#pragma once
#include "engine/core/Map.h"

#include <optional>
#include <string>

// The cookies of the older web client, for as long as it lives. Each goes back only to the host that has set it.
class CookieContainer {
public:
    void Keep(const std::string& url, const std::string& setCookie); // "name=value; Path=/"
    std::optional<std::string> Find(const std::string& url, const std::string& name) const;
    std::string HeaderFor(const std::string& url) const; // "a=1; b=2"

private:
    Map<std::string, Map<std::string, std::string>> m_byHost;
};
