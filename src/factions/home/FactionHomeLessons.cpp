// FactionHomeController_r47: the lessons that begin there.
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/InputLock.h"
#include "engine/animation/Tween.h"
#include "engine/ui/ScrollView.h"
#include "factions/chat/HealHelp.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/home/FactionHomeController_r47.h"
#include "factions/home/FactionManager_r47.h"
#include "social/DeepLinkManager.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/SimplePopupController.h"

static constexpr const char *kHome = "FactionR47_Home", *kHeal = "FactionHeal", *kArena = "FactionR23_Arena",
                            *kOutings = "FactionR23_PROffice_P1", *kOutingsEnd = "FactionR23_PROffice_P2";

static bool IsToLearn(const char* block)
{
    return TutorialController::Instance() && !TutorialController::Instance()->IsBlockComplete(block);
}
static bool Begin(const char* block) { return IsToLearn(block) && TutorialController::Instance()->StartTutorialBlock(block); }

// Who was sent here by a link has something else in mind.
void FactionHomeController_r47::Greet()
{
    const Ref<FactionManager_r47>& factions = FactionManager_r47::Instance();
    const bool isForFeud = factions && std::exchange(factions->GoToFFFromDeeplink, false),
               cameByLink = isForFeud || DeepLinkManager::IsJumping();
    if (!cameByLink && IsToLearn(kHome)) _isStartHomeTut = Begin(kHome);
    else if (!cameByLink) StartTutorialHealRequest();
    checkedTutorialInPopulate = true;
}

void FactionHomeController_r47::StartTutorialHealRequest()
{
    _isStartHealRequestTut = _isStartArenaTut = false;
    const bool isElsewhere = PlayerInfoScript::Instance()->isInInvasionArena;
    if (!isElsewhere && IsToLearn(kHeal) && PlayerInfoScript::Player().HealRequestedSS.empty() && HealHelp::CountThoseInNeed() > 0)
        _isStartHealRequestTut = Begin(kHeal);
    if (_isStartHealRequestTut) return;
    const Ref<FactionFeudManager>& feuds = FactionFeudManager::Instance();
    const bool isGoodMoment =
        feuds && (feuds->curState() == FactionFeudManager::Upcoming || feuds->curState() == FactionFeudManager::Active);
    shouldCheckingArenaFTUE = !isGoodMoment || !TeachArena();
}

// There has to be a feud to look at, and nothing that asks the player for an answer.
bool FactionHomeController_r47::TeachArena()
{
    const Ref<FactionFeudManager>& feuds = FactionFeudManager::Instance();
    if (!IsToLearn(kArena) || PlayerInfoScript::Instance()->isInInvasionArena || SimplePopupController::Instance()->IsActive())
        return false;
    if (!feuds || feuds->curState() == FactionFeudManager::Inactive) return false;
    _isStartArenaTut = true;
    StartRoutine(StartFFTutorial());
    return true;
}

// A feud may begin, or become known, while the player is already there.
void FactionHomeController_r47::CheckingArenaFTUE()
{
    if (shouldCheckingArenaFTUE && currentTabIndex == kMissionTab && IsOnTop() && !TutorialController::IsTeaching())
        shouldCheckingArenaFTUE = !TeachArena();
}

Routine FactionHomeController_r47::StartFFTutorial()
{
    co_await Until([] { return !TutorialController::IsTeaching(); });
    if (!PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::FactionFeud)) co_return;
    {
        const InputLock::Hold lock;
        co_await Seconds(1);
    }
    Begin(kArena);
}

bool FactionHomeController_r47::CanStartExpeditionTutorial() const
{
    return currentTabIndex == kMissionTab && !expeditionTutStarted && IsToLearn(kOutingsEnd) && !IsToLearn(kHome) &&
           !TutorialController::IsTeaching();
}

void FactionHomeController_r47::StartExpeditionTutorial()
{
    if (!PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::FactionExpedition)) return;
    expeditionTutStarted = true;
    StartRoutine(TeachExpedition());
}

// The outings stand at the top of their page, which keeps still while somebody explains them.
Routine FactionHomeController_r47::TeachExpedition()
{
    {
        const InputLock::Hold lock;
        ScrollRect->StopMovement();
        ScrollRect->SetComponentEnabled(false);
        co_await Tween::Scroll(ScrollRect, {0, 1}, 0.69f);
    }
    if (!Begin(kOutings)) ScrollRect->SetComponentEnabled(true);
}
