// RosterInventoryController: tabs, health packs and tutorials.
#include "superstars/roster/RosterInventoryController.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/FeatureGating.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/EngineUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "events/contests/RBEManager.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/BeltRuneWelcomePopupController_R39.h"
#include "items/belts/TitlesTabController.h"
#include "items/CurrencyManager.h"
#include "items/flags/FlagManager.h"
#include "items/posters/MomentPosterInventoryController_R57.h"
#include "net/ICMultiplayer.h"
#include "social/DeepLinkManager.h"
#include "superstars/model/ShardDataManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "tutorial/TutorialController.h"
#include "ui/lists/MultiViewScrollerController.h"
#include "ui/stack/GenericTabButtonScript.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITabManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

static constexpr const char* kFirstTimeMomentPoster = "firstTimeMomentPoster"; // a preference: 1 once its tutorial was shown

static bool IsUnlocked(FeatureGating feature) { return PlayerInfoScript::League().IsFeatureUnlocked(feature); }

// ---- Pages

void RosterInventoryController::ShowPage(TabType page)
{
    currentTab = page;
    Switch(superstarPage, page == TabType::Superstar);
    Switch(titlesPage, page == TabType::Titles);
    Switch(momentPosterPage, page == TabType::MomentPoster);
    ShowParts();
    if (mMode == MenuMode::Inventory) UpdatePreMatchButtons(); // belts and moments have no groups
}

void RosterInventoryController::OnClickSuperstarsTab()
{
    ShowPage(TabType::Superstar);
    onSSTabFocus();
    UpdateTabMarker(TabType::Titles);
}

void RosterInventoryController::OnClickTitlesTab()
{
    if (!titlesPage) return;
    ShowPage(TabType::Titles);
    titlesPage->Populate(true);
    titlesPage->SetTopMassSellHeight(206); // it covers the tabs, too
    const Ptr<BeltRuneManager_R39>& belts = PlayerInfoScript::Resources().GetBeltRuneManager();
    if (belts && belts->ShouldShowTutorial(BeltTutorial::Belt)) BeltRuneWelcomePopupController_R39::Show(BeltTutorial::Belt);
    onTitlesTabFocus();
    UpdateTabMarker(TabType::Superstar);
}

void RosterInventoryController::OnClickMomentPosterTab()
{
    if (!momentPosterPage) return;
    if (Preferences::GetInt(kFirstTimeMomentPoster) == 0) {
        Preferences::SetInt(kFirstTimeMomentPoster, 1);
        UIManager::Instance()->QueuePush("frontEnd_moment_poster_tutorial_popup_r57");
    }
    ShowPage(TabType::MomentPoster);
    if (tabManager) ShowMomentTabGlow(true);
    momentPosterPage->Populate(false);
    momentPosterPage->CheckAutoConvertTokenToCoin();
    onMomentPosterTabFocus();
    UpdateTabMarker(TabType::MomentPoster);
}

void RosterInventoryController::DeepLinkClickMomentTab()
{
    OnClickMomentPosterTab();
    if (tabManager) tabManager->OnClickTab(int(TabType::MomentPoster));
}

Routine RosterInventoryController::OpenTabAfterIntro(int index)
{
    co_await Until([this] { return !IntroTween || !IntroTween->AnyTweenPlaying(); });
    if (tabManager) tabManager->OnClickTab(index);
}

void RosterInventoryController::UpdateTabMarker(TabType tab)
{
    const Ref<BadgingSystemManager_R48> badges = BadgingSystemManager_R48::Instance();
    if (badges && tabManager) tabManager->SetStackState_R51(int(tab), badges->GetRosterTabBadgeState(int(tab)));
}

void RosterInventoryController::UpdateTitleTabBadge() { UpdateTabMarker(TabType::Titles); }
void RosterInventoryController::SetActiveBadge(bool) { UpdateTabMarker(TabType::MomentPoster); }

// The tab shines until it has been opened once.
void RosterInventoryController::ShowMomentTabGlow(bool hasPosters) const
{
    if (const Ref<GenericTabButtonScript> button = tabManager->GetTabConfigs()[size_t(TabType::MomentPoster)].genericTabButtonScript)
        button->DisplayMomentPosterVFX(hasPosters && Preferences::GetInt(kFirstTimeMomentPoster) == 0);
}

// Without another page there is nothing to choose, and the list has all the room. Who picks superstars sees no other page.
void RosterInventoryController::CheckAndDisplayDynamicTab()
{
    if (!tabManager || tabManager->GetTabConfigs().size() < All<TabType>().size()) return;
    const bool isCollection = mMode == MenuMode::Inventory;
    const Ptr<BeltRuneManager_R39>& belts = PlayerInfoScript::Resources().GetBeltRuneManager();
    const bool hasTitles =
        isCollection && titlesPage && belts && (!belts->allBelts.empty() || belts->IsFinishTutorial(BeltTutorial::Intro));
    const bool hasPosters = isCollection && momentPosterPage && IsUnlocked(FeatureGating::MomentPoster);
    tabManager->SetActiveTab(int(TabType::Titles), hasTitles);
    tabManager->SetActiveTab(int(TabType::MomentPoster), hasPosters);
    ShowMomentTabGlow(hasPosters);
    tabManager->SetActiveTab(int(TabType::Superstar), hasTitles || hasPosters);
}

