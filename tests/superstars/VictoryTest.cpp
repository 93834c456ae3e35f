#include "app/profile/GameStateData.h"
#include "campaign/QuestData.h"
#include "data/tables/Quest_generated.h"
#include "superstars/SuperstarFixture.h"
#include "superstars/VictoryAnimData.h"

TEST_F(Superstars, ATeamCelebratesInItsOwnWay)
{
    TableRows rows("VictoryAnimDataManager", R"([{"ID": "anybody", "Tag": true},
        {"ID": "alone", "Exclusive": true, "WrestlerA_GroupID": "SS_101"},
        {"ID": "first", "Exclusive": true, "Tag": true, "WrestlerA_GroupID": "SS_101"},
        {"ID": "second", "Exclusive": true, "Tag": true, "WrestlerB_GroupID": "SS_103"},
        {"ID": "pair", "Exclusive": true, "WrestlerA_GroupID": "SS_101", "WrestlerB_GroupID": "SS_102", "PrefabFileName": "HighFive"}])");
    VictoryAnimDataManager& table = VictoryAnimDataManager::Instance();
    const Ptr<WrestlerItem> a = Make("SS_1011B"), b = Make("SS_1021B"), c = Make("SS_1031B");
    EXPECT_FALSE(table.FindExlusiveVictory({a, b}, true, 0)) << "without a quest";

    const std::string file = MakeFlatTable(R"([{"QuestID": "q", "A2": "SixMenTagMatch"}])", "Quest");
    const auto quest = New<QuestData>();
    quest->raw = flatbuffers::GetRoot<QuestFlatBuffer>(file.data())->Items()->Get(0);
    PlayerInfoScript::State().CurrentActiveQuest = quest;
    const struct {
        List<Ptr<WrestlerItem>> side;
        bool mustMatch;
        int target;
        const char* found;
    } cases[] = {{{a, b}, true, 0, "pair"}, {{a, b}, false, 1, "pair"}, {{b, a}, false, 0, ""}, {{a, c}, true, 0, ""},
        {{a, c}, false, 0, "first"}, {{a, c}, false, 1, "second"}, {{a}, false, 0, ""}};
    for (const auto& one : cases) {
        const Ptr<VictoryAnimData> row = table.FindExlusiveVictory(one.side, one.mustMatch, one.target);
        EXPECT_EQ(row ? row->ID : "", one.found) << &one - cases;
    }
    table.ResetRandomVictory();
    table.SetRandomVictory(1);
    EXPECT_FALSE(table.SelectedVictories[1]) << "only singles and tag teams draw one";
    EXPECT_TRUE(table.GetData("pair")->GetVictoryAssetBundleName().starts_with("odb/victories/highfive"));
    PlayerInfoScript::State().CurrentActiveQuest = nullptr;
}
