#pragma once
#include "engine/core/NotBuilt.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"
#include "tutorial/TutorialState.h"

// The tutorials.
class TutorialDataManager {
public:
    static TutorialDataManager& Instance()
    {
        static TutorialDataManager instance;
        return instance;
    }
    void SaveTutorialBlockToDict(ValueMap& section) { NOT_BUILT(); }
    void Deserialize(const Value& finishedBlocks) { NOT_BUILT(); }
    void DeserializeTutorialDone() { NOT_BUILT(); } // marks the finished blocks again in tables that were loaded anew
    void ResetBlockCompletion() { NOT_BUILT(); }
    Ptr<TutorialState> GetData(std::string_view state)
    {
        NOT_BUILT();
        return nullptr;
    }
    Ptr<TutorialBlock> GetBlock(std::string_view block)
    {
        NOT_BUILT();
        return nullptr;
    }
};
