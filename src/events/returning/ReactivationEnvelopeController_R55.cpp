#include "events/returning/ReactivationEnvelopeController_R55.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/ScrollView.h"
#include "events/calendar/DailyClaimRewardAnimationController_R52.h"
#include "events/returning/RCManager_R55.h"
#include "events/returning/RCSegmentData.h"
#include "events/returning/ReactivationChallengeRow_R55.h"
#include "events/returning/WelcomeGift.h"
#include "events/SeasonEvents.h"
#include "superstars/recruit/WrestlerRecruitSceneLoader.h"
#include "superstars/rows/PosterData.h"
#include "tutorial/TutorialController.h"
#include "ui/lists/MultiViewScrollerController.h"
#include "ui/PlaySound.h"
#include "ui/popups/ToastController.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/TemplateParts.h"
#include "ui/text/TimerScript_R53.h"

using Screen = ReactivationEnvelopeController_R55;

static const ScreenFacts s_facts(Screen::kShortName, {.barWhenLeft = TitleBarStays::WhenScreenComes});

DESCRIBE(ReactivationEnvelopeController_R55)
{
    TEMPLATE("Prefabs/frontEnd_rc_envelope_r55");
    FIELDS(root, animator, claimAnimation, BtnSkip, scroller, descTxt, endTimer)
    OPTIONAL_FIELDS(welcomeSfx, pullRewardSfx)
    BUTTONS(OnTapToOpen, OnTapSkip, ClosePopup)
}

static RCManager_R55* Challenge() { return PlayerInfoScript::Instance()->rcManager; }

void Screen::OnEnabled()
{
    RCManager_R55& challenge = RCManager_R55::Instance();
    Follow(this, challenge.onNewTaskUnlocked, &Screen::OnNewTaskUnlocked);
    Follow(this, challenge.onNewTaskClaimable, &Screen::OnNewTaskClaimable);
    Follow(this, challenge.onTaskClaimed, &Screen::OnTaskClaimed);
    Follow(this, challenge.onChallengeEnded, &Screen::OnChallengeEnded);
    Follow(this, ICMultiplayerEvent::onGetRcProgress, &Screen::OnGetRcProgress);
}

Routine Screen::PushRoutine(Ptr<ScreenInfo> info)
{
    showingTask = isOpened = m_isLeaving = false;
    latestUnlockedEntry = nullptr;
    scroller->GetComponent<ScrollView>()->vertical = true;
    const bool opensTasks = info && info->TryGet<bool>("OpenTask");
    Switch(BtnSkip, !opensTasks);
    animator->SetTrigger(opensTasks ? "OpenTask" : "Show");
    if (opensTasks) ShowTask();
    else PlaySound(welcomeSfx);
    return UIScreen::PushRoutine(std::move(info));
}

// The letter has to be opened or left to lie: the lesson waits for either.
void Screen::Back()
{
    if (showingTask) UIScreen::Back();
    else if (!isOpened) OnTapSkip();
}

// ---- The tasks

void Screen::ShowTask()
{
    showingTask = true;
    RCManager_R55* const challenge = Challenge();
    if (!challenge || !challenge->currentRcSegment) return;
    Write(descTxt, ZQXLocalization::Fill("!!R55_RC_POPUP_DESC", challenge->currentRcSegment->GetRCDataLength()));
    endTimer->SetPrefixFormat(ZQXLocalization::Get("!!R55_TIME_LEFT_COUNTDOWN")).Show(challenge->endTime, nullptr);
    if (challenge->IsNewTaskUnlocked()) latestUnlockedEntry = challenge->GetLatestTaskUnlockedEntry();
    challenge->SaveDataToLocal();
    PopulateTasks();
}

void Screen::PopulateTasks()
{
    List<Ptr<ScrollerDataBase>> rows;
    for (const Ptr<RCEntry>& task : Challenge()->entries) rows.Add(New<ReactivationChallengeRowData>(task, rows.Count()));
    scroller->SetData(rows);
    scroller->Reset();
}

void Screen::OnGetRcProgress(RCManager_R55*)
{
    if (showingTask) ShowTask();
}

Ref<ReactivationChallengeRow_R55> Screen::FindRow(const RCEntry& task) const
{
    for (const Ref<SceneObject>& cell : scroller->GetActiveCells())
        if (const auto row = cell->GetComponent<ReactivationChallengeRow_R55>(); row && row->IsMatch(task)) return row;
    return nullptr;
}

