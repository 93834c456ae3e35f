#include "factions/home/FactionHomeController_r47.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/MenuType.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/Follow.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/BossTabBadgeScript.h"
#include "factions/boss/FBBossShopBadge_R55.h"
#include "factions/boss/FBGroupFactionQuest_R55.h"
#include "factions/boss/FBScoutMissionController_R53.h"
#include "factions/boss/lobby/FBLobbyUI_R53.h"
#include "factions/chat/FactionChatPopupController.h"
#include "factions/chat/LogAndRecruitTrackingScreenController_R47.h"
#include "factions/FactionEvents.h"
#include "factions/feud/FactionFeudController_R28.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudUIController_r47.h"
#include "factions/headquarters/FactionHeadquartersRequests.h"
#include "factions/headquarters/FactionManager.h"
#include "factions/home/FactionLifeRequests.h"
#include "factions/home/FactionManager_r47.h"
#include "factions/home/UIFactionToolTipController.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/shared/InvasionRulePopupController_R28.h"
#include "factions/members/AllianceManager.h"
#include "factions/quests/GroupFactionQuestController.h"
#include "factions/quests/SoloFactionQuestController_r47.h"
#include "net/TFServerOp.h"
#include "social/DeepLinkManager.h"
#include "store/offers/OffersTriggerPointData.h"
#include "store/offers/SidebarLinkData.h"
#include "store/shops/FactionShopController_r47.h"
#include "tutorial/TutorialController.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITabManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(FactionHomeController_r47)
{
    TEMPLATE("Prefabs/frontEnd_allianceMain");
    FIELDS(factionFeudController_R28)
    FIELDS(factionLogo, factionName, factionTier, factionTalent, factionMemberCount, factionCurrency, factionHeadline, factionHeadlineClone)
    FIELDS(webGLButton, increaseCurrencyVFX, editButton, shopBadge, knockingBadge, expeditionTooltipTarget, expeditionLockText, tabContents,
        ScrollRect, factionHubTabManager)
    FIELDS(m_FBLobby, scoutMissionBar, scoutMissionSection, leaderboardSectionR55, clubParts, airAboveTabs, fbLockDesc, fbLockTimer)
    FIELDS(feudUIController, factionPROfficeController, expeditionLockPanel, expeditionNavigator, shopCoin)
    FIELDS(soloFactionQuest, groupFactionQuestController, expeditionBadge)
    BUTTONS(OnClickMembers, OnClickActivity, OnClickChat, OnClickShop, OnClickEdit, OnClickTier, OnClickExpeditionInfo,
        OnClickExpeditionNavigator, OnClickWebGL)
    OPERATIONS(OnClickMissionTab, OnClickArenaTab, OnClickBossTab)
}

static const ScreenFacts s_facts(
    FactionHomeController_r47::templateName, {.menus = {MenuType::Alliance}, .menusOnTop = {{MenuType::RBEEvent}}, .preload = 11});

void FactionHomeController_r47::Setup() { FactionManager::MakeInstance(); }

void FactionHomeController_r47::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onProcessUpdateAllianceData, &FactionHomeController_r47::PopulateBaseFactionInfo);
    Follow(this, ICMultiplayerEvent::onUpdatedFactionRole,
        [](FactionHomeController_r47& self, const std::string&) { self.PopulateBaseFactionInfo(); });
    Follow(this, ICMultiplayerEvent::onProcessAllianceApplicationReceived,
        [](FactionHomeController_r47& self, const std::string&) { self.PopulateBaseFactionInfo(); });
    Follow(this, ICMultiplayerEvent::onConvertFactionCoinSuccess, &FactionHomeController_r47::OnOldCreditConverted);
    Follow(this, ICMultiplayerEvent::onConvertFactionCoinFailure, &FactionHomeController_r47::OnOldCreditKept);
    FollowBossEvent();
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance())
        badges->SubscribeBadgeChanged(BadgeGroup::Faction, int(FactionTarget::FactionHomeBottom),
            Bind(this, &FactionHomeController_r47::PopulateBadges), /*checkAsDefault=*/true);
}
void FactionHomeController_r47::OnDisabled()
{
    // Whoever leaves while his first outing is under way is free to do other things; its end takes the lesson up again.
    if (const Ref<TutorialController>& lessons = TutorialController::Instance();
        lessons && lessons->IsStateActive("FactionR23_PROffice_P2_State_6"))
        lessons->ReleaseCurrentTutorial();
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance())
        badges->UnsubscribeBadgeChange(
            BadgeGroup::Faction, int(FactionTarget::FactionHomeBottom), Bind(this, &FactionHomeController_r47::PopulateBadges));
}

