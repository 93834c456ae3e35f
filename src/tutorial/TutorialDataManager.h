#pragma once
#include "data/DataManager.h"
#include "engine/core/Task.h"
#include "tutorial/TutorialState.h"

// A run of tutorial steps that starts, completes and is remembered as one.
class TutorialBlock {
public:
    bool Completed() const { return m_completed; }
    void SetCompleted(bool completed); // tells TutorialEvent::onCompletedBlock whenever it is set to true

    std::string ID, StartState;

private:
    bool m_completed = false;
};

// The steps of all tutorials, their blocks, and which of those the player has finished.
class TutorialDataManager : public DataManager<TutorialState> {
    TABLE_MANAGER(TutorialDataManager)
public:
    Ptr<TutorialBlock> GetBlock(std::string_view id) const { return m_blocks.Get(id); } // may be none
    bool AddBlock(const TutorialState& state);                                          // false when its block is there already
    bool IsAnyTutorialActive(std::string_view exceptBlock) const;

    void ResetBlockCompletion();                                // of all blocks
    void ResetBlockCompletion(const Ptr<TutorialBlock>& block); // and of its steps

    // Writes the finished blocks into the profile, and tells the server when there are more than it knows.
    void SaveTutorialBlockToDict(ValueMap& section);
    void Deserialize(const Value& finishedBlocks); // as the server knows them
    void DeserializeTutorialDone();                // as they were before the table was loaded again
    // Has the server forget these blocks, and then lets them be played again.
    void RemoveTutorialBlockToDict(const List<std::string>& blocks);

    void DebugCompleteAllTutorials(bool ftueOnly);
    void DebugCompleteAllBlocksExcept(const List<std::string>& blocks);
    void DebugSkipMainTutorials();

private:
    void ReadRecord(const Record& record) override;
    void Clear() override;
    List<std::string> GetCompletedBlocks() const;
    void Complete(const List<std::string>& blocks);
    void ForgetOtherPlayer();
    void RememberAsKnownToServer();
    static Task<> PostReset(List<std::string> blocks);

    Map<std::string, Ptr<TutorialBlock>> m_blocks; // in the order of the file
};
