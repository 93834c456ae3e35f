#include "app/profile/GameStateData.h"
#include "campaign/QuestData.h"
#include "data/tables/Quest_generated.h"
#include "superstars/rows/VictoryAnimData.h"
#include "superstars/SuperstarFixture.h"
#include <set>

namespace {

// Makes a quest of that kind the active one, for as long as it lives.
class ComingMatch {
public:
    explicit ComingMatch(const std::string& type) : m_file(MakeFlatTable(R"([{"QuestID": "q", "A2": ")" + type + R"("}])", "Quest"))
    {
        const auto quest = New<QuestData>();
        quest->raw = flatbuffers::GetRoot<QuestFlatBuffer>(m_file.data())->Items()->Get(0);
        PlayerInfoScript::State().CurrentActiveQuest = quest;
    }
    ~ComingMatch() { PlayerInfoScript::State().CurrentActiveQuest = nullptr; }

private:
    const std::string m_file;
};

} // namespace

TEST_F(Superstars, ATeamCelebratesInItsOwnWay)
{
    TableRows rows("VictoryAnimDataManager", R"([{"ID": "anybody"}, {"ID": "both", "Tag": true},
        {"ID": "alone", "Exclusive": true, "WrestlerA_GroupID": "SS_101"},
        {"ID": "first", "Exclusive": true, "Tag": true, "WrestlerA_GroupID": "SS_101"},
        {"ID": "second", "Exclusive": true, "Tag": true, "WrestlerB_GroupID": "SS_103"},
        {"ID": "pair", "Exclusive": true, "WrestlerA_GroupID": "SS_101", "WrestlerB_GroupID": "SS_102", "PrefabFileName": "HighFive"}])");
    VictoryAnimDataManager& table = VictoryAnimDataManager::Instance();
    const Ptr<WrestlerItem> a = Make("SS_1011B"), b = Make("SS_1021B"), c = Make("SS_1031B");
    EXPECT_FALSE(table.FindExlusiveVictory({a, b}, true, 0)) << "without a quest";

    const ComingMatch match("SixMenTagMatch");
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
    ASSERT_TRUE(table.SelectedVictories[1]);
    EXPECT_EQ(table.SelectedVictories[1]->ID, "anybody") << "only tag teams draw one for both";
    EXPECT_TRUE(table.GetData("pair")->GetVictoryAssetBundleName().starts_with("odb/victories/highfive"));
}

TEST_F(Superstars, TheKindOfMatchDecidesHowASideCelebrates)
{
    TableRows rows("VictoryAnimDataManager", R"([{"ID": "wave", "WrestlerA_GroupID": "SS_101"}, {"ID": "hug", "Tag": true},
        {"ID": "other pair", "Exclusive": true, "Tag": true, "WrestlerA_GroupID": "SS_101", "WrestlerB_GroupID": "SS_103"},
        {"ID": "pair", "Exclusive": true, "Tag": true, "WrestlerA_GroupID": "SS_101", "WrestlerB_GroupID": "SS_102"},
        {"ID": "bow"}, {"ID": "dance", "Tag": true}])");
    VictoryAnimDataManager& table = VictoryAnimDataManager::Instance();
    const Ptr<WrestlerItem> a = Make("SS_1011B"), b = Make("SS_1021B");
    auto idOf = [](const Ptr<VictoryAnimData>& row) { return row ? row->ID : ""; };
    const struct {
        const char *match, *forFirst, *forSecond;
        std::set<std::string> pool;
    } cases[] = {{"Single", "other pair", "", {"wave", "bow"}}, {"TagTeam", "pair", "pair", {"hug", "dance"}}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.match);
        const ComingMatch match(one.match);
        EXPECT_EQ(idOf(table.FindExlusiveVictory({a, b}, true, 0)), one.forFirst);
        EXPECT_EQ(idOf(table.FindExlusiveVictory({a, b}, false, 1)), one.forSecond);
        EXPECT_FALSE(table.FindExlusiveVictory({b, a}, false, 0));

        table.ResetRandomVictory();
        std::set<std::string> drawn;
        for (int i = 0; i < 64; ++i) {
            table.SetRandomVictory(1);
            drawn.insert(idOf(table.SelectedVictories[1]));
        }
        EXPECT_EQ(drawn, one.pool);
        EXPECT_FALSE(table.SelectedVictories[0]) << "each side draws for itself";
    }
}
