#include "app/home/R34TopMenuManager.h"

#include "analytics/PaymentFunnel.h"
#include "analytics/StartupCompleteTracker.h"
#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/BottomMenuController.h"
#include "app/home/HomeScreenEventHub.h"
#include "app/home/LimitedTimeEventItem.h"
#include "app/home/LiveEventAdvertisementTileScript.h"
#include "app/home/MainMenuController.h"
#include "app/home/PointGains.h"
#include "app/home/ScreenQueries.h"
#include "app/home/TopMenuController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/StackCountManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/EngineUtils.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"
#include "engine/core/Reset.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/FactionEvents.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "net/ICMultiplayerEvent.h"
#include "pvp/club/FightClubController.h"
#include "social/DeepLinkManager.h"
#include "store/screen/StoreMain.h"
#include "store/vip/PlayerVipInfoManager.h"
#include "store/vip/VIPLevelsData.h"
#include "store/vip/VipUltil_R25.h"
#include "superstars/model/SuperstarEvents.h"
#include "superstars/rows/XPTableData.h"
#include "ui/MyProgressBar.h"
#include "ui/ProgressBar.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(R34TopMenuManager)
{
    SCENE("FrontEndScene");
    TEMPLATE("Prefabs/UI_FrontEnd_ProfileBar");
    FIELDS(txtSoftCurrency, txtHardCurrency, txtLevel, txtPlayerName, txtPlayerDescription, txtTalent, playerXpCount, profileStackCountTxt,
        totalSCTipTarget, totalHCTipTarget, profilePanel, newIconGO, stackCountGO, profileBadgeIcon, vipBadgeIcon, vipProgressBar,
        vipLevelIcon, vipIconBackground, vipActiveSprite, vipInactiveSprite, vipActiveTweenShow, vipActiveTweenHide, vipPointTweenShow,
        vipPointTweenHide, xpPointTweenShow, xpPointTweenHide)
    OPTIONAL_FIELDS(txtVipLevel, animationRoot, xpPointAnimation, vipPointAnimation)
    BUTTONS(OnSettingsClick, OnClickTotalSC, OnClickTotalHC, OnPlayerProfileClick, OnClickInventory, OnClickBlog, ShowStore, OnClickVipRoom)
}

static const OnReload s_reset([] { R34TopMenuEvent::onHomeScreenFocus.Clear(); });

// ---- Life

void R34TopMenuManager::OnEnabled()
{
    newIconGO->SetActive(false);
    stackCountGO->SetActive(false);
    if (const Ref<PlayerVipInfoManager>& vip = PlayerVipInfoManager::Instance()) {
        vip->onUpdateVipInfo += Bind(this, &R34TopMenuManager::OnVipPointsGained);
        vip->onCheckVipAndSubscriptiveStatusOfPlayer += Bind(this, &R34TopMenuManager::OnVipChecked);
    }
    Follow(this, ICMultiplayerEvent::onGetAllWrestlers, &R34TopMenuManager::ShowTalent);
    Follow(this, ICMultiplayerEvent::onProcessPlayerAlliance, &R34TopMenuManager::OnFactionCame);
    Follow(this, ICMultiplayerEvent::onProcessRemoveAllianceMember, &R34TopMenuManager::OnFactionLeft);
    Follow(this, ICMultiplayerEvent::onUpdateSubscriptionData, &R34TopMenuManager::OnVipChecked);
    if (StackCountManager::Instance()) {
        StackCountManager::Instance()->SubscribeToChanged(
            StackCountType::Stack_Inventory, Bind(this, &R34TopMenuManager::OnInventoryStackCountChanged));
        StackCountManager::Instance()->SubscribeToChanged(StackCountType::Stack_MailRewards | StackCountType::Stack_MailMessages,
            Bind(this, &R34TopMenuManager::OnMailStackCountChanged));
    }
    StartRoutine(SubscribeBadges());
}

