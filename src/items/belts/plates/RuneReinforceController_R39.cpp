#include "items/belts/plates/RuneReinforceController_R39.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/EngineUtils.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Completion.h"
#include "engine/core/Reset.h"
#include "engine/core/Text.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltRuneCurrencyController_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/BeltScreens.h"
#include "items/belts/plates/RuneDetail_R39.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/belts/plates/RuneLevelData.h"
#include "items/belts/plates/RuneRarityData.h"
#include "items/belts/plates/RuneReinforceEffectTile_R39.h"
#include "items/belts/plates/RuneSetData.h"
#include "items/belts/plates/RuneTileScript_R39.h"
#include "items/CurrencyData.h"
#include "items/EquipmentReports.h"
#include "items/EquipmentRequests.h"
#include "items/ItemEvents.h"
#include "net/RequestBuilder.h"
#include "store/purchase/LKIAPManager.h"
#include "store/vip/offer/SubscriptionOfferDetailController_r32.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/PlayerSubsData.h"
#include "store/vip/SubscriptionGroupData.h"
#include "ui/PlaySound.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(R41_MaxLevelupAnimation)
{
    FIELDS(tween)
    OPERATIONS(DisableInfo)
}
DESCRIBE(RuneReinforceController_R39)
{
    TEMPLATE("Prefabs/frontEnd_rune_reinforce_popup");
    FIELDS(mRuneTile, runeName, mPrimaryEffectTile, effectTile, mEffectInfoContainer, mUpgradeChanceLbl, textLevelUpDetail,
        mUpgradeCurrencyLbl, levelUpX1Button, levelUpX10Button)
    OPTIONAL_FIELDS(textRarity, textSetName, textSetEffect, maxLevelupAnimation, cancelButton, currencyButton, manyTries, priceGroup)
    OPTIONAL_FIELDS(subsGroupIcon, subsBg, subscriberSprite, nonSubscriberSprite)
    OPTIONAL_FIELDS(mUpgradeCurrencyIcon, mUpgrade_x10_lbl, runeCurrency, levelUpInfo, maxGroup, maxRuneDetail, subsGroup,
        levelUpChangeDesc, mTweenProgressBarIncrease, mTweenLevelUpSuccess, mTweenLevelUpFailed)
    BUTTONS(OnClickUpgrade, OnClickUpgradeMulti, OnClickSubs)
}

static const ScreenFacts s_facts(
    "frontEnd_rune_reinforce_popup", {.barWhenLeft = TitleBarStays::WhenClosing, .barWhenItComes = TitleBarStays::Always});

static std::string s_runeId; // of the rune that was opened last
static const OnReload s_reset([] { s_runeId.clear(); });

void RuneReinforceController_R39::OnUpgradeFailedIfScreenNull()
{
    if (const Ptr<RuneItem_R39> rune = BeltRuneManager_R39::GetBeltRuneManager()->GetRuneItem(s_runeId))
        LKAnalyticsManager::TrackingRuneProgression(rune, LKAnalyticsManager::RuneAction::LevelUp, false);
}

void R41_MaxLevelupAnimation::ShowMaxLevelupAnimation(Callback<> onShowMaxPanel)
{
    OnShowMaxPanel = std::move(onShowMaxPanel);
    Switch(Ref(this), true);
    tween->PlayWithCallback(Bind(this, &R41_MaxLevelupAnimation::DisableInfo));
}

void R41_MaxLevelupAnimation::DisableInfo()
{
    Switch(Ref(this), false);
    if (const Callback<> show = std::exchange(OnShowMaxPanel, nullptr)) show();
}

// ---- What it says

Routine RuneReinforceController_R39::PushRoutine(Ptr<ScreenInfo> info)
{
    mRuneItem = info->Get<Ptr<RuneItem_R39>>("rune_item");
    s_runeId = mRuneItem->ID;
    ResetFlag();
    ShowRuneDetails();
    mPrimaryEffectTile->Clear();
    for (const Ref<RuneReinforceEffectTile_R39>& tile : mSecondEffectTiles) tile->Clear();
    Switch(maxLevelupAnimation, false);
    if (const Ptr<CurrencyData> currency = CurrencyDataManager::Instance().GetData("BuffRuneCurrency"))
        currency->LoadTextureToImage(mUpgradeCurrencyIcon);
    Populate(/*isRaised=*/false);
    UpdateSubsRequireDetail();
    co_await UIScreen::PushRoutine(info);
}

void RuneReinforceController_R39::OnFocus()
{
    if (runeCurrency) runeCurrency->RefreshUi();
    UpdateSubsRequireDetail();
    UIScreen::OnFocus();
}

