#pragma once
#include <string>

// The root of the maker's SDK.
class NorvanePlatform {
public:
    static void EnsureInstantiated();
    static void ReportException(const std::string& error);
    static void SetProfileUserId(const std::string& id);

    static inline std::string GooglePlayAdId = "none";
};
