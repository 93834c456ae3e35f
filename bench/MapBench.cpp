/*
 * Measures a chapter map enlarged to 27 quests, once when it is populated again and once while its
 * ground turns. OpenMap does the shared preparation: it reaches the home, enlarges the chapter,
 * pushes the map screen and waits for the nodes. Both benchmarks do nothing more if it returns
 * none.
 */
#include "app/home/MenuType.h"
#include "bench/BenchGame.h"
#include "campaign/ChapterData.h"
#include "campaign/ChapterManager.h"
#include "campaign/map/MapCylinderNodeScript.h"
#include "campaign/map/MapCylinderSpinWithMouse.h"
#include "campaign/MapCylinderController.h"
#include "campaign/MapNodeTemplateData.h"
#include "campaign/QuestData.h"
#include "engine/system/Frame.h"
#include "ui/stack/UIManager.h"

static constexpr int kQuests = 27;

// The first chapter, with the quests of the two that follow it.
static Ptr<ChapterData> MakeLargeChapter()
{
    const Ptr<ChapterData> chapter = ChapterDataManager::Instance().GetData("C1");
    // A reference to the template the manager hands out, not a copy, so the nodes added below are
    // there when the map asks for it.
    MapNodeTemplateData& map = *ChapterManager::Instance()->GetChapterMapTemplateData(chapter->ID, 0);
    for (int number = 10; number <= kQuests; ++number) {
        // Quest numbers start at 1 and the database at 0, so quest 10 is at index 9. The database
        // needs at least 27 rows.
        const Ptr<QuestData> quest = QuestDataManager::Instance().GetDatabase()[size_t(number - 1)];
        map.AssignToMapNodeDict(number, quest->ID);
        // The node is looked up under the name Q10 and so on, which works only after the number
        // has been assigned.
        const Ptr<MapNodeClass> node = map.MapNodesAssignDict().Get("Q" + std::to_string(number));
        node->Quest = quest;
        // Odd numbers go to column 1 and even ones to column 5, two rows further each time: quest
        // 10 is in row 2, quest 27 in row 36.
        node->Col = number % 2 ? 1 : 5;
        node->Row = 2 * (number - 9);
    }
    return chapter;
}

// The map of a chapter with 27 quests, above the home. None when it does not come.
static Ref<MapCylinderController> OpenMap(BenchGame& game)
{
    if (!game.ReachesHome()) return nullptr;
    UIManager::Instance()->QueuePush(
        "frontEnd_cylinder", New<ScreenInfo>(ScreenInfo{{"MenuType", MenuType::PVECylinderMap}, {"League", MakeLargeChapter()}}));
    const auto hasQuests = [] {
        // The instance is asked for first, as there is none to read from until the screen has
        // come.
        return MapCylinderController::HasInstance() && MapCylinderController::Instance()->MapNodeScripts.size() >= size_t(kQuests);
    };
    if (!game.RunUntil(hasQuests, "The map does not come.")) return nullptr;
    for (int i = 0; i < 120; ++i) RunFrame();
    return MapCylinderController::Instance();
}

// All that opening it does once its theme has been drawn.
static void OpenMapAgain(benchmark::State& state)
{
    BenchGame game(state);
    if (const Ref<MapCylinderController> map = OpenMap(game)) {
        const Ptr<ChapterData> chapter = map->CurrentChapter;
        for (auto _ : state) {
            map->Populate(chapter);
            // These frames belong to the measured time, so work that Populate puts off until then
            // is included.
            for (int i = 0; i < 3; ++i) RunFrame();
        }
    }
}
BENCHMARK(OpenMapAgain)->Unit(benchmark::kMillisecond);

// A frame in which the ground turns, without drawing it.
static void TurnMap(benchmark::State& state)
{
    BenchGame game(state);
    if (const Ref<MapCylinderController> map = OpenMap(game)) {
        float angle = 0;
        for (auto _ : state) {
            // Half a unit per frame up to 200.5, then back to 0 in one jump, so a round takes 402
            // frames.
            angle = angle > 200 ? 0 : angle + 0.5f;
            map->CylinderSpinScript->TurnTo(angle);
            RunFrame();
        }
    }
}
BENCHMARK(TurnMap)->Unit(benchmark::kMicrosecond);
