// What is celebrated must end: whatever fails on the way, the player can go on afterwards.
#include "app/home/ScreenQueries.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/InputLock.h"
#include "engine/input/Input.h"
#include "engine/scene/Find.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "social/DeepLinkManager.h"
#include "superstars/evolve/EvoSequenceController.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/recruit/WrestlerRecruitDisplayController.h"
#include "superstars/recruit/WrestlerRecruitSceneLoader.h"
#include "superstars/roster/RosterInventoryController.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/stage/FrontEndWrestlerController.h"
#include "tests/app/HomeFixture.h"
#include "tests/superstars/SuperstarFixture.h"
#include "tests/support/Game.h"
#include "ui/stack/BackButtonManager.h"
#include "ui/tweens/CanvasFader.h"

using Mode = EvoSequenceMode;
using Variant = AnimSequenceMode;

namespace {
// Adds nothing to the fixture but a name of its own for the suite; the test needs the superstar
// tables and no running front end.
class VariantTest : public Superstars {};
// Runs the celebration in a live front end and checks that it leaves nothing behind. Game is a
// base class so that the front end is up before the members are set, as the controller's instance
// is fetched there.
class CelebrationTest : public testing::Test, public Game {
public:
    CelebrationTest() : Game("front end"), sequence(EvoSequenceController::Instance()), m_locks(InputLock::lockInputCount()) {}
    // The locks are compared with the number at the start and not with zero, so a lock that
    // somebody else holds doesn't count against the celebration. A lock given back twice would
    // show as well.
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
    // Takes the first row with that many stars, whoever it is, as only the stars matter here. The
    // result is empty if the table has no such row, which the test checks before using it.
    const auto withStars = [](int rarity) {
        for (const Ptr<WrestlerData>& row : WrestlerDataManager::Instance().GetDatabase())
            if (row->Rarity() == rarity) return New<WrestlerItem>(row, 0);
        return Ptr<WrestlerItem>();
    };
    // Six stars alone don't decide. Evolving from 5 to 6 has a variant of its own, enhancing at 6
    // has another, and fusing into 6 shares one with filling a hollow star. What ends at 5 stays
    // classic, such as evolving from 4 to 5 or fusing at 5.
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
    // With no banner up the callback must run inside the call, since whoever waits for it would
    // otherwise never go on.
    sequence->HideLevelUpBanner(count);
    EXPECT_EQ(calls, 1) << "nothing to hide";
    sequence->ShowLevelUpBanner(Mode::LevelUp);
    // Hiding comes before the banner has finished appearing. The total of 2 shows that this call
    // answered exactly once, neither dropped nor repeated.
    sequence->HideLevelUpBanner(count); // the answer was quick
    Seconds(1);
    EXPECT_EQ(calls, 2);
    EXPECT_FALSE(InputLock::IsLocked());
}

TEST_F(CelebrationTest, EveryKindEndsWithTheTap)
{
    // All kinds run one after another on the same controller, so anything that one leaves behind
    // would also disturb the next.
    for (const Mode mode : {Mode::Evo, Mode::Enhance, Mode::Fuse, Mode::FillUpHollowStar}) {
        SCOPED_TRACE(NameOf(mode));
        sequence->StartEvoEnhanceSequence(Mine(), nullptr, mode);
        EXPECT_TRUE(EvoSequenceController::IsActive());
        Press("UI_EvoSequence_Canvas(Clone)/Tap");
        Seconds(3);
        ExpectPlayerCanGoOn();
    }
}

TEST_F(CelebrationTest, APosterThatTurnsIntoShardsHoldsNobody)
{
    const auto posters = PosterDataManager::Instance().GetPosterData();
    // Both fields have to be set before the sequence starts, for they tell it that the poster ends
    // as shards.
    sequence->isFuseByShard = true;
    sequence->convertShardPosterData = posters.Find([](const Ptr<PosterData>& poster) { return bool(poster->WrestlerToRecruit()); });
    ASSERT_TRUE(sequence->convertShardPosterData);
    sequence->StartEvoEnhanceSequence(Mine(), nullptr, Mode::Fuse);
    Press("UI_EvoSequence_Canvas(Clone)/Tap");
    // Goes straight to the controller, past the button. The second call must not take a lock that
    // nobody gives back, which the count at the end would show.
    sequence->OnClickAdvance(); // a second tap before the first has closed the way
    EXPECT_TRUE(FindObject("PosterToShards(Clone)"));
    Seconds(12);
    EXPECT_FALSE(FindObject("PosterToShards(Clone)"));
    ExpectPlayerCanGoOn();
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

// ---- Recruiting

namespace {
// Reveals a poster's superstar in a live front end and counts how often the caller is told that
// the player is done with it.
class RecruitTest : public testing::Test, public Game {
public:
    RecruitTest() : Game("front end"), m_locks(InputLock::lockInputCount()) {}
    // Gives the first poster that does or doesn't bring a superstar, so repeated calls lead to the
    // same one while the table stays as it is. It is null if there is none.
    static Ptr<PosterData> SomePoster(bool recruits)
    {
        for (const Ptr<PosterData>& poster : PosterDataManager::Instance().GetPosterData())
            if (bool(poster->WrestlerToRecruit()) == recruits) return poster;
        return nullptr;
    }
    // The callback holds this fixture, so a reveal has to end within its test.
    void Reveal(bool recruits, bool fromGacha)
    {
        WrestlerRecruitSceneLoader::Reveal(SomePoster(recruits), fromGacha, [this] {
            m_dismissed++;
            // Whoever opens a page now fades out the one below: nothing may fade that in at the same time.
            for (const Ref<CanvasFader>& fader : FindEvery<CanvasFader>()) EXPECT_EQ(fader->TargetCanvasGroup->GetAlpha(), 1);
        });
    }
    // Exactly one dismissal is allowed: none would leave the caller waiting, and two would make it
    // go on twice. The count is set back so that a test can reveal again and check again.
    void ExpectPlayerCanGoOn()
    {
        EXPECT_EQ(m_dismissed, 1);
        EXPECT_EQ(InputLock::lockInputCount(), m_locks);
        EXPECT_TRUE(BackButtonManager::Instance()->canProcess());
        EXPECT_FALSE(WrestlerRecruitSceneLoader::Instance()->theController);
        m_dismissed = 0;
    }

private:
    int m_locks, m_dismissed = 0;
};
}

TEST_F(RecruitTest, TheBackKeyOrATapLeadsOnOnceHeIsIntroduced)
{
    for (const bool byKey : {true, false}) {
        SCOPED_TRACE(byKey);
        Reveal(/*recruits*/ true, /*fromGacha*/ false);
        Seconds(1);
        EXPECT_FALSE(BackButtonManager::Instance()->canProcess()) << "his poster is still to burst";
        const Ref<WrestlerRecruitDisplayController> display = WrestlerRecruitDisplayController::Instance();
        // The wait has to cover the whole entrance, as the back key and the tap are meant for the
        // display that follows it.
        ASSERT_TRUE(Until([&] { return display->isShowed; }, 12));
        if (byKey) {
            Seconds(1);
            HomeControls::PressKey(Key::Escape);
        } else Press("UI_All_Recruit_WrestlerDisplay(Clone)/Root/Tap");
        Seconds(1);
        ExpectPlayerCanGoOn();
        EXPECT_FALSE(display->isShowed);
    }
}

TEST_F(RecruitTest, ALinkOpensItsPageOnceHeHasGone)
{
    Reveal(/*recruits*/ true, /*fromGacha*/ false);
    Seconds(1);
    DeepLinkManager::Instance()->HandleOnDeepLinkRequested("larkspur://dat.Action.moment_poster"); // the toast lies over his entrance
    // Nobody taps in this test: the waiting link has to clear the display away by itself before
    // its page can open.
    ASSERT_TRUE(Until([] { return bool(FindOnStack<RosterInventoryController>()); }, 20));
    EXPECT_FALSE(WrestlerRecruitDisplayController::Instance()->IsActive());
    EXPECT_FALSE(WrestlerRecruitSceneLoader::Instance()->theController);
}

TEST_F(RecruitTest, NobodyToShowEndsAtOnce)
{
    Reveal(/*recruits*/ false, /*fromGacha*/ false);
    // A tenth of a second is far too short for an entrance, so the callback must have come without
    // one.
    Seconds(0.1);
    ExpectPlayerCanGoOn();
}

TEST_F(RecruitTest, WhoWasDrawnInTheFirstStepsEntersOnce)
{
    PlayerInfoScript::Instance()->isDoneNewbieTutorial = false; // from then on a draw recruits by itself
    Reveal(/*recruits*/ true, /*fromGacha*/ true);
    ASSERT_TRUE(Until([&] { return WrestlerRecruitDisplayController::Instance()->isShowed; }, 12));
    Press("UI_All_Recruit_WrestlerDisplay(Clone)/Root/Tap");
    Seconds(1);
    // Set back before the second reveal, which is to run as it does for a player past the
    // tutorial.
    PlayerInfoScript::Instance()->isDoneNewbieTutorial = true;
    ExpectPlayerCanGoOn();
    Reveal(/*recruits*/ true, /*fromGacha*/ false); // he joins the roster
    Seconds(0.1);
    ExpectPlayerCanGoOn();
}

TEST_F(RecruitTest, TapsHurryTheEntrance)
{
    Reveal(/*recruits*/ true, /*fromGacha*/ false);
    const Ref<WrestlerRecruitDisplayController> display = WrestlerRecruitDisplayController::Instance();
    // Six taps with 0.2 s after each make 1.2 s, and the wait below adds 2.2 s at most. That is
    // 3.4 s of waiting, well under the full entrance.
    for (int taps = 0; taps < 6 && !display->isShowed; taps++) {
        Press("RecruitSequence(Clone)/Canvas/Blocker");
        Seconds(0.2);
    }
    EXPECT_TRUE(Until([&] { return display->isShowed; }, 2.2)) << "he would have taken 6 s";
    Press("UI_All_Recruit_WrestlerDisplay(Clone)/Root/Tap");
    Seconds(1);
    ExpectPlayerCanGoOn();
}