void RuneReinforceController_R39::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onUpgradeRune, &RuneReinforceController_R39::OnUpgradeRuneCallback);
}

Ptr<RuneLevelData> RuneReinforceController_R39::GetRuneNextLevelData() const
{
    return mRuneItem->IsMaxLevel() ? nullptr : RuneLevelDataManager_R39::Instance().GetData(std::to_string(mRuneItem->NextLevel()));
}

int RuneReinforceController_R39::UpgradeCost() const
{
    const Ptr<RuneLevelData> next = GetRuneNextLevelData();
    return next ? next->GetCostUpgrade(mRuneItem->data->StarLvl()) : 0;
}

int64_t RuneReinforceController_R39::CurrentRuneCurrency() { return PlayerInfoScript::Resources().GetCurrencyAmount("BuffRuneCurrency"); }

void RuneReinforceController_R39::ShowRuneDetails()
{
    mRuneTile->Populate(mRuneItem, nullptr);
    Write(runeName, mRuneItem->data->Name());
    Write(textRarity, ZQXLocalization::Get("!!R48_MEDAL_RARITY_" + ToUpper(NameOf(mRuneItem->Rarity()))));
    const Ptr<RuneSetData> set = mRuneItem->data->SetData();
    for (const Ref<Text>& text : {textSetName, textSetEffect}) Switch(text, bool(set));
    Write(textSetName, set ? set->Name() : "");
    Write(textSetEffect, set ? set->Describe() : "");
}

void RuneReinforceController_R39::Populate(bool isRaised)
{
    ShowEffects(isRaised);
    const Ptr<RuneLevelData> next = GetRuneNextLevelData();
    if (next) {
        for (const Ref<SceneObject>& part : levelUpInfo) Switch(part, true);
        Switch(maxGroup, false);
        Write(mUpgradeChanceLbl, ZQXLocalization::Fill("!!R39_UPGRADE_RUNE_DESC", next->Desc()));
    } else if (isRaised && maxLevelupAnimation)
        maxLevelupAnimation->ShowMaxLevelupAnimation(Bind(this, &RuneReinforceController_R39::OnMaxLevel));
    else OnMaxLevel();
    const bool isMilestone = next && mRuneItem->IsMilestoneLevel(mRuneItem->NextLevel());
    Switch(textLevelUpDetail, isMilestone);
    Write(textLevelUpDetail, ZQXLocalization::Get(mRuneItem->IsUnlockNewEffectWhenLevelUp() ? "!!R41_MEDAL_LEVEL_UP_NEW_SUBSTAT_DESC"
                                                                                            : "!!R41_MEDAL_LEVEL_UP_UPGRADE_SUBSTAT_DESC"));
    UpdateButtons();
}

void RuneReinforceController_R39::OnMaxLevel()
{
    for (const Ref<SceneObject>& part : levelUpInfo) Switch(part, false);
    Switch(maxGroup, true);
    if (maxRuneDetail) maxRuneDetail->Populate(mRuneItem);
    Write(mUpgradeChanceLbl, "");
    UpdateSubsRequireDetail();
}

// Those that the rune has, then those that later levels will bring.
void RuneReinforceController_R39::ShowEffects(bool isRaised)
{
    mPrimaryEffectTile->PopulatePrimaryEffect(mRuneItem, isRaised);
    size_t place = 0;
    const auto next = [&] {
        if (place == mSecondEffectTiles.size())
            mSecondEffectTiles.Add(Instantiate(effectTile, mEffectInfoContainer)->GetComponent<RuneReinforceEffectTile_R39>());
        const Ref<RuneReinforceEffectTile_R39> tile = mSecondEffectTiles[place++];
        Switch(tile, true);
        return tile;
    };
    for (const SecondEffectData& effect : mRuneItem->data->SecondEffects()) next()->PopulateSecondaryEffect(effect, isRaised);
    if (const Ptr<RuneRarityData> rarity = mRuneItem->data->RarityData())
        for (const int level : rarity->MilestoneLeftToUnlockEffect(mRuneItem->Level)) next()->PopulateMilestoneInfo(level);
    for (; place < mSecondEffectTiles.size(); ++place) Switch(mSecondEffectTiles[place], false);
}

