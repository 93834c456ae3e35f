#pragma once

// Class-wide state starts anew with every reload of the game. Beside the state stands, once:
//     static const OnReload reset([] { s_open.clear(); onScreenPushed.Clear(); });
// What outlives a reload does not register.
struct OnReload {
    explicit OnReload(void (*reset)());
};

// Runs all of them, in the order of registration.
void ResetClassState();
