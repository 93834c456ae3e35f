#include "store/vip/room/VipRoomAmbushBubbleController.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Text.h"
#include "net/RequestBuilder.h"
#include "store/StoreEvents.h"
#include "store/vip/VipRequests.h"
#include "tutorial/TutorialController.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(VipRoomAmbushBubbleController)
{
    FIELDS(Label, ReadyToClaim, NotReadyToClaim, TapToClaim, TapToClaim1, TapToClaim2, TapToClaim3, textTapToClaim1, textTapToClaim2,
        textTapToClaim3, sfx_ClaimTicket)
}

static void Reset(std::initializer_list<Ref<UITweenController>> tweens)
{
    for (const Ref<UITweenController>& tween : tweens) tween->StopAndReset();
}

void VipRoomAmbushBubbleController::OnEnabled()
{
    VipRoomBubbleController::OnEnabled();
    Follow(this, ICMultiplayerEvent::onClaimAutoClearTicket, &VipRoomAmbushBubbleController::OnClaimAutoClearTicketShowAnimation);
}

// ---- The time

static uint32_t ReadyTime()
{
    return PlayerInfoScript::Player().lastTimeClaimTicket + uint32_t(MiscParams::Instance().AutoClearRegenDuration);
}
bool VipRoomAmbushBubbleController::CheckCanClaim() { return TFUtils::EpochTimeUint() >= ReadyTime(); }

std::string VipRoomAmbushBubbleController::GetCountdownTime()
{
    if (PlayerInfoScript::Player().lastTimeClaimTicket == 0) return "";
    if (!CheckCanClaim()) return PlayerInfoScript::BuildSeasonDaysString(ReadyTime() - TFUtils::EpochTimeUint());
    isCanClaim = true;
    UpdateTextInfo();
    return Label->GetText();
}

// ---- What it shows

void VipRoomAmbushBubbleController::UpdateData()
{
    Switch(rootSprite, false);
    Switch(rootSpriteNew, false);
    Write(Label, "");
    isActive = CheckActive();
    if (!isActive) return;
    if (!IsOpened(functionType)) {
        Switch(rootSpriteNew, true);
        PlayArrow(true);
        isCanClaim = true; // the first tap opens the place, and tries
        return;
    }
    currentBubbleDirectorState = BubbleDirector::Center;
    isCanClaim = CheckCanClaim();
    UpdateSpriteColor();
    UpdateTextInfo();
    Switch(rootSprite, true);
}

void VipRoomAmbushBubbleController::OnFrame()
{
    if (isCanClaim) Place();
    else {
        PlaceAt(bubblePos->GetPosition().x);
        currentBubbleState = BubbleDirector::Center;
        UpdateBubbleDirection();
    }
    if (!isActive) return;
    UpdateTextInfo();
    UpdateSpriteColor();
}

void VipRoomAmbushBubbleController::UpdateTextInfo()
{
    Write(Label, !IsWaiting() ? "" : isCanClaim ? ZQXLocalization::Get("!!AUTOCLEAR_GIVETICKET_CURRENT_CTA") : GetCountdownTime());
}

void VipRoomAmbushBubbleController::UpdateSpriteColor()
{
    if (!IsOpened(functionType) || currentStateCanClaim == isCanClaim) return;
    currentStateCanClaim = isCanClaim;
    Reset({ReadyToClaim, NotReadyToClaim, TapToClaim, TapToClaim1, TapToClaim2, TapToClaim3});
    (isCanClaim ? ReadyToClaim : NotReadyToClaim)->Play();
    PlayArrow(isCanClaim);
}

// ---- The claim

void VipRoomAmbushBubbleController::ClaimAutoClearTicket()
{
    if (isCanClaim && CheckCanClaim()) Multiplayer::ExecuteWithBlocking(Multiplayer::ClaimAutoClearTicket());
}

void VipRoomAmbushBubbleController::OnClaimAutoClearTicketShowAnimation(int ticket1, int ticket2, int ticket3)
{
    UpdateTextInfo();
    PlaySound(sfx_ClaimTicket);
    Reset({ReadyToClaim, TapToClaim, TapToClaim1, TapToClaim2, TapToClaim3});
    TapToClaim->Play();
    const struct {
        int count;
        const Ref<Text>& label;
        const Ref<UITweenController>& tween;
        float seconds;
    } gains[] = {{ticket1, textTapToClaim1, TapToClaim1, 2}, {ticket2, textTapToClaim2, TapToClaim2, 2.5f},
        {ticket3, textTapToClaim3, TapToClaim3, 3}};
    float wait = 0;
    for (const auto& gain : gains) {
        if (gain.count <= 0) continue;
        Write(gain.label, "+" + Grouped(gain.count));
        gain.tween->Play();
        wait = gain.seconds;
    }
    StartRoutine(EndClaim(wait));
}

Routine VipRoomAmbushBubbleController::EndClaim(float seconds)
{
    co_await Seconds(seconds);
    isCanClaim = CheckCanClaim();
    if (const Ref<TutorialController>& tutorials = TutorialController::Instance();
        tutorials && !tutorials->IsBlockComplete("VipR25_Ambush"))
        tutorials->StartTutorialBlock("VipR25_Ambush");
}
