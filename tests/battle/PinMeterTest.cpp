#include "battle/hud/PinMeter_R33.h"
#include "battle/hud/PinMeterProgress_R33.h"
#include "battle/hud/PinMeterTile_R33.h"
#include "battle/hud/PinMeterUI_R50.h"
#include "engine/core/Json.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "tests/battle/PlayStep.h"
#include "tests/battle/RulesFixture.h"
#include "tests/support/Picture.h"

class PinMeterTest : public BattleRules {
protected:
    PinMeterTest()
    {
        BeginBattle();
        const Ref<SceneObject> pattern = Template::Read(Json::Parse(R"({"name": "Screen", "components": [{"class": "Canvas"},
            {"class": "CanvasScaler", "like": "@scaler"}], "children": [{"name": "PinMeter", "template": "Prefabs/Battle/PinMeter"}]})"),
            "test");
        meter = Instantiate(pattern)->GetComponentBelow<PinMeterUI_R50>();
        DestroyNow(pattern);
        battle->SetNotchCount(22);
        meter->Init();
        Frames(2);
        bar = meter->mPinMeterR33Script;
    }
    std::string Colours() const // of all tiles, b or r
    {
        std::string text;
        for (const Ref<PinMeterTile_R33>& tile : bar->mPinMeterTiles) text += tile->imgBlue->GetColor().a > 0.5f ? 'b' : 'r';
        return text;
    }

    Ref<PinMeterUI_R50> meter;
    Ref<PinMeter_R33> bar;
};

TEST_F(PinMeterTest, TheMarkerMovesBetweenTheSides)
{
    EXPECT_EQ(Colours(), std::string(11, 'b') + std::string(11, 'r'));
    const struct {
        const char* step;
        int notch;
        bool userPinned, opponentPinned;
        float shown;
    } cases[] = {{"15,0", 15, false, false, 15 / 22.f}, {"22,0", 22, false, true, 1}, {"0,0", 0, true, false, 0},
        {"x,0", 0, true, false, 0}, {"25,0", 25, false, false, 0.5f}, {"9,0", 9, false, false, 9 / 22.f}};
    for (const auto& c : cases) {
        PlayStep(*this, Steps::PinMoveMeter, c.step);
        EXPECT_EQ(meter->currentNotchIndex, c.notch) << c.step;
        EXPECT_EQ(meter->IsPlayerPinned(0), c.userPinned) << c.step;
        EXPECT_EQ(meter->IsPlayerPinned(1), c.opponentPinned) << c.step;
        EXPECT_FLOAT_EQ(meter->currentScrollbarValue, c.shown) << c.step;
    }
    Seconds(9);
    KeepPicture("pin-1-marker");
    EXPECT_EQ(Colours(), std::string(9, 'b') + std::string(13, 'r'));
}

TEST_F(PinMeterTest, APinIsAGaugeUntilTheKickOut)
{
    PlayStep(*this, Steps::PinMoveMeter, "0,1");
    Seconds(0.6);
    KeepPicture("pin-2-moving");
    bar->Pin(0, 240);
    Seconds(1);
    EXPECT_FALSE(bar->mObjPinned->IsActive()); // the marker is still on its way
    Seconds(4);
    EXPECT_TRUE(bar->ShouldShowRefs);
    KeepPicture("pin-3-pinned");
    bar->OnPinningEvent(0, 90, 240);
    Seconds(1);
    EXPECT_EQ(bar->mBlueProgress->txtProgress->GetText(), "90");
    EXPECT_NEAR(bar->mBlueProgress->imgProgress->GetFillAmount(), 90 / 240.f, 0.001f);
    KeepPicture("pin-4-breaking");
    bar->OnPinningEvent(0, 0, 240);
    Seconds(0.5);
    EXPECT_TRUE(bar->mBlueProgress->kickoutGO->IsActive());
    KeepPicture("pin-5-free");
    bar->OnKickoutEvent(0, false);
    Seconds(0.15);
    KeepPicture("pin-6-kickout");
    Seconds(2);
    EXPECT_FALSE(bar->mObjPinned->IsActive());
    EXPECT_EQ(Colours(), std::string(11, 'b') + std::string(11, 'r'));
    KeepPicture("pin-7-after");
}
