#pragma once
#include "core/Singleton.h"

// Box gachas with a shared stock.
class SBGManager : public Singleton<SBGManager> {
    COMPONENT(SBGManager, Singleton<SBGManager>)
public:
    bool isInPullSequence = false;
    bool isInPullRoom = false;
    bool isShowingExceptionToast = false; // lets one toast through while a room is open
    std::string selectedSBGEventID;
};
