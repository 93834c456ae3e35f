#include "store/vip/reveal/RewardController_r25.h"

#include "app/home/MainMenuController.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/commands/ActionCommand.h"
#include "core/InputLock.h"
#include "core/OptionalFields.h"
#include "engine/core/Reset.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "items/AsReceived.h"
#include "items/RewardEntry.h"
#include "store/offers/OffersData.h"
#include "store/offers/OffersDataManager.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/StoreData.h"
#include "store/StoreEvents.h"
#include "store/StoreReports.h"
#include "store/vip/offer/SubscriptionOfferDetailController_r32.h"
#include "store/vip/PlayerVipInfoManager.h"
#include "store/vip/reveal/MainRewardsReveal_r25.h"
#include "store/vip/room/VipRoomPopupController.h"
#include "store/vip/VIPLevelsData.h"
#include "tutorial/TutorialController.h"
#include "ui/PlaySound.h"
#include "ui/popups/ReadingPause.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITemplates.h"
#include "ui/TemplateParts.h"

using enum RewardFlow_r25;

static constexpr const char* kScreen = "frontEnd_reward_reveal_r25";

DESCRIBE(RewardReveal_r25) {}
DESCRIBE(RewardController_r25)
{
    TEMPLATE("Prefabs/frontEnd_reward_reveal_r25");
    FIELDS(itemsRoot, summaryRoot, skipButton, continueButton, canvasGroupBg)
    BUTTONS(OnClickSkipButton, OnClickContinueButton)
}
static const ScreenFacts s_facts(kScreen, {.barWhenItComes = TitleBarStays::Always});

// ---- What is played for what

static constexpr struct {
    RewardFlow_r25 flow;
    const char* rewardType;
    std::initializer_list<const char*> reveals;
} kFlows[] = {
    {PurchaseOfferRewardsFlow_r25, "PurchaseOffer", {"PreRewardReveal_r25", "MainRewardsReveal_r25", "RewardSummary_r25"}},
    {PurchaseSubscriptionFlow_r25, "Subscription", {"PreRewardReveal_r25", "MainRewardsReveal_r25", "RewardSummary_r25"}},
    {ClaimVipPointTutorial_r25, "ClaimVipPoint", {"PreRewardReveal_r25", "MainRewardsReveal_r25", "RewardSummary_r25"}},
    {LevelUpAndPromotionPizePopupFlow_r25, "LevelUpVip", {"VipLeveUpAndActive_r25", "MainRewardsReveal_r25"}},
    {VipActiveFlow_r25, "ActiveVip", {"VipLeveUpAndActive_r25"}},
};

// These have templates of their own, made when their turn comes.
static constexpr struct {
    std::string_view reveal;
    const char* shortName;
} kLoaded[] = {
    {"RewardSummary_r25", "frontEnd_reward_summary_r25"},
    {"VipLeveUpAndActive_r25", "frontEnd_vip_levelup_and_active_r25"},
};

static bool s_isDue = false; // its push waits in the queue
static const OnReload s_reset([] { s_isDue = false; });

void RewardController_r25::Show(const std::string& rewardType, List<Ptr<RewardEntry>> rewards, const std::string& offerId)
{
    rewards.RemoveIf([](const Ptr<RewardEntry>& reward) { return !reward || !reward->ItemRewarded; });
    if (rewards.empty()) { // nothing to show for it
        PlayerVipInfoManager::Instance()->isShowingAnimation = false;
        return;
    }
    const Ptr<ScreenInfo> info =
        New<ScreenInfo>(ScreenInfo{{"allRewards", std::move(rewards)}, {"rewardType", rewardType}, {"offerId", offerId}});
    const auto push = [info] {
        s_isDue = true;
        UIManager::Instance()->QueuePush(kScreen, info, /*showOnTop=*/true);
    };
    const auto offer = As<SubscriptionOfferDetailController_r32>(UIManager::Instance()->TopScreen()); // has something to show first
    if (offer) offer->SetActionPushScreenRewardReveal_R25(push);
    else push();
}

bool RewardController_r25::IsCelebrating() { return s_isDue || UIManager::Instance()->TryGetScreen<RewardController_r25>(); }

static Routine RunOnceCelebrated(Callback<> then)
{
    constexpr double kLongestQueue = 10; // a push can be dropped
    const double end = Clock::Real() + kLongestQueue;
    co_await Until([end] { return !s_isDue || Clock::Real() > end; });
    s_isDue = false;
    co_await Until([] { return !RewardController_r25::IsCelebrating() && UIManager::Instance()->IsIdle(); });
    then();
}