void Screen::OnNewTaskUnlocked(const Ptr<RCEntry>& task)
{
    if (!showingTask) return;
    RCManager_R55::Instance().SaveDataToLocal();
    latestUnlockedEntry = task;
    StartRoutine(ScrollerToLatestUnlockTask());
}

void Screen::OnNewTaskClaimable(const Ptr<RCEntry>& task)
{
    if (const auto row = FindRow(*task)) row->OnTaskClaimable();
}

void Screen::OnTaskClaimed(const Ptr<RCEntry>& task)
{
    if (const auto row = FindRow(*task)) row->OnClaimed();
}

void Screen::TriggerPostTween()
{
    if (latestUnlockedEntry) StartRoutine(ScrollerToLatestUnlockTask());
}

Routine Screen::ScrollerToLatestUnlockTask()
{
    if (TutorialController::IsTeaching()) co_return;
    const auto isShown = [this](const Ptr<ScrollerDataBase>& row) {
        return static_cast<ReactivationChallengeRowData&>(*row).entry == latestUnlockedEntry;
    };
    const Ptr<ScrollerDataBase> data = latestUnlockedEntry ? scroller->GetData().Find(isShown) : nullptr;
    if (data) scroller->myScroller->CenterOn(scroller->GetData().IndexOf(data)); // what can be claimed above stays in view
    while (data && latestUnlockedEntry) {
        const Ref<ReactivationChallengeRow_R55> row = FindRow(*latestUnlockedEntry);
        if (row) row->OnTaskUnlocked();
        co_await NextFrame();
        if (row) break;
    }
    latestUnlockedEntry = nullptr;
}

// During the lesson the list stands still, and shows tasks even if the server has not told of them yet.
void Screen::TriggerTutorial()
{
    if (!TutorialController::HasInstance() || !TutorialController::Instance()->IsBlockActive("Reactivation_Challenge")) return;
    if (!Challenge()) {
        if (!RCManager_R55::OfPlayer().PopulateInRCTutorial()) RCManager_R55::End();
        else if (showingTask) ShowTask();
    }
    scroller->GetComponent<ScrollView>()->vertical = false;
}

// ---- The letter

void Screen::OnTapToOpen()
{
    if (showingTask || m_isLeaving || std::exchange(isOpened, true)) return;
    PlaySound(pullRewardSfx);
    ShowClaimItem();
    Switch(BtnSkip, false);
    animator->SetTrigger("Open");
}

void Screen::ShowClaimItem()
{
    const WelcomeGift gift = WelcomeGift::Read(PlayerInfoScript::Player().R55ReactivationReward);
    const auto goOn = [self = Ref(this), superstar = gift.superstarToRecruit()] {
        if (!self) return;
        if (superstar.empty()) self->OnTapToReceive();
        else self->ShowRecruit(superstar);
    };
    if (gift.rewards.empty()) return goOn();
    const Ref<DailyClaimRewardAnimationController_R52> flight = Instantiate(claimAnimation, root);
    flight->Populate_RC(gift.rewards, goOn, welcomeSfx);
}

void Screen::ShowRecruit(const std::string& superstarId)
{
    WrestlerRecruitSceneLoader::Reveal(PosterDataManager::Instance().GetPosterThatRecruitWrestler(superstarId),
        /*isTriggerFromOpenGacha=*/false, [self = Ref(this)] {
            if (self) self->OnTapToReceive();
        });
}

static void GoOnWithDailyClaim()
{
    if (TutorialController::HasInstance() && TutorialController::Instance()->IsBlockActive("Reactivation"))
        TutorialController::Instance()->AdvanceToState("Tab_Daily_Claim");
}

void Screen::OnTapToReceive()
{
    if (std::exchange(m_isLeaving, true)) return;
    GoOnWithDailyClaim();
    CloseScreen();
}

void Screen::OnTapSkip()
{
    if (isOpened || std::exchange(m_isLeaving, true)) return;
    Switch(BtnSkip, false);
    PlayerInfoScript::Player().isSkipedReactivationTutorial = true;
    PlayerInfoScript::Instance()->SaveLK();
    ToastController::ShowInformationalToast(ZQXLocalization::Get("!!RETURNING_TAKEN"));
    GoOnWithDailyClaim();
    CloseScreen();
}
