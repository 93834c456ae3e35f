// The stage behind the pages of a superstar.
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/scene/Transform.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/stage/FrontEndWrestlerController.h"
#include "superstars/stage/WrestlerScreenFadeController.h"
#include "tests/support/Game.h"

namespace {
class StageTest : public testing::Test, public Game {
public:
    // Game is a base class, so its constructor has finished before the member asks for the stage.
    StageTest() : Game("front end"), stage(FrontEndWrestlerController::Instance()) {}
    void Spawn(const Ptr<WrestlerItem>& wrestler, int slot)
    {
        // The routine needs time to run. After these 1.5 seconds the tests expect the model in its
        // slot and the curtain at rest.
        stage->StartRoutine(stage->SpawnWrestlerModel(wrestler, slot));
        Seconds(1.5);
    }
    Ptr<WrestlerItem> Owned(size_t place) { return PlayerInfoScript::Resources().Wrestlers[place]; }

    const Ref<FrontEndWrestlerController> stage;
};
}

TEST_F(StageTest, ShowsEachSuperstarInItsSlotAndKeepsAModelThatStillFits)
{
    const Ptr<WrestlerItem> first = Owned(0), second = Owned(1);
    Spawn(first, 0);
    const Ref<SceneObject> model = stage->GetLoadedModel(0);
    ASSERT_TRUE(model);
    EXPECT_TRUE(stage->rosterCamEnabled);
    EXPECT_NE(stage->ClassColorAssign(stage->currentClass()), (Color{0, 0, 0, 0}));

    // Started without Spawn, because its wait would let a needless fade come and go before the
    // check.
    stage->StartRoutine(stage->SpawnWrestlerModel(first, 0));
    EXPECT_FALSE(WrestlerScreenFadeController::Instance()->IsAnimationActive()) << "nothing has changed";

    // A different item with the same form: the slot must keep the very same model object, not
    // build an equal one.
    Spawn(New<WrestlerItem>(first->Form, 0), 0); // as after a change on the server
    EXPECT_EQ(stage->GetLoadedModel(0), model);
    Spawn(second, 0);
    EXPECT_NE(stage->GetLoadedModel(0), model);
    EXPECT_EQ(stage->GetLoadedWrestlerItem(0), second);

    // A null wrestler empties the slot.
    Spawn(nullptr, 0);
    EXPECT_FALSE(stage->GetLoadedModel(0));
    stage->SwitchWrestlerCam(WrestlerCamMode::None);
    for (const Ref<Camera>& camera : stage->wrestlerCams) EXPECT_FALSE(camera->IsComponentEnabled());
}

TEST_F(StageTest, ACurtainThatIsOpenStaysOpen)
{
    const Ref<WrestlerScreenFadeController> curtain = WrestlerScreenFadeController::Instance();
    const Ref<CanvasGroup> plane = curtain->FadePlane->GetComponent<CanvasGroup>();
    int done = 0;
    // Runs 40 frames and returns the highest alpha seen. A plane that is not active counts as 0,
    // whatever alpha it still holds.
    const auto darkest = [&] {
        float alpha = 0;
        for (int i = 0; i < 40; ++i) {
            Frames(1);
            if (plane->GetObject().IsActive()) alpha = std::max(alpha, plane->GetAlpha());
        }
        return alpha;
    };
    // The second round starts from a curtain that a fade has opened, the first from the curtain as
    // the game leaves it at the start.
    for (int i = 1; i <= 2; ++i) {
        // Nothing is there to open, so the plane must not turn dark for even one frame.
        curtain->HideBlackFade([&] { ++done; }, false, 0.3f);
        EXPECT_EQ(darkest(), 0);
        curtain->ShowBlackFade([&] { ++done; }, false, 0.3f);
        // Nine frames bring the plane about half way to black, which shows that it darkens
        // gradually; the 40 frames of darkest then see it through.
        Frames(9);
        EXPECT_NEAR(plane->GetAlpha(), 0.5f, 0.15f);
        EXPECT_EQ(darkest(), 1);
        curtain->HideBlackFade([&] { ++done; }, false, 0.3f);
        EXPECT_LT(darkest(), 1);
        // Each call reports its end once, even the first one, which had nothing to fade.
        EXPECT_EQ(done, 3 * i);
    }
}

TEST_F(StageTest, GoesOnAfterASpawnThatWasStopped)
{
    const RoutineHandle spawn = stage->StartRoutine(stage->SpawnWrestlerModel(Owned(0), 0));
    while (stage->IsModelLoadingDone && !stage->GetLoadedModel(0)) Frames(1);
    // The loop above ends once loading is under way or the model is there, so the routine is cut
    // off before it can tidy up at its own end. The loading flag must be set again all the same.
    spawn.Stop();
    EXPECT_TRUE(stage->IsModelLoadingDone);
    Spawn(Owned(1), 0);
    EXPECT_TRUE(stage->GetLoadedModel(0));
    EXPECT_FALSE(WrestlerScreenFadeController::Instance()->IsAnimationActive());
}

TEST_F(StageTest, AFingerTurnsHimAndHeTurnsBackByTheShorterWay)
{
    Spawn(Owned(0), 0);
    Transform& model = stage->GetLoadedModel(0)->GetTransform();
    // From 100 degrees the shorter way leads down to 0, from 200 it leads up to 360. Half a second
    // in, the angle must therefore be below 100 in the one case and not below 200 in the other.
    for (const float angle : {100.0f, 200.0f}) {
        model.SetLocalEulerAngles({0, angle, 0});
        stage->StartRoutine(stage->WrestlerRotationReset(0));
        Seconds(0.5);
        const float half = model.GetLocalEulerAngles().y;
        EXPECT_EQ(half < angle, angle < 180) << half;
        Seconds(5);
        EXPECT_NEAR(model.GetLocalEulerAngles().y, 0, 0.01f);
    }
    model.SetLocalEulerAngles({0, 90, 0});
    stage->SwitchWrestlerCam(WrestlerCamMode::None);
    // Much too short for the gradual turn above, which is still under way after half a second, so
    // leaving the camera has to set the angle at once.
    Seconds(0.1);
    EXPECT_NEAR(model.GetLocalEulerAngles().y, 0, 0.01f) << "he faces forwards for whoever comes next";
}
