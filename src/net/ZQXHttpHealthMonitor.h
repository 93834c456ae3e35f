#pragma once
#include "engine/core/Value.h"

// Tells the player once when the server no longer knows the session.
class ZQXHttpHealthMonitor {
public:
    static void UpdateStatus(int status, const Value& reply = {});
    static void NoteOtherDevice(); // somebody has signed in there
    static bool IsElsewhere();
    static void Update();
    static void Disable();
    static void Reset();
};