void R34TopMenuManager::OnDisabled()
{
    if (PlayerVipInfoManager::HasInstance()) {
        PlayerVipInfoManager::Instance()->onUpdateVipInfo -= Bind(this, &R34TopMenuManager::OnVipPointsGained);
        PlayerVipInfoManager::Instance()->onCheckVipAndSubscriptiveStatusOfPlayer -= Bind(this, &R34TopMenuManager::OnVipChecked);
    }
    if (StackCountManager::HasInstance()) {
        StackCountManager::Instance()->UnsubscribeFromChanged(
            StackCountType::Stack_Inventory, Bind(this, &R34TopMenuManager::OnInventoryStackCountChanged));
        StackCountManager::Instance()->UnsubscribeFromChanged(StackCountType::Stack_MailRewards | StackCountType::Stack_MailMessages,
            Bind(this, &R34TopMenuManager::OnMailStackCountChanged));
    }
    if (BadgingSystemManager_R48::HasInstance()) {
        BadgingSystemManager_R48::Instance()->UnsubscribeBadgeChange(
            BadgeGroup::ProfileHome, BadgingSystemManager_R48::kProfileButton, Bind(this, &R34TopMenuManager::OnProfileButtonBadgeChanged));
        BadgingSystemManager_R48::Instance()->UnsubscribeBadgeChange(
            BadgeGroup::Vip, BadgingSystemManager_R48::kVipButton, Bind(this, &R34TopMenuManager::OnVipButtonBadgeChanged));
    }
}

Routine R34TopMenuManager::SubscribeBadges()
{
    co_await Until([] { return BadgingSystemManager_R48::Instance() && StartupCompleteTracker::HasTrackedStartupComplete; });
    if (!IsComponentRunning()) co_return;
    BadgingSystemManager_R48::Instance()->SubscribeBadgeChanged(BadgeGroup::ProfileHome, BadgingSystemManager_R48::kProfileButton,
        Bind(this, &R34TopMenuManager::OnProfileButtonBadgeChanged), /*checkAsDefault=*/true);
    BadgingSystemManager_R48::Instance()->SubscribeBadgeChanged(BadgeGroup::Vip, BadgingSystemManager_R48::kVipButton,
        Bind(this, &R34TopMenuManager::OnVipButtonBadgeChanged), /*checkAsDefault=*/true);
}

Routine R34TopMenuManager::Begin()
{
    co_await NextFrame();
    PopulateAllData(PlayerInfoScript::Instance()->SaveData);
    _started = true;
}

void R34TopMenuManager::OnFrame()
{
    if (!_started) return;
    totalElapsedSeconds += Clock::GameDelta();
    if (totalElapsedSeconds <= updateSeconds) return;
    totalElapsedSeconds = 0;
    PopulatePlayerInfo();
    // What a draw has brought is not told before it is shown.
    if (const Ref<TopMenuController>& top = TopMenuController::Instance(); !top || !top->isLockCurrency) PopulateCurrenciesInfo();
}

void R34TopMenuManager::OnHomeScreenFocus() { R34TopMenuEvent::onHomeScreenFocus(); }

// ---- What it shows

void R34TopMenuManager::PopulateAllData(const Ptr<PlayerSaveData>& data)
{
    saveData = data;
    PopulatePlayerInfo();
    PopulatePlayerVipInfo(false);
    PopulateCurrenciesInfo();
}

void R34TopMenuManager::PopulatePlayerInfo()
{
    LKPlayerData& player = *saveData->PlayerData;
    Write(txtPlayerName, player.Name == player.ID ? "" : Text::Literal(player.Name)); // the id: no name was chosen yet
    ShowTalent();
    if (const Ptr<XPLevelData>& level = player.RankXpLevelData()) Write(txtLevel, Grouped(level->mCurrentLevel));
    ShowFaction();
}

void R34TopMenuManager::ShowFaction()
{
    const Ptr<AllianceData> faction = AllianceManager::Instance() ? AllianceManager::Instance()->PlayerAlliance : nullptr;
    Write(txtPlayerDescription,
        faction && faction->hasRealAllianceName() ? Text::Literal(faction->Name) : ZQXLocalization::Get("!!FACTION_NOT_IN_FACTION"));
}

// The roster may arrive after the home has come up. Until then the label stays empty, rather than showing 0.
void R34TopMenuManager::ShowTalent()
{
    const LKResourceData& owned = PlayerInfoScript::Resources();
    const bool isAwaited =
        owned.Wrestlers.empty() && SpindleStartUpScene::HasInstance() && SpindleStartUpScene::Instance()->ShouldWaitForSSData;
    Write(txtTalent, isAwaited ? "" : ZQXLocalization::GetFormattedNumber(owned.GetTotalTalentOfAllWrestlers()));
}

void R34TopMenuManager::PopulateCurrenciesInfo()
{
    Write(txtHardCurrency, EngineUtils::FormatTruncateLargeNum(double(saveData->ResourcesData->HardCurrency())));
    Write(txtSoftCurrency, EngineUtils::FormatTruncateLargeNum(double(saveData->ResourcesData->SoftCurrency())));
}

