#include "tutorial/TutorialDataManager.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "data/MiscParams.h"
#include "engine/core/Json.h"
#include "net/ICMultiplayer.h"
#include "net/SpindleNetworkManager.h"
#include "net/SQSettings.h"
#include "store/vip/VipUltil_R25.h"
#include "tutorial/TutorialController.h"
#include "tutorial/TutorialEvent.h"

#include <utility>

namespace {

constexpr const char* R44_SET_TUTORIAL_DONE = "lk_userdata/set_tutorial_done/";
constexpr const char* R55_REMOVE_TUTORIAL = "lk_userdata/reset_tutorial/";

// It outlives the blocks, which every reload of the game makes anew.
struct Progress {
    std::string playerID;
    List<std::string> allCompletedBlocks;
    int tutorialFlagDoneCount = 0; // of so many the server has been told
};
Progress s_progress;

Value ValueOf(const List<std::string>& blocks) { return ValueList(blocks.begin(), blocks.end()); }

// Whether the server has taken it.
Task<bool> PostBlocks(std::string path, std::string field, List<std::string> blocks)
{
    try {
        const Value form = ValueMap{{field, Json::Write(ValueOf(blocks))}};
        const Ptr<SpindleResponseData> reply = co_await SpindleNetworkManager::Instance()->SendRequest(
            SQSettings::SERVER_URL() + path, SpindleNetworkManager::Method::Post, form);
        co_return reply->StatusCode == 200;
    } catch (const NoReply&) {
        co_return false;
    }
}

// This may be the only record of them, so after a failure the next save tells the server again.
Task<> PostCompleted(List<std::string> blocks)
{
    const int before = std::exchange(s_progress.tutorialFlagDoneCount, blocks.Count());
    const bool isTaken = co_await PostBlocks(R44_SET_TUTORIAL_DONE, "tutorials_done", blocks);
    if (!isTaken && s_progress.tutorialFlagDoneCount == blocks.Count()) s_progress.tutorialFlagDoneCount = before;
}

const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(ICMPMessageType::SET_TUTORIAL_DONE, ICMultiplayer::ReportRefusal);
    hub.On(ICMPMessageType::RESET_TUTORIAL, ICMultiplayer::ReportRefusal);
});

} // namespace

void TutorialBlock::SetCompleted(bool completed)
{
    m_completed = completed;
    if (completed) TutorialEvent::onCompletedBlock(ID);
}

// ---- The table

BATCH_TABLE(39, TutorialDataManager, "db_Tutorials.json", TableFormat::NewJson)

void TutorialDataManager::ReadRecord(const Record& record)
{
    const Ptr<TutorialState> previous = GetData(GetDataCount() - 1);
    TutorialState& state = MakeRow();
    state.Populate(record);
    state.Index = GetDataCount();

    const bool startsBlock = !state.Block.empty() && AddBlock(state);
    if (previous && !startsBlock) {
        if (state.Block.empty()) state.Block = previous->Block;
        if (state.PrerequisiteBlocks.empty()) state.PrerequisiteBlocks = previous->PrerequisiteBlocks;
        if (state.QuestID.empty()) state.QuestID = previous->QuestID;
    }
    AddRow(state);
}

void TutorialDataManager::Clear()
{
    DataManager::Clear();
    m_blocks.clear();
}

bool TutorialDataManager::AddBlock(const TutorialState& state)
{
    if (m_blocks.Contains(state.Block)) return false;
    const Ptr<TutorialBlock> block = m_blocks.Add(state.Block, New<TutorialBlock>());
    block->ID = state.Block;
    block->StartState = state.ID;
    return true;
}

bool TutorialDataManager::IsAnyTutorialActive(std::string_view exceptBlock) const
{
    if (!TutorialController::HasInstance()) return false;
    for (const auto& [id, block] : m_blocks)
        if (id != exceptBlock && TutorialController::Instance()->IsBlockActive(id)) return true;
    return false;
}

// ---- What is finished

List<std::string> TutorialDataManager::GetCompletedBlocks() const
{
    List<std::string> ids;
    for (const auto& [id, block] : m_blocks)
        if (block->Completed()) ids.Add(id);
    return ids;
}

