#pragma once
#include <string>

// A step of a tutorial, and the block to which it belongs.
class TutorialState {
public:
    std::string ID, BlockID;
};

class TutorialBlock {
public:
    std::string FirstState() const { return firstState; }

    std::string ID, firstState;
    bool mCompleted = false;
};
