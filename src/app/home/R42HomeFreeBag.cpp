#include "app/home/R42HomeFreeBag.h"

#include "app/home/HomeScreenEventHub.h"
#include "app/home/MainMenuStackRoot.h"
#include "app/home/MiniTimer.h"
#include "app/profile/GameStateData.h"
#include "app/profile/inventory/InventoryOpenController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "campaign/PlayerLeagueConfigData.h"
#include "core/OptionalFields.h"
#include "engine/animation/Animator.h"
#include "engine/ui/Image.h"
#include "events/league/PlayerLeagueData.h"
#include "events/SeasonEvents.h"
#include "gacha/GrabBag.h"
#include "gacha/GrabBagData.h"
#include "gacha/LootReports.h"
#include "social/DeepLinkTarget.h"
#include "social/JumpSteps.h"
#include "tutorial/TutorialController.h"
#include "tutorial/TutorialState.h"

DESCRIBE(R42HomeFreeBag)
{
    FIELDS(FreebagObject, ClaimableText, NormalStateSprite, ClaimableStateSprite, FreeBagImage, miniTimer)
    OPTIONAL_FIELDS(ClaimableVFX, ClaimableAnimator)
    BUTTONS(OnClickFreeBag)
}

static Routine OpenFreeBag(DeepLink)
{
    co_await Jump::ToHome();
    if (const Ref<R42HomeFreeBag> bag = FindFirst<R42HomeFreeBag>()) bag->OnClickFreeBag();
}
static const DeepLinkTarget s_link("freebag", &OpenFreeBag, SceneFlowManager::ReturnLocation::FreeBag);

void R42HomeFreeBag::OnCreated()
{
    HomeScreenEventHub::FollowTopic(HomeScreenEventHub::SHOW_HOME_SCREEN, Bind(this, &R42HomeFreeBag::OnShowHomeScreen));
    playerLeagueManager = PlayerInfoScript::Resources().GetPlayerLeagueManager();
}

void R42HomeFreeBag::OnDestroyed()
{
    ICMultiplayerEvent::onLeagueDataUpdated -= Bind(this, &R42HomeFreeBag::OnLeagueDataUpdated);
    HomeScreenEventHub::UnFollowTopic(HomeScreenEventHub::SHOW_HOME_SCREEN, Bind(this, &R42HomeFreeBag::OnShowHomeScreen));
}

void R42HomeFreeBag::OnFirstFrame()
{
    miniTimer->onTimerFinish = Bind(this, &R42HomeFreeBag::UpdateFreebagState);
    ICMultiplayerEvent::onLeagueDataUpdated += Bind(this, &R42HomeFreeBag::OnLeagueDataUpdated);
    UpdateFreebagState();
}

void R42HomeFreeBag::StartTimer()
{
    // In the last second before midnight none is left and the bag is not there yet: a timer of 0 would end and begin for ever.
    if (!miniTimer->isRunning) miniTimer->StartCountDown(std::max<int64_t>(PlayerInfoScript::Player().GetDailyBagTokenAvailableTime(), 1));
}

// The bag itself is shown by the animation once it is opened.
void R42HomeFreeBag::UpdateFreebagState()
{
    const Ptr<PlayerLeague>& league = playerLeagueManager->currentPlayerLeague;
    freebagID = league && league->Form ? league->Form->FreeBagID : "";
    const bool isOpen = !freebagID.empty() && TutorialController::IsFTUEComplete(); // his first comes with the end of the first steps
    const int64_t kept = PlayerInfoScript::Resources().GetCurrencyAmount(PlayerLeagueConfigDataManager::Instance().FreeBagCurrencyName);
    isClaimable = isOpen && (kept > 0 || PlayerInfoScript::Player().CheckDailyBagTokenAvailability());
    FreebagObject->SetActive(false);
    ClaimableText->SetActive(false);
    if (ClaimableVFX) ClaimableVFX->SetActive(isClaimable);
    if (ClaimableAnimator) ClaimableAnimator->SetTrigger(isClaimable ? "Jump" : "Stop");
    FreeBagImage->SetSprite(isClaimable ? ClaimableStateSprite : NormalStateSprite);
    const bool isWaiting = isOpen && !isClaimable;
    miniTimer->GetObject().SetActive(isWaiting);
    if (isWaiting) StartTimer();
    else miniTimer->StopCountDown();
}

// Each league has its own bag, and a new device learns the league only after the home has come up.
void R42HomeFreeBag::OnLeagueDataUpdated()
{
    if (MainMenuStackRoot::isTop()) UpdateFreebagState();
}

void R42HomeFreeBag::OnShowHomeScreen(const Any& shown)
{
    if (shown.Get<bool>()) return UpdateFreebagState();
    ClaimableText->SetActive(false);
    if (ClaimableVFX) ClaimableVFX->SetActive(false);
}

void R42HomeFreeBag::OnClickFreeBag()
{
    auto log = [this](const char* step, const std::string& value) { LKAnalyticsManager::SendFreeBagTrackLog(freebagID, step, value); };
    const Ptr<TutorialState>& state = PlayerInfoScript::State().ActiveTutorialState;
    const bool isAllowed = !state || state->Block == "OldPlayerR42" || state->Block == "NewPlayerDailyMissionR42";
    log("CheckActiveTutorialState", isAllowed ? "true" : "false");
    if (!isAllowed) return;
    const Ptr<GrabBagData> row = GrabBagDataManager::Instance().GetData(freebagID);
    log("GetFreeBagData", row ? "Data valid!" : "Data is null!");
    if (!row) return;
    log("New GrabBag", row->DisplayName.empty() ? freebagID : row->DisplayName);
    InventoryOpenController::GrabBag(New<GrabBag>(row, true), playerLeagueManager->currentPlayerLeague->Form->Level, /*isFreeBag=*/true);
}
