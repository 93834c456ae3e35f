#pragma once

// The system's own sign that the program is busy: on a desktop, the waiting pointer. It moves however slowly the frames come.
class ActivityIndicator {
public:
    static void Start() { Set(true); }
    static void Stop() { Set(false); }
    static bool IsRunning() { return s_isRunning; }

private:
    static void Set(bool runs);

    static inline bool s_isRunning = false;
};
