#include "app/profile/PlayerInfoScript.h"
#include "campaign/ChapterProgress_R46.h"
#include "campaign/map/MapCylinderNodeScript.h"
#include "campaign/MapCylinderController.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/PVEUtils_R46.h"
#include "tests/app/HomeFixture.h"

// The road of a player to a quest, and back from it.
class MapTest : public HomeFixture {
public:
    using HomeFixture::HomeFixture;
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
