// RosterSuperstarHubController: the trainers' page, and superstars who are opened from it.
#include "app/assets/ZQXResourceManager.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/startup/LoadingAnimPanelController.h"
#include "battle/hud/BattleSuperstarInfoBoostTileController.h"
#include "battle/rules/BuffData.h"
#include "core/ZQXLocalization.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/mentors/UnlockMentorManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/trainers/RosterSuperstarTrainersController.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITabManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

static constexpr int kTrainersTab = 2;

// ---- Picked trainers that are not set yet

Ref<RosterSuperstarTrainersController> RosterSuperstarHubController::TrainersPage() const
{
    return IsTrainerTabOpen() && TabRoot ? TabRoot->GetComponentBelow<RosterSuperstarTrainersController>() : nullptr;
}

static void AskToLeave(Callback<> leave, Callback<> stay)
{
    SimplePopupController::Instance()->ShowPrompt(ZQXLocalization::Get("!!TRAINERS_NOT_SET_TITLE"),
        ZQXLocalization::Get("!!TRAINERS_NOT_SET_CONFIRM"), std::move(leave), std::move(stay), ZQXLocalization::Get("!!BUTTON_LEAVE"),
        ZQXLocalization::Get("!!BUTTON_CANCEL"));
}

bool RosterSuperstarHubController::CheckUnsetTrainer(bool leaving, const std::string& tabName)
{
    const Ref<RosterSuperstarTrainersController> page = std::exchange(skipCheckUnset, false) ? nullptr : TrainersPage();
    if (!page || !page->AnyTrainerUnset()) return false;
    if (leaving) {
        AskToLeave(Bind(this, [](RosterSuperstarHubController& self) { self.UIScreen::Home(); }), nullptr);
        return true;
    }
    const auto leave = [tabName](RosterSuperstarHubController& self) {
        const Ref<RosterSuperstarTrainersController> left = self.TrainersPage();
        if (left) left->ForcePassTrainerTileUnSetCheck(true);
        if (const int direction = std::exchange(self.m_pendingStep, 0)) self.Step(direction);
        else if (tabName.empty()) self.tabManager->ForceCloseTab();
        else self.tabManager->OnClickTab(tabName);
        if (left) left->ForcePassTrainerTileUnSetCheck(false);
    };
    AskToLeave(Bind(this, leave), Bind(this, &RosterSuperstarHubController::ForgetPendingStep));
    return true;
}

bool RosterSuperstarHubController::R26CheckUnsetTrainer(const Ptr<WrestlerItem>& trainer)
{
    const Ref<RosterSuperstarTrainersController> page = TrainersPage();
    if (!page || !page->AnyTrainerUnset()) return false;
    AskToLeave(
        Bind(
            this, [trainer](RosterSuperstarHubController& self) { UIManager::Instance()->StartRoutine(self.CoMoveToSSManageUI(trainer)); }),
        nullptr);
    return true;
}

// ---- To a trainer and back

Routine RosterSuperstarHubController::CoMoveToSSManageUI(Ptr<WrestlerItem> wrestler)
{
    const Ref self = this;
    if (const Ref<LoadingAnimPanelController> panel = LoadingAnimPanelController::Instance()) panel->ShowAnimPanel();
    co_await Seconds(0.1);
    if (self) OnEnterFromTrainer(wrestler);
    co_await Seconds(0.6);
    if (const Ref<LoadingAnimPanelController> panel = LoadingAnimPanelController::Instance()) panel->DestroyAnimPanel();
}

void RosterSuperstarHubController::OnEnterFromTrainer(const Ptr<WrestlerItem>& trainer)
{
    isFromTrainer = true;
    oldWrestler = mCurrentWrestler;
    LoadSpecificSuperStar(trainer);
    ShowArrows(false);
    CloseOpenTab();
    tabManager->SetEnableTab(TrainerTab(), false);
}

