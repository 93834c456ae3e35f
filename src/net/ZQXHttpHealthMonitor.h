#pragma once

// Tells the player once when the server no longer knows the session.
class ZQXHttpHealthMonitor {
public:
    static void UpdateStatus(int status);
    static void NoteOtherDevice(); // somebody has signed in there
    static void Update();
    static void Disable();
    static void Reset();
};
