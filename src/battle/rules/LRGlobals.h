#pragma once

// Flags between a request and its answer, where the answer alone doesn't tell.
class LRGlobals {
public:
    static inline bool CREATING_ALLIANCE = false; // the faction that comes next is newly made
    static inline bool JOINING_ALLIANCE = false;  // or newly joined
};