void RosterSuperstarHubController::OnBackToTrainer()
{
    isFromTrainer = false;
    ShowArrows(true);
    tabManager->SetEnableTab(TrainerTab(), true);
    tabManager->OpenTab(TrainerTab());
    LoadSpecificSuperStar(std::exchange(oldWrestler, nullptr));
}

void RosterSuperstarHubController::R49MentorUpdateWrestler(const Ptr<WrestlerItem>& wrestler, bool fromMentor)
{
    LoadSpecificSuperStar(wrestler);
    ShowArrows(false);
    if (isSSTitlesActive) OnCloseTitlesScreen();
    skipCheckUnset = fromMentor;
    CloseOpenTab();
    if (fromMentor) tabManager->SetEnableTab(TrainerTab(), false);
    m_isMentorComing = fromMentor; // the screen is pushed for him next
}

// ---- The badge: places that are free

void RosterSuperstarHubController::UpdateSSNewStack()
{
    if (!tabManager || !mCurrentWrestler) return;
    const bool hasTrainers = mCurrentWrestler->IsPlayerHas() && PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::Entourage);
    const int free = mCurrentWrestler->GetUnlockedTrainerSlotCount() - mCurrentWrestler->GetTrainerCount() + (IsUnlockSlotMentor() ? 1 : 0);
    tabManager->SetStackCount(kTrainersTab, hasTrainers ? free : 0, hasTrainers);
}

bool RosterSuperstarHubController::IsUnlockSlotMentor() const
{
    return mCurrentWrestler->IsUnlockedMentorFeature() && !UnlockMentorManager::IsFirstTimeUnlockMentor();
}

// ---- What the entourage does

void RosterSuperstarHubController::PopulateTrainerBoostInfo()
{
    if (!BoostInfoGrid || !BoostInfoTemplate || !mCurrentWrestler) return;
    Empty(BoostInfoGrid);
    const BuffList buffs = TrainerDataManager::GetFilteredBuff(
        TrainerDataManager::Instance().GetActiveBuff(*mCurrentWrestler, TrainerDataManager::Order::ByTalent),
        TrainerData::TrainerType::User);
    int shown = 0;
    for (const Ptr<BuffData>& buff : buffs) {
        if (buff->Source != BuffSource::Trainer) continue;
        const Ptr<Sprite> icon =
            buff->spIcon || buff->IconName.empty() ? buff->spIcon : ZQXResourceManager::LoadResource<Sprite>(buff->IconName);
        Instantiate(BoostInfoTemplate, BoostInfoGrid)
            ->GetComponent<BattleSuperstarInfoBoostTileController>()
            ->Populate(icon, icon ? "" : buff->IconName, buff->Desc);
        ++shown;
    }
    Write(BoostInfoTitle, ZQXLocalization::Get(shown > 0 ? "!!TRAINER_INFO_TITLE" : "!!TRAINER_INFO_EMPTY_TITLE"));
}

void RosterSuperstarHubController::ShowBoostInfo() { PlayTween(ShowBoostInfoTween); }

void RosterSuperstarHubController::HideBoostInfo()
{
    PlayTween(HideBoostInfoTween);
    if (const Ref<RosterSuperstarTrainersController> page = TrainersPage()) page->OnHideTrainersInfo();
}

// ---- For tutorials

Ref<SceneObject> RosterSuperstarHubController::GetTrainerTabGameObject() const
{
    return IsTrainerTabOpen() && tabManager->activeTabScreen() ? &tabManager->activeTabScreen()->GetObject() : nullptr;
}
Ref<SceneObject> RosterSuperstarHubController::GetTrainerSlotGameObject(int slot) const
{
    const Ref<RosterSuperstarTrainersController> page = TrainersPage();
    return page ? page->GetTrainerSlotObject(slot) : nullptr;
}
Ref<SceneObject> RosterSuperstarHubController::GetTrainerSetButtonGameObject(int slot) const
{
    const Ref<RosterSuperstarTrainersController> page = TrainersPage();
    return page ? page->GetTrainerSetObject(slot) : nullptr;
}
