// A match begins in the same way whatever was played or looked at before it.
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/preparation/LineUp.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleInfo.h"
#include "campaign/Book_R46.h"
#include "campaign/CampaignRequests.h"
#include "campaign/ChapterData.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/PVEUtils_R46.h"
#include "campaign/QuestData.h"
#include "engine/core/Json.h"
#include "pvp/LKOpponentData.h"
#include "pvp/LKOpponentWrestlerData.h"
#include "pvp/VersusStart.h"
#include "pvp/VersusTourneyItemData.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "tests/app/HomeFixture.h"

namespace {

struct MatchAfterMatch : HomeSuite {
    static GameStateData& State() { return PlayerInfoScript::State(); }
    static List<Ptr<WrestlerItem>> Pair(size_t first)
    {
        const List<Ptr<WrestlerItem>>& owned = PlayerInfoScript::Resources().Wrestlers;
        return {owned[first], owned[first + 1]};
    }

    // As the map's panel does before the page on which a match is prepared.
    static void Prepare(const char* id, int difficulty, const char* book)
    {
        PVEManager_R46& books = PlayerInfoScript::Books();
        const Ptr<QuestData> quest = QuestDataManager::GetDataWithDifficulty(id, difficulty);
        ASSERT_TRUE(quest) << id;
        PlayerInfoScript::Player().GameDifficulty = difficulty;
        books.currentBook = book;
        books.currentChapter = PVEUtils_R46::GetChapterById(quest->Chapter()->ID, difficulty);
        books.currentQuest = books.currentChapter ? PVEUtils_R46::GetQuestById(books.currentChapter, id) : nullptr;
        EXPECT_EQ(bool(books.currentQuest), *book != 0) << id;
        State().SetActiveQuest(quest, quest->Chapter());
        State().NextQuests = {QuestDataManager::GetDataWithDifficulty("Q_QXN_002", difficulty)};
        Open("frontEnd_event");
    }

    struct Kind {
        const char* name;
        void (*begin)(); // as far as the request for the battle
        bool isOnMap = false;
    };
    static const List<Kind>& Kinds()
    {
        static const List<Kind> s_kinds{
            {"road", [] { Prepare("Q_QXN_001", 0, ""); }, true},
            {"road, in pairs", [] { Prepare("Q_QXN_005", 0, ""); }, true},
            {"road, three a side, hard", [] { Prepare("Q_RLW_008", 1, ""); }, true},
            {"cup", [] { Prepare("Q_CUP_001", 0, "Cup-1"); }, true},
            {"hourglass", [] { Prepare("Q_HGL_001", 0, "Hourglass-1"); }, true},
            {"feud", [] { Open("frontEnd_event", {{"isFactionFeud", true}}); }},
            {"showdown",
                [] {
                    LKOpponentData rival;
                    for (const char* id : {"SS_1021B", "SS_1031B"}) {
                        const auto superstar = New<LKOpponentWrestlerData>();
                        superstar->ID = id;
                        superstar->level = 3;
                        rival.wrestlerData.Add(superstar);
                    }
                    rival.flagManager = nullptr;
                    VersusStart::Describe(
                        New<LKOpponentData>(rival), *VersusTourneyDataManager_R36::Instance().GetDatabase()[0], Pair(0), nullptr);
                }},
            {"invasion",
                [] {
                    State().SetActiveQuest(QuestDataManager::GetDataWithDifficulty("PVP_Single", 0), nullptr);
                    State().SetInvasionBattleMode(true);
                    LineUp::Lend({Pair(1)[0]}, {Pair(2)[0]});
                }},
            {"boss",
                [] {
                    State().SetFactionBossBattleMode(true);
                    LineUp::Lend({Pair(2)[0]}, {});
                }},
        };
        return s_kinds;
    }

    // All that the server is told, but for chance.
    static std::string Record(const Kind& kind)
    {
        kind.begin();
        BattleInfo info;
        if (State().IsFactionBoss) info.PopulateBattleBossInfoData();
        else info.PopulateBattleInfoData();
        const Value said = Json::Parse(info.ToJson());
        said.Set("randomSeed", 0);
        EXPECT_EQ(LineUp::IsOfMap(), kind.isOnMap) << "only such a victory opens the next quest";
        std::string text = Json::Write(said);
        if (!State().IsFactionBoss) {
            const Value request =
                BattleConnectionManager_R50::Instance()->GetBattleHeaderData(BattleConnectionManager_R50::BattleType::Pve);
            for (const char* key : {"match_type", "difficulty", "quest_id", "league_id"}) text += " " + request[key].To<std::string>();
        }
        while (TopScreen() == "frontEnd_event") GoBack();
        State().ClearBattleMode();
        return text;
    }
};

} // namespace

TEST_F(MatchAfterMatch, BeginsLikeTheFirst)
{
    WaitForLeague();
    Multiplayer::GetNewPVEData()->Execute();
    ASSERT_TRUE(Until([] { return bool(PVEUtils_R46::GetBookById("Hourglass-1")); }, 20));
    std::vector<std::string> first;
    for (const Kind& kind : Kinds()) first.push_back(Record(kind));
    for (const Kind& before : Kinds())
        for (size_t i = 0; i < first.size(); ++i) {
            (void)Record(before);
            EXPECT_EQ(Record(Kinds()[i]), first[i]) << Kinds()[i].name << " after " << before.name;
        }
}
