#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "engine/ui/Text.h"
#include "items/posters/MomentPosterItem.h"
#include "items/posters/MomentPosterSlideBarController.h"
#include "items/posters/MomentPosterTileScript_R57.h"
#include "tests/support/Game.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/ToastController.h"
#include "ui/SimpleGestureDetection.h"
#include "ui/stack/UIManager.h"

static Ptr<MomentPosterItem> Ladder()
{
    return PlayerInfoScript::Resources().MomentPosters.Find(
        [](const Ptr<MomentPosterItem>& poster) { return poster->ID == "Moment_Ladder"; });
}

TEST(MomentPosterTile, UnlocksItsPosterAlsoAfterARefusedAndALostRequest)
{
    const char* const path = "lk_mp/unlock_poster/";
    Game game("front end");
    PlayerInfoScript::Resources().GetMomentPosters();
    game.Run(1);
    auto& tile = *Instantiate(Template::Load("Prefabs/Tiles/MomentPoster"))->GetComponent<MomentPosterTileScript_R57>();
    tile.Populate(Ladder(), nullptr, MomentPosterTileMode::Inventory);

    game.server.Answer(path, "[57002, -1]");
    tile.OnClickUnlock();
    tile.OnClickUnlock(); // an impatient second tap
    game.Run(1);
    EXPECT_EQ(game.server.CountRequests(path), 1);
    EXPECT_FALSE(Ladder()->IsUnlocked());
    EXPECT_EQ(UIManager::Instance()->TopScreen()->m_PrefabShortName, "frontEnd_main_menu_root");
    SimplePopupController::Instance()->OnClickYes(); // it tells why
    game.Run(1);
    game.server.Fail(path, Fault::WithStatus(500), 1);
    tile.OnClickUnlock();
    game.Run(0.5);
    EXPECT_TRUE(ToastController::Instance()->description->GetObject().IsActive()) << "a failure has words, too";

    game.server.Answer(path, R"([57002, 0, {"Moment_Ladder": {"Xp": 0, "Level": 1, "Rarity": 1}}])");
    game.server.Fail(path, Fault::NoReply, 2);
    tile.OnClickUnlock();
    PlayerInfoScript::Resources().GetMomentPosters(); // replaces the item that the tile holds
    ASSERT_TRUE(game.Until([] { return SimplePopupController::Instance()->IsActive(); }, 130));
    SimplePopupController::Instance()->OnClickYes(); // asks again
    game.Run(2);
    EXPECT_TRUE(Ladder()->IsUnlocked());
    EXPECT_EQ(UIManager::Instance()->TopScreen()->m_PrefabShortName, "frontEnd_unlock_moment_poster_popup_r57");
}

TEST(MomentPosterSlideBar, GoesRoundByItselfAndBySwipes)
{
    Game game("front end");
    PlayerInfoScript::Resources().GetMomentPosters();
    game.Run(1);
    const List<Ptr<MomentPosterItem>> posters = PlayerInfoScript::Resources().MomentPosters;
    ASSERT_GT(posters.Count(), 2);

    auto& bar = *Instantiate(Template::Load("Prefabs/Tiles/MomentPosterSlideBar"))->GetComponent<MomentPosterSlideBarController>();
    const auto shown = [&] { return posters.IndexOf(bar.GetComponentBelow<MomentPosterTileScript_R57>()->momentPosterItem); };
    const auto markedDot = [&] { return bar.selectedDot->GetParent()->GetSiblingIndex(); };
    bar.Popuplate(posters, nullptr);
    game.Run(3.1);
    EXPECT_EQ(markedDot(), 1);
    EXPECT_EQ(shown(), 0) << "it is still sliding out";
    game.Run(0.4);
    EXPECT_EQ(shown(), 1);

    bar.gestureDetection->OnSwipe(1);
    bar.gestureDetection->OnSwipe(1);
    game.Run(0.5);
    EXPECT_EQ(shown(), posters.Count() - 1);
    bar.gestureDetection->OnClick();
    EXPECT_EQ(PlayerInfoScript::Resources().currentMomentPosterItem, posters.back());

    // Nothing stays of an earlier fill.
    for (const auto& [count, dots] : {std::pair(10, 8), {1, 1}}) {
        bar.Popuplate(std::vector(size_t(count), posters[0]), nullptr);
        EXPECT_EQ(bar.dotContainer->ChildCount(), dots);
        EXPECT_EQ(bar.tileAnchor->ChildCount(), 1);
        EXPECT_EQ(markedDot(), 0);
    }
    bar.Popuplate({}, nullptr);
    EXPECT_FALSE(bar.GetObject().IsActive());
}
