#include "events/returning/HomeChallengeAccessPoint.h"

#include "app/home/HomeOffers.h"
#include "app/home/HomeScreenEventHub.h"
#include "app/home/MiniTimer.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "engine/ui/CanvasGroup.h"
#include "events/returning/RCManager_R55.h"
#include "events/returning/ReactivationEnvelopeController_R55.h"
#include "events/SeasonEvents.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

using Point = HomeChallengeAccessPoint;

DESCRIBE(HomeChallengeAccessPoint)
{
    FIELDS(canvasRoot)
    OPTIONAL_FIELDS(notifIcon, timer, newtaskAnimator, claimableAnimator)
    BUTTONS(OnTapChallengeIcon)
}

void Point::OnCreated()
{
    GetObject().SetName("ReactivationChallenge_R55"); // the lesson finds it so
    originPos = GetTransform().GetLocalPosition();
    HomeScreenEventHub::FollowTopic(HomeScreenEventHub::SHOW_HOME_SCREEN, Bind(this, &Point::OnShowHomeScreen));
    ICMultiplayerEvent::onGetRcProgress += Bind(this, &Point::OnProgress);
    RCManager_R55::Instance().onNewTaskUnlocked += Bind(this, &Point::OnTask);
    RCManager_R55::Instance().onNewTaskClaimable += Bind(this, &Point::OnTask);
    if (timer) timer->onTimerFinish = Bind(this, &Point::Hide);
    HomeOffers::SetVisible(canvasRoot, false);
}

void Point::OnFirstFrame()
{
    if (const Ref<HomeOffers> offers = GetComponentAbove<HomeOffers>()) leagueUpOffer = offers->LeagueUpOfferObj;
    HandleDataCallback();
}

void Point::OnDestroyed()
{
    HomeScreenEventHub::UnFollowTopic(HomeScreenEventHub::SHOW_HOME_SCREEN, Bind(this, &Point::OnShowHomeScreen));
    ICMultiplayerEvent::onGetRcProgress -= Bind(this, &Point::OnProgress);
    RCManager_R55::Instance().onNewTaskUnlocked -= Bind(this, &Point::OnTask);
    RCManager_R55::Instance().onNewTaskClaimable -= Bind(this, &Point::OnTask);
}

void Point::OnShowHomeScreen(const Any& shown)
{
    isOnHome = shown.Get<bool>();
    HandleDataCallback();
}

void Point::HandleDataCallback()
{
    const RCManager_R55* const challenge = PlayerInfoScript::Instance()->rcManager;
    if (!isOnHome || !challenge || !challenge->IsActive()) return Hide();
    Show();
    const bool hasOffer = leagueUpOffer && leagueUpOffer->GetObject().IsActive() && leagueUpOffer->GetAlpha() > 0;
    GetTransform().SetLocalPosition(hasOffer || !leagueUpOffer ? originPos : leagueUpOffer->GetTransform().GetLocalPosition());
    if (timer) timer->StartCountDown(challenge->endTime, challenge->startTime);
    const bool isClaimable = challenge->HaveClaimableReward();
    Switch(notifIcon, isClaimable);
    if (isClaimable && claimableAnimator) claimableAnimator->SetTrigger("Claimable");
    if (newtaskAnimator) newtaskAnimator->SetTrigger(challenge->IsNewTaskUnlocked() ? "NewTask" : "StopTask");
}

void Point::Show()
{
    if (!std::exchange(isShown, true)) HomeOffers::SetVisible(canvasRoot, true);
}

void Point::Hide()
{
    if (!std::exchange(isShown, false)) return;
    HomeOffers::SetVisible(canvasRoot, false);
    if (newtaskAnimator) newtaskAnimator->SetTrigger("StopTask");
    Switch(notifIcon, false);
}

void Point::OnTapChallengeIcon()
{
    UIManager::Instance()->QueuePush(ReactivationEnvelopeController_R55::kShortName, New<ScreenInfo>(ScreenInfo{{"OpenTask", true}}));
}