void RuneReinforceController_R39::UpdateButtons()
{
    levelUpX1Button->SetInteractable(!isUpgrading);
    levelUpX10Button->SetInteractable(!isUpgrading);
    Write(mUpgradeCurrencyLbl, EngineUtils::FormatTruncateLargeNum(UpgradeCost()));
    Write(mUpgrade_x10_lbl, ZQXLocalization::Fill("!!R39_UPGRADE_RUNE_MULTI_BTN", isUpgrading && isMulti ? triesLeft : MAX_UPGRADE_TIME));
    Switch(manyTries, bool(GetRuneNextLevelData()));
    Switch(priceGroup, bool(GetRuneNextLevelData()));
    Write(manyTries, ZQXLocalization::Fill("!!RUNE_MANY_TRIES", MAX_UPGRADE_TIME, MAX_UPGRADE_TIME * UpgradeCost()));
    if (cancelButton) cancelButton->SetInteractable(!isUpgrading || (isMulti && !isCanceled));
    if (currencyButton) currencyButton->SetInteractable(!isUpgrading);
    if (runeCurrency) runeCurrency->RefreshUi();
}

// ---- Trying

void RuneReinforceController_R39::ResetFlag()
{
    triesLeft = 0;
    isUpgrading = isCanceled = false;
    mIsDoneProgressBarTween = isDoneTweeenUpgradeResult = true;
}

void RuneReinforceController_R39::UpgradeRune(int tries)
{
    if (isUpgrading || !GetRuneNextLevelData()) return;
    mPrimaryEffectTile->ResetTextEffectColor();
    for (const Ref<RuneReinforceEffectTile_R39>& tile : mSecondEffectTiles) tile->ResetTextEffectColor();
    isUpgrading = true;
    isMulti = tries > 1;
    triesLeft = tries;
    StartRoutine(Try());
}

// One try after the other, each once the last one has been seen to fail. Also a lost request ends its try.
Routine RuneReinforceController_R39::Try()
{
    bool success = false;
    while (triesLeft > 0 && !success && !isCanceled) {
        if (CurrentRuneCurrency() < UpgradeCost()) {
            LKIAPManager::ShowNotEnoughCurrency("BuffRuneCurrency");
            break;
        }
        --triesLeft;
        UpdateButtons();
        m_answer.reset();
        const Ptr<TFServerOp> request = Multiplayer::UpgradeRune(mRuneItem->ID, mRuneItem->beltID);
        request->IfLost(Bind(this, [](RuneReinforceController_R39& self, bool) {
            self.isCanceled = true;
            self.m_answer = false;
        }));
        Multiplayer::ExecuteWithBlocking(request);
        PlaySound("Sounds/Filling");
        mIsDoneProgressBarTween = isDoneTweeenUpgradeResult = false; // also a tween that is cut short ends
        PlayTween(mTweenProgressBarIncrease, Completion<>(Bind(this, &RuneReinforceController_R39::OnFinishIncreasingProgressBarTween)));
        co_await Until([this] { return mIsDoneProgressBarTween && m_answer; });
        success = *m_answer;
        PlaySound(success ? "Sounds/LevelUp" : "Sounds/Refused");
        PlayTween(success ? mTweenLevelUpSuccess : mTweenLevelUpFailed,
            Completion<>(Bind(this, &RuneReinforceController_R39::OnFinishLevelUpResultTween)));
        co_await Until([this] { return isDoneTweeenUpgradeResult; });
    }
    ResetFlag();
    if (success) mRuneTile->OnUpgradeSuccess();
    Populate(success);
}

void RuneReinforceController_R39::OnCancel()
{
    if (!isUpgrading) return UIScreen::Back();
    isCanceled = true;
    UpdateButtons();
}

// ---- The subscription that helps

void RuneReinforceController_R39::UpdateSubsRequireDetail()
{
    const Ptr<PlayerSubsData> group = PlayerInfoScript::Subscriptions().GetPlayerSubsData(MiscParams::Instance().RuneUpgradeSubs);
    const bool isOffered = group && GetRuneNextLevelData();
    Switch(subsGroup, isOffered);
    if (!isOffered) return;
    if (subsBg) subsBg->SetSprite(group->IsSubscriber() ? subscriberSprite : nonSubscriberSprite);
    if (subsGroupIcon) ZQXResourceManager::LoadOnDemandLooseTextureToImage(group->SubsGroup()->IconTexture2nd, subsGroupIcon);
    Write(
        levelUpChangeDesc, ZQXLocalization::Get(group->IsSubscriber() ? "!!R41_RUNE_LEVEL_UP_IMPROVED" : "!!R41_RUNE_LEVEL_UP_UNIMPROVED"));
}

void RuneReinforceController_R39::OnClickSubs()
{
    const std::string& id = MiscParams::Instance().RuneUpgradeSubs;
    const Ptr<PlayerSubsData> group = PlayerInfoScript::Subscriptions().GetPlayerSubsData(id);
    if (group && !group->IsSubscriber()) SubscriptionOfferDetailController_r32::Open(id);
}