void RewardController_r25::Afterwards(Callback<> then)
{
    if (IsCelebrating()) PlayerVipInfoManager::Instance()->StartRoutine(RunOnceCelebrated(std::move(then)));
    else then();
}

// ---- One celebration after the other

Routine RewardController_r25::PushRoutine(Ptr<ScreenInfo> info)
{
    PlayerVipInfoManager::Instance()->isShowingAnimation = true;
    s_isDue = false;
    Run run = {.rewards = info->TryGet<List<Ptr<RewardEntry>>>("allRewards"), .offerId = info->TryGet<std::string>("offerId")};
    for (const auto& row : kFlows)
        if (info->TryGet<std::string>("rewardType") == row.rewardType) run.flow = row.flow;
    if (std::exchange(m_isOpen, true)) m_next.Add(run);
    else Begin(run);
    InputLock::ForceUnlock();
    co_await UIScreen::PushRoutine(info);
}

void RewardController_r25::Begin(const Run& run)
{
    ReloadTemplate();
    rewardFlowType = run.flow;
    mainsReward.clear();
    bonusReward.clear();
    offerName.clear();
    if (run.flow == PurchaseOfferRewardsFlow_r25) SortOffer(run);
    else if (run.flow == PurchaseSubscriptionFlow_r25) SortSubscription(run);
    else mainsReward = run.rewards;
    if (mainsReward.empty()) mainsReward = std::exchange(bonusReward, {});
    for (List<Ptr<RewardEntry>>* rewards : {&mainsReward, &bonusReward})
        for (Ptr<RewardEntry>& reward : *rewards) reward = AsReceived(reward);

    List<Ptr<RewardRevealCommand_r25>> stages;
    for (const auto& row : kFlows)
        if (row.flow == run.flow)
            for (const char* reveal : row.reveals) stages.Add(CreateReval(reveal));
    currentFlow = New<RewardFlowCommand_r25>(std::move(stages));
    currentFlow->Start();
}

// What the offer is advertised with comes first, its bonuses last.
void RewardController_r25::SortOffer(const Run& run)
{
    const Ptr<OffersData> offer = OffersDataManager::Instance().GetData(run.offerId);
    if (!offer) return void(mainsReward = run.rewards);
    offerName = offer->StoreItemName();
    const std::string featured = RewardEntry::GetRewardID(offer->GetFeaturedItem(), ':');
    const Ptr<StoreData> package = StoreDataManager::Instance().GetData(offer->hardCurrencyPackageID);
    for (const Ptr<RewardEntry>& reward : run.rewards) {
        const bool isBonus = (package && reward->itemID == package->CurrencyConvertTo) ||
                             offer->bonuses.Any([&](const Ptr<RewardEntry>& bonus) { return bonus->itemID == reward->itemID; });
        (reward->itemID != featured && isBonus ? bonusReward : mainsReward).Add(reward);
    }
}

void RewardController_r25::SortSubscription(const Run& run)
{
    for (const Ptr<RewardEntry>& reward : run.rewards) (reward->isBonusItem ? bonusReward : mainsReward).Add(reward);
}

void RewardController_r25::ReloadTemplate()
{
    StopFlow();
    currentFlow = nullptr;
    RemoveLoadedReveal();
    reveals.clear();
    ShowButtons(false, false);
    if (const Ref<MainRewardsReveal_r25> rewards = GetComponentBelow<MainRewardsReveal_r25>(Inactive::Include))
        rewards->DestroyMainRewardItems();
}

// ---- Reveals

void RewardController_r25::Register(SceneObject& root)
{
    for (const Ref<RewardReveal_r25>& reveal : root.GetComponentsBelow<RewardReveal_r25>())
        reveals.Set(std::string(reveal->GetClass().Name()), reveal);
}

Ptr<RewardRevealCommand_r25> RewardController_r25::CreateReval(const std::string& reveal)
{
    if (reveals.empty()) Register(*itemsRoot);
    if (const Ref<RewardReveal_r25> known = reveals.Get(reveal)) return known->Create(*this);
    const auto placeholder = New<RewardRevealCommand_r25>();
    placeholder->Add(New<Commands::ActionCommand>(Bind(this, [reveal](RewardController_r25& self) { self.LoadAndInsert(reveal); })));
    return placeholder;
}

// Its steps come right behind the one that runs.
void RewardController_r25::LoadAndInsert(const std::string& reveal)
{
    for (const auto& row : kLoaded) {
        if (row.reveal != reveal) continue;
        RemoveLoadedReveal();
        summaryObj = Instantiate(UITemplates::GetPrefab(row.shortName), summaryRoot);
        Register(*summaryObj);
        if (const Ref<RewardReveal_r25> made = reveals.Get(reveal); made && currentFlow)
            currentFlow->InsertCommand(currentFlow->GetCompleteCount() + 1, made->Create(*this));
    }
}

