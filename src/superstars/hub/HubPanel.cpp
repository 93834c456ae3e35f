// RosterSuperstarHubController: what the screen tells of the superstar, and its model on the stage.
#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "events/contests/RBEManager.h"
#include "events/contests/superstars/CSSManager_R44.h"
#include "events/contests/superstars/UICSSBonusIconLootStoreController_R44.h"
#include "items/posters/MomentPosterSlideBarController.h"
#include "items/RewardEntry.h"
#include "superstars/hub/FocusGems.h"
#include "superstars/hub/RosterSuperstarDetailsController.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/hub/UpgradeRules.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/EvoParams.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/roster/RosterInventoryController.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/rows/XPTableData.h"
#include "superstars/stage/FrontEndWrestlerController.h"
#include "superstars/stage/StageWindow.h"
#include "superstars/tiles/ClassTierInfoController.h"
#include "superstars/tiles/HealthInfoGroup.h"
#include "superstars/tiles/RarityStarTileScript.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "tutorial/TutorialController.h"
#include "ui/RoutineRunner.h"
#include "ui/stack/GenericTabButtonScript.h"
#include "ui/stack/UITabManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

#include <algorithm>

static constexpr float kSubscriberGem = 1.3f; // its size
static constexpr float kRoomForArrow = 40;    // beside the first tab's name

// ---- Texts and badges

void RosterSuperstarHubController::PopulateWrestlerStats()
{
    if (!mCurrentWrestler) return;
    FillPanel();
    UpdateSSNewStack();
    RefreshSkinStack();
    const Ref<RosterInventoryController> roster = FindOnStack<RosterInventoryController>();
    Switch(SSSelectArrows, !isHideNextSS && roster && roster->GetWrestlerList(mCurrentWrestler).Count() > 1);
    if (mCSSRBEController && RBEManager::HasInstance())
        if (const Ptr<PosterData> poster = PosterDataManager::Instance().GetPosterThatRecruitWrestler(mCurrentWrestler->Form->ID))
            mCSSRBEController->Populate(CSSManager_R44::GetRBEEventsForCSS(New<RewardEntry>(poster->ID, 1)->ItemRewarded), true);
}

void RosterSuperstarHubController::UpdateSimpleLevelText()
{
    if (!mCurrentWrestler) return;
    Write(mTextCurrentLevel, ZQXLocalization::Get("!!LV") + " " + Grouped(mCurrentWrestler->Level()));
    Write(TalentValue, Grouped(mCurrentWrestler->Talent()));
}

void RosterSuperstarHubController::FillPanel()
{
    const WrestlerItem& superstar = *mCurrentWrestler;
    const Ptr<SSGroupData>& group = superstar.Form->SSGroup();
    if (healthInfoGroup) healthInfoGroup->Populate(mCurrentWrestler);
    UpdateSimpleLevelText();
    WrestlerTileScript::SetRarityStars(superstar, RarityStars);
    if (!m_classTier) m_classTier = ClassTierInfoController::Make(classTierTemplate, classTierParent);
    if (m_classTier) m_classTier->SetClassTierDisplayInfo(group);
    ShowPosterBar();

    if (superstar.InnateCards.empty()) mCurrentWrestler->PopulateInnateCards();
    const Ptr<AbilityItem> first = superstar.InnateCards.empty() ? nullptr : superstar.InnateCards[0];
    const Color color = first && first->Form ? first->Form->GetNameColor() : Color(1, 1, 1, 1);
    Write(mTextName, superstar.Form->Name());
    Write(mTextSubTitle, superstar.Form->Title());
    Write(ClassName, ToUpper(superstar.GetClassName()));
    Write(StyleName, ToUpper(superstar.GetSubclassName()));
    if (ClassName) ClassName->SetColor(color);
    ShowRecruitPoster();
    ShowSubscription();
}

void RosterSuperstarHubController::ShowPosterBar()
{
    static constexpr const char* kIsKnown = "firstTimeMomentPoster"; // the player has seen posters
    if (!momentPosterSlideBarTemplate || !momentPosterSlideBarParent || Preferences::GetInt(kIsKnown, 0) == 0) return;
    Empty(momentPosterSlideBarParent);
    Instantiate(momentPosterSlideBarTemplate, &momentPosterSlideBarParent->GetObject())
        ->GetComponent<MomentPosterSlideBarController>()
        ->Popuplate(mCurrentWrestler->GetActiveMomentPostersAffectToWrestler(), mCurrentWrestler);
}

void RosterSuperstarHubController::ShowRecruitPoster()
{
    const Ptr<PosterData> poster = PosterDataManager::Instance().GetPosterThatRecruitWrestler(mCurrentWrestler->Form->ID);
    if (poster) UpdateWrestlerPoster(poster);
    else Empty(mCurrentPosterSpawnRoot);
}

