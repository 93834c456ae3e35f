/*
 * Checks that effects remove themselves once their particles are over, that unknown effects yield
 * nothing, and that the highlight frame fits its area of cells. The tests build small objects by
 * hand and either let time pass or read the result directly. Destruction is seen through a Ref,
 * which turns false when its object is gone.
 */
#include "engine/render/Particles.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Transform.h"
#include "tests/support/TestRun.h"
#include "ui/effects/VFX_GemHighlightArea.h"
#include "ui/effects/VFXManager.h"
#include "ui/effects/VFXSelfDestroy.h"

class EffectsTest : public EngineTest {
public:
    static Particles& AddParticles(SceneObject& effect, bool endless)
    {
        Particles& particles = SceneObject::Make("particles", &effect).AddComponent<Particles>();
        particles.loops = endless;
        // Stopping and clearing at once gives particles that are already over, without waiting for
        // them to run out.
        if (!endless) particles.Stop(Particles::Reach::Alone, Particles::Ending::Clear);
        return particles;
    }
};

TEST_F(EffectsTest, EndWhenTheirParticlesAreOver)
{
    // The fewer have died, the later it ends.
    const struct {
        int dead, alive;
        double least, most;
    } cases[] = {{0, 0, 0.4, 0.6}, {2, 0, 0.4, 0.6}, {1, 1, 0.9, 1.1}};
    for (auto& [dead, alive, least, most] : cases) {
        Ref<SceneObject> effect = &SceneObject::Make("effect");
        // The first `dead` particles are finished ones and the rest loop forever.
        for (int i = 0; i < dead + alive; ++i) AddParticles(*effect, i >= dead);
        effect->AddComponent<VFXSelfDestroy>().StartAutoDestroy();
        Seconds(least);
        EXPECT_TRUE(effect) << dead << " " << alive;
        Seconds(most - least);
        EXPECT_FALSE(effect) << dead << " " << alive;
    }
}

TEST_F(EffectsTest, UnknownOnesAreNone)
{
    // The loader has to be there before the instance is asked for.
    SceneObject::Make("loader").AddComponent<VFXManagerLoader>();
    VFXManager& effects = *VFXManager::Instance();
    Ref<SceneObject> parent = &SceneObject::Make("parent");
    // An unknown name, an unknown number and a path leading out of the effects' folder all give
    // nothing, and the parent gets no leftover child.
    EXPECT_FALSE(effects.PlayInCanvas("R57/Nothing", parent, 1, {}, {}));
    EXPECT_FALSE(effects.PlayVFX(99, {}));
    EXPECT_FALSE(effects.PlayVFX("../Prefabs/UI_SimplePopup", {}));
    EXPECT_EQ(parent->ChildCount(), 0);
}

TEST_F(EffectsTest, FrameTheCellsOfTheBoard)
{
    SceneObject& object = SceneObject::Make("area");
    VFX_GemHighlightArea& area = object.AddComponent<VFX_GemHighlightArea>();
    for (auto [edge, particles] : {std::pair(&area.topEdge, &area.topParticle), std::pair(&area.bottomEdge, &area.bottomParticle),
             std::pair(&area.leftEdge, &area.leftParticle), std::pair(&area.rightEdge, &area.rightParticle)}) {
        *edge = &SceneObject::Make("edge", &object);
        *particles = &(*edge)->AddComponent<Particles>();
    }
    area.setArea(3, 2);
    // The edges lie half the area away from its centre, at 40 for each cell: 2 rows put the top at
    // 40, and 3 columns put the left at -60.
    EXPECT_EQ(area.topEdge->GetTransform().GetLocalPosition(), Vector3(0, 40));
    EXPECT_EQ(area.leftEdge->GetTransform().GetLocalPosition(), Vector3(-60, 0));
    EXPECT_EQ(area.topParticle->shapeRadius, 75);
    EXPECT_EQ(area.topParticle->maxParticles, 90);
}
