/*
 * Checks how the tutorial tables are read from rows, how single steps and function calls are
 * parsed, and how finished blocks are kept. The row tests put small tables in place and read them
 * back through the data managers. The test of finished blocks runs a whole game, since saving
 * sends requests and needs time for their replies. The managers are shared instances, so what one
 * call leaves in them is what the next one starts from.
 */
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/SCSUserAttributes.h"
#include "app/startup/SpindleSessionManager.h"
#include "battle/rules/Enums.h"
#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Preferences.h"
#include "tests/support/Game.h"
#include "tests/support/SampleTables.h"
#include "tutorial/NewbieModularFTUEBattleData.h"
#include "tutorial/NewbieModularFTUEData.h"
#include "tutorial/TutorialController.h"
#include "tutorial/TutorialDataManager.h"

static TutorialDataManager& Tutorials() { return TutorialDataManager::Instance(); }

// Fills a single step from one JSON row without a table, so nothing is carried over from rows
// above.
static TutorialState StateOf(const char* json)
{
    const Value columns = Json::Parse(json);
    TutorialState state;
    state.Populate(Record(columns));
    return state;
}

TEST(TutorialTable, RowsCarryOverTheirBlockPrerequisitesAndQuest)
{
    TestRun run;
    TableRows rows("TutorialDataManager", R"([{"State": "0"}, {"State": "A", "Block": "B1", "PrerequisiteBlocks": "X, Y"}, {"State": ""},
        {"State": "C", "Block": "B2"}, {"State": "C2", "QuestID": "Q"}, {"State": "C3"}, {"State": "A3", "Block": "B1"}])");
    List<std::string> seen;
    // A row that names no block takes the block and prerequisites of the row above. A row that
    // names one starts with its own prerequisites, even if it has none: A3 is in B1 again but
    // without X and Y. The quest runs on across blocks, so A3 still has the Q that C2 brought in.
    for (const Ptr<TutorialState>& state : Tutorials().GetDatabase())
        seen.Add(state->Block + "/" + JoinTexts(state->PrerequisiteBlocks, "") + "/" + state->QuestID);
    EXPECT_EQ(JoinTexts(seen, " "), "// B1/XY/ B1/XY/ B2// B2//Q B2//Q B1//Q");
    EXPECT_EQ(Tutorials().GetData("C")->Index, 3);
    // The block starts at the first row that named it, although A3 names B1 again later.
    EXPECT_EQ(Tutorials().GetBlock("B1")->StartState, "A");
    EXPECT_FALSE(Tutorials().GetBlock(""));

    Tutorials().Unload();
    EXPECT_FALSE(Tutorials().GetBlock("B1"));
}

TEST(TutorialTable, AStepReadsItsTargetPlaceAndCalls)
{
    const TutorialState badge = StateOf(R"({"Target": "Special:AddBadgeToSlot", "PopupX": 0, "ExitFunctionCall": ";;A; B ;"})");
    EXPECT_TRUE(badge.TargetIds.empty() && badge.HideArrow() && badge.ManualClose());
    // A PopupX of 0 counts as a position because the column is there, and the absent PopupY
    // becomes 0. The step below has neither column and so no position.
    EXPECT_TRUE(badge.PositionSet);
    EXPECT_EQ(badge.PopupPos.y, 0);
    // The calls are split at semicolons and trimmed, and empty pieces are dropped, so ";;A; B ;"
    // leaves two.
    EXPECT_EQ(badge.ExitFunctionCalls, (List<std::string>{"A", "B"}));

    const TutorialState gacha = StateOf(R"({"Target": "gacha: G1,G2", "ContinueThrough": "2"})");
    // The kind of target is matched without regard to case, and the space after the colon is not
    // part of the first id. Asking past the last id gives nothing instead of failing.
    EXPECT_EQ(gacha.Target, TutorialState::TargetEnum::Gacha);
    EXPECT_EQ(gacha.TargetId(0), "G1");
    EXPECT_EQ(gacha.TargetId(2), std::nullopt);
    EXPECT_EQ(gacha.ContinueThrough, TutorialState::ContinueThroughType::True);
    EXPECT_FALSE(gacha.PositionSet);

    for (const char* bad : {R"({"Target": "Moon"})", R"({"Target": "Special"})", R"({"ForceAction": "Jump:1"})"})
        EXPECT_THROW(StateOf(bad), FormatError) << bad;

    const struct {
        const char *entry, *name;
        std::optional<std::string> argument;
    } calls[] = {{"Go", "Go", {}}, {"Go()", "Go", ""}, {"Go ( a(1),b )", "Go", "a(1),b"}, {"Go)(a", "Go)", {}}};
    for (const auto& c : calls) {
        EXPECT_EQ(TutorialController::ParseFunctionCall(c.entry).name, c.name);
        EXPECT_EQ(TutorialController::ParseFunctionCall(c.entry).argument, c.argument) << c.entry;
    }
}

