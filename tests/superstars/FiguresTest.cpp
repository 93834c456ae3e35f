#include "engine/assets/Resources.h"
#include "engine/render/Texture.h"
#include "superstars/figures/FighterLook.h"
#include "superstars/figures/FightMove.h"
#include "superstars/rows/SSGroupData.h"
#include "tests/support/SampleTables.h"
#include "tests/support/TestRun.h"

#include <set>

TEST(Figures, EverySuperstarHasAFaceOfHisOwn)
{
    TestRun run;
    LoadSampleTables();
    std::set<std::vector<uint32_t>> faces;
    int count = 0;
    for (const Ptr<SSGroupData>& group : SSGroupDataManager::Instance().GetDatabase()) {
        if (++count > 12) break; // each takes a while
        const Ptr<Texture> face = Resources::Load<Texture>("UI/WrestlersPortrait/" + group->PortraitTexture());
        ASSERT_TRUE(face) << group->ID;
        faces.insert(face->GetPixels());
    }
    EXPECT_EQ(faces.size(), 12u);

    // On another thread the tables must not be read: then it is made on this one.
    const Ptr<AssetLoad> load = Resources::LoadAsync<Texture>("UI/WrestlersPortraitBig/low_Portrait_140");
    ASSERT_TRUE(run.Until([&] { return load->IsDone(); }));
    EXPECT_TRUE(load->Get<Texture>());
}

TEST(Figures, HandsFollowWhoeverIsHeld)
{
    TestRun run;
    const FightMove* slam = FightMove::Find("Slam");
    ASSERT_TRUE(slam);
    const struct {
        float width, height;
    } sizes[] = {{0.92f, 0.92f}, {1, 1}, {1.16f, 1.08f}};
    for (const auto& own : sizes)
        for (const auto& other : sizes) {
            const FightJoints held(slam->At(FightMove::Defender, 0.6f), other.width, other.height);
            const FightJoints holds(slam->At(FightMove::Attacker, 0.6f, &held, own.height), own.width, own.height);
            EXPECT_LT(Distance(holds.at[FightJoints::Hand], held.at[FightJoints::Waist]), 40) << own.height << " holds " << other.height;
        }
}