Routine FactionHomeController_r47::PushRoutine(Ptr<ScreenInfo> info)
{
    PopulateBaseFactionInfo();
    PopulateExpedition();
    PopulateQuests();
    m_FBLobby->factionHomeScreen = this;
    UpdateBossTab();
    // The menu's button has asked for them, but whoever comes back from a match has not pressed it.
    m_hasAskedForQuests = !FactionManager_r47::Instance()->GetFactionQuestDone;
    if (m_hasAskedForQuests) Multiplayer::GetFactionQuests()->Execute();
    StartRoutine(KeepFresh());
    co_await UIScreen::PushRoutine(info);
    SetBossTabBadge(); // the buttons stand now
    UpdateArenaBadge();
    Greet();
    if (IsAnyTutorialActive() || !ConvertOldCredit()) CheckFactionTierUpAnim();
    m_isGreeted = true;
}

void FactionHomeController_r47::OnFocus()
{
    UIScreen::OnFocus();
    if (m_isGreeted && !IsAnyTutorialActive()) CheckFactionTierUpAnim(); // an outing that he has just paid out may have raised it
    if (std::exchange(m_hasAskedForQuests, false)) PopulateQuests();     // they may have come while something lay above
    PopulateBaseFactionInfo();
    PopulateBadges(false);
    if (std::exchange(_shouldFinishExpeditionTut, false)) TutorialController::Instance()->AdvanceToState("FactionR23_PROffice_P2_State_14");
    if (const Ref<FBScoutMissionController_R53> scouting = FBScoutMissionController_R53::Shown()) scouting->Focus();
    UpdateArenaBadge();
}

void FactionHomeController_r47::OnLostFocus()
{
    m_opensChat = false;
    UIScreen::OnLostFocus();
}

Routine FactionHomeController_r47::KeepFresh()
{
    for (;;) {
        GetFactionState();
        CheckingArenaFTUE();
        UpdateArenaBadge();
        co_await RealSeconds(float(std::max(MiscParams::Instance().CycleUpdateFactionState, 1)));
    }
}
void FactionHomeController_r47::GetFactionState()
{
    FactionManager::MakeInstance();
    Multiplayer::GetFactionState()->Execute();
}

// Whatever the dot that has changed: those of the home itself are asked for.
void FactionHomeController_r47::PopulateBadges(bool)
{
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    const Ref<BossEventManager>& boss = BossEventManager::Instance();
    const bool hasBossNews = boss && boss->bossShopBadge && boss->bossShopBadge->ShouldShowBadgeOnFactionShopButton();
    Switch(shopBadge, hasBossNews || (badges && badges->GetBadgeState(BadgeGroup::Faction, "FactionShopRefreshed")));
    Switch(expeditionBadge, HasOutingNews());
    factionHubTabManager->SetStackState_R51(
        kMissionTab, HasOutingNews() || (boss && boss->groupFactionQuestBadge && boss->groupFactionQuestBadge->ShouldShow()));
}

// ---- Pages

void FactionHomeController_r47::OnClickTab(int tab)
{
    if (std::exchange(currentTabIndex, tab) == kBossTab && tab != kBossTab) LeaveBossTab();
    const Ref<BossEventManager>& boss = BossEventManager::Instance();
    if (tab == kMissionTab && boss && boss->groupFactionQuestBadge) boss->groupFactionQuestBadge->OnClickMissionTab();
    for (int i = 0; i < tabContents.Count(); ++i) Switch(tabContents[size_t(i)], i == tab);
    ScrollRect->StopMovement();
    ScrollRect->SetVerticalPosition(1);
    UpdateExpeditionNavigator();
}
// What the store has for those who come to fight. The home shows it.
static void AddArenaOffers()
{
    constexpr const char* kMoment = "EnterTheArena";
    const Ptr<OffersTriggerPointData> moment = OffersTriggerPointDataManager::Instance().GetData(kMoment);
    if (!moment) return;
    GameStateData& state = PlayerInfoScript::State();
    for (const Ptr<SidebarLinkData>& link :
        SidebarLinkDataManager::Instance().GetActiveLinks(SidebarLinkLocation::Home2, SidebarLinkType::Offer))
        for (const OffersTriggerPointItem& item : moment->Items()) {
            if (item.SideBarLinkID != link->ID || state.listNormalOffers.Contains(link->ID)) continue;
            state.listNormalOffers.Set(link->ID, link);
            state.listNameTriggerPoint.Set(link->ID, kMoment);
            state.TrackScreenTriggerPoint.Set(link->OfferId, "Faction");
        }
}

