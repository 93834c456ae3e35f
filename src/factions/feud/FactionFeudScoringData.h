#pragma once
#include "engine/core/NotBuilt.h"
#include "engine/core/Ptr.h"

#include <string>

// What brings points in a brawl.
class FactionFeudScoringData {
public:
    std::string GetFullDesc(std::string_view key) const // a text key
    {
        NOT_BUILT();
        return std::string(key);
    }

    // Of the feud that runs now; none for what does not score.
    static Ptr<FactionFeudScoringData> GetDataByParam(std::string_view param)
    {
        NOT_BUILT();
        return nullptr;
    }
};
