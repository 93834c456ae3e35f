#pragma once
#include "engine/core/Event.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Ptr.h"

#include <string>

class Chapter_R46;
class Quest_R46;

// The books that the server describes itself: which one the player is in, and the progress there.
class PVEManager_R46 {
public:
    void GetPVEData() { NOT_BUILT(); }

    bool PlayerCanAccessTicketedEvent() const
    {
        NOT_BUILT();
        return false;
    }

    bool IsRequestGetData = false; // the server was asked for the books
    std::string currentBook;
    Ptr<Chapter_R46> currentChapter;
    Ptr<Quest_R46> currentQuest;
    bool parseProgressDone = false;

    static inline Event<> OnUpdatePVETag_R50, OnPopulatePVEData_R46;
};