void FactionHomeController_r47::OnClickArenaTab()
{
    if (!std::exchange(_isArenaPopulated, true)) AddArenaOffers();
    OnClickTab(kArenaTab);
    if (const Ref<FactionFeudManager>& feuds = FactionFeudManager::Instance(); feuds && feuds->curFactionFeud) feuds->UpdateLeaderboard();
    FactionFeudUIController_r47::MarkFeudsSeen();
    UpdateArenaBadge();
    const Ref<FactionInvasionManager_R28>& invasions = FactionInvasionManager_R28::Instance();
    const bool showsInvasion = invasions && invasions->isInvasionActive(); // otherwise the feud stands first
    if (showsInvasion && !TutorialController::IsTeaching() && !DeepLinkManager::IsJumping())
        InvasionRulePopupController_R28::TeachIfDue(InvasionRuleCategory::Tutorial1);
}
void FactionHomeController_r47::UpdateArenaBadge()
{
    using Feuds = FactionFeudManager;
    using Ground = BossTabBadgeScript::BGColorEnum;
    const Feuds::State state = Feuds::Instance() ? Feuds::Instance()->curState() : Feuds::Inactive;
    const bool isSoon = state == Feuds::Upcoming, isOpen = PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::FactionFeud);
    const std::string text =
        state == Feuds::Inactive || !isOpen ? "" : ZQXLocalization::Get(isSoon ? "!!FACTION_ARENA_TAB_SOON" : "!!FACTION_ARENA_TAB_ON");
    factionHubTabManager->SetBossTabBadge(kArenaTab, text, int(isSoon ? Ground::Yellow : Ground::Red));
    factionHubTabManager->SetStackState_R51(
        kArenaTab, text.empty() && FactionFeudUIController_r47::HasNewResults()); // there is room for one
}

void FactionHomeController_r47::OnClickExpeditionInfo()
{
    const UIFactionToolTipController::Config config{.fixedWidth = 469};
    UIFactionToolTipController::Instance()->Show(expeditionTooltipTarget, config, ZQXLocalization::Get("!!FACTION_PROFFICE_TOOLTIP"));
}

// ---- Doors

// A hasty second press comes while the next screen is already on its way.
bool FactionHomeController_r47::IsOnTop()
{
    const UIManager& stack = *UIManager::Instance();
    return stack.IsIdle() && stack.TopScreen() == Ref<UIScreen>(this);
}
void FactionHomeController_r47::Enter(const std::string& shortName, Ptr<ScreenInfo> info)
{
    if (IsOnTop()) UIManager::Instance()->QueuePush(shortName, std::move(info));
}

void FactionHomeController_r47::OnClickMembers()
{
    Enter("frontEnd_faction_member_r47", New<ScreenInfo>(ScreenInfo{{"faction", AllianceManager::Instance()->PlayerAlliance}}));
}
void FactionHomeController_r47::OnClickActivity() { Enter(LogAndRecruitTrackingScreenController_R47::templateName); }
void FactionHomeController_r47::OnClickTier() { Enter("frontEnd_faction_tier_r47"); }
void FactionHomeController_r47::OnClickEdit() { Enter("frontEnd_allianceCreate"); }
void FactionHomeController_r47::OnClickChat()
{
    // It asks the server first, so the next press may come before its screen is on the way.
    if (IsOnTop() && !std::exchange(m_opensChat, true)) FactionChatPopupController::Open();
}
void FactionHomeController_r47::OnClickShop()
{
    const Ref<BossEventManager>& boss = BossEventManager::Instance();
    if (boss && boss->bossShopBadge) boss->bossShopBadge->OnViewFactionShop();
    Enter(FactionShopController_r47::PREFAB_NAME);
}

// ---- The way out. A room of the boss lobby is left first.

bool FactionHomeController_r47::MayLeaveLobby() const { return currentTabIndex != kBossTab || m_FBLobby->CanLeave(); }
void FactionHomeController_r47::Back()
{
    if (currentTabIndex != kBossTab || m_FBLobby->ProcessOnClickBack()) UIScreen::Back();
}
void FactionHomeController_r47::Home()
{
    if (MayLeaveLobby()) UIScreen::Home();
}