// The gems of the class; those of superstars for subscribers glow. Without the subscription the tabs stay closed.
void RosterSuperstarHubController::ShowSubscription()
{
    const WrestlerItem& superstar = *mCurrentWrestler;
    const bool isForSubscribers = superstar.Form->isJQVS(), isLocked = IsLockedBySubscription(superstar);
    ShowFocusGems(superstar, mFocusGems, isForSubscribers ? FocusGemLook::ForSubscribers : FocusGemLook::Plain);
    const float size = isForSubscribers ? kSubscriberGem : 1;
    for (const Ref<Image>& gem : mFocusGems) gem->GetTransform().SetLocalScale({size, size, 1});
    Switch(mActiveIcon, isForSubscribers && !isLocked);
    Switch(mInactiveIcon, isLocked);
    Switch(mLockedTabsSection, isLocked);
    Switch(tabManager, !isLocked);
    if (isLocked) Write(mLockedDescription, ZQXLocalization::Fill("!!SUBSCRIPTION_MANAGE_JQVS_LOCK_TABS", superstar.Form->Name()));
}

// The tabs make their buttons by themselves.
static void ShowOnTab(const Ref<SceneObject>& arrow, const UITabManager& tabs, int tab, bool shown)
{
    Switch(arrow, shown);
    const Ref<GenericTabButtonScript> button = tabs.GetTabConfigs()[size_t(tab)].genericTabButtonScript;
    if (arrow && button && arrow->GetParent() != Ref(&button->GetObject())) arrow->SetParent(&button->GetObject(), Keep::Local);
}

void RosterSuperstarHubController::UpdateMoveUpgradeArrow()
{
    const bool canUpgrade = mCurrentWrestler->IsPlayerHas() && mCurrentWrestler->IsMoveUpgradeAvailable();
    ShowOnTab(MovesUpgradeArrow, *tabManager, 1, canUpgrade);
    if (!mCurrentWrestler->IsPlayerHas()) return;
    tabManager->ChangeButtonText(1, ZQXLocalization::Get("!!BUTTON_MOVES"), canUpgrade && MovesUpgradeArrow ? "     " : "", "null");
}

// ---- The first tab tells what can be done next

int RosterSuperstarHubController::UpdateLevelUpStatus(
    bool isOnDetailTab, bool clickedOnImproveTab, bool clickedOnFillStarTab, bool clickOnEnhanceTab)
{
    const char* label = "!!BUTTON_INFO";
    int count = 0;
    bool showsBadge = false, showsArrow = false;
    if (mCurrentWrestler && mCurrentWrestler->IsPlayerHas()) {
        const WrestlerItem& superstar = *mCurrentWrestler;
        const LKResourceData& purse = PlayerInfoScript::Resources();
        bool countsEnhance = !clickOnEnhanceTab;
        if (!isOnDetailTab) {
            const Ref<RosterSuperstarDetailsController> page = rosterDetailTab();
            clickedOnImproveTab = page && page->IsClickedOnImproveTab();
            clickedOnFillStarTab = page && page->IsClickedOnFillStarTab();
            countsEnhance |= !page;
        }
        const int hollow = superstar.MaxHollowStarCanFill();
        bool fillsBadge = hollow >= 1 && !clickedOnFillStarTab;
        if (hollow >= 1) {
            label = "!!R35_FILL_UP_TAB_TEXT";
            count = clickedOnFillStarTab ? 0 : hollow;
        }
        if (superstar.IsMaxLevel()) {
            const bool isReady =
                superstar.IsAllMovesAtMaxLevel() &&
                purse.SoftCurrency() >= EvoParams::Instance().EvoCostInSoftCurrency(superstar.Form->Rarity() - 1, superstar.Form->Tier()) &&
                superstar.IsEvoRequiredTokenMeet();
            if (isReady) {
                const bool canAwaken = superstar.CanAwakening(), canEvolve = superstar.CanEvolve();
                const bool canFuseNow = !canAwaken && !canEvolve && superstar.GetFusePoster();
                if (canAwaken || canEvolve) label = canAwaken ? "!!BUTTON_AWAKENING" : "!!BUTTON_EVO";
                if (hollow >= 1 && (canAwaken || canEvolve || canFuseNow)) label = "!!BUTTON_UPGRADE";
                if (countsEnhance && (canAwaken || canEvolve || canFuseNow)) ++count;
                if (countsEnhance && canFuseNow) fillsBadge = true;
                showsArrow = canAwaken || canEvolve || canFuseNow;
            }
            showsBadge = fillsBadge;
        } else {
            const int levels = UpgradeRules::AffordableLevel(superstar) - superstar.Level();
            if (levels >= 1) {
                label = hollow >= 1 ? "!!BUTTON_UPGRADE" : "!!BUTTON_LEVELUP";
                if (!clickedOnImproveTab) count += levels;
            }
            showsBadge = fillsBadge || (levels >= 1 && !clickedOnImproveTab);
        }
    }
    ShowOnTab(enhanceBadgeArrow, *tabManager, 0, showsArrow);
    if (const Ref<GenericTabButtonScript> button = tabManager->GetTabConfigs()[0].genericTabButtonScript) {
        button->ResetLableAnchoredPosition();
        if (showsArrow && enhanceBadgeArrow && button->Val_ButtonName) {
            RectTransform& name = button->Val_ButtonName->GetObject().GetRectTransform();
            name.SetOffsetMin({kRoomForArrow, 0});
        }
    }
    tabManager->ChangeButtonText(0, ZQXLocalization::Get(label), "null", "null");
    tabManager->SetStackCount(0, showsBadge ? count : 0, showsBadge);
    return count;
}

