#include "superstars/hub/RosterSuperstarDetailsController.h"

#include "app/assets/ZQXTemplateManager.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/inventory/InventoryTileScript.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/audio/AudioClip.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/MeshEffect.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "events/SeasonEvents.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "items/RewardEntry.h"
#include "superstars/hub/RosterSuperstarDetailStatTileController.h"
#include "superstars/hub/RosterSuperstarEnhancePopupController.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/hub/UnlockFeatureTileController.h"
#include "superstars/hub/UpgradeRules.h"
#include "superstars/model/EvoParams.h"
#include "superstars/model/ShardDataManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/EvoTableData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/TokenData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/rows/XPTableData.h"
#include "superstars/tiles/HollowStarSelectable.h"
#include "ui/stack/UITabManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(RosterSuperstarDetailsController)
{
    TEMPLATE("Prefabs/frontEnd_ss_details");
    FIELDS(statTileGroup, statTileScroller, StatTileTemplate, tokenGroup, tokenTemplate, levelUpGroup, levelUpToggleGroup, levelUpCostText,
        enhanceButton, levelupButton, levelupTextObject, ssMaxObject, levelupTextPt1, levelupTextPt2, enhanceCostText, enhanceButtonImage,
        enhanceButtonLabel, enhanceAvailableSprite, enhanceUnavailableSprite, UnlockIcon_Template, UnlockIcon_Root, mImproveSubTab,
        mFillUpSubTab, mEnhanceSubTab, mHSFTitle, mHSFRequireLbl, mHSFTotalLbl, mHSFRequireImg, mHSFTotalImg, mHSFFillRegion,
        mHSFTotalRegion, mHSFStatTile, mTotalCurrencyBtn, mBackgroundFillBtn, maxLevelGroup, maxLevelDesc, TokensRequire, ssMaxEnhanceEvo,
        levelupTitle, minusLevelUpButtonEffect, plusLevelUpButtonEffect, mTorvoQuestBadges)
    FIELD(mHSFStarsSelectable).Size(6);
    OPTIONAL_FIELDS(movesToolTipTemplate, oneLevelUpDuration, maxLevelUpDuration, delayBetweenStatAnimation, mDeleyBetweenHSFFillUp,
        levelUpCheer, levelUpCheerText, notOwned, ObjBlockEffect, mTweenHSFShow, mTweenHSFHide, mTweenEnhanceShow, mTweenEnhanceHide,
        mTweenImproveShow, mTweenImproveHide, arrowSound, clickSound, mHSF_FillUpSFX, levelupClickSound, mHollowStarSelectedAudio)
    BUTTONS(OnClickImproveTab, OnClickFillStarTab, OnClickEnhanceTab, OnClickLevelUp, OnClickEnhance, OnClickConvert, OnClickHSFFillBtn,
        ShowPopupNotEnoughHSFCurrency)
    OPERATIONS(OnToggleOneLevelUp, OnMaxLevelUpClick, OnMinusLevelPointerDown, OnMinusLevelPointerUp, OnPlusLevelPointerDown,
        OnPlusLevelPointerUp, DontHaveAllEvoTokens)
}

static Ref<RosterSuperstarHubController> Hub() { return FindScreen<RosterSuperstarHubController>(); }

// ---- Showing a superstar

void RosterSuperstarDetailsController::Setup()
{
    for (Ref<SceneObject>* part : {&StatTileTemplate, &tokenTemplate, &UnlockIcon_Template}) *part = ZQXTemplateManager::FixPrefab(*part);
    const List<Ref<SceneObject>> samples = statTileGroup->Children();
    for (size_t i = 1; i < samples.size(); ++i) DestroySoon(samples[i]);
    for (int i = 0; i < StatTypeCount; ++i)
        statTiles.Add(Instantiate(StatTileTemplate, statTileGroup)->GetComponent<RosterSuperstarDetailStatTileController>());
    for (const Ref<HollowStarSelectable>& star : mHSFStarsSelectable)
        star->OnClickCallback = Bind(this, &RosterSuperstarDetailsController::OnClickHSFStarSelectable);
}

void RosterSuperstarDetailsController::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onGetNewbieTorvoQuestHistorySuccess, &RosterSuperstarDetailsController::RefreshTorvoQuestBadgesUI);
    if (_Wrestler && !mOnImproveTab && !mHSFTotalRegion->IsActiveItself()) ShowFilledStars(); // another page came over their animation
}

void RosterSuperstarDetailsController::OnDisabled()
{
    m_holding = 0;
    m_isRising = false;
    CloseToolTip();
}