void R34TopMenuManager::PopulatePlayerVipInfo(bool)
{
    if (!saveData) return;
    const LKPlayerData& player = *saveData->PlayerData;
    const bool isActive = player.isVIPActive();
    if (vipIconBackground) vipIconBackground->SetSprite(isActive ? vipActiveSprite : vipInactiveSprite);
    VipUltil_R25::SetVipLevelNumber(vipLevelIcon, player.vipLevel());
    Write(txtVipLevel, player.vipLevel() > 0 ? Grouped(player.vipLevel()) : "");
    if (vipProgressBar) vipProgressBar->SetValue(player.currentVipLevelData().mPercentThroughCurrentVipLevel);
    if (isActive) PlayOneOf(vipActiveTweenShow, vipActiveTweenHide);
    else PlayOneOf(vipActiveTweenHide, vipActiveTweenShow);
}

// ---- Gains

void R34TopMenuManager::PopulatePlayerVipInfo()
{
    if (const Ref<SceneObject> gain = PlayGain(vipPointAnimation, animationRoot, "VIP_Point_Animation")) DestroySoon(gain, kVipGainSeconds);
    PlayOneOf(vipPointTweenShow, vipPointTweenHide);
    StartRoutine(EndVipGain());
}

Routine R34TopMenuManager::EndVipGain()
{
    co_await Seconds(kVipGainSeconds);
    ShowOneOf(vipPointTweenHide, vipPointTweenShow);
    PopulatePlayerVipInfo(false);
    PlayerVipInfoManager::Instance()->CheckVipLevelUp();
}

void R34TopMenuManager::ShowXPAnimation(int64_t deltaXP)
{
    Write(playerXpCount, "+" + Grouped(deltaXP));
    const Ref<SceneObject> gain = PlayGain(xpPointAnimation, animationRoot, "Playerxp_anim");
    ShowOneOf(xpPointTweenShow, xpPointTweenHide);
    StartRoutine(EndXpGain(gain));
}

Routine R34TopMenuManager::EndXpGain(Ref<SceneObject> gain)
{
    co_await Seconds(kXpGainSeconds);
    DestroySoon(gain);
    Switch(xpPointAnimation, false);
    ShowOneOf(xpPointTweenHide, xpPointTweenShow);
}

// ---- The panel slides away with the home, and back with it

void R34TopMenuManager::ShowProfileBar()
{
    HomeScreenEventHub::EmitEventInTopic(HomeScreenEventHub::SHOW_PROFILE_PANEL, true);
    StartRoutine(SlideBar(true));
}

void R34TopMenuManager::HideProfileBar()
{
    HomeScreenEventHub::EmitEventInTopic(HomeScreenEventHub::SHOW_PROFILE_PANEL, false);
    StartRoutine(SlideBar(false));
}

Routine R34TopMenuManager::SlideBar(bool show)
{
    constexpr float kInView = -55, kAway = 100, kSeconds = 0.3f;
    if (const Tween opposite = show ? hideProfileBarTweener : showProfileBarTweener) co_await opposite;
    if (isShowingProfileBar == show) co_return;
    Vector3 place = profilePanel->GetLocalPosition();
    place.y = show ? kAway : kInView;
    profilePanel->SetLocalPosition(place);
    place.y = show ? kInView : kAway;
    Tween& tween = show ? showProfileBarTweener : hideProfileBarTweener;
    tween = Tween::LocalPosition(profilePanel, place, kSeconds);
    co_await tween;
    isShowingProfileBar = show;
}

// ---- Clicks

// Both at once: a finger hardly meets one of two lines.
static void ShowTotals(const Ref<SceneObject>& target, UIToolTipController::Config config)
{
    constexpr int kSortingOrder = 300;
    config.timeout = std::numeric_limits<float>::max();
    const auto line = [](const char* caption, int64_t amount) {
        return ZQXLocalization::Get(caption) + " " + ZQXLocalization::GetFormattedNumber(amount);
    };
    const LKResourceData& owned = PlayerInfoScript::Resources();
    if (const Ref<UIToolTipController> tip = UIToolTipController::Instance())
        tip->Show(
            target, config, line("!!TOTAL_SC", owned.SoftCurrency()) + "\n" + line("!!TOTAL_HC", owned.HardCurrency()), kSortingOrder);
}

void R34TopMenuManager::OnClickTotalSC() { ShowTotals(totalSCTipTarget, totalSCTipConfig); }
void R34TopMenuManager::OnClickTotalHC() { ShowTotals(totalHCTipTarget, totalHCTipConfig); }

