#include "pvp/LineUpFilling.h"

#include "pvp/cards/FightCardSlotTemplateData.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "tests/support/SampleTables.h"
#include "tests/support/TestRun.h"

// A roster of three strikers and a powerhouse, the strongest first: A, B, C and R.
struct Filling : EngineTest {
    Filling()
    {
        LoadSampleTables();
        AddBest("Color_Black", 3);
        AddBest("Color_Red", 1);
    }
    void AddBest(const char* group, int count)
    {
        List<std::string_view> names;
        for (const Ptr<WrestlerData>& row : WrestlerDataManager::Instance().GetDatabase()) {
            if (count == 0) return;
            if (!row->IsStablesContains(group) || row->SSGroup()->Gender() != GenderType::Male || names.Contains(row->GroupID())) continue;
            names.Add(row->GroupID());
            const auto superstar = New<WrestlerItem>(row, 0);
            superstar->SetWrestlerLevel(1 + 3 * count--, 0);
            superstar->CurrentHP = superstar->HP();
            roster.Add(superstar);
        }
    }
    static CardLineUp Slots(const std::string& requirements)
    {
        const TableRows rows(
            "FightCardSlotTemplateDataManager", R"([{"SlotID": "s", "Slots": 3, "GenderReq": [2, 2, 2], "Req": ")" + requirements + "\"}]");
        return CardLineUp({FightCardSlotTemplateDataManager::Instance().GetData("s")});
    }
    std::string Plan(const CardLineUp& lineup)
    {
        std::string places;
        for (const Ptr<WrestlerItem>& one : LineUpFilling::Plan(lineup, roster).team) places += one ? "ABCR"[roster.IndexOf(one)] : '-';
        return places;
    }

    List<Ptr<WrestlerItem>> roster;
};

TEST_F(Filling, WhoIsHardToPleaseChoosesFirst)
{
    const std::string b(roster[1]->Form->ID);
    const struct {
        std::string needs;
        const char* expected;
    } cases[] = {
        {"group:Color_Red;group:Color_Black;group:Color_Black", "RAB"},
        {"group:Color_Black;superstar:" + b + ";group:Color_Black", "ABC"}, // B is kept for the place that names him
        {"group:Color_Red;group:Color_Red;group:Color_Black", "R-A"},       // nobody stands in two places
        {"group:Color_Blue;group:Color_Red;", "-RA"},                       // the last place takes anybody
    };
    for (const auto& c : cases) EXPECT_EQ(Plan(Slots(c.needs)), c.expected) << c.needs;
}