void RosterSuperstarDetailsController::Populate(Ptr<ScreenInfo> info)
{
    const auto superstar = info->Get<Ptr<WrestlerItem>>(INFO_WRESTLER);
    if (superstar == _Wrestler) return;
    const bool isComing = !_Wrestler;
    Populate(superstar);
    if (!isComing || !superstar->IsPlayerHas() || maxLevel > Level()) return;
    if (CanShowEnhanceBadge()) OpenSubTab(SubTab::Enhance); // what the hub's tab has promised
    else if (GetFillStarStackCount() > 0) OpenSubTab(SubTab::FillStar);
}

void RosterSuperstarDetailsController::OnIntroFinished()
{
    if (Hub()) Hub()->Handle3DModelVisibility();
}

void RosterSuperstarDetailsController::Cleanup()
{
    for (RosterDetailSubTab* tab : {&mImproveSubTab, &mFillUpSubTab, &mEnhanceSubTab}) tab->isClicked = false;
    if (Hub()) {
        Hub()->UpdateSimpleLevelText();
        Hub()->UpdateLevelUpStatus(false, false, false, false);
    }
    UpdateLevelUpText(0);
    CloseToolTip();
    UITabScreen::Cleanup();
}

int RosterSuperstarDetailsController::Level() const { return _Wrestler->Level(); }

void RosterSuperstarDetailsController::SetWrestler(const Ptr<WrestlerItem>& wrestler)
{
    if (_Wrestler != wrestler) Switch(levelUpCheer, false);
    _Wrestler = wrestler;
    const bool isOwned = wrestler->IsPlayerHas();
    Switch(notOwned, !isOwned);
    for (const Ref<SceneObject>& covered : {levelUpGroup, ssMaxObject})
        if (const Ref<CanvasGroup> look = covered->GetComponent<CanvasGroup>()) look->SetAlpha(isOwned ? 1 : 0);
    m_previous = std::move(m_current);
    m_current.tierRarity = WrestlerDataManager::TierRarityToInt(wrestler->StartedRarity, wrestler->Form->Tier());
    m_current.values = GetStats(*wrestler);
    m_current.buffs = BuffsAt(m_current.values[0]);
}

// The same superstar again has changed meanwhile: its stats count up from what they were.
void RosterSuperstarDetailsController::Populate(const Ptr<WrestlerItem>& wrestler)
{
    const bool isSame = _Wrestler && _Wrestler->Form->GroupID() == wrestler->Form->GroupID();
    mIsImproveTabSetup = mIsEnhanceTabSetup = false;
    StopAnimateStatsRoutine();
    SetWrestler(wrestler);
    lastLevelSelected = 0;
    levelUpLevel = Level();
    maxLevel = UpgradeRules::AffordableLevel(*_Wrestler);
    SetGrey(/*minus=*/true, /*plus=*/maxLevel - Level() <= 1);
    RefreshLevelUpLevelAndCost(Level() + 1); // the stats show what it brings

    for (const RosterDetailSubTab* tab : {&mImproveSubTab, &mFillUpSubTab, &mEnhanceSubTab}) tab->SetActiveStack(false, -1);
    const SubTab opened = OpenedSubTab();
    ButtonOf(opened).isClicked = true;
    if (opened != SubTab::FillStar) {
        mFillUpSubTab.isClicked = false;
        if (opened == SubTab::Enhance) EnhanceTabSetup();
        else ImproveTabSetup();
    } else {
        mImproveSubTab.isClicked = false;
        if (isSame && mHSF_FillUpNumber > 0) { // they light up one by one, then ShowFilledStars
            Switch(mHSFFillRegion, false);
            Switch(mHSFTotalRegion, false);
            for (const Ref<HollowStarSelectable>& star : mHSFStarsSelectable) star->DeActiveGlow();
            if (wrestler->IsHasHollowRarity()) mHollowStarIndex = wrestler->StartedRarity + 1;
        } else {
            ShowFilledStars();
        }
    }
    if (isSame) animateStatsRoutine = StartRoutine(AnimateStats());
    else PopulateStats();
    RefreshTorvoQuestBadgesUI();
}

void RosterSuperstarDetailsController::RefreshTorvoQuestBadgesUI()
{
    if (!PlayerInfoScript::Instance()->HasTorvoQuest()) return;
    for (const TorvoBadgeData& badge : mTorvoQuestBadges) badge.Populate(true);
}

// ---- The three tabs within the page

RosterSuperstarDetailsController::SubTab RosterSuperstarDetailsController::OpenedSubTab() const
{
    if (!mOnImproveTab) return SubTab::FillStar;
    return mOnEnhanceTab ? SubTab::Enhance : SubTab::Improve;
}