void TutorialDataManager::Complete(const List<std::string>& blocks)
{
    for (const std::string& id : blocks)
        if (const Ptr<TutorialBlock> block = GetBlock(id)) block->SetCompleted(true);
}

void TutorialDataManager::ResetBlockCompletion()
{
    for (const auto& [id, block] : m_blocks) block->SetCompleted(false);
}

void TutorialDataManager::ResetBlockCompletion(const Ptr<TutorialBlock>& block)
{
    if (!block) return;
    for (const Ptr<TutorialState>& state : GetDatabase())
        if (state->Block == block->ID) state->Completed = false;
    block->SetCompleted(false);
}

// After a change of account the new player must not inherit the lessons of the one before.
void TutorialDataManager::ForgetOtherPlayer()
{
    if (!PlayerInfoScript::HasInstance()) return;
    const std::string& player = PlayerInfoScript::Player().ID;
    if (!s_progress.playerID.empty() && s_progress.playerID != player) {
        s_progress = {};
        ResetBlockCompletion();
    }
    s_progress.playerID = player;
}

void TutorialDataManager::RememberAsKnownToServer()
{
    s_progress.allCompletedBlocks = GetCompletedBlocks();
    s_progress.tutorialFlagDoneCount = s_progress.allCompletedBlocks.Count();
}

void TutorialDataManager::SaveTutorialBlockToDict(ValueMap& section)
{
    ForgetOtherPlayer();
    const List<std::string> completed = GetCompletedBlocks();
    for (const std::string& id : completed)
        if (!s_progress.allCompletedBlocks.Contains(id)) s_progress.allCompletedBlocks.Add(id);
    if (MiscParams::Instance().RemoveTutorialDone == 0) section.Set("TutorialsDone", ValueOf(completed));
    if (completed.Count() > s_progress.tutorialFlagDoneCount) PostCompleted(completed);
}

void TutorialDataManager::Deserialize(const Value& finishedBlocks)
{
    ForgetOtherPlayer();
    if (!finishedBlocks.IsList() || finishedBlocks.List().empty()) return;
    List<std::string> finished;
    for (const Value& id : finishedBlocks.List())
        if (id.IsText()) finished.Add(id.Text());

    ResetBlockCompletion();
    Complete(finished);
    if (VipUltil_R25::IsCompleteVipFunctionTut()) Complete({"VipR25_VipInActive", "VipR25_VipActive", "VipR25_Ambush"});
    RememberAsKnownToServer();
}

void TutorialDataManager::DeserializeTutorialDone()
{
    const List<std::string> finished = s_progress.allCompletedBlocks; // a listener may save, which adds to that list
    Complete(finished);
}

void TutorialDataManager::RemoveTutorialBlockToDict(const List<std::string>& blocks)
{
    if (!blocks.empty()) PostReset(blocks);
}

Task<> TutorialDataManager::PostReset(List<std::string> blocks)
{
    const bool isTaken = co_await PostBlocks(R55_REMOVE_TUTORIAL, "reset_tutorials", blocks);
    if (!isTaken) co_return;
    TutorialDataManager& table = Instance();
    for (const std::string& id : blocks) {
        const Ptr<TutorialBlock> block = table.GetBlock(id);
        if (block && block->Completed() && s_progress.allCompletedBlocks.Contains(id)) table.ResetBlockCompletion(block);
    }
    table.RememberAsKnownToServer();
}

// ---- For developers

void TutorialDataManager::DebugCompleteAllTutorials(bool ftueOnly)
{
    for (const auto& [id, block] : m_blocks) {
        const Ptr<TutorialState> start = GetData(block->StartState);
        if (!ftueOnly || (start && start->Trigger == "FTUE")) block->SetCompleted(true);
    }
}

void TutorialDataManager::DebugCompleteAllBlocksExcept(const List<std::string>& blocks)
{
    for (const auto& [id, block] : m_blocks) block->SetCompleted(!blocks.Contains(id));
}

void TutorialDataManager::DebugSkipMainTutorials()
{
    ResetBlockCompletion();
    Complete({"Fight1", "Backstage1", "Backstage1_2", "Fight2", "Backstage2", "Fight4", "Backstage3_r6", "Backstage4"});
}
