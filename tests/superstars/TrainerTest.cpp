#include "battle/rules/GemTypes.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/rows/WrestlerLinksData.h"
#include "tests/support/SampleTables.h"
#include "tests/support/TestRun.h"

using TrainerType = TrainerData::TrainerType;

TEST(Trainers, GiveTheBuffsOfTheirTalent)
{
    TestRun run;
    TableRows rows("TrainerDataManager", R"([
        {"ID": "low", "A": "SS_1", "B": 0, "C": 9, "D": "User", "Mitigating": 2, "Sc": 5},
        {"ID": "mid", "A": "SS_1", "B": 10, "C": 19},
        {"ID": "high", "A": "SS_1", "B": 15, "C": 2147483647, "Et": 2, "E": "EM_Score_Feud_Perc"},
        {"ID": "foes", "A": "SS_2", "B": 0, "C": 5, "D": "AI"}])",
        "Trainer");
    TrainerDataManager& table = TrainerDataManager::Instance();
    auto count = [&](int talent) { return table.GetActiveBuffsAsTrainer("SS_1", talent, TrainerDataManager::Order::OfTable).Count(); };
    EXPECT_EQ(count(-1), 0);
    EXPECT_EQ(count(9), 1);
    EXPECT_EQ(count(10), 1);
    EXPECT_EQ(count(15), 2);
    EXPECT_EQ(count(5000), 1);
    Ptr<TrainerData> low = table.GetData("low"), high = table.GetData("high");
    EXPECT_EQ(low->classGemType(), GemType::None);
    EXPECT_EQ(high->classGemType(), GemType::Rainbow) << "mentors help every class";
    EXPECT_EQ(high->MentorCollectionID(), TrainerData::MentorBoostType::FactionFeudScore);
    EXPECT_FALSE(low->mitigating());
    EXPECT_EQ(low->TrainerSupportType(), TrainerData::SupportType::Other);
    EXPECT_EQ(table.GetMentorData("SS_1", 14), nullptr);
    EXPECT_EQ(table.GetMentorData("SS_1", 15), high);
    EXPECT_TRUE(table.GetEntourageBuffList("SS_2", TrainerType::User, EntourageKind::Trainer).empty());

    for (const auto& [requirement, trainers] :
        {std::pair("Trainer:3", 3), {"Trainer:1:2", -1}, {"trainer:3", -1}, {"Trainer:x", -1}, {"", -1}})
        EXPECT_EQ(TrainerDataManager::GetRequiredTrainerCountForMatch(requirement), trainers) << requirement;
}

TEST(Tables, LinksJoinGroups)
{
    TestRun run;
    TableRows eras("EraAndStableDataManager", R"([{"ID": "Era_Neon", "StartTime": "2024-03-05T13:30:00"}, {"ID": "Stable_Harbour"}])",
        "EraAndStableGroup");
    TableRows rows("WrestlerLinksDataManager", R"([
        {"SS1": "A", "SS2": "B", "Link": "TagTeam_Twins"}, {"SS1": "A", "SS2": "C", "Link": "Stable_Harbour"},
        {"SS1": "A", "SS2": "B", "Link": "Era_Neon"}, {"SS1": "D", "SS2": "A", "Link": "Era_Neon"}])",
        "WrestlerLinks");
    WrestlerLinksDataManager& links = WrestlerLinksDataManager::Instance();
    EXPECT_EQ(links.GetSSListForCategory("B", SSLinkCategory::TagTeam)->Get("A"), "TagTeam_Twins");
    EXPECT_EQ(links.GetSSListForCategory("A", SSLinkCategory::Family)->Count(), 0);
    EXPECT_EQ(links.GetSSListForCategory("B", SSLinkCategory::Era)->Count(), 2) << "A and D stand first in a row";
    EXPECT_FALSE(links.GetSSListForCategory("E", SSLinkCategory::TagTeam));
    EXPECT_TRUE(links.IsSSHasLink("C", "Stable_Harbour"));
    EXPECT_FALSE(links.IsSSHasLink("C", "Era_Neon"));
    EXPECT_EQ(links.GetSSLinkList("A").Count(), 2);
    EXPECT_EQ(links.GetData("3")->SS1(), "D");
    EXPECT_FALSE(links.GetData("4"));

    Ptr<EraAndStableData> era = EraAndStableDataManager::Instance().GetData("Era_Neon");
    EXPECT_EQ(era->StartTime(), DateTime(2024, 3, 5, 13, 30));
    EXPECT_EQ(era->EndTime(), DateTime());
    EXPECT_EQ(EraAndStableDataManager::GetGemTypeForClass("Color_Red"), GemType::Red);
    EXPECT_EQ(EraAndStableDataManager::GetGemTypeForClass("color_Red"), GemType::None);
}

TEST(Tables, AGroupWithoutALinkToAnEraHasThatOfItsPoster)
{
    TestRun run;
    LoadSampleTables();
    const Ptr<WrestlerData> recruit = PosterDataManager::Instance().GetMostRarePoster("SS_101")->WrestlerToRecruit();
    const Ptr<EraAndStableData> era = recruit->Stables().Find([](const auto& row) { return row && row->LinkCategory() == "Era"; });
    TableRows rows("WrestlerLinksDataManager",
        R"([{"SS1": "SS_101", "SS2": "B", "Link": "TagTeam_Twins"},
        {"SS1": "C", "SS2": "D", "Link": ")" +
            std::string(era->ID) + R"("}])",
        "WrestlerLinks");
    WrestlerLinksDataManager& links = WrestlerLinksDataManager::Instance();
    EXPECT_FALSE(links.GetSSListForCategory("B", SSLinkCategory::Era)) << "it has no poster";
    const WrestlerLinksDataManager::Partners partners = links.GetSSListForCategory("SS_101", SSLinkCategory::Era).value();
    EXPECT_EQ(partners.Count(), 1);
    EXPECT_EQ(partners.Get("C"), era->ID);
    EXPECT_TRUE(links.IsSSHasLink("SS_101", era->ID));
    EXPECT_TRUE(links.GetSSLinkList("SS_101").empty()) << "no row of its own names the era";
}
