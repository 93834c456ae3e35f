#include "core/ZQXLocalization.h"
#include "engine/system/Clock.h"
#include "engine/system/Files.h"
#include "engine/system/Frame.h"
#include "ui/popups/SimplePopupController.h"

// Without room on the disk the game goes on, but nothing of it is kept: the player has to know while he can still do something about it.
static void LookForRoom()
{
    constexpr double kEvery = 5;   // s
    constexpr int64_t kEnough = 2; // MB: what is kept is written anew beside the old file
    static double s_next = 0;
    static bool s_isTold = false;
    if (Clock::Real() < s_next && Clock::Real() > s_next - 2 * kEvery) return;
    s_next = Clock::Real() + kEvery;
    const bool isFull = Files::FreeMegabytes() < kEnough;
    if (!isFull || s_isTold || !SimplePopupController::HasInstance()) {
        s_isTold = s_isTold && isFull;
        return;
    }
    s_isTold = true;
    SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!DISK_FULL_TITLE"), ZQXLocalization::Get("!!DISK_FULL_BODY"));
}
static const bool s_looks = OnStep(FrameStep::Saving, LookForRoom);