void RewardController_r25::RemoveLoadedReveal()
{
    if (summaryObj) DestroySoon(std::exchange(summaryObj, nullptr));
}

void RewardController_r25::StopFlow()
{
    if (const Ptr<RewardFlowCommand_r25> flow = currentFlow) flow->Stop();
}

void RewardController_r25::ShowButtons(bool skip, bool goOn)
{
    Switch(skipButton, skip);
    Switch(continueButton, goOn);
}

void RewardController_r25::SetBackgroundActive(bool active)
{
    if (canvasGroupBg) canvasGroupBg->SetInteractable(active);
}

// ---- Buttons

void RewardController_r25::OnClickSkipButton()
{
    ReadingPause::Begin(); // the way on takes its place
    if (const Ptr<RewardFlowCommand_r25> flow = currentFlow) flow->SkipToSummary();
}

void RewardController_r25::OnClickContinueButton()
{
    ReadingPause::Begin(); // a double tap would leave what comes next unseen
    const Ptr<RewardFlowCommand_r25> flow = currentFlow;
    if (rewardFlowType == ClaimVipPointTutorial_r25 && TutorialController::HasInstance())
        TutorialController::Instance()->isShowingClaimVipPoinPopup = false;
    if (rewardFlowType == LevelUpAndPromotionPizePopupFlow_r25) {
        NoteAsCelebrated(); // also for a player who leaves the game at the prizes, which he has long been given
        if (flow && flow->GetCompleteCount() != flow->GetNumberOfCommands()) return flow->SkipToSummary();
    }
    if (ShowVipLevelUpAndActiveFlow() || ShowVipActiveFlow()) return;
    if (m_next.empty()) return Back();
    const Run next = m_next.front();
    m_next.erase(m_next.begin());
    Begin(next);
}

bool RewardController_r25::ShowVipLevelUpAndActiveFlow()
{
    const LKPlayerData& player = PlayerInfoScript::Player();
    const List<Ptr<RewardEntry>> prizes =
        VIPLevelsDataManager::Instance().PrizesOfLevels(player.lastVipLevel(), player.vipLevel(), player.upTime() > player.lastUpTime());
    if (prizes.empty()) return false;
    Begin({.flow = LevelUpAndPromotionPizePopupFlow_r25, .rewards = prizes});
    return true;
}

bool RewardController_r25::ShowVipActiveFlow()
{
    if (!PlayerInfoScript::Player().isVIPActive() || std::exchange(LKIAPManager::Instance()->vipStatusBeforePurchaseOffer, true))
        return false;
    Begin({.flow = VipActiveFlow_r25});
    return true;
}

// ---- The end. Others wait for it, so it comes however the screen goes.

Routine RewardController_r25::PopRoutine()
{
    co_await UIScreen::PopRoutine();
    EndRuns();
}

void RewardController_r25::OnDestroyed()
{
    if (PlayerInfoScript::HasInstance()) EndRuns();
    UIScreen::OnDestroyed();
}

void RewardController_r25::NoteAsCelebrated()
{
    LKPlayerData& player = PlayerInfoScript::Player();
    if (player.lastVipLevel() < player.vipLevel()) LKAnalyticsManager::TrackVipProgression(player.vipLevel(), player.vipPoint);
    player.SetLastVipPoint(player.vipPoint);
    if (LKIAPManager::HasInstance()) LKIAPManager::Instance()->vipStatusBeforePurchaseOffer = player.isVIPActive();
}

void RewardController_r25::EndRuns()
{
    if (!std::exchange(m_isOpen, false)) return;
    StopFlow();
    m_next.clear();
    NoteAsCelebrated();
    PlayerInfoScript::Player().SetPlaySfxVipDoor(true);
    if (MainMenuController::HasInstance()) MainMenuController::Instance()->isShowVipLevelUpDone = true;
    if (TutorialController::HasInstance()) TutorialController::Instance()->isShowingClaimVipPoinPopup = false;
    if (const Ref<VipRoomPopupController> room = FindOnStack<VipRoomPopupController>()) room->InitVipRoom(); // it may be a better one now
    ICMultiplayerEvent::didFinishSubVipAnimation();
    if (!PlayerVipInfoManager::HasInstance()) return;
    PlayerVipInfoManager::Instance()->isShowingAnimation = false;
    PlayerVipInfoManager::Instance()->CheckShowSubsRewards();
}