TEST(TutorialTable, FinishedBlocksGoToTheServerAndOutliveTheTable)
{
    Game game("front end");
    const char* const kPath = "lk_userdata/set_tutorial_done/";
    const auto save = [&] {
        ValueMap section;
        Tutorials().SaveTutorialBlockToDict(section);
        // Saving may send a request, and this gives the reply time to arrive before the next step
        // looks at the server.
        game.Run(0.2);
        return Json::Write(section["TutorialsDone"]);
    };
    game.server.Change({{"tutorials_done", ValueList()}});
    Tutorials().Deserialize(Json::Parse(R"(["SpeedupR58", "Gone"])"));
    // An empty list for the same player does not undo what is already done. "Gone" names no block
    // of the table and is left out of the save, and blocks that came from outside are not sent
    // back.
    Tutorials().Deserialize(ValueList());
    EXPECT_EQ(save(), R"(["SpeedupR58"])");
    EXPECT_EQ(game.server.CountRequests(kPath), 0);

    Tutorials().GetBlock("AutoplayR58")->SetCompleted(true);
    game.server.Fail(kPath, Fault::WithStatus(500), 1);
    // The first save meets the 500, the second sends again and succeeds, and the third has nothing
    // left to send. The server's list began empty, so the one request that succeeded brought both
    // names.
    for (int i = 0; i < 3; ++i) save();
    EXPECT_EQ(game.server.CountRequests(kPath), 2) << "once more after the failure, and then no more";
    EXPECT_EQ(Json::Write(game.server.Player()["tutorials_done"]), R"(["SpeedupR58","AutoplayR58"])");

    // Loading builds the blocks afresh; the next call marks the finished ones again from what was
    // remembered.
    Tutorials().Load();
    Tutorials().DeserializeTutorialDone();
    EXPECT_TRUE(Tutorials().GetBlock("AutoplayR58")->Completed());

    Tutorials().RemoveTutorialBlockToDict({"AutoplayR58"});
    game.Run(0.2);
    EXPECT_EQ(save(), R"(["SpeedupR58"])");

    // For a different player the empty list does count, so nothing finished by the first is passed
    // on. The id is put back at the end.
    const std::string player = std::exchange(PlayerInfoScript::Player().ID, "somebody else");
    Tutorials().Deserialize(ValueList());
    EXPECT_EQ(save(), "[]");
    PlayerInfoScript::Player().ID = player;
}

TEST(FirstStepsTables, OneVariantOfTheStepsIsKept)
{
    TestRun run;
    LoadSampleTables();
    EXPECT_EQ(NewbieModularFTUEBattleDataManager::Instance().GetData("FirstBout")->SpawnGems[1], GemType::Blue);

    TableRows rows("NewbieModularFTUEDataManager", "ID,TutorialID,EntryCondition,EntryActions,DialogPosition\n"
                                                   "0,Short,onTap,,Top\n0,Default,skip,\"A,1; B\",\n1,Default,,,Middle\n");
    NewbieModularFTUEDataManager& steps = NewbieModularFTUEDataManager::Instance();
    EXPECT_EQ(steps.currentID, "Default");
    EXPECT_EQ(steps.GetDataCount(), 2);
    const Ptr<NewbieModularFTUEData> first = steps.GetData("0");
    EXPECT_EQ(first->EntryCondition, ModularFTUEAction::skip);
    // Actions are split at semicolons only: the comma stays inside the first, and the space before
    // B is kept. An empty column gives no actions, not one empty action.
    EXPECT_EQ(first->Actions, (List<std::string>{"A,1", " B"}));
    EXPECT_EQ(first->DialogPosition, ModularDialogPosition::Bottom);
    EXPECT_TRUE(steps.GetData("1")->Actions.empty());

    // The variant is the one that the player's segment names when the batch begins.
    const Ref<SpindleSessionManager> session = SceneObject::Make("session").AddComponent<SpindleSessionManager>();
    for (const auto& [wanted, kept, count] : {std::tuple{"Short", "Short", 1}, {"Unknown", "Default", 2}, {"Default", "Default", 2}}) {
        // The preference must be set before the attributes are made, and both before the batch
        // begins. An unknown variant falls back to Default, which has two rows where Short has
        // one.
        Preferences::SetText(SCSUserAttributes::SCS_FTUE_BP_ID, wanted);
        session->SCSUserAttributes = New<SCSUserAttributes>();
        DataTable::HideBatch();
        steps.Load();
        DataTable::RevealBatch();
        EXPECT_EQ(steps.currentID, kept);
        EXPECT_EQ(steps.GetDataCount(), count);
    }
}