RosterDetailSubTab& RosterSuperstarDetailsController::ButtonOf(SubTab tab)
{
    if (tab == SubTab::FillStar) return mFillUpSubTab;
    return tab == SubTab::Enhance ? mEnhanceSubTab : mImproveSubTab;
}

void RosterSuperstarDetailsController::OpenSubTab(SubTab tab)
{
    const SubTab left = OpenedSubTab();
    if (tab == left || !_Wrestler) return;
    m_holding = 0;
    StopAnimateStatsRoutine();
    if (tab == SubTab::Improve && !mIsImproveTabSetup) ImproveTabSetup();
    if (tab == SubTab::Enhance && !mIsEnhanceTabSetup) EnhanceTabSetup();
    RosterDetailSubTab& button = ButtonOf(tab);
    if (!std::exchange(button.isClicked, true)) {
        button.SetActiveStack(false, -1);
        if (Hub() && Hub()->tabManager) Hub()->tabManager->SetStackCount(0, 0, false);
    }
    for (SubTab each : {SubTab::Improve, SubTab::FillStar, SubTab::Enhance}) ButtonOf(each).SetActiveBtn(each == tab);
    ShowOnlyStatsOf(tab);

    mOnImproveTab = tab != SubTab::FillStar;
    if (tab == SubTab::FillStar) {
        FillStarTabSetup();
        Switch(mHSFTotalRegion, true);
    } else {
        mOnEnhanceTab = tab == SubTab::Enhance;
        mHollowStarIndex = -1;
    }
    const auto hide = left == SubTab::FillStar ? mTweenHSFHide : left == SubTab::Enhance ? mTweenEnhanceHide : mTweenImproveHide;
    const auto show = tab == SubTab::FillStar ? mTweenHSFShow : tab == SubTab::Enhance ? mTweenEnhanceShow : mTweenImproveShow;
    PlayTween(hide);
    PlayTween(show);
    PopulateStats();
}

// Filled stars change neither moves nor the chances of critical hits and dodges.
void RosterSuperstarDetailsController::ShowOnlyStatsOf(SubTab tab)
{
    const bool fills = tab == SubTab::FillStar;
    Switch(mHSFStatTile, fills);
    Switch(statTiles[size_t(mStatTypeMustHideOnShowHSFTab)], !fills);
    for (int i = int(StatType::CritGems); i <= int(StatType::DodgeMoves); ++i) Switch(statTiles[size_t(i)], !fills);
}

// ---- Badges

void RosterSuperstarDetailsController::SetStackCount(int count)
{
    if (count <= 0) return;
    if (mOnImproveTab) {
        if (!mFillUpSubTab.isClicked) mFillUpSubTab.SetActiveStack(true, count);
        return;
    }
    if (!mImproveSubTab.isClicked) mImproveSubTab.SetActiveStack(true, count);
    if (Hub() && Hub()->tabManager) Hub()->tabManager->SetStackCount(0, count, true);
}

int RosterSuperstarDetailsController::GetFillStarStackCount() const { return _Wrestler->MaxHollowStarCanFill(); }

bool RosterSuperstarDetailsController::CanShowEnhanceBadge() const
{
    return !StandsHighest() && _Wrestler->IsMaxLevel() && _Wrestler->IsAllMovesAtMaxLevel() &&
           PlayerInfoScript::Resources().SoftCurrency() >= EvoCost() && _Wrestler->IsEvoRequiredTokenMeet();
}

void RosterSuperstarDetailsController::UpdateBadge()
{
    if (!_Wrestler) return;
    if (const int levels = UpgradeRules::AffordableLevel(*_Wrestler) - Level(); !mImproveSubTab.isClicked && levels > 0)
        mImproveSubTab.SetActiveStack(true, levels);
    mEnhanceSubTab.SetActiveStack(CanShowEnhanceBadge(), -1);
    if (const int stars = GetFillStarStackCount(); stars > 0) mFillUpSubTab.SetActiveStack(true, stars);
}

// ---- What the next awakening or evolution takes, and brings

void RosterSuperstarDetailsController::EnhanceTabSetup()
{
    mIsEnhanceTabSetup = true;
    PopulateTokens();
    PopulateUnlockFeatures();
    PopulateEnhanceButton();
}

bool RosterSuperstarDetailsController::StandsHighest() const { return !_Wrestler->CanEvolve() && !_Wrestler->CanAwakening(); }

