// TutorialController: lessons for which the home screen asks again and again.
#include "app/home/HomeVisit.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/SCSUserAttributes.h"
#include "app/startup/SpindleSessionManager.h"
#include "core/TFUtils.h"
#include "engine/core/DateTime.h"
#include "engine/system/Preferences.h"
#include "social/DeepLinkManager.h"
#include "store/screen/StoreConfirmModals.h"
#include "store/vip/PlayerVipInfoManager.h"
#include "tutorial/TutorialController.h"
#include "tutorial/TutorialDataManager.h"
#include "ui/stack/UIManager.h"

// ---- What VIP is. New players hear of it two days after their first steps.

static bool HasPlayedForDays()
{
    constexpr int64_t kDay = 24 * 60 * 60;
    DateTime end;
    return DateTime::TryParse(Preferences::GetText("CompletedFTUEDateTime"), end) &&
           (TFUtils::ServerTimeUtc().ToUnix() - end.ToUnix()) / kDay > 1;
}

void TutorialController::StartVipR25Tutorial()
{
    if (IsBlockComplete("VipR25_VipActive") || IsAnyTutorialActive() || isShowingClaimVipPoinPopup || !IsFTUEComplete()) return;
    const LKPlayerData& player = PlayerInfoScript::Player();
    const Ref<PlayerVipInfoManager> vip = PlayerVipInfoManager::Instance();
    if (DeepLinkManager::IsJumping() || player.lastVipLevel() < player.vipLevel() || (vip && vip->isShowingAnimation)) return;
    if (player.isVIPActive()) {
        if (!(StoreConfirmModals::HasInstance() && StoreConfirmModals::Instance()->GetObject().IsActive()))
            StartTutorialBlock("VipR25_VipActive");
        return;
    }
    constexpr int kFirstWithVip = 25; // the release
    constexpr const char* kClaim = "frontEnd_vip_claim_vip_point";
    if (player.userFrom >= kFirstWithVip && !HasPlayedForDays()) return;
    const Ptr<SCSUserAttributes>& segment = SpindleSessionManager::Instance()->SCSUserAttributes;
    if (player.userFrom < kFirstWithVip && segment && segment->VIPInitPoint > 0) {
        if (UIManager::Instance()->IsIdle())
            UIManager::Instance()->QueuePush(kClaim, New<ScreenInfo>()); // once: this is asked in each frame
        return;
    }
    if (!IsBlockComplete("VipR25_VipInActive") && !HomeVisit::HasTaught()) StartTutorialBlock("VipR25_VipInActive");
}

// ---- Who comes back after a long time

bool TutorialController::CheckReactivationTutorial()
{
    static constexpr const char *kWelcome = "Reactivation", *kChallenge = "Reactivation_Challenge", *kOffer = "Reactivation_Offer";
    if (IsAnyTutorialActive()) return true;
    const SpindleSessionManager& session = *SpindleSessionManager::Instance();
    if (session.IsLapsedUser && !session.IsInReactivationProgress && session.SCSUserAttributes) {
        TutorialDataManager& table = TutorialDataManager::Instance();
        List<std::string> again;
        for (const char* id : {kWelcome, kChallenge, kOffer})
            if (const Ptr<TutorialBlock> block = table.GetBlock(id); block && block->Completed()) {
                table.ResetBlockCompletion(block);
                again.Add(id);
            }
        if (!again.empty()) {
            PlayerInfoScript::Instance()->SaveLK();
            table.RemoveTutorialBlockToDict(again);
        }
        return !IsBlockComplete(kWelcome) && StartTutorialBlock(kWelcome);
    }
    if (!session.IsInReactivationProgress) return false;
    for (const char* id : {kChallenge, kOffer})
        if (!IsBlockComplete(id)) return StartTutorialBlock(id);
    return false;
}