// ---- Stars

Routine RosterSuperstarHubController::PulseStars(float delay)
{
    co_await Seconds(delay);
    for (const Ref<RarityStarTileScript>& star : List(RarityStars)) {
        if (!star || !star->GetObject().IsActive()) continue;
        PlayTween(star->PulseTween);
        co_await Seconds(0.15);
    }
}

void RosterSuperstarHubController::SetFusedStar(int index, WrestlerTier tier, bool empty)
{
    if (index < 0 || index >= RarityStars.Count()) return;
    SetFusedStar(RarityStars[size_t(index)], tier, empty);
    Switch(RarityStars[size_t(index)], true);
}

void RosterSuperstarHubController::SetFusedStar(const Ref<RarityStarTileScript>& star, WrestlerTier tier, bool empty)
{
    if (empty) star->SetBlankStarColor(tier);
    else star->SetStarColor(tier);
    PlayTween(star->EvolveTween);
}

// ---- The model

// Some pages leave a window through which the superstar is seen.
void RosterSuperstarHubController::Handle3DModelVisibility()
{
    const Ref<FrontEndWrestlerController> stage = FrontEndWrestlerController::Instance();
    const auto page = tabManager->activeTabScreen();
    if (!stage || !page) return;
    if (page->GetObject().GetComponentBelow<StageWindow>()) stage->ShowWrestlerInSSHub();
    else stage->HideWrestlerInSSHub();
}

void RosterSuperstarHubController::HideStageBehind(Ref<UIScreen> gone)
{
    const Ref<FrontEndWrestlerController> stage = FrontEndWrestlerController::Instance();
    const List<Ref<UIScreen>>& screens = UIManager::Instance()->GetAllScreens(); // the top first
    const int place = screens.IndexOf(this);
    if (!stage || place < 0 || gone == this) return;
    const auto covers = [&](const Ref<UIScreen>& screen) {
        return screen && screen != gone && !screen->KeepUnderlyingScreen && !screen->GetObject().GetComponentBelow<StageWindow>();
    };
    const bool isCovered = std::any_of(screens.begin(), screens.begin() + place, covers);
    if (isCovered == std::exchange(m_isStageCovered, isCovered)) return;
    if (isCovered) return stage->HideWrestlerInSSHub();
    stage->ShowWrestlerInSSHub();
    Handle3DModelVisibility();
}

void RosterSuperstarHubController::LoadWrestlerModelAndStats()
{
    const Ref<FrontEndWrestlerController> stage = FrontEndWrestlerController::Instance();
    const bool isFlat = !stage || (ZQXLODManager::IsLowEndDevice() && stage->enable_low_res_sprites);
    Switch(Roster_2d_Background_Texture, isFlat);
    Switch(Roster_2d_Character_Texture, isFlat);
    if (isFlat) return SpawnWrestler2dSprite(mCurrentWrestler);
    Switch(stage->environmentSpawn, true);
    if (!TutorialController::IsFTUEComplete()) PlayerInfoScript::State().PlayerWrestlers[0] = mCurrentWrestler;
    m_model.Stop();
    m_model = StartRoutine(SpawnModel(mCurrentWrestler));
}

// One after the other: while the stage loads, the latest waits.
Routine RosterSuperstarHubController::SpawnModel(Ptr<WrestlerItem> wrestler)
{
    const Ref<FrontEndWrestlerController> stage = FrontEndWrestlerController::Instance();
    if (!stage->IsModelLoadingDone) co_await Until([stage] { return !stage || stage->IsModelLoadingDone; });
    if (!stage) co_return;
    RoutineRunner::Run("SpawnWrestlerModel", stage->SpawnWrestlerModel(wrestler, 0));
    m_cloth.Stop();
    m_cloth = StartRoutine(HoldClothDuringIntro());
}

Routine RosterSuperstarHubController::HoldClothDuringIntro()
{
    const Ref<FrontEndWrestlerController> stage = FrontEndWrestlerController::Instance();
    co_await NextFrame();
    co_await Until([stage] { return !stage || stage->IsModelLoadingDone; });
    const Ref<SceneObject> model = stage ? stage->GetLoadedModel(0) : nullptr;
    if (!model || !IntroTween || !IntroTween->AnyTweenPlaying()) co_return;
    stage->EnableCloth(false, model);
    co_await Until([this] { return !IntroTween->AnyTweenPlaying(); });
    if (stage && model) stage->EnableCloth(true, model);
}

void RosterSuperstarHubController::SpawnWrestler2dSprite(const Ptr<WrestlerItem>& wrestler)
{
    Switch(Roster_2d_Background_Texture, true);
    if (!Roster_2d_Character_Texture) return;
    Switch(Roster_2d_Character_Texture, true);
    Roster_2d_Character_Texture->SetSprite(nullptr);
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(wrestler->PortraitTextureBig(), Roster_2d_Character_Texture);
}
