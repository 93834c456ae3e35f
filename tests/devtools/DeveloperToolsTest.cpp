#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/Enums.h"
#include "devtools/DebugMenuDropdown.h"
#include "devtools/DebugMenuSmallVersion.h"
#include "devtools/DebugTextInput.h"
#include "devtools/MPDebug.h"
#include "devtools/PerfProfiler.h"
#include "devtools/PrototypePuzzleBoard.h"
#include "engine/core/Json.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "pvp/LKOpponentData.h"
#include "superstars/model/WrestlerEffectDataHelper.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "tests/app/HomeFixture.h"
#include "tests/support/SampleTables.h"

struct DeveloperTools : HomeSuite {
    template <class T>
    static Ref<T> Make(const char* path)
    {
        return Instantiate(Template::Load(path))->GetComponentBelow<T>(Inactive::Include);
    }
};

TEST_F(DeveloperTools, WinQuestsFromTheMenuBehindF1)
{
    Input::KeyDown(Key::F1);
    Frames(2);
    Input::KeyUp(Key::F1);
    Press("DeveloperIcon");
    Picture("developers-menu");
    Press("DeveloperPanel/Unlocking");
    Press("Panel/Book/Button");
    Press("Content/Choice(Clone)");
    Press("Panel/Send");
    Settle();
    const Value sent = server.LastRequest("pve/unlock_pve/");
    EXPECT_FALSE(sent["book"].Text().empty());
    EXPECT_EQ(sent["stars"].To<int>(), 3);
    EXPECT_FALSE(sent.Contains("difficulty"));
    EXPECT_TRUE(PlayerInfoScript::Progress().FindFurthestChapter(2)) << "the hardest road has opened";
    Press("Panel/Close");
    Input::KeyDown(Key::F1);
    Frames(2);
    Input::KeyUp(Key::F1);
}

TEST_F(DeveloperTools, TheProfilerBringsBackWhatItSwitchedOff)
{
    const Ref<PerfProfiler> profiler = Make<PerfProfiler>("Prefabs/Developer/Profiler");
    Camera &on = SceneObject::Make("on").AddComponent<Camera>(), &off = SceneObject::Make("off").AddComponent<Camera>();
    off.SetComponentEnabled(false);
    Seconds(5.1);
    profiler->SetCameras(false);
    EXPECT_FALSE(on.IsComponentEnabled());
    profiler->SetCameras(true);
    EXPECT_TRUE(on.IsComponentEnabled());
    EXPECT_FALSE(off.IsComponentEnabled());
    for (const Ref<SceneObject>& made : {Ref(&on.GetObject()), Ref(&off.GetObject()), Ref(&profiler->GetObject())}) DestroyNow(made);
}

TEST_F(DeveloperTools, AsksForChoicesAndTexts)
{
    const Ref<DebugMenuDropdown> menu = Make<DebugMenuDropdown>("Prefabs/Developer/DropDown");
    menu->Init("", {"a", "b"}, 0);
    menu->SetSelection(1);
    EXPECT_EQ(menu->selectionText(), "b");
    menu->Init("Many", {"a", "b"}, List<int>{0});
    menu->SetSelection(1);
    menu->SetSelection(0);
    EXPECT_EQ(menu->selectionList(), (List<int>{1}));
    menu->Close();

    const Ref<DebugTextInput> prompt = Make<DebugTextInput>("Prefabs/Developer/TextInput");
    EXPECT_TRUE(prompt->Open("Name", "Gwenda"));
    EXPECT_FALSE(prompt->Open("Name", "Flip"));
    EXPECT_EQ(prompt->inputText(), "Gwenda");
    DestroyNow(&prompt->GetObject());
}

TEST(MatchesForTests, HaveOpponentsOfTheTable)
{
    TestRun run;
    LoadSampleTables();
    for (const Ptr<LKOpponentData>& opponent : MPDebug::CreateDummyBattleLogOpponents()) {
        EXPECT_EQ(opponent->numWrestlers(), 2);
        EXPECT_EQ(opponent->playerName.size(), 11u);
        EXPECT_GT(opponent->talent, 0);
        EXPECT_LT(opponent->eloWinDelta, 20);
    }
    const Ptr<WrestlerItem> wrestler = MPDebug::GetRandomWrestler();
    const Value bot = Json::Parse(MPDebug::SerializeBots({wrestler}))[0];
    EXPECT_EQ(bot["ID"].Text(), wrestler->Form->ID);
    EXPECT_EQ(bot["cards"].Count() % 2, 0);

    AIvsAISettings::WrestlerSetting setting;
    setting.ParseStringToBeltRuneEffects(EffectSource::RuneSet, "a:2|b:3");
    EXPECT_EQ(setting.ParseBeltRuneEffectsToString(EffectSource::RuneSet), "a:2|b:3");
    EXPECT_EQ(setting.ParseBeltRuneEffectsToString(EffectSource::BeltBonus), "");
}

TEST(PrototypeBoard, NamesThreeInALine)
{
    TestRun run;
    PrototypePuzzleBoard& board = SceneObject::Make("board").AddComponent<PrototypePuzzleBoard>();
    board.PuzzleGrid = &SceneObject::Make("grid");
    for (int i = 0; i < 49; ++i)
        SceneObject::Make("Gem " + std::to_string(i), board.PuzzleGrid).AddComponent<PrototypeGemTile>().GemType = ProtoGemEnum(1 + i % 7);
    board.Init();
    for (int i = 0; i < 50; ++i)
        for (const Ref<PrototypeGemTile>& tile : board.GetFakeMatch(ProtoGemEnum::None)) ASSERT_TRUE(tile);
    const PrototypePuzzleBoard::Line line = board.GetFakeMatch(ProtoGemEnum::Attack); // all in the first column
    ASSERT_EQ(line.Count(), 3);
    EXPECT_EQ(line[1]->col, 0);
    EXPECT_EQ(line[0]->row + 1, line[1]->row);
}
