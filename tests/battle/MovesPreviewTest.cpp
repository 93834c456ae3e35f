/*
 * Opens the moves preview for the player's first superstar and follows the attacker's animator: a
 * move plays, falls back to idle and plays again without a press. Closing the popup must also
 * remove the preview and its camera, which are reached through their own instances.
 */
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/fight/MovesPreviewController.h"
#include "battle/fight/WrestlerFightCamera.h"
#include "battle/fight/WrestlerFightPreview.h"
#include "battle/fight/WrestlerModel.h"
#include "core/InputLock.h"
#include "engine/animation/Animator.h"
#include "tests/app/HomeFixture.h"
#include "ui/stack/UIManager.h"

class MovesPreview : public HomeFixture {};

TEST_F(MovesPreview, PlaysTheChosenMoveAgainAndAgain)
{
    const Ptr<WrestlerItem> superstar = PlayerInfoScript::Resources().Wrestlers[0];
    UIManager::Instance()->QueuePush(
        "moves_preview_popup", New<ScreenInfo>(ScreenInfo{{MovesPreviewController::WRESTLER_ITEM, superstar}}));
    // Looked up anew at each call, because the screen and its models appear only after a while and
    // the screen is gone after closing. Until then the attacker is null and counts as not playing.
    const auto preview = [] { return UIManager::Instance()->TryGetScreen<MovesPreviewController>(); };
    const auto attacker = [&] { return preview() && preview()->Wrestlers[0] ? preview()->Wrestlers[0]->animator : nullptr; };
    const auto isPlaying = [&] { return attacker() && !attacker()->IsInState("M_Idle"); };
    ASSERT_TRUE(Until(isPlaying, 20));
    EXPECT_FALSE(InputLock::IsLocked());
    for (int i = 0; i < 4; i++) {
        Seconds(0.5);
        Picture("moves-preview-" + std::to_string(i));
    }
    ASSERT_TRUE(Until([&] { return !isPlaying(); }, 12));
    ASSERT_TRUE(Until(isPlaying, 12));

    Press("Panel/Close");
    ASSERT_TRUE(Until([&] { return !preview(); }, 5));
    Seconds(0.2);
    EXPECT_FALSE(WrestlerFightPreview::Instance());
    EXPECT_FALSE(WrestlerFightCamera::Instance());
}
