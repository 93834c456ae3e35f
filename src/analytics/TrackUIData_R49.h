#pragma once
#include <string>

// A screen or popup that was shown, or what was tapped in it.
struct TrackUIData_R49 {
    std::string screenId = {}, screenName = {}, screenType = {}; // "pop-up" or "screen"
    std::string category = {}, subCategory = {};
    std::string previousScreenId = {}, previousScreenName = {}, previousScreenCategory = {};
    std::string interactionType = {}; // "load" or "tap"
    std::string interactionObject = {}, interactionObjectCategory = {}, screenContent = {}, flowName = {};
};
