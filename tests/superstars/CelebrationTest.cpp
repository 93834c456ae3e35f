// What is celebrated must end: whatever fails on the way, the player can go on afterwards.
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/InputLock.h"
#include "engine/ui/Canvas.h"
#include "superstars/evolve/EvoSequenceController.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/stage/FrontEndWrestlerController.h"
#include "tests/superstars/SuperstarFixture.h"
#include "tests/support/Game.h"
#include "ui/stack/BackButtonManager.h"

using Mode = EvoSequenceMode;
using Variant = AnimSequenceMode;

namespace {
class VariantTest : public Superstars {};
class CelebrationTest : public testing::Test, public Game {
public:
    CelebrationTest() : Game("front end"), sequence(EvoSequenceController::Instance()), m_locks(InputLock::lockInputCount()) {}
    void ExpectPlayerCanGoOn() const
    {
        EXPECT_EQ(InputLock::lockInputCount(), m_locks);
        EXPECT_FALSE(sequence->mEvoSequenceActive);
        EXPECT_EQ(sequence->mCurrentEvoMode, Mode::None);
        EXPECT_FALSE(sequence->GetComponent<Canvas>()->IsComponentEnabled());
    }
    Ptr<WrestlerItem> Mine() { return PlayerInfoScript::Resources().GetCurrentWrestler(); }

    const Ref<EvoSequenceController> sequence;

private:
    int m_locks;
};
}

TEST_F(VariantTest, FollowsFromModeAndStars)
{
    const auto withStars = [](int rarity) {
        for (const Ptr<WrestlerData>& row : WrestlerDataManager::Instance().GetDatabase())
            if (row->Rarity() == rarity) return New<WrestlerItem>(row, 0);
        return Ptr<WrestlerItem>();
    };
    const struct {
        Mode mode;
        int before, after;
        Variant expected;
    } cases[] = {{Mode::Evo, 5, 6, Variant::Evo_5Stars_6Stars}, {Mode::Evo, 4, 5, Variant::Classic},
        {Mode::Enhance, 5, 5, Variant::Classic}, {Mode::Enhance, 6, 6, Variant::EvoAndEnhance_6Stars}, {Mode::Fuse, 5, 5, Variant::Classic},
        {Mode::Fuse, 5, 6, Variant::FusingAndFilling_6Stars}, {Mode::FillUpHollowStar, 6, 6, Variant::FusingAndFilling_6Stars}};
    for (const auto& c : cases) {
        const Ptr<WrestlerItem> before = withStars(c.before), after = withStars(c.after);
        ASSERT_TRUE(before && after) << c.before << c.after;
        EXPECT_EQ(EvoSequenceController::ChooseVariant(c.mode, before.get(), after.get()), c.expected)
            << NameOf(c.mode) << c.before << c.after;
    }
}

TEST_F(CelebrationTest, TheBannerCallsBackWhetherItWasShownOrNot)
{
    int calls = 0;
    const auto count = [&calls] { calls++; };
    sequence->HideLevelUpBanner(count);
    EXPECT_EQ(calls, 1) << "nothing to hide";
    sequence->ShowLevelUpBanner(Mode::LevelUp);
    sequence->HideLevelUpBanner(count); // the answer was quick
    Seconds(1);
    EXPECT_EQ(calls, 2);
    EXPECT_FALSE(InputLock::IsLocked());
}

TEST_F(CelebrationTest, EveryKindEndsWithTheTap)
{
    for (const Mode mode : {Mode::Evo, Mode::Enhance, Mode::Fuse, Mode::FillUpHollowStar}) {
        SCOPED_TRACE(NameOf(mode));
        sequence->StartEvoEnhanceSequence(Mine(), nullptr, mode);
        EXPECT_TRUE(EvoSequenceController::IsActive());
        Press("UI_EvoSequence_Canvas(Clone)/Tap");
        Seconds(3);
        ExpectPlayerCanGoOn();
    }
}

TEST_F(CelebrationTest, ASkipAtAnyMomentLeadsToTheTap)
{
    for (const double moment : {0.2, 1.2, 2.6}) {
        SCOPED_TRACE(moment);
        sequence->StartEvoEnhanceSequence(Mine(), nullptr, Mode::FillUpHollowStar);
        Press("UI_EvoSequence_Canvas(Clone)/Skip");
        Press("UI_EvoSequence_Canvas(Clone)/Tap");
        Seconds(3);
        ExpectPlayerCanGoOn();
    }
}