void RosterSuperstarDetailsController::PopulateTokens()
{
    Switch(tokenGroup, true);
    Empty(tokenGroup);
    tokenTiles.clear();
    tokenRequiredAmount.clear();
    const bool takesTokens = !StandsHighest();
    Switch(TokensRequire, takesTokens);
    if (!takesTokens) return;

    const auto add = [this](int amount) {
        tokenTiles.Add(Instantiate(tokenTemplate, tokenGroup)->GetComponent<InventoryTileScript>());
        tokenRequiredAmount.Add(amount);
        return tokenTiles.back();
    };
    EvoTableDataManager& table = EvoTableDataManager::Instance();
    if (const Ptr<EvoTableData> step = table.GetData(_Wrestler->Form->EvoParameter()); step && step->ShardAmount > 0)
        add(step->ShardAmount)->PopulateShard(_Wrestler, step->ShardAmount, Bind(this, &RosterSuperstarDetailsController::OnClickShard));
    const EvoRequiredTokenInfo required = table.GetEvoRequiredTokenInfo(_Wrestler->Form->EvoParameter());
    const Map<std::string, int> amounts = required.GetRequiredTokenAmounts();
    for (const Ptr<TokenData>& token : required.GetCombinedSortedTokens()) {
        const int amount = amounts[token->ID];
        add(amount)->PopulateEvoTokens(token, amount, Bind(this, &RosterSuperstarDetailsController::OnClickToken));
    }
    Write(TokensRequire, ZQXLocalization::Fill("!!R56_REQUIRED_UNLOCK",
                             ZQXLocalization::Get(_Wrestler->CanEvolve() ? "!!ROSTER_ENHANCE_INFO_EVO" : "!!ROSTER_ENHANCE_INFO_ENHANCE")));
}

void RosterSuperstarDetailsController::UpdateTokenAmounts()
{
    if (!_Wrestler) return;
    if (!mOnImproveTab) return ReUpdateFillStarTab();
    for (size_t i = 0; i < tokenTiles.size(); ++i)
        if (tokenTiles[i] && !tokenTiles[i]->isShardActive()) tokenTiles[i]->UpdateEvoTokensAmount(tokenRequiredAmount[i]);
    if (mOnEnhanceTab) {
        EnhanceTabSetup();
    } else {
        SelectLevel(levelUpLevel);
        PopulateLevelUpGroup();
    }
    if (!animateStatsRoutine) PopulateStats();
}

void RosterSuperstarDetailsController::PopulateUnlockFeatures()
{
    Empty(UnlockIcon_Root);
    Switch(UnlockIcon_Root, true);
    UnlockFeatureList = RosterSuperstarEnhancePopupController::GetSSEnhanceInfoAtNextRarity(_Wrestler);
    if (StandsHighest()) return;
    UnlockFeatureTileController::MakeTiles(
        UnlockFeatureList, UnlockIcon_Template, UnlockIcon_Root, Bind(this, &RosterSuperstarDetailsController::OnClickUnlockFeatureIcon));
}

void RosterSuperstarDetailsController::OnClickUnlockFeatureIcon()
{
    RosterSuperstarEnhancePopupController::OpenEnhancePopup(_Wrestler, UnlockFeatureList);
}

// Before the server is asked: a superstar that is entered somewhere may not change.
static bool IsLockedElsewhere(const Ptr<WrestlerItem>& superstar)
{
    const Ref<FactionFeudManager>& feuds = FactionFeudManager::Instance();
    return superstar->InFightCard || (superstar->InFactionFeud && feuds && feuds->ShouldLockWrestlers()) ||
           FactionInvasionManager_R28::IsWrestlerUsedInInvasion(*superstar);
}

void RosterSuperstarDetailsController::PopulateEnhanceButton()
{
    RefreshLevelUpGroup();
    if (Hub()) Hub()->UpdateSimpleLevelText();
    const bool standsHighest = StandsHighest();
    Switch(ssMaxEnhanceEvo, standsHighest);
    Switch(enhanceButton, !standsHighest);
    if (standsHighest) {
        for (const Ref<SceneObject>& part : {UnlockIcon_Root, tokenGroup}) Switch(part, false);
        Switch(TokensRequire, false);
        return;
    }
    Write(enhanceCostText, ZQXLocalization::GetFormattedNumber(EvoCost()));
    const bool isAvailable = CanShowEnhanceBadge() && !IsLockedElsewhere(_Wrestler);
    Write(enhanceButtonLabel, ZQXLocalization::Get(_Wrestler->CanEvolve() ? "!!BUTTON_EVO" : "!!BUTTON_AWAKENING"));
    enhanceButtonImage->SetSprite(isAvailable ? enhanceAvailableSprite : enhanceUnavailableSprite);
}

void RosterSuperstarDetailsController::OnClickShard(Ref<InventoryTileScript>)
{
    const std::string shard(_Wrestler->Form->SSGroup()->ShardID());
    if (!shard.empty()) ShardDataManager::OnClickShard(RewardEntry(shard, _Wrestler->GetAmountOfShard()));
}
