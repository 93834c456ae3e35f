#include "campaign/map/MapCylinderNodeScript.h"
#include "campaign/MapCylinderController.h"
#include "tests/app/HomeFixture.h"

// The road of a player to a quest, and back from it.
class MapTest : public HomeFixture {
public:
    void Tap(std::string_view path)
    {
        Press(path);
        Settle();
    }
    void OpenMap()
    {
        for (const char* path : {"Tabs/Fight", "List/Road", "C1/Tile", "C1/Tour"}) Tap(path);
    }
};

TEST_F(MapTest, TapsLeadToAQuest)
{
    OpenMap();
    EXPECT_EQ(TopScreen(), "frontEnd_event_info");
    const Ref<MapCylinderController> map = MapCylinderController::Instance();
    ASSERT_TRUE(map);
    EXPECT_EQ(map->MapNodeScripts.size(), 9u);
}