// ---- Health packs

Routine RosterInventoryController::ShowHealthPacks()
{
    for (;; co_await Seconds(1)) {
        const LKResourceData& resources = PlayerInfoScript::Resources();
        const auto packs = double(resources.HealthPack());
        Write(healthPackText, packs < 1000 ? Grouped(packs) : EngineUtils::FormatTruncateLargeNum(packs));
        if (resources.IsHealthPackBankMax()) {
            Write(healthPackTimerText, ZQXLocalization::Get("!!MAX"));
            continue;
        }
        const int64_t seconds = resources.GetTimeToRefillHealthPack();
        Write(healthPackTimerText, PlayerInfoScript::BuildSeasonDaysString(seconds));
        if (seconds < 1 && !RegenTimerUpdating) StartRoutine(UpdateRegenerationTimer());
    }
}

Routine RosterInventoryController::UpdateRegenerationTimer()
{
    RegenTimerUpdating = true;
    co_await Seconds(1.1);
    co_await Until([] { return !ICMultiplayer::Instance() || !ICMultiplayer::Instance()->IsBlocked(); });
    CurrencyManager::RefreshAllCurrencyRegenerationTimer(
        Bind(this, [](RosterInventoryController& self, bool, const Value&) { self.RegenTimerUpdating = false; }),
        Bind(this, [](RosterInventoryController& self, bool) { self.RegenTimerUpdating = false; }));
}

// ---- What tutorials ask for

void RosterInventoryController::CheckR24Tutorial()
{
    const bool isTaught = mMode == MenuMode::Inventory && StartFlagTutorial();
    if (listGround) listGround->SetCatchesTouches(!isTaught); // it keeps the list still
}

bool RosterInventoryController::StartFlagTutorial()
{
    if (!TutorialController::HasInstance()) return false;
    TutorialController& tutorials = *TutorialController::Instance();
    const bool knowsShards = tutorials.IsBlockComplete("Shard_Introduce") || !ShardDataManager::IsAlreadyGotShard();
    const bool isBusy =
        tutorials.LastEnteredBlock == "FactionR23_Arena" || !TutorialController::IsFTUEComplete() || DeepLinkManager::IsJumping();
    if (!knowsShards || isBusy || tutorials.IsBlockComplete("PerkR24") || !IsUnlocked(FeatureGating::Perks)) return false;
    const Ptr<FlagManager>& flags = PlayerInfoScript::Resources().playerFlagManager;
    if (!flags || !flags->CanStartFlagTutorial()) return false;
    tutorials.StartTutorialBlock("PerkR24");
    return true;
}

bool RosterInventoryController::ShowTitleTabIntroTutorial()
{
    const Ptr<BeltRuneManager_R39>& belts = PlayerInfoScript::Resources().GetBeltRuneManager();
    if (!belts || !belts->IsFinishTutorial(BeltTutorial::Intro) || !belts->ShouldShowTutorial(BeltTutorial::IntroInNewBeltRuneTab))
        return false;
    UIManager::Instance()->QueuePush("fe_new_beltrune_welcome_popup_r48");
    return true;
}

// News of titles and contests wait until nobody is being taught.
void RosterInventoryController::AnnounceNews()
{
    if (TutorialController::IsTeaching() || ShowTitleTabIntroTutorial()) return;
    if (const Ref<RBEManager> contests = RBEManager::Instance()) contests->CheckRBEBroadcastingPopup();
}

Ref<RectTransform> RosterInventoryController::GetScrollerRectTransform() const
{
    return scrollerController ? scrollerController->GetComponent<RectTransform>() : nullptr;
}

Ref<SceneObject> RosterInventoryController::GetWrestlerCell(std::string_view wrestlerID) const
{
    for (const Tile& tile : ShownTiles())
        if (tile->Wrestler && tile->Wrestler->Form->ID == wrestlerID) return &tile->GetObject();
    return nullptr;
}

List<RosterInventoryController::Tile> RosterInventoryController::ShownTiles() const
{
    const Ref<SceneObject> list = GetScrollerRoot();
    return list ? list->GetComponentsBelow<WrestlerTileScript>(Inactive::Include) : List<Tile>();
}

Ref<SceneObject> RosterInventoryController::GetButtonSelectGender() const
{
    return genderButton ? Ref<SceneObject>(&genderButton->GetObject()) : nullptr;
}

void RosterInventoryController::SetActiveScroll(bool active)
{
    if (const Ref<ScrollView> view = scrollerController ? scrollerController->GetComponent<ScrollView>() : nullptr) view->vertical = active;
}

void RosterInventoryController::ScrollToPos(float position)
{
    if (scrollerController) scrollerController->SetScrollerPos(position);
}
