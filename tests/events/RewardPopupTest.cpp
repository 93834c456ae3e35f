#include "app/home/ScreenQueries.h"
#include "events/missions/RewardPopupUIController_r42.h"
#include "items/RewardEntry.h"
#include "tests/app/HomeFixture.h"
#include "ui/stack/UIManager.h"

namespace {
constexpr const char* kScreen = "frontEnd_reward_popup_r42";
struct RewardPopup : HomeSuite {
    static void Show(const List<Ptr<RewardEntry>>& rewards, Callback<> done = nullptr)
    {
        UIManager::Instance()->QueuePush(
            kScreen, New<ScreenInfo>(ScreenInfo{{"key_ListRewardEntry", rewards}, {"call_back_close_popup", std::move(done)}}));
        ASSERT_TRUE(Reaches(kScreen));
        Settle();
    }
};
} // namespace

// A few stand in the middle, more are pulled along.
TEST_F(RewardPopup, HasRoomForAny)
{
    for (const int count : {1, 3, 9}) {
        SCOPED_TRACE(count);
        List<Ptr<RewardEntry>> rewards;
        for (int i = 0; i < count; ++i) rewards.Add(New<RewardEntry>(i % 2 ? "SoftCurrency:2500" : "HealthPack:2"));
        int closed = 0;
        Show(rewards, [&closed] { ++closed; });
        Picture("rewards-" + std::to_string(count));
        RecyclingList& list = *FindScreen<RewardPopupUIController_r42>()->scroller;
        EXPECT_EQ(list.GetRowCount(), count);
        EXPECT_EQ(list.GetScrollSize() > 1, count > 3);
        EXPECT_NEAR(list.GetPositionOf(0), count > 3 ? 32 : (list.GetViewSize() - 150 * float(count)) / 2, 1);
        if (count == 3) GoBack(); // who waits for it hears of that, too
        else Tap("Panel/Buttons/Done");
        EXPECT_EQ(closed, 1);
        EXPECT_NE(TopScreen(), kScreen);
    }
}

TEST_F(RewardPopup, GoesAtOnceWithoutAny)
{
    UIManager::Instance()->QueuePush(kScreen);
    Seconds(3);
    EXPECT_EQ(TopScreen(), "frontEnd_main_menu_root");
}