void R34TopMenuManager::OnSettingsClick() { TopMenuController::Instance()->OnClickSettings(); }
void R34TopMenuManager::OnClickVipRoom() { TopMenuController::Instance()->OnClickVip(); }
void R34TopMenuManager::OnPlayerProfileClick() { UIManager::Instance()->QueuePush("frontEnd_player_profile_r34"); }

void R34TopMenuManager::OnClickInventory()
{
    UIManager::Instance()->QueuePush("frontEnd_player_profile_r34", New<ScreenInfo>(ScreenInfo{{"tab", std::string("inventory")}}));
    if (!BadgingSystemManager_R48::HasInstance()) return;
    BadgingSystemManager_R48::Instance()->SaveProfileBadgeToLocal();
    OnProfileButtonBadgeChanged(false);
}

void R34TopMenuManager::OnClickBlog()
{
    if (MainMenuController::HasInstance()) MainMenuController::Instance()->OnClickSocialBlog();
}

static Routine ShowSectionOnceOpen(bool isCash)
{
    constexpr double kLongestWait = 30;
    const double end = Clock::Real() + kLongestWait;
    co_await Until([end] { return StoreMain::IsShown() || Clock::Real() > end; });
    if (StoreMain::IsShown()) StoreMain::Instance()->StartRoutine(StoreMain::Instance()->ScrollToCashOrCoinSection(isCash));
}

void R34TopMenuManager::ShowStore(const std::string& storeTab)
{
    const UIManager& stack = *UIManager::Instance();
    if (!stack.IsIdle()) return;
    const bool isCash = storeTab == "Cash_Button";
    if (StoreMain::IsShown()) {
        PaymentFunnel::SetCategory(PaymentFunnel::Category::TopBarCashCoinTap);
        StartRoutine(StoreMain::Instance()->ScrollToCashOrCoinSection(isCash));
        StoreMain::Instance()->OnClickTab("Offers");
        return;
    }
    if (BottomMenuController::IsHeldInBossLobby()) return;
    const Ref<FightClubController> club = stack.TryGetScreen<FightClubController>();
    const bool holdsLineup = club && (club->currentFightCard || club->currentFactionFeud) && !club->isViewOnly;
    if (holdsLineup && (club->CheckForWarning() || club->navAway))
        return club->Back(Bind(this, &R34TopMenuManager::OnFightClubLeft), false);
    DeepLinkManager::Instance()->HandleOnDeepLinkRequested("larkspur://dat.Action.store", true);
    PaymentFunnel::SetCategory(PaymentFunnel::Category::TopBarCashCoinTap);
    if (storeTab != "Offers") StartRoutine(ShowSectionOnceOpen(isCash));
}

void R34TopMenuManager::OnFightClubLeft()
{
    if (const Ref<FightClubController> club = FindScreen<FightClubController>()) club->isViewOnly = true;
    TopMenuController::Instance()->isHeadingHome = true;
    StartRoutine(ReopenStore());
}

Routine R34TopMenuManager::ReopenStore()
{
    co_await Until([] { return UIManager::Instance()->IsIdle(); });
    ShowStore("Offers");
}

// ---- Counters and badges of the profile button

void R34TopMenuManager::OnInventoryStackCountChanged(int count)
{
    Write(profileStackCountTxt, Grouped(count));
    inventoryStackCount = count;
    UpdateProfileStackCount();
}

void R34TopMenuManager::OnMailStackCountChanged(int count)
{
    mailStackCount = count;
    UpdateProfileStackCount();
}

void R34TopMenuManager::UpdateProfileStackCount()
{
    Switch(newIconGO, mailStackCount > 0);
    Switch(stackCountGO, mailStackCount <= 0 && inventoryStackCount > 0);
}

void R34TopMenuManager::OnProfileButtonBadgeChanged(bool show) { Switch(profileBadgeIcon, show); }
void R34TopMenuManager::OnVipButtonBadgeChanged(bool show) { Switch(vipBadgeIcon, show); }

void R34TopMenuManager::CarouselLoaded()
{
    carouselEventList = LiveEventAdvertisementTileScript::GetLimitedTimeEventList();
    LiveEventAdvertisementTileScript::SortLimitedTimeEvent(carouselEventList);
    advertEventList.clear();
    for (const Ptr<LimitedTimeEventItem>& event : carouselEventList)
        if (event->isAdvert) advertEventList.Add(event);
}
