#pragma once
#include <string>

class ScreenInfo;
template <class T>
class Ptr;

// A screen or popup that was shown, or what was tapped in it.
struct TrackUIData_R49 {
    void ComesFrom(const Ptr<ScreenInfo>& info); // the screen before, if its opener has named it

    std::string screenId = {}, screenName = {}, screenType = {}; // "pop-up" or "screen"
    std::string category = {}, subCategory = {};
    std::string previousScreenId = {}, previousScreenName = {}, previousScreenCategory = {};
    std::string interactionType = {}; // "load" or "tap"
    std::string interactionObject = {}, interactionObjectCategory = {}, screenContent = {}, flowName = {};
};
